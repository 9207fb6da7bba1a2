/*
 * Shows the player's own standing beside three opponent cards and keeps the pause between
 * challenges up to date. Opening the panel hides it, registers its observers and asks to enter the
 * arena; the arrival of the opponents makes it visible and starts the cards' animation. The
 * standing follows its own message, while the pause is redrawn by its answer, by the opponents'
 * arrival and by a timer. What is shown is read from the shared arena, player and user data at
 * each redraw. A small second panel binds a formation tip that can be moved.
 */
#include "Game/Ui/ArenaPanel/UiArenaPanel.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ArenaPanel/Kinds.h"
#include "Game/Ui/ArenaPanel/UiArenaOpponet.h"
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiMarketPanel.h"

static const RegisterUi<UiArenaPanel> kRegistration(kUiArenaPanel);
static const RegisterUi<UiArenaOpponentFormationPanel> kTipRegistration(kUiArenaOpponentFormationPanel);

static constexpr int kFreeChallenges = 5; // a day
static constexpr int kCoolDownFormat = 50;

void UiArenaPanel::bindMembers()
{
    bindButtons();
    bind(imgPortrait, "img_self_head");
    bind(fntRank, "fnt_self_rank");
    bind(txtName, "txt_role_name");
    bind(txtLevel, "txt_role_grade");
    bind(txtPower, "txt_role_power");
    bind(txtMerit, "txt_role_award_merit");
    bind(txtHonor, "txt_role_award_honor");
    bindRichText(txtCoolDown, "txt_battleTime");
    bind(txtChallengesCaption, "txt_desc_leftCount");
    bind(txtChallenges, "txt_leftCount");

    bindParts(opponents, "opponent_%d", 1);
    // The layout numbers its cards from 1, the arena's list from 0: opponent_1 gets place 0,
    // opponent_3 place 2. The cards need their places before showOpponents refreshes them.
    for (int index = 0; UiArenaOpponet * card : opponents)
        card->setIndex(index++);
    bindParts(team, "selfDeploy_%d", 1);
    for (UiPlayerHeroDeloyItem* cell : team)
        cell->clear();
    auto* resources = bindPart<UiResourceItemNode>("res_bar");
    resources->setResType(0, kAwardMoney, kMerit, false);
    resources->setResType(1, kAwardMoney, kGold, true);
}

void UiArenaPanel::bindButtons()
{
    bindClick("btn_close", [] {
        popPanel();
        arena().requestCancelChallenge();
    });
    bindClick("btn_deploy", editMainTeam);
    bindClick("btn_refresh", [] { arena().requestRefreshOpponent(); });
    // openPanel may give null, so the tab is chosen on success alone.
    bindClick("btn_nation_store", [] {
        if (auto* market = openPanel<UiMarketPanel>(kUiMarketPanel))
            market->showShopByType(UiShopPanel::kGuildTab, true);
    });
    bindClick(btnReset, "btn_reset", showResetBox);
}

void UiArenaPanel::onShow()
{
    getRootNode()->setVisible(false); // until the opponents are known
    // The observers are registered before the request goes out, so that no answer can come before
    // them.
    observe(kArenaRankChanged, &UiArenaPanel::showStanding);
    observeAnswer(kArenaOpponentsArrived, &UiArenaPanel::showOpponents);
    observeAnswer(kArenaCoolDownReset, &UiArenaPanel::showCoolDown);
    // The remaining time is redrawn each second; the same call swaps the pause for the challenge
    // count once coolDown reaches 0.
    everySecond(&UiArenaPanel::showCoolDown);
    arena().requestEnterArena();
    beginWait();
}

void UiArenaPanel::onClose() { GameManager::getInstance()->playManorBGM(); }

void UiArenaPanel::showStanding()
{
    setText(txtName, player().role.name);
    setText(txtPower, player().calculateTotalDeployHeroFighting());
    setText(txtLevel, player().attributes.level);
    setText(fntRank, arena().ownRank);
    showPortrait(imgPortrait, player().role.portraitId);
    const ArenaAwardConfig* award = findArenaAward(arena().ownRank);
    setText(txtMerit, award ? award->gold : 0);
    setText(txtHonor, award ? award->guildb : 0);
    const DTOHeroMission& heroes = user().getMission(kMainMission);
    for (int i = 0; i < std::ssize(team); ++i) {
        // Each cell is emptied first, so a hero taken out of the team does not linger. With count
        // 3, cells 3 and 4 stay empty, as does a cell whose id is 0.
        team[i]->clear();
        if (i < heroes.count && heroes.heroIds[i] != 0)
            team[i]->setHeroID(heroes.heroIds[i]);
    }
}

void UiArenaPanel::showOpponents()
{
    getRootNode()->setVisible(true);
    showCoolDown();
    for (UiArenaOpponet* card : opponents) {
        card->refresh();
        card->playEnterAnimation();
    }
}

// The pause and the caption of the challenge count exclude each other. The reset button serves
// both cases, a running pause and a spent quota.
void UiArenaPanel::showCoolDown()
{
    const bool isCooling = arena().coolDown > 0;
    const int left = player().getCounter(kCounterArenaChallenges);
    txtCoolDown->setVisible(isCooling);
    txtChallengesCaption->setVisible(!isCooling);
    if (isCooling)
        txtCoolDown->setText(formatText(kCoolDownFormat, TimeUtils::formatTime(arena().coolDown)));
    btnReset->setVisible(isCooling || left < 1);
    // Each reset bought raises the total by one: with 2 left and 1 reset the text is "2 / 6".
    setText(txtChallenges, formatted("%d / %d", left, kFreeChallenges + player().getCounter(kCounterArenaResets)));
}

void UiArenaPanel::showResetBox()
{
    const int bought = player().getCounter(kCounterArenaResets);
    const auto* level = findConfig<VipLevelConfig>(player().attributes.vipLevel);
    // The price row is that of the next purchase: after 2 resets it is row 3. If no such row
    // exists, the gold is not compared and the box opens.
    const auto* prices = findConfig<VipBuyPriceConfig>(bought + 1);
    const bool isSoldOut = level && bought >= level->resetArenaTime; // the box says so, and asks for no gold
    if (!isSoldOut && prices && player().attributes.gold < prices->arenaPrice)
        showMessageWarn(kNoGoldText);
    else
        openPanel(&UiMessageVipBuyBoxPanel::showBuyArenaCD);
}

// --- The tip ---

void UiArenaOpponentFormationPanel::bindMembers()
{
    bind(imgBackground, "img_bg");
    bindParts(team, "selfDeploy_%d", 1);
    for (UiPlayerHeroDeloyItem* cell : team)
        cell->clear();
}

void UiArenaOpponentFormationPanel::setTipsPosition(engine::Vec2 point)
{
    // Before the layout is loaded imgBackground is still null, so the point is dropped then and
    // the caller must set it after opening.
    if (getRootNode())
        imgBackground->setPosition(point);
}
