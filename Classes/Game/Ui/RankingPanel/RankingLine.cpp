/*
 * Finds the players of a ranking and writes one of them, or a guild, into the widgets of a line.
 * The player's half and the guild's half lie in one layout; the show methods first choose the half
 * with showSide, then fill its columns. The column enums are indices into the text arrays bound in
 * bindColumns, so their order has to match the numbers in the widget names. Entries for players
 * come from the latest answers kept by the player and arena processors.
 */
#include "Game/Ui/RankingPanel/RankingLine.h"

#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/VersusTables.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/UiGuildFlagWidget.h"
#include "Game/Ui/Screen.h"

enum PlayerColumn { kPlayerName, kFirstValue, kSecondValue, kPeerage, kPost };
enum GuildColumn { kGuildName, kGuildStrength, kMaster, kUnusedColumn, kMembers, kGuildLevel };

template <size_t N> static std::span<const TopPlayerEntry> firstOf(const TopPlayerEntry (&entries)[N], int count)
{
    // The count is stored apart from the array, so it is held between 0 and N: -1 gives an empty
    // span, N + 5 gives N entries.
    return { entries, static_cast<size_t>(std::clamp<int>(count, 0, N)) };
}

std::span<const TopPlayerEntry> rankedPlayers(int kind)
{
    const S2CTopList& list = player().topList;
    if (kind == kArenaRanking)
        return firstOf(arena().topPlayers, arena().topCount);
    // The kinds from 1 to 6 other than the arena share this one list, and nothing here tells which
    // of them it was requested for. Guilds (0) and no ranking (-1) get an empty span.
    return firstOf(list.players, kind >= kStrengthRanking && kind <= kContestRanking ? list.count : 0);
}

UiRankingLine* UiRankingLine::create(engine::Node* line, const Names& names)
{
    auto* part = make<UiRankingLine>(line, "");
    part->bindColumns(names);
    return part;
}

void UiRankingLine::bindColumns(const Names& names)
{
    bind(nodePlayer, "node_desc_player");
    bind(nodeGuild, "node_desc_guild");
    bind(imgHeadFrame, "img_icon_bg");
    bind(imgHead, "img_head");
    bind(imgPlayerCamp, names.playerCamp);
    bind(imgGuildCamp, names.guildCamp);
    bindPart(flag, names.flag);
    bindAll(playerColumns, "txt_player_desc_%d");
    bindAll(guildColumns, "txt_guild_desc_%d");
    // Both halves stay hidden until a show method picks one. The unused column keeps its slot in
    // the array so that the indices after it still match their widgets.
    setAllVisible({ nodePlayer, nodeGuild, getWidget(names.vip), guildColumns[kUnusedColumn] }, false);
}

void UiRankingLine::showSide(bool isGuild)
{
    setAllVisible({ nodePlayer, imgHeadFrame }, !isGuild);
    nodeGuild->setVisible(isGuild);
    flag->setVisible(isGuild);
}

void UiRankingLine::setPlayerDesc(int column, const std::string& text) { setText(playerColumns[column], text); }

void UiRankingLine::setGuildDesc(int column, const std::string& text) { setText(guildColumns[column], text); }

void UiRankingLine::showPlayer(const TopPlayerEntry& player, int kind)
{
    showSide(false);
    showFile(imgHead, HelperUtils::getPlayerPortraitF(player.portraitId));
    showFrame(imgPlayerCamp, g_CommonCampFlagsSmall[player.camp]);
    setPlayerDesc(kPlayerName, std::string(engine::fieldText(player.name)));
    // The two value columns depend on the kind: the contest shows a level by name and valueD,
    // exploit shows valueA and valueC, the others valueA and valueB.
    if (kind == kContestRanking) {
        setPlayerDesc(kFirstValue, nameOfRow<ContendLevelConfig>(player.contestLevel));
        setPlayerDesc(kSecondValue, std::to_string(player.valueD));
    } else {
        setPlayerDesc(kFirstValue, std::to_string(player.valueA));
        setPlayerDesc(kSecondValue, std::to_string(kind == kExploitRanking ? player.valueC : player.valueB));
    }
    setPlayerDesc(kPeerage, nameOfRow<PeerageConfig>(player.peerage));
    setPlayerDesc(kPost, nameOfRow<OfficialTypeConfig>(player.officialType));
}

void UiRankingLine::showGuild(const GuildRankEntry& guild)
{
    showSide(true);
    flag->updateInfo(guild.flag, engine::fieldText(guild.name));
    showFrame(imgGuildCamp, g_CommonCampFlagsSmall[guild.camp]);
    setGuildDesc(kGuildName, std::string(engine::fieldText(guild.name)));
    setGuildDesc(kMaster, std::string(engine::fieldText(guild.masterName)));
    // The values hold level, member count and strength in this order, and ownGuildEntry in the
    // panel fills them the same way.
    setGuildDesc(kGuildLevel, std::to_string(guild.values[0]));
    setGuildDesc(kMembers, std::to_string(guild.values[1]));
    setGuildDesc(kGuildStrength, std::to_string(guild.values[2]));
}

void UiRankingLine::showNoGuild()
{
    // This makes the flag visible, so hiding the flag has to come after it.
    showSide(true);
    flag->hide();
    imgGuildCamp->setVisible(false);
    for (engine::Text* column : guildColumns)
        setText(column, "");
}
