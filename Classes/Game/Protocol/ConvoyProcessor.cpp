/*
 * Sends the player's convoy requests as numbered messages and keeps the server's answers in the
 * fields of one shared processor. An answer is checked, stored and then announced with a post, so
 * receivers that get no data with the message read the fields. The member list and the invitation
 * are not stored: they travel only as a pointer with the message. init() has to run before answers
 * can reach the handlers.
 */
#include "Game/Protocol/ConvoyProcessor.h"

#include "Game/Protocol/NoticeRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"

#include <tuple>

const Incoming<ConvoyProcessor> ConvoyProcessor::kIncoming[] = {
    { 172, &ConvoyProcessor::processConvoyTaskResponse },
    { 173, &ConvoyProcessor::processConvoyInfoDetail },
    { 174, &ConvoyProcessor::processConvoyRobList },
    { 175, &ConvoyProcessor::processConvoyAwardList },
    { 289, &ConvoyProcessor::processConvoyGroupGroupInfo },
    { 290, &ConvoyProcessor::processConvoyGroupList },
    { 291, &ConvoyProcessor::processConvoyGroupMemberList },
    { 292, &ConvoyProcessor::processConvoyInvateNotity },
};

ConvoyProcessor* ConvoyProcessor::shareConvoyProcessor() { return shared(); }

int ConvoyProcessor::init()
{
    // clear() ends by unregistering the handlers, so it must come before registerIncoming; in the
    // other order no answer would arrive.
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void ConvoyProcessor::clear()
{
    robberCount = 0;
    std::fill(std::begin(robbers), std::end(robbers), ConvoyRobDto {});
    ownGroup = {};
    ownConvoy = {};
    unregisterIncoming(kIncoming);
}

// --- Requests ---

void ConvoyProcessor::requestConvoyGroupInfo() { sendWords(349, 0); }

void ConvoyProcessor::requestConvoyGroupList() { sendWords(350, 0); }

void ConvoyProcessor::requestConvoyGroupMemberInfo(int groupId) { sendWords(351, groupId); }

void ConvoyProcessor::requestConvoyGroupOp(int operation, int value)
{
    // Ordered by operation, not by request id: operation 4 (dismiss) takes kRequests[3], which is
    // 344. An operation outside 1 to 6 sends nothing.
    static constexpr int kRequests[] = { 343, 345, 346, 344, 347, 348 };
    if (operation >= 1 && operation <= static_cast<int>(std::size(kRequests)))
        sendWords(kRequests[operation - 1], value);
}

// The request counts tasks from 1, so index 0 goes out as 1.
void ConvoyProcessor::requestConvoyGroupDispatch(int index) { sendWords(177, index + 1); }

void ConvoyProcessor::requestConvoyRobberList(int convoyId) { sendWords(179, convoyId); }

void ConvoyProcessor::requestConvoyGroupAwardList() { sendWords(185, 0); }

void ConvoyProcessor::requestConvoyAward(int awardId) { sendWords(186, awardId); }

// --- Lookups ---

int ConvoyProcessor::getLeaderIdByGroupId(int groupId) const
{
    const auto end = groups + groupCount;
    // Searches only the first groupCount entries, because a shorter list leaves older groups
    // behind it in the array.
    const auto found
        = std::find_if(groups, end, [groupId](const GroupEntry& group) { return group.groupId == groupId; });
    return found == end ? -1 : found->leaderId;
}

int ConvoyProcessor::getCaptainIdInMembers(const GroupMemberMain* members) const
{
    // Null members end the loop at once and give -1; empty places before the first player are
    // skipped.
    for (int i = 0; members && i < 5; ++i)
        if (members[i].playerId > 0)
            return members[i].playerId;
    return -1;
}

// --- Answers ---

void ConvoyProcessor::processConvoyTaskResponse(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CConvoy>(record, length)) {
        // Stored before the post, since the message carries no data and receivers look at
        // ownConvoy.
        ownConvoy = arrived->convoy;
        post(kConvoyTaskArrived);
    }
}

void ConvoyProcessor::processConvoyInfoDetail(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CConvoy>(record, length)) {
        detail = arrived->convoy;
        post(kConvoyDetailArrived, &detail);
    }
}

void ConvoyProcessor::processConvoyRobList(unsigned, const void* record, unsigned length)
{
    // Tests the optional, not the number in it: a list of 0 entries still sets the count and is
    // announced.
    if (const std::optional<int> count = copyEntries<ConvoyRobDto>(record, length, robbers)) {
        robberCount = *count;
        post(kConvoyRobbersArrived);
    }
}

void ConvoyProcessor::processConvoyAwardList(unsigned, const void* record, unsigned length)
{
    if (const std::optional<int> count = copyEntries<ConvoyAwardDto>(record, length, awards)) {
        awardCount = *count;
        post(kConvoyAwardsArrived);
    }
}

void ConvoyProcessor::processConvoyGroupGroupInfo(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CGroupInfoSynch>(record, length)) {
        ownGroup = *arrived;
        post(kConvoyGroupChanged);
    }
}

static bool isMember(const GroupEntry& group, int playerId)
{
    // The count comes from the server; 7 is cut to 5 and -1 raised to 0, so the search stays
    // inside memberIds.
    const auto end = group.memberIds + std::clamp(group.memberCount, 0, 5);
    return std::find(group.memberIds, end, playerId) != end;
}

void ConvoyProcessor::processConvoyGroupList(unsigned, const void* record, unsigned length)
{
    std::vector<GroupEntry> arrived;
    if (!copyEntries(record, length, arrived))
        return;
    const int ownId = player().role.playerId;
    const auto orderOf = [ownId](const GroupEntry& group) {
        // False sorts before true, which puts the player's own group first; then the higher
        // fighting, then the lower groupId. With an own group of 500 and others of 700 and 900,
        // the order is 500, 900, 700. Widening to 64 bits keeps the negation from overflowing.
        return std::tuple(!isMember(group, ownId), -int64_t { group.fighting }, group.groupId);
    };
    std::sort(arrived.begin(), arrived.end(),
        [orderOf](const GroupEntry& a, const GroupEntry& b) { return orderOf(a) < orderOf(b); });
    // Cut only after sorting, so the own group stays even if it arrived beyond the 100th place.
    arrived.resize(std::min(arrived.size(), std::size(groups)));
    std::copy(arrived.begin(), arrived.end(), groups);
    groupCount = static_cast<int>(arrived.size());
    post(kConvoyGroupsArrived);
}

void ConvoyProcessor::processConvoyGroupMemberList(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readHead<S2CGroupMembers>(record, length);
    if (!arrived)
        return;
    // The record is const, so the count is limited in a copy. That copy ends with this method, so
    // a receiver must not keep the pointer.
    S2CGroupMembers shown = *arrived;
    shown.count = std::clamp<int>(shown.count, 0, std::size(shown.members));
    post(kConvoyMembersArrived, &shown);
}

void ConvoyProcessor::processConvoyInvateNotity(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CConvoyInvitation>(record, length);
    if (!arrived)
        return;
    ConfirmNoticeEvent notice { .targetId = arrived->targetId, .secondValue = arrived->secondValue };
    std::copy(std::begin(arrived->name), std::end(arrived->name), notice.playerName);
    post(kConfirmNotice, &notice);
}
