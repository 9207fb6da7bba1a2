/*
 * Shows the player's profile and leads from it to the panels for name, portrait, settings, fortune
 * and redeem codes, to the policy pages and back to the login. bindMembers looks up the widgets
 * and ties the buttons to their actions; it has to run before refresh, which writes through the
 * stored pointers. refresh then fills the whole panel from the player, arena, team and hero
 * records. Between refreshes a rename message rewrites the name alone, and a logout message takes
 * the same way out as the button.
 */
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/LoginPanel/ReturnToLogin.h"
#include "Game/Ui/LoginPanel/WebPages.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/PlayerWidgets.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SettingPanel/Kinds.h"

static constexpr Message<> kPlayerLoggedOut { 103 }; // nobody posts it
// The grade itself counts: a hero of grade 10 is divine, one of grade 9 is not.
static constexpr int kLowestDivineGrade = 10;

// Shared by the return button and the logout message, so both hide the guide before the login
// screen comes back.
static void logOut()
{
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    returnToLogin();
}

// Only an empty number opens the binding panel; with a number on record the player gets a notice
// and nothing else happens.
static void openPhoneBinding()
{
    if (engine::fieldText(LoginProcessor::sharedLoginProcessor()->identity.phone).empty())
        openPanel(kUiPhonePanel);
    else
        showMessageWarn(kPhoneBoundText);
}

/// The player's profile, and the way to all that concerns his account.
class UiPlayerDetailPanel : public UiTemplate {
    void loadUiTypeConfiguration() override
    {
        setStyle({ .background = kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce, .hideWhenCovered = false });
    }
    void bindMembers() override;
    void bindEntries();
    void bindExperienceHelp();
    void onShow() override;
    void refresh() override;
    void showTeam();
    void showHeroCounts();

    // The handler gets no name and reads it from the player's record, which must hold the new one
    // by then.
    void onRecvRenameResult() { setText(txtName, player().role.name); }
    void onRecvPlayerLogoutResult() { logOut(); }

    engine::Text* txtName = nullptr;
    engine::Text* txtId = nullptr;
    engine::Text* txtStrength = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtStrengthRank = nullptr;
    engine::Text* txtArenaRank = nullptr;
    engine::Text* txtGoldHeroes = nullptr;
    engine::Text* txtDivineHeroes = nullptr;
    engine::Text* txtExperience = nullptr;
    engine::LoadingBar* barExperience = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::ImageView* imgAvatar = nullptr;
    engine::Node* imgFortuneDot = nullptr;
    engine::Node* imgPhoneDot = nullptr;
    std::array<UiPlayerHeroDeloyItem*, 5> team {};
};

static const RegisterUi<UiPlayerDetailPanel> kRegistration(kUiPlayerDetailPanel);

void UiPlayerDetailPanel::bindMembers()
{
    bind(txtName, "txt_role_name");
    bind(txtId, "txt_role_id");
    bind(txtStrength, "txt_role_strength");
    bind(txtLevel, "txt_role_level");
    bind(txtStrengthRank, "txt_role_strength_rank");
    bind(txtArenaRank, "txt_role_arena_rank");
    bind(txtGoldHeroes, "txt_role_gold_count");
    bind(txtDivineHeroes, "txt_role_shen_count");
    bind(txtExperience, "txt_exp_progress");
    bind(barExperience, "bar_exp");
    bind(imgVip, "img_vip_level");
    bind(imgAvatar, "img_role_avatar");
    bind(imgFortuneDot, "img_fortune_new_tips");
    bind(imgPhoneDot, "img_phone_tips");
    bindParts(team, "selfDeploy_%d", 1);
    bindEntries();
    bindExperienceHelp();
}

