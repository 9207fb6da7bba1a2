/*
 * Sends the guild requests and takes in the records that come back. init() registers kIncoming,
 * which leads each record id to a handler; the handler checks the raw record, copies it into a
 * member or into the player's attributes, and then posts a message if anybody needs to hear of it.
 * The store comes before the post, so listeners can read the new state at once. Requests leave the
 * stored data alone: it changes only when a record arrives. Whether the player belongs to a guild
 * is judged by the player's attributes, not by info.
 */
#include "Game/Protocol/GuildProcessor.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Runtime/Post.h"

#include <tuple>

// init() registers this table and clear() unregisters the same one, so a new entry here is covered
// by both. The first number is the id of the incoming record, which has nothing to do with the
// message that its handler posts.
const Incoming<GuildProcessor> GuildProcessor::kIncoming[] = {
    // The guild
    { 328, &GuildProcessor::processInfo },
    { 329, &GuildProcessor::processList },
    { 330, &GuildProcessor::processMemberList },
    { 331, &GuildProcessor::processGuildApplied },
    { 332, &GuildProcessor::processGuildApplyList },
    { 333, &GuildProcessor::processGuildFightingTopList },
    { 115, &GuildProcessor::processGuildLogResponse },
    // The player
    { 12, &GuildProcessor::processPlayerOfficialChange },
    { 13, &GuildProcessor::processPlayerContendLevelChange },
    { 14, &GuildProcessor::processPlayerContendRankingChange },
    { 362, &GuildProcessor::processPlayerDungeonLevelChange },
    { 363, &GuildProcessor::processPlayerDungeonRankingChange },
    // Works
    { 242, &GuildProcessor::processGuildWorkList },
    { 243, &GuildProcessor::processGuildWorkAdd },
    { 244, &GuildProcessor::processGuildWorkSync },
    { 245, &GuildProcessor::processGuildWorkRemove },
    { 246, &GuildProcessor::processGuildWorkFinish },
    { 247, &GuildProcessor::processGuildWorkHelpNotify },
    { 248, &GuildProcessor::processGuildWorkHelpList },
    // Technologies, gifts, letters, strategy
    { 249, &GuildProcessor::processGuildTechListResponse },
    { 258, &GuildProcessor::processGuildGiftInfoResponse },
    { 259, &GuildProcessor::processGuildGiftKeySync },
    { 252, &GuildProcessor::processGuildLetterNew },
    { 253, &GuildProcessor::processGuildLetterList },
    { 254, &GuildProcessor::processNationLetterNew },
    { 255, &GuildProcessor::processNationLetterList },
    { 114, &GuildProcessor::processGuildStrategyResponse },
    // Packets, supplies, tasks
    { 109, &GuildProcessor::processPacketsList },
    { 110, &GuildProcessor::processPacketsRecieve },
    { 111, &GuildProcessor::processPacketsRecieveReview },
    { 112, &GuildProcessor::processPacketsHistory },
    { 113, &GuildProcessor::processPacketsRanking },
    { 250, &GuildProcessor::processGuildSupplySendList },
    { 251, &GuildProcessor::processGuildSupplyReceiveList },
    { 256, &GuildProcessor::processGuildTaskListResponse },
    { 265, &GuildProcessor::processOfficialCountResponse },
    { 266, &GuildProcessor::processOfficialPlayerResponse },
};

GuildProcessor* GuildProcessor::sharedGuildProcessor() { return shared(true); }

int GuildProcessor::init()
{
    // Has to come before registerIncoming, because clear() unregisters the same table; the other
    // way round no handler would be left.
    clear();
    registerIncoming(kIncoming);
    // clear() on its own does not touch the lists from here on, so they keep their rows until
    // init() runs or a new list replaces them.
    members.clear();
    guilds.clear();
    ownGuildRank = 0;
    topGuilds.clear();
    packets.clear();
    packetHistory.clear();
    for (auto& ranking : packetRanks)
        ranking.clear();
    officialCounts.clear();
    officialPlayers.clear();
    log.clear();
    return 1;
}

void GuildProcessor::clear()
{
    // Assigning {} applies the default member values, so the id goes back to 331, and to 328 for
    // info, while the other fields become 0.
    appliedGuilds = {};
    info = {};
    unregisterIncoming(kIncoming);
}

// --- Requests ---

static std::string_view textOf(const char* text) { return text ? text : ""; }

void GuildProcessor::requestCreate(int flag, const char* name, const char*)
{
    RequestGuildCreate request { .flag = flag };
    // textOf turns a null name into an empty text, since a string_view must not be built from a
    // null pointer.
    setFieldTerminated(request.name, textOf(name));
    sendRecord(request);
}

