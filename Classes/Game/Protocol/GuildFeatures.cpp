/*
 * Implements the guild processor's technologies, gifts, letters, strategy, gold packets, supplies,
 * tasks and peerage lists. Most requests are a numbered row of words, while letters and supplies
 * fill a record. Most answers take one path: the record replaces a list held by the processor, the
 * list is sorted if its order matters, and a message tells listeners to read it again. A list that
 * is rejected normally ends the handler before the message. The counting methods work on the lists
 * as last received, so they are only as fresh as the latest answer.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GuildTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Runtime/Post.h"

#include <tuple>

// --- Technologies ---

void GuildProcessor::requestGuildTechList() { sendWords(277, 0); }

void GuildProcessor::requestDonateTech(int techId, int kind) { sendWords(278, techId, kind); }

void GuildProcessor::requestRecommendTech(int techId, int isRecommended) { sendWords(279, techId, isRecommended); }

void GuildProcessor::processGuildTechListResponse(unsigned, const void* record, unsigned length)
{
    if (!techs.replace(record, length))
        return;
    // Swapping a and b in the first field puts recommended technologies first, while ids still
    // rise. With 7 recommended and 3 and 5 not, the order is 7, 3, 5.
    techs.sort([](const GuildTechEntry& a, const GuildTechEntry& b) {
        return std::tie(b.isRecommended, a.techId) < std::tie(a.isRecommended, b.techId);
    });
    post(kGuildTechsArrived);
}

int GuildProcessor::getGuildTechRecommendCount() const
{
    return static_cast<int>(
        std::count_if(techs.begin(), techs.end(), [](const GuildTechEntry& tech) { return tech.isRecommended == 1; }));
}

// --- Gifts ---

void GuildProcessor::requestGuildGiftList() { sendWords(295); }

void GuildProcessor::requestReceiveGuildGift(int giftId) { sendWords(297, giftId); }

void GuildProcessor::requestReceiveAllGuildGift() { sendWords(298, 0); }

// The first word chooses between one gift, 0 with its id, and all invalid gifts, 1 with an id of
// 0.
void GuildProcessor::requestRemoveGuildGift(int giftId) { sendWords(296, 0, giftId); }

void GuildProcessor::requestRemoveAllInvalidGuildGifts() { sendWords(296, 1, 0); }

void GuildProcessor::processGuildGiftInfoResponse(unsigned, const void* record, unsigned length)
{
    // Comes before the check so that the wait also ends when the record is rejected.
    endWait();
    if (!gifts.replace(record, length, { offsetof(S2CGuildGifts, count), sizeof(S2CGuildGifts) }))
        return;
    // The record may be read as a whole head only because replace has accepted it. The count is
    // then overwritten with the number of gifts really held in the list.
    giftHead = *static_cast<const S2CGuildGifts*>(record);
    giftHead.count = gifts.getCount();
    post(kGuildGiftsArrived);
}

void GuildProcessor::processGuildGiftKeySync(unsigned, const void* record, unsigned length)
{
    // A key change travels alone and leaves the gift list untouched.
    if (const auto* arrived = readRecord<S2CPlayerValue>(record, length)) {
        giftKey = arrived->value;
        post(kGuildGiftKeyChanged);
    }
}

int GuildProcessor::getGuildGiftCount() const
{
    // Counts the gifts still to be received, not the length of the list.
    return static_cast<int>(
        std::count_if(gifts.begin(), gifts.end(), [](const GuildGiftEntry& gift) { return gift.isReceived == 0; }));
}

// --- Letters ---

static void sendLetter(int id, const char* text)
{
    // Guild and nation letters share this record and differ only in the id, 288 or 291. A null
    // text is sent as an empty one.
    RequestLetter request { .id = id, .text = {} };
    setFieldTerminated(request.text, text ? text : "");
    sendRecord(request);
}

void GuildProcessor::requestGuildLetterList() { sendWords(287, 0); }

void GuildProcessor::requestGuildLetterSubmit(const char* text) { sendLetter(288, text); }

void GuildProcessor::requestGuildLetterRemove(int letterId) { sendWords(289, letterId); }

void GuildProcessor::requestNationLetterList() { sendWords(290, 0); }

void GuildProcessor::requestNationLetterSubmit(const char* text) { sendLetter(291, text); }

void GuildProcessor::requestNationLetterRemove(int letterId) { sendWords(292, letterId); }

void GuildProcessor::processGuildLetterNew(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CGuildLetter>(record, length)) {
        // Only the newest letter is kept here; it is not added to the list, which changes when a
        // full list arrives. Guild and nation letters share this field.
        lastLetter = *arrived;
        post(kGuildLetterArrived, arrived);
    }
}

void GuildProcessor::processNationLetterNew(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CGuildLetter>(record, length)) {
        lastLetter = *arrived;
        post(kNationLetterArrived, arrived);
    }
}

bool GuildProcessor::takeLetters(const void* record, unsigned length)
{
    // Guild and nation lists use the same storage, so whichever arrives last replaces the other.
    // The message posted by the caller tells which kind it holds.
    if (!letters.replace(record, length))
        return false;
    // Oldest first.
    letters.sort([](const GuildLetterEntry& a, const GuildLetterEntry& b) { return a.time < b.time; });
    return true;
}

void GuildProcessor::processGuildLetterList(unsigned, const void* record, unsigned length)
{
    if (takeLetters(record, length))
        post(kGuildLettersArrived);
}

void GuildProcessor::processNationLetterList(unsigned, const void* record, unsigned length)
{
    if (takeLetters(record, length))
        post(kNationLettersArrived);
}

// --- Strategy ---

void GuildProcessor::requestStrategyUnits() { sendWords(115); }

void GuildProcessor::requestStrategyPublish(int slot, int strategyType, int cityId)
{
    sendWords(116, slot, strategyType, cityId);
}

void GuildProcessor::requestStrategyCancel(int slot) { sendWords(117, slot); }

void GuildProcessor::processGuildStrategyResponse(unsigned, const void* record, unsigned length)
{
    // Unlike the list handlers, this posts its message after every record.
    strategy = copyHead<S2CStrategyUnitsResponse>(record, length);
    post(kStrategyArrived);
}

bool GuildProcessor::isStrategyTarget(int cityId) const
{
    // City ids start above 0; without this test a question about city 0 would match any unit whose
    // city is 0.
    return cityId > 0
        && std::any_of(std::begin(strategy.units), std::end(strategy.units),
            [cityId](const StrategyUnit& unit) { return unit.cityId == cityId; });
}

// --- Packets of gold ---

void GuildProcessor::requestPacketList() { sendWords(109); }

void GuildProcessor::requestPacketRecieve(int packetId) { sendWords(110, packetId); }

void GuildProcessor::requestPacketRecieveView(int packetId) { sendWords(111, packetId); }

void GuildProcessor::requestPacketPublish(int packetType) { sendWords(112, packetType); }

void GuildProcessor::requestPacketHistory() { sendWords(113); }

void GuildProcessor::requestPacketRanking(int kind) { sendWords(114, kind); }

void GuildProcessor::processPacketsList(unsigned, const void* record, unsigned length)
{
    // The count is the third word, at byte 8, and the entries follow at byte 12.
    if (!packets.replace(record, length, { .countAt = 8, .head = 12, .isLoose = true }))
        return;
    // Read only after replace has accepted the record, since this cast checks neither null nor
    // length.
    packetListValue = static_cast<const S2CPlayerValue*>(record)->value;
    packets.sort([](const PacketsEntry& a, const PacketsEntry& b) {
        // Packets in state 0 come first, and within each group the higher order wins because a and
        // b are swapped in the second field. States other than 0 count as equal.
        return std::tuple(a.state != 0, b.order) < std::tuple(b.state != 0, a.order);
    });
    post(kPacketsArrived);
}

void GuildProcessor::processPacketsRecieve(unsigned, const void* record, unsigned)
{
    // The contents are not read; the arrival itself is the news.
    if (record)
        post(kPacketReceived);
}

void GuildProcessor::processPacketsRecieveReview(unsigned, const void* record, unsigned)
{
    if (record)
        post(kPacketReviewed);
}

void GuildProcessor::processPacketsHistory(unsigned, const void* record, unsigned length)
{
    // A single rank entry sits between the id and the count, so the count's place depends on the
    // size of PacketRankEntry and the list begins one word after it.
    static constexpr size_t kCountAt = sizeof(int32_t) + sizeof(PacketRankEntry);
    if (!packetHistory.replace(record, length, { kCountAt, kCountAt + sizeof(int32_t), true }))
        return;
    // Copies the entry that follows the id. memcpy needs no alignment and relies on replace having
    // accepted the record first.
    std::memcpy(&packetHistoryHead, static_cast<const char*>(record) + sizeof(int32_t), sizeof(packetHistoryHead));
    post(kPacketHistoryArrived);
}

void GuildProcessor::processPacketsRanking(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readHead<S2CPlayerValue>(record, length);
    if (!arrived)
        return;
    // The value picks one of two rankings and is also the array index, so anything but 0 and 1
    // must not get through.
    if (arrived->value == 0 || arrived->value == 1)
        packetRanks[arrived->value].replace(record, length, { .countAt = 8, .head = 12, .isLoose = true });
    post(kPacketRankingArrived);
}

bool GuildProcessor::isPacketsActived() const
{
    // Needs both the server's tip and a packet in the local list that is not fully taken, so it
    // stays false until that list has arrived.
    return player().contentTips.guildPackets != 0
        && std::any_of(packets.begin(), packets.end(),
            [](const PacketsEntry& packet) { return packet.takenCount != packet.totalCount; });
}

// --- Supplies for members ---

void GuildProcessor::requestGuildSupplySupplyList() { sendWords(280, 0); }

void GuildProcessor::requestGuildSupplyReceiveList() { sendWords(281, 0); }

void GuildProcessor::requestGuildSupplySupply(
    int first, int second, int third, const std::vector<GuildSupplyItem>& items)
{
    RequestGuildSupply request { .values = { first, second, third } };
    // Stops at the shorter of the two lengths: items beyond the record's slots are not sent, and
    // slots without an item keep their initial values.
    for (size_t i = 0; i < std::min(items.size(), std::size(request.firsts)); ++i) {
        // Each item is split over three parallel arrays, so one index must mean the same item in
        // all of them.
        request.firsts[i] = items[i].first;
        request.seconds[i] = items[i].second;
        request.thirds[i] = items[i].third;
    }
    sendRecord(request);
}

void GuildProcessor::requestGuildSupplyCancel(int supplyId) { sendWords(283, supplyId); }

void GuildProcessor::requestGuildSupplyReceive(int supplyId) { sendWords(284, supplyId); }

void GuildProcessor::requestGuildSupplyReject(int supplyId) { sendWords(285, supplyId); }

void GuildProcessor::requestGuildSupplyRemove(int supplyId) { sendWords(286, supplyId); }

void GuildProcessor::processGuildSupplySendList(unsigned, const void* record, unsigned length)
{
    if (suppliesSent.replace(record, length))
        post(kSuppliesSentArrived);
}

void GuildProcessor::processGuildSupplyReceiveList(unsigned, const void* record, unsigned length)
{
    if (!suppliesReceived.replace(record, length))
        return;
    // Lower states first, and within a state the higher order first, because b and a are swapped
    // there.
    suppliesReceived.sort([](const GuildSupplyEntry& a, const GuildSupplyEntry& b) {
        return std::tie(a.state, b.order) < std::tie(b.state, a.order);
    });
    post(kSuppliesReceivedArrived);
}

// Marks the supply locally so that the list can show it at once; sending the request is up to
// requestGuildSupplyCancel. Supplies that are no longer pending keep their state, and no message
// is posted.
void GuildProcessor::cancelGuildSupplySupplyItem(int supplyId)
{
    static constexpr int kPending = 0, kCancelled = 3;
    for (GuildSupplyEntry& supply : suppliesSent)
        if (supply.supplyId == supplyId && supply.state == kPending)
            supply.state = kCancelled;
}

// Gives 1 or 0, not the counter itself.
int GuildProcessor::getGuildSupplyCount() const { return player().getCounter(kCounterGuildSupply) > 0; }

int GuildProcessor::calculateSupplyTicket(int kind, int amount) const
{
    // Kinds 0 and 1 need a ticket for every 100,000, kind 2 for every 1000; the 0 for other kinds
    // marks them as free and must be caught before dividing.
    const int64_t perTicket = kind == 0 || kind == 1 ? 100'000 : kind == 2 ? 1000 : 0;
    // Rounds up: 250,000 of kind 0 gives 349,999 / 100,000 = 3 tickets, exactly 100,000 gives 1,
    // and 0 gives none. The 64-bit divisor keeps the sum from overflowing near the largest int.
    return perTicket == 0 ? 0 : static_cast<int>((amount + perTicket - 1) / perTicket);
}

// --- Tasks ---

void GuildProcessor::requestGuildTaskSign() { sendWords(293, 0); }

void GuildProcessor::requestGuildTaskAwardReceive(int awardId) { sendWords(294, awardId); }

int GuildProcessor::getReceiveAbleCount(int taskType, int progress) const
{
    const auto* task = findConfig<GuildTaskConfig>(taskType);
    int count = 0;
    // The null test sits in the loop condition, so a type without a row gives 0. With thresholds
    // of 10, 20 and 30 and a progress of 25, the count is 2, less one for each of those two awards
    // already received.
    for (int i = 0; task && i < 3; ++i)
        count += progress >= task->number[i]
            && !TaskProcessor::sharedTaskProcessor()->hasAwardBeenReceived(task->awardID[i]);
    return count;
}

bool GuildProcessor::getOpenAwardBoxAll(int taskType, int progress) const
{
    const auto* task = findConfig<GuildTaskConfig>(taskType);
    // Looks only at the third threshold and ignores whether awards were claimed; a type without a
    // row gives false.
    return task && progress >= task->number[2];
}

int GuildProcessor::getGuildTaskCount() const
{
    int count = 0;
    // Adds up awards and not tasks, so one task can contribute up to three.
    for (const GuildTaskEntry& task : tasks)
        count += getReceiveAbleCount(task.taskType, task.progress);
    return count;
}

/// Smaller sorts first: awards to claim, then what is not done, then the type. What has no row comes last.
static auto taskOrder(const GuildTaskEntry& task)
{
    // Each of the first three fields is false for the group that goes first. A task with an award
    // to claim gives (false, false, ...) and beats one without, (false, true, ...), even if it is
    // complete; the type makes the order definite.
    return std::tuple(!findConfig<GuildTaskConfig>(task.taskType),
        guild().getReceiveAbleCount(task.taskType, task.progress) == 0,
        guild().getOpenAwardBoxAll(task.taskType, task.progress), task.taskType);
}

bool GuildProcessor::compareGuildTaskEntry(const GuildTaskEntry& a, const GuildTaskEntry& b)
{
    return taskOrder(a) < taskOrder(b);
}

void GuildProcessor::sortGuildTaskList()
{
    tasks.sort(compareGuildTaskEntry);
    // Sorting also announces the list, so any caller makes listeners refresh. Claiming an award
    // changes the sort keys without a new list arriving.
    post(kGuildTasksArrived);
}

void GuildProcessor::processGuildTaskListResponse(unsigned, const void* record, unsigned length)
{
    // sortGuildTaskList posts the message, so none is needed here.
    if (tasks.replace(record, length))
        sortGuildTaskList();
}

// --- Peerage as the guild once showed it ---

void GuildProcessor::requestOfficialCount() { sendWords(309); }

void GuildProcessor::requestOfficialPlayer(int peerage) { sendWords(310, peerage); }

void GuildProcessor::requestSignAward() { sendWords(311); }

void GuildProcessor::processOfficialCountResponse(unsigned, const void* record, unsigned length)
{
    // Both peerage lists share one layout setting and keep the server's order.
    if (officialCounts.replace(record, length, kLooseList))
        post(kPeerageCountsArrived);
}

void GuildProcessor::processOfficialPlayerResponse(unsigned, const void* record, unsigned length)
{
    if (officialPlayers.replace(record, length, kLooseList))
        post(kPeeragePlayersArrived);
}
