#include "Game/Ui/MainPanel/UiPlayerInfoPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kPhoneBoundText = 525;
static constexpr int kHighestVipPicture = 15;

static void openCoinGains()
{
    if (auto* panel = openPanel<UiResourceMultiGainPanel>(kUiResourceMultiGainPanel))
        panel->setSelectedTab(kAwardMoney, 2);
}

void UiPlayerInfoPanel::onInit()
{
    bind(imgPortrait, "img_icon_portrait");
    bind(imgFlag, "img_flag");
    bind(imgVip, "img_vip");
    bind(imgVipTips, "img_player_vip_new_tips");
    bind(imgInfoTips, "img_playerinfo_new_tips");
    bind(fntOfficial, "fnt_official");
    bind(fntStrength, "fnt_strength");
    bind(fntFighting, "fnt_fighting");
    bind(txtGold, "txt_gold");
    bind(txtCoin, "txt_coin");
    bind(txtRoleName, "txt_rolename");
    bind(txtLevel, "txt_level");
    bind(txtExperience, "txt_exp_info");
    bind(barExperience, "bar_exp");
    bindClicks();
    updateInfo();
    for (const int message : { kTeamSaved, kPlayerAttributesChanged, kPlayerPortraitChanged })
        observe(message, &UiPlayerInfoPanel::syncPlayerAttribute);
    observe(kPlayerPeerageChanged, &UiPlayerInfoPanel::syncPlayerOfficialChange);
    observe(kPhoneCheckAnswered, &UiPlayerInfoPanel::queryBindResult);
    observe(kPlayerCampChanged, &UiPlayerInfoPanel::onRecvPlayerCampChanged);
    observe(kPlayerRenamed, &UiPlayerInfoPanel::onRecvRenameResult);
}

void UiPlayerInfoPanel::bindClicks()
{
    for (const char* gold : { "btn_gold_add", "layout_gold_add" })
        bindClick(gold, [] { openPanel(kUiShopPanel); });
    for (const char* coin : { "btn_coin_add", "layout_coin_add" })
        bindClick(coin, [] { openCoinGains(); });
    bindClick("layout_strength", [] { openPanel(kUiFightingInfoPanel); });
    bindClick(imgVip, [] { openPanel(kUiShopVipPrivilleagePanel); });
    bindClick(imgPortrait, [] { openPanel(kUiPlayerDetailPanel); });
    bindClick(fntOfficial, [] { openPanel(kUiNationPeeragePanel); });
}

void UiPlayerInfoPanel::updateInfo()
{
    PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    const S2CPlayerAttribute& attributes = player->attributes;
    onRecvRenameResult(nullptr);
    txtGold->setString(HelperUtils::getKStrValue(attributes.gold, true, true));
    txtCoin->setString(HelperUtils::getKStrValue(attributes.coin, true, true));
    const std::string fighting = std::to_string(player->calculateTotalDeployHeroFighting());
    fntStrength->setString(fighting);
    fntFighting->setString(fighting);
    setText(txtLevel, attributes.level);
    const int vip = std::min(attributes.vipLevel, kHighestVipPicture);
    imgVip->loadTexture("common/TY_Pic_VIP" + std::to_string(vip) + ".png", engine::PictureKind::Frame);
    imgPortrait->loadTexture(HelperUtils::getPlayerPortraitF(player->role.portraitId));
    updatePeerage();
    updateExperience();
    imgInfoTips->setVisible(RedDotManager::getInstance()->isPlayerInfoTipsEnable());
    imgVipTips->setVisible(false);
}

void UiPlayerInfoPanel::updatePeerage()
{
    const PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    if (const auto* peerage = findConfig<PeerageConfig>(player->attributes.peerage)) {
        fntOfficial->setString(peerage->name);
        onRecvPlayerCampChanged(nullptr);
    }
}

void UiPlayerInfoPanel::updateExperience()
{
    const S2CPlayerAttribute& player = PlayerProcessor::sharedPlayerProcessor()->attributes;
    const auto* level = findConfig<RoleLevelConfig>(player.level);
    const int needed = level ? level->exp : player.experience;
    txtExperience->setString(std::to_string(player.experience) + "/" + std::to_string(needed));
    const int64_t percent = !level ? 100 : needed == 0 ? 0 : int64_t { player.experience } * 100 / needed;
    barExperience->setPercent(static_cast<float>(percent));
}

/// Asked for in the settings.
void UiPlayerInfoPanel::queryBindResult(const void* record)
{
    endWait();
    const auto* answer = static_cast<const S2CCommonResult*>(record);
    if (!answer || answer->result != 0)
        return;
    if (answer->value != 0)
        showMessageWarn(kPhoneBoundText);
    else
        openPanel(kUiPhonePanel);
}

void UiPlayerInfoPanel::onRecvPlayerCampChanged(const void*)
{
    const std::string_view flag = g_CommonCampFlagsSmall[PlayerProcessor::sharedPlayerProcessor()->role.camp];
    if (!flag.empty())
        imgFlag->loadTexture(flag, engine::PictureKind::Frame);
}

void UiPlayerInfoPanel::onRecvRenameResult(const void*)
{
    setText(txtRoleName, PlayerProcessor::sharedPlayerProcessor()->role.name);
}
