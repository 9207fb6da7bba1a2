/*
 * Fills the corner of the main screen with the player's name, money, power, rank, flag and
 * experience, and opens a panel for the part that is touched. onInit binds the widgets first,
 * since updateInfo writes through them, then fills them once and only after that listens for
 * changes. Changes of team, attributes, portrait or peerage refill everything through updateInfo,
 * while a new camp or name rewrites just its own widget.
 */
#include "Game/Ui/MainPanel/UiPlayerInfoPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/PlayerWidgets.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"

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
    observe({ kTeamSaved, kPlayerAttributesChanged, kPlayerPortraitChanged }, &UiPlayerInfoPanel::syncPlayerAttribute);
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
    const S2CPlayerAttribute& attributes = player().attributes;
    onRecvRenameResult();
    txtGold->setString(shortNumber(attributes.gold));
    txtCoin->setString(shortNumber(attributes.coin));
    // The total is worked out once and shown in two labels, which therefore can't differ.
    const std::string fighting = std::to_string(player().calculateTotalDeployHeroFighting());
    fntStrength->setString(fighting);
    fntFighting->setString(fighting);
    setText(txtLevel, attributes.level);
    showVipLevel(imgVip, std::min(attributes.vipLevel, kHighestVipPicture));
    imgPortrait->loadTexture(HelperUtils::getPlayerPortraitF(player().role.portraitId));
    updatePeerage();
    showExperience(txtExperience, barExperience);
    imgInfoTips->setVisible(RedDotManager::getInstance()->isPlayerInfoTipsEnable());
    imgVipTips->setVisible(false);
}

void UiPlayerInfoPanel::updatePeerage()
{
    // For a peerage without a config both the title and the flag keep what they showed; the flag
    // is then set only by the camp message.
    if (const auto* peerage = findConfig<PeerageConfig>(player().attributes.peerage)) {
        fntOfficial->setString(peerage->name);
        onRecvPlayerCampChanged();
    }
}

/// Asked for in the settings.
void UiPlayerInfoPanel::queryBindResult(const S2CCommonResult* answer)
{
    // The wait ends before the answer is looked at, so a missing or failed answer can't leave the
    // player waiting.
    endWait();
    if (!answer || answer->result != 0)
        return;
    // A value other than 0 means that a number is bound already; 0 leads on to the binding.
    if (answer->value != 0)
        showMessageWarn(kPhoneBoundText);
    else
        openPanel(kUiPhonePanel);
}

void UiPlayerInfoPanel::onRecvPlayerCampChanged()
{
    // The camp serves directly as the index, so it must lie within the table. A camp whose entry
    // is empty keeps the flag shown before.
    const std::string_view flag = g_CommonCampFlagsSmall[player().role.camp];
    if (!flag.empty())
        imgFlag->loadTexture(flag, engine::PictureKind::Frame);
}

void UiPlayerInfoPanel::onRecvRenameResult() { setText(txtRoleName, player().role.name); }
