/*
 * Shows another player's details and heroes in a tip beside the touched node. ask() sends the
 * request first and opens the panel hidden, while setTipsPosition() places its box; the answer
 * then reaches onRecieveTargetPlayerInfo(), which makes the panel visible and fills it. A touch or
 * a reconnection closes it.
 */
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"

#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiTargetPlayerCroupPanel> kRegistration(kUiTargetPlayerCroupPanel);

void UiTargetPlayerCroupPanel::ask(int playerId, const engine::Node* touched)
{
    player().requestTargetPlayerGroup(playerId);
    beginWait();
    // Only the root is hidden: the panel itself is open, so that its observer can take the answer
    // when it comes.
    if (auto* panel = openPanel(&UiTargetPlayerCroupPanel::setTipsPosition, touched))
        panel->getRootNode()->setVisible(false);
}

void UiTargetPlayerCroupPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiTargetPlayerCroupPanel::bindMembers()
{
    bind(txtPlayerId, "txt_player_id");
    bind(txtPeerage, "txt_peerage");
    bind(txtOfficial, "txt_official");
    bind(imgBox, "img_tips_bg");
    bind(imgCamp, "img_camp");
    bind(fntFighting, "fnt_fighting");
    bindPart(portrait, "node_head");
    for (int i = 0; i < std::ssize(heroes); ++i) {
        bindPart(heroes[i], "item_" + std::to_string(i));
        heroes[i]->clear();
    }
    bindTouchBegan("layout_tips", [this] { close(); });
}

void UiTargetPlayerCroupPanel::onShow()
{
    observe(kTargetPlayerArrived, &UiTargetPlayerCroupPanel::onRecieveTargetPlayerInfo);
    observe(kReconnected, [this] { close(); }); // its answer went with the line, and an unseen panel takes all touches
}

void UiTargetPlayerCroupPanel::onRecieveTargetPlayerInfo(const S2CTargetPlayer& player)
{
    getRootNode()->setVisible(true);
    portrait->setName(engine::fieldText(player.name), kPaleBlue);
    portrait->setPortrait(player.portraitId);
    portrait->setLevel(player.level);
    portrait->setVipLevel(player.vipLevel);
    showFrame(imgCamp, g_CommonCampFlagsSmall[player.camp]);
    setText(txtPlayerId, player.playerId);
    setText(fntFighting, player.fighting);
    txtOfficial->setString(nations().getOfficialName(player.officialType));
    // Without a row for this peerage the label keeps its earlier text.
    if (const auto* peerage = findConfig<PeerageConfig>(player.peerage))
        txtPeerage->setString(peerage->name);
    for (int i = 0; i < std::ssize(heroes); ++i) {
        // With heroCount 3, items 0 to 2 show and 3 and 4 hide. The same test keeps the loop from
        // reading hero slots past the count.
        heroes[i]->getBoundNode()->setVisible(i < player.heroCount);
        if (i < player.heroCount)
            heroes[i]->setHeroWithParams(player.heroTypes[i], player.heroLevels[i], player.heroGrades[i]);
    }
}

void UiTargetPlayerCroupPanel::setTipsPosition(const engine::Node* touched) { placeTips(imgBox, touched); }
