/*
 * Shows one place of a ranking as a row of the list and answers taps on it. setRank stores the
 * index and sets medal, background and number; refresh looks up the entry at that index, so it has
 * to run second. The id found there is kept in targetId, which means a guild or a player according
 * to isPlayerRow, and a tap reads both.
 */
#include "Game/Ui/RankingPanel/UiRankingItem.h"

#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiGuildOtherMenberPanel.h"
#include "Game/Ui/RankingPanel/RankingLine.h"
#include "Game/Ui/Screen.h"

static constexpr int kEvenOpacity = 255;
static constexpr int kOddOpacity = 150;

void UiRankingItem::onInit()
{
    line = keep(
        UiRankingLine::create(getRootNode(), { "img_player_camp", "img_guild_camp", "img_vip", "node_guildFlag" }));
    bind(txtRank, "txt_rank");
    bindAll(medals, "img_rank_%d", 1);
    bindAll(backgrounds, "img_bg_rank_%d");
    setTapAction([this] { onClicked(); });
}

void UiRankingItem::setRank(int index)
{
    playerIndex = index;
    // Indices 0 to 2 have a medal and a background of their own; from 3 on look stays 3, the
    // shared background. Index 7 thus shows the number 8 in place of a medal.
    const int look = std::clamp<int>(index, 0, std::ssize(medals));
    showOneOf(medals, look);
    showOneOf(backgrounds, look);
    // The lower places share one background, so the opacity is what sets neighbouring rows apart.
    backgrounds[look]->setOpacity(index % 2 == 0 ? kEvenOpacity : kOddOpacity);
    txtRank->setVisible(look == std::ssize(medals));
    setText(txtRank, index + 1);
}

void UiRankingItem::refresh(int kind)
{
    isPlayerRow = kind != kGuildRanking;
    if (isPlayerRow)
        showPlayerRankItem(kind);
    else
        showGuildRankFightingItem();
}

void UiRankingItem::showPlayerRankItem(int kind)
{
    const std::span<const TopPlayerEntry> players = rankedPlayers(kind);
    // An index outside the list leaves the row's content and targetId as they were.
    if (playerIndex < 0 || playerIndex >= std::ssize(players))
        return;
    targetId = players[playerIndex].playerId;
    line->showPlayer(players[playerIndex], kind);
}

void UiRankingItem::showGuildRankFightingItem()
{
    if (const GuildRankEntry* guild = GuildProcessor::sharedGuildProcessor()->topGuilds.getByIndex(playerIndex)) {
        targetId = guild->guildId;
        line->showGuild(*guild);
    }
}

void UiRankingItem::onClicked()
{
    if (!isPlayerRow) {
        playSound(kClickSound);
        const int guildId = targetId; // covering the list may give this row another
        if (auto* members = openPanel<UiGuildOtherMenberPanel>(kUiGuildOtherMenberPanel))
            members->requsetMenber(guildId);
        return;
    }
    UiTargetPlayerCroupPanel::ask(targetId, line->getHead());
}
