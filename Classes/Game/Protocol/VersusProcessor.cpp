/*
 * Sends the versus event's requests and keeps the answers in public fields, which are written
 * before the matching message is posted. The info and the own situation are announced only when
 * their record could be read. The lists are announced in either case, and keep their earlier count
 * when the copy fails. A situation also yields the most valuable player, worked out before its
 * message goes out.
 */
#include "Game/Protocol/VersusProcessor.h"

#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"

#include <tuple>

const Incoming<VersusProcessor> VersusProcessor::kIncoming[] = {
    { 338, &VersusProcessor::processVersusInfoResult },
    { 339, &VersusProcessor::processVersusPlayerResult },
    { 360, &VersusProcessor::processSituationSelfResult },
    { 361, &VersusProcessor::processSituationAllResult },
    { 364, &VersusProcessor::processChallengeListResult },
    { 365, &VersusProcessor::processVersusRankListResult },
};

VersusProcessor* VersusProcessor::sharedVersusProcessor() { return shared(true); }

int VersusProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    // Only these two values are reset; the stored answers outlast another init.
    mvpId = 0;
    chosenRankAward = -1;
    return 1;
}

void VersusProcessor::clear() { unregisterIncoming(kIncoming); }

void VersusProcessor::requestVersusInfo() { sendWords(405, 0); }

void VersusProcessor::requestVersusJoinInfo() { sendWords(406, 0); }

void VersusProcessor::requestVersusQuitInfo() { sendWords(407, 0); }

void VersusProcessor::requestVersusMatchInfo() { sendWords(408, 0); }

void VersusProcessor::requestVersusCloseUI() { sendWords(411, 0); }

void VersusProcessor::requestVersusSituationInfo() { sendWords(445, 0); }

void VersusProcessor::requestRecvDungeonRankAward(int level, int choice) { sendWords(446, level, choice); }

void VersusProcessor::requestRecvDungeonRankAwardWeek(int level) { sendWords(447, level); }

void VersusProcessor::requestChallengeList() { sendWords(448, 0); }

int VersusProcessor::getSelfMainCityId() const
{
    // Camp 11 takes the first city of the pair and camp 12 the second. Any other value, such as
    // the initial 0, gives 0.
    return info.ownCamp == kVersusFirstCamp ? info.mainCities[0]
        : info.ownCamp == kVersusSecondCamp ? info.mainCities[1]
                                            : 0;
}

bool VersusProcessor::isJoin() const
{
    // Goes by the list of record 339 and not by info.ownCamp, so it is false until a list with the
    // player's id has arrived.
    const int ownId = PlayerProcessor::sharedPlayerProcessor()->role.playerId;
    return std::any_of(players.players, players.players + players.count,
        [ownId](const DungeonPlayerInfo& player) { return player.playerId == ownId; });
}

void VersusProcessor::calculateMVP()
{
    // Tuples compare from the left, so a later figure counts only when the earlier ones are equal:
    // (3, 10, 0) beats (3, 9, 50). On a full tie max_element keeps the member that comes first in
    // the list.
    const auto merits = [](const DungeonMemberBase& member) {
        return std::tuple(member.figures[5], member.figures[2], member.figures[1]);
    };
    const auto best = std::max_element(situation.members, situation.members + situation.count,
        [merits](const DungeonMemberBase& a, const DungeonMemberBase& b) { return merits(a) < merits(b); });
    // In an empty list best points behind the last member and must not be read.
    mvpId = situation.count > 0 ? best->playerId : 0;
}

// --- Answers. The screens wait for the message, so a record that cannot be read is announced too. ---

void VersusProcessor::processVersusInfoResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CVersusInfo>(record, length)) {
        info = *arrived;
        post(kVersusInfoArrived);
    }
}

void VersusProcessor::processVersusPlayerResult(unsigned, const void* record, unsigned length)
{
    players.count = copyEntries<DungeonPlayerInfo>(record, length, players.players).value_or(players.count);
    post(kVersusPlayersArrived);
}

void VersusProcessor::processVersusRankListResult(unsigned, const void* record, unsigned length)
{
    // Only the count and the players are filled in, so ranking.id keeps its type's default of 339
    // although the record is 365.
    ranking.count = copyEntries<DungeonPlayerInfo>(record, length, ranking.players).value_or(ranking.count);
    post(kVersusRanksArrived);
}

void VersusProcessor::processSituationSelfResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CVersusSelf>(record, length)) {
        ownSituation = *arrived;
        post(kVersusSelfArrived);
    }
}

void VersusProcessor::processSituationAllResult(unsigned, const void* record, unsigned length)
{
    // The overview lies in front of the list here: the count is at byte 116 and the members begin
    // at 120, so copyEntries is told both places.
    static constexpr size_t kCount = offsetof(S2CDungeonSituationMemberList, count);
    static constexpr size_t kHead = offsetof(S2CDungeonSituationMemberList, members);
    const std::optional<int> count
        = copyEntries<DungeonMemberBase>(record, length, situation.members, { .countAt = kCount, .head = kHead });
    if (count) {
        // The overview is taken over only once copyEntries has accepted the record. The copy stops
        // short of the count, which is set from the returned value instead.
        std::memcpy(static_cast<void*>(&situation), record, kCount);
        situation.count = *count;
    }
    // Has to run before the post, or listeners would see the mvpId of the previous situation.
    // After a refused record it works on the members still held.
    calculateMVP();
    post(kVersusSituationArrived);
}

void VersusProcessor::processChallengeListResult(unsigned, const void* record, unsigned length)
{
    challengeCount = copyEntries<DungeonChallengeDTO>(record, length, challenges).value_or(challengeCount);
    post(kChallengesArrived);
}