void GuildProcessor::requestConfig(int flag, int minLevel, int needsApproval, const char* announcement)
{
    // The record has needsApproval before minLevel, the parameters have them the other way round.
    // Naming the fields keeps the two ints from being swapped unnoticed.
    RequestGuildConfig request { .flag = flag, .needsApproval = needsApproval, .minLevel = minLevel };
    setFieldTerminated(request.announcement, textOf(announcement));
    sendRecord(request);
}

void GuildProcessor::requestInfo() { sendWords(382, 0); }

void GuildProcessor::requestList() { sendWords(383, 0); }

void GuildProcessor::requestAppliedRequest() { sendWords(384, 0); }

void GuildProcessor::requestApplyList() { sendWords(385, 0); }

void GuildProcessor::requestApplyRefuse(int playerId) { sendWords(386, playerId); }

void GuildProcessor::requestApplyApprove(int playerId) { sendWords(387, playerId); }

void GuildProcessor::requestJoin(int guildId) { sendWords(388, guildId); }

void GuildProcessor::requestMemberList(int guildId)
{
    // With 0 and an own guild of 57 this asks for 57. A player without a guild sends the guildId
    // from the attributes just as it is.
    sendWords(389, guildId > 0 ? guildId : player().attributes.guildId);
}

void GuildProcessor::requestMemberOperation(int playerId, int operation, int) { sendWords(390, playerId, operation); }

void GuildProcessor::requestLeave() { sendWords(391, 0); }

void GuildProcessor::requestDismiss() { sendWords(392, 0); }

void GuildProcessor::requestGuildLog() { sendWords(393, 0); }

void GuildProcessor::requestRankingFightingTopList() { sendWords(399, 0); }

void GuildProcessor::requestHostingUse() { sendWords(374, 0); }

void GuildProcessor::requestGuildWorkHelpFlag(int workId) { sendWords(273, workId); }

void GuildProcessor::requestGuildWorkHelpList() { sendWords(274, 0); }

void GuildProcessor::requestGuildWorkHelpAssist(int workId) { sendWords(275, workId); }

void GuildProcessor::requestGuildWorkHelpAssistAll() { sendWords(276, 0); }

// --- The player's place in the guild ---

bool GuildProcessor::isInGuild() const { return player().attributes.guildId > 0; }

// The position counts only together with a guildId above 0, so a position of 2 without a guild is
// still no master.
bool GuildProcessor::isGuildMaster() const { return isInGuild() && isGuildMaster(player().attributes.guildPosition); }

// Also true for the master, as the static test accepts both posts.
bool GuildProcessor::isGuildManager() const { return isInGuild() && isGuildManager(player().attributes.guildPosition); }

bool GuildProcessor::canImpeachMaster(int lastLogin) const
{
    // Three times 86,400 seconds.
    static constexpr int kThreeDays = 259'200;
    // Widened to 64 bits before subtracting, so the difference cannot overflow an int. The limit
    // itself is not enough: 259,200 seconds give false, 259,201 give true.
    return int64_t { serverNow() } - lastLogin > kThreeDays;
}

// The truce itself does not count as war, only states above it.
bool GuildProcessor::isInCountryWar() const { return player().getCountryWarState() > kWarTruce; }

// Relies on the player's own test, not on the comparison with kWarTruce above.
bool GuildProcessor::isInGuildSupplyCountryState() const { return player().isInCountryWar(); }

// --- Answers about guilds ---

void GuildProcessor::processInfo(unsigned, const void* record, unsigned length)
{
    // If the record cannot be read, the old info stays and no message goes out.
    if (const auto* arrived = readRecord<S2CGuildInfo>(record, length)) {
        info = *arrived;
        post(kGuildInfoArrived);
    }
}

void GuildProcessor::processList(unsigned, const void* record, unsigned length)
{
    if (!guilds.replace(record, length))
        return;
    guilds.sort([](const GuildBase& a, const GuildBase& b) {
        // Comparing with > puts the largest first: level 5 with fighting 100 comes before level 4
        // with fighting 900, and fighting matters only between equal levels. Guilds equal in all
        // three must compare false both ways, as a sort requires, so this must not become >=.
        return std::tie(a.level, a.fighting, a.memberCount) > std::tie(b.level, b.fighting, b.memberCount);
    });
    post(kGuildsArrived);
}

/// Lists with a word before their count.
static constexpr CountedRecord kLateCount { .countAt = 8, .head = 12 };

void GuildProcessor::processMemberList(unsigned, const void* record, unsigned length)
{
    // kLateCount tells replace that the count is at byte 8 and the rows start at byte 12, behind
    // the id, one more word and the count.
    if (members.replace(record, length, kLateCount))
        post(kGuildMembersArrived);
}

void GuildProcessor::processGuildApplied(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CAppliedGuilds>(record, length)) {
        // The record has 100 fixed places, so one assignment replaces the whole set and no old id
        // survives.
        appliedGuilds = *arrived;
        post(kAppliedGuildsArrived);
    }
}