void UiPlayerDetailPanel::bindEntries()
{
    bindClose();
    bindClick("btn_setting", [] { openPanel(kUiSettingPanel); });
    bindClick("btn_preview_strength", [] { openPanel(kUiFightingInfoPanel); });
    bindClick("btn_change_player_avatar", [] { openPanel(kUiNationPeeragePortraitSetPanel); });
    bindClick("btn_developer", [] { openPanel(kUiDeveloperNameList); });
    bindClick("btn_rename", [] { openPanel(kUiPlayerRenamePanel); });
    bindClick("btn_redeemcode", [] { openPanel(kUiRedeemCodePanel); })->setVisible(!GameOptions::GetInst()->reviewMode);
    bindClick("btn_player_fortune", [] {
        beginWait(); // the tree asks the server
        openPanel(kUiFortunePanel);
    });
    bindClick("btn_bind_phone_number", openPhoneBinding)->setVisible(false); // the settings offer it
    bindClick("btn_return_login", logOut);
    bindClick("Button_ysxy", openPolicyPage);
    bindClick("Button_yhxy", openAgreementPage);
}

/// A touch anywhere but on the bubble closes it.
void UiPlayerDetailPanel::bindExperienceHelp()
{
    // Both handlers below keep this plain pointer, so the bubble must live as long as the widgets
    // that call them.
    engine::Node* bubble = getWidget("img_exp_help");
    bubble->setVisible(false);
    bindClick("btn_exp_help", [bubble] { bubble->setVisible(true); });
    auto* everywhere = getWidget<engine::Widget>("touch");
    everywhere->setTouchEnabled(true);
    // The touch area must let touches through, or it would keep them from the widgets beneath it.
    everywhere->setSwallowTouches(false);
    everywhere->setTouchCallback([bubble](const engine::Widget* area, engine::TouchPhase phase) {
        // Only the start of a touch counts, and its starting point is compared with the bubble's
        // rectangle in world coordinates, so a touch that begins on the bubble leaves it open.
        if (phase == engine::TouchPhase::Began
            && !HelperUtils::getNodeWorldRect(bubble).containsPoint(area->getTouchBeganPosition()))
            bubble->setVisible(false);
    });
}

void UiPlayerDetailPanel::onShow()
{
    observe(kPlayerRenamed, &UiPlayerDetailPanel::onRecvRenameResult);
    observe(kPlayerLoggedOut, &UiPlayerDetailPanel::onRecvPlayerLogoutResult);
}

void UiPlayerDetailPanel::refresh()
{
    setText(txtName, player().role.name);
    setText(txtId, player().role.playerId);
    setText(txtStrength, player().attributes.fighting);
    setText(txtLevel, player().attributes.level);
    // Levels above the highest picture show that last one.
    showVipLevel(imgVip, std::min(player().attributes.vipLevel, kHighestVipPicture));
    showTeam();
    setText(txtArenaRank, arena().ownRank);
    setText(txtStrengthRank, player().ownRank);
    showHeroCounts();
    showFile(imgAvatar, HelperUtils::getPlayerPortraitH(player().role.portraitId));
    HelperUtils::setAliasTexParameters(imgAvatar);
    showExperience(txtExperience, barExperience);
    imgFortuneDot->setVisible(RedDotManager::getInstance()->isFortuneTipsEnable());
    imgPhoneDot->setVisible(RedDotManager::getInstance()->isPhoneTipsEnable());
}

// Each slot is either filled or cleared, so nothing of an earlier team stays. With a count of 3
// and the ids 7, 0, 9, slots 0 and 2 show heroes and slots 1, 3 and 4 are cleared.
void UiPlayerDetailPanel::showTeam()
{
    const DTOHeroMission& mission = user().getMission(0);
    for (int i = 0; i < std::ssize(team); ++i) {
        if (i < mission.count && mission.heroIds[i] != 0)
            team[i]->setHeroID(mission.heroIds[i]);
        else
            team[i]->clear();
    }
}

// Both tallies come from one pass over the bag and don't exclude each other: a hero of grade 10
// whose config has the gold star adds one to each. A hero without a config is left out of both,
// even if his grade is high enough.
void UiPlayerDetailPanel::showHeroCounts()
{
    int divine = 0, golden = 0;
    for (const HeroEntry& hero : heroBag().heroList) {
        if (const auto* config = findConfig<HeroConfig>(hero.heroType)) {
            divine += hero.grade >= kLowestDivineGrade;
            golden += config->star >= kGoldStar;
        }
    }
    setText(txtDivineHeroes, divine);
    setText(txtGoldHeroes, golden);
}
