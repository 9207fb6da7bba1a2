#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "engine/base/Utf8.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

static const RegisterUi<UiTargetPlayerCroupPanel> kRegistration(kUiTargetPlayerCroupPanel);

static constexpr engine::Color kNameColor { 224, 229, 244, 255 };

void UiTargetPlayerCroupPanel::loadUiTypeConfiguration()
{
    stackUi = false;
    bgType = kBgTransparent;
}

void UiTargetPlayerCroupPanel::bindMembers()
{
    bind(txtPlayerId, "txt_player_id");
    bind(txtPeerage, "txt_peerage");
    bind(txtOfficial, "txt_official");
    bind(imgBox, "img_tips_bg");
    bind(imgCamp, "img_camp");
    bind(fntFighting, "fnt_fighting");
    portrait = bindPart<UiPlayerItemCircle>("node_head");
    for (int i = 0; i < std::ssize(heroes); ++i) {
        heroes[i] = bindPart<UiPlayerHeroDeloyItem>("item_" + std::to_string(i));
        heroes[i]->clear();
    }
    bindTouchBegan("layout_tips", [this] { close(); });
}

void UiTargetPlayerCroupPanel::onShow()
{
    observe(kTargetPlayerArrived, &UiTargetPlayerCroupPanel::onRecieveTargetPlayerInfo);
}

void UiTargetPlayerCroupPanel::onClose()
{
    portrait = nullptr;
    std::ranges::fill(heroes, nullptr);
}

void UiTargetPlayerCroupPanel::onRecieveTargetPlayerInfo(const void* record)
{
    const auto* player = static_cast<const S2CTargetPlayer*>(record);
    if (!player)
        return;
    getRootNode()->setVisible(true);
    portrait->setName(engine::fieldText(player->name), kNameColor);
    portrait->setPortrait(player->portraitId);
    portrait->setLevel(player->level);
    portrait->setVipLevel(player->vipLevel);
    showFrame(imgCamp, g_CommonCampFlagsSmall[player->camp]);
    txtPlayerId->setString(std::to_string(player->playerId));
    fntFighting->setString(std::to_string(player->fighting));
    txtOfficial->setString(NationProcessor::sharedNationProcessor()->getOfficialName(player->officialType));
    if (const auto* peerage = findConfig<PeerageConfig>(player->peerage))
        txtPeerage->setString(peerage->name);
    for (int i = 0; i < std::ssize(heroes); ++i) {
        heroes[i]->getBoundNode()->setVisible(i < player->heroCount);
        if (i < player->heroCount)
            heroes[i]->setHeroWithParams(player->heroTypes[i], player->heroLevels[i], player->heroGrades[i]);
    }
}

void UiTargetPlayerCroupPanel::setTipsPosition(const engine::Node* touched) { placeTips(imgBox, touched); }