void GuildProcessor::processGuildApplyList(unsigned, const void* record, unsigned length)
{
    if (applicants.replace(record, length, kLateCount))
        post(kGuildApplicantsArrived);
}

void GuildProcessor::processGuildFightingTopList(unsigned, const void* record, unsigned length)
{
    if (!topGuilds.replace(record, length, { .countAt = 8, .head = 12, .isLoose = true }))
        return;
    // The cast checks no length, so this may only run after replace has accepted the record. It
    // also has to come before the post, so that listeners find the rank that belongs to the new
    // rows.
    ownGuildRank = static_cast<const S2CPlayerValue*>(record)->value;
    post(kTopListArrived);
}

void GuildProcessor::processGuildLogResponse(unsigned, const void* record, unsigned length)
{
    if (log.replace(record, length, { .isLoose = true }))
        post(kGuildLogArrived);
}

// --- Changes of the player ---

/// Stores the one number of a record.
static bool takeValue(int32_t S2CPlayerAttribute::* field, const void* record, unsigned length)
{
    // The pointer to member chooses which attribute is written, so one function serves all five
    // handlers below.
    const auto* arrived = readHead<S2CPlayerValue>(record, length);
    if (arrived)
        player().attributes.*field = arrived->value;
    // The pointer becomes a bool: true when a value was stored, which is what the callers' posts
    // depend on.
    return arrived;
}

void GuildProcessor::processPlayerOfficialChange(unsigned, const void* record, unsigned length)
{
    if (takeValue(&S2CPlayerAttribute::peerage, record, length))
        post(kPlayerPeerageChanged);
}

void GuildProcessor::processPlayerContendLevelChange(unsigned, const void* record, unsigned length)
{
    if (takeValue(&S2CPlayerAttribute::contestLevel, record, length))
        post(kPlayerContestLevelChanged);
}

void GuildProcessor::processPlayerContendRankingChange(unsigned, const void* record, unsigned length)
{
    if (takeValue(&S2CPlayerAttribute::contestRanking, record, length))
        post(kPlayerContestRankingChanged);
}

void GuildProcessor::processPlayerDungeonLevelChange(unsigned, const void* record, unsigned length)
{
    // The result is dropped because no message goes with the dungeon values; whoever shows them
    // has to read the attributes again.
    takeValue(&S2CPlayerAttribute::dungeonLevel, record, length);
}

void GuildProcessor::processPlayerDungeonRankingChange(unsigned, const void* record, unsigned length)
{
    takeValue(&S2CPlayerAttribute::dungeonRanking, record, length);
}

// --- Works ---

void GuildProcessor::processGuildWorkList(unsigned, const void* record, unsigned length)
{
    if (works.replace(record, length))
        post(kWorksChanged);
}

void GuildProcessor::processGuildWorkAdd(unsigned, const void* record, unsigned length)
{
    // Needs both a readable record and an append that succeeds; a work that the list did not take
    // is not announced.
    if (const auto* arrived = readRecord<S2CGuildWork>(record, length); arrived && works.append(arrived->work))
        post(kWorkAdded, arrived);
}

void GuildProcessor::processGuildWorkSync(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CGuildWork>(record, length);
    // update returns how many held works it changed, and each one gets a post. Without a record
    // the count is 0, so a null pointer is never posted.
    for (int updated = arrived ? works.update(arrived->work) : 0; updated > 0; --updated)
        post(kWorkChanged, arrived);
}

/// Cancelled: nobody shall read that it has been finished.
void GuildProcessor::processGuildWorkRemove(unsigned id, const void* record, unsigned length)
{
    // The work has to be looked up before processGuildWorkFinish takes it out of the list, because
    // its kind decides who must forget it.
    const auto* gone = readRecord<S2CPlayerValue>(record, length);
    // Kind 0 goes to the city, every other kind to the college. A work that is not in the list
    // skips this step, and only the shared ending below runs.
    if (const GuildWorkEntry* work = gone ? works.getById(gone->value) : nullptr)
        work->kind == 0 ? homeCity().forgetUpgrade() : homeCollege().forgetResearch();
    // Hands on the raw record, which is read again there, so removal and message are done in one
    // place for both cases.
    processGuildWorkFinish(id, record, length);
}

void GuildProcessor::processGuildWorkFinish(unsigned, const void* record, unsigned length)
{
    if (const auto* gone = readRecord<S2CPlayerValue>(record, length)) {
        works.remove(gone->value);
        // Posted for every readable record, even if no work with that id was held.
        post(kWorksChanged);
    }
}

void GuildProcessor::processGuildWorkHelpNotify(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerValue>(record, length)) {
        // Comes separately from helpWorks, so the number and the length of that list can differ
        // for a while.
        helpCount = arrived->value;
        post(kHelpCountChanged);
    }
}

void GuildProcessor::processGuildWorkHelpList(unsigned, const void* record, unsigned length)
{
    if (helpWorks.replace(record, length))
        post(kHelpWorksArrived);
}
