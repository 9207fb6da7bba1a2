/*
 * Keeps what the server last sent about the activities and sends the player's requests. init()
 * registers the handlers, and each of them checks its record before it stores it, posts a message,
 * or does both. Requests change none of the kept fields; those wait for the records that arrive.
 */
#include "Game/Protocol/ActivityProcessor.h"

#include "Game/Runtime/Post.h"

const Incoming<ActivityProcessor> ActivityProcessor::kIncoming[] = {
    { 149, &ActivityProcessor::processInNoticeResult },
    { 148, &ActivityProcessor::processNewActivityList },
    { 355, &ActivityProcessor::processDoubleActivityList },
    { 171, &ActivityProcessor::processZoneGiftReceiveResult },
    { 194, &ActivityProcessor::processWishGiftReceiveResult },
    { 356, &ActivityProcessor::process7DayReceiveResult },
};

ActivityProcessor* ActivityProcessor::sharedActivityProcessor() { return shared(true); }

int ActivityProcessor::init()
{
    // Unregisters first, so that a repeated init() does not register the table twice.
    clear();
    registerIncoming(kIncoming);
    noticeCount = 0;
    activities = {};
    return 1;
}

void ActivityProcessor::clear() { unregisterIncoming(kIncoming); }

void ActivityProcessor::requestNewActivity() { sendWords(156); }

void ActivityProcessor::requestNewActivityAwardRecieve(int activityId) { sendWords(157, activityId); }

void ActivityProcessor::requestInNotice() { sendWords(158); }

void ActivityProcessor::requestZoneGift() { sendWords(175); }

void ActivityProcessor::requestWishData() { sendWords(213); }

void ActivityProcessor::requestApplyWish(int slot, int giftId) { sendWords(214, slot, giftId); }

void ActivityProcessor::requestWishAward(int slot) { sendWords(215, slot); }

void ActivityProcessor::request7DayAward(int taskId) { sendWords(444, taskId); }

void ActivityProcessor::processInNoticeResult(unsigned, const void* record, unsigned length)
{
    // A refused record leaves the count alone. No message is posted, so readers have to look at
    // the fields themselves.
    if (const std::optional<int> count = copyEntries<InNotice>(record, length, notices))
        noticeCount = *count;
}

void ActivityProcessor::processNewActivityList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CActivityList>(record, length)) {
        // Stored before the post, because the message carries no data and its receivers have to
        // find the new list here.
        activities = *arrived;
        post(kActivitiesArrived);
    }
}

void ActivityProcessor::processDoubleActivityList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CDoubleActivity>(record, length))
        doubleActivity = *arrived;
}

void ActivityProcessor::processZoneGiftReceiveResult(unsigned, const void* record, unsigned length)
{
    // Nothing is kept of this record; its content goes out with the message only.
    if (const auto* arrived = readRecord<S2CCommonAwardResult>(record, length))
        post(kZoneGiftReceived, arrived);
}

void ActivityProcessor::processWishGiftReceiveResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CWishes>(record, length))
        post(kWishesArrived, arrived);
}

void ActivityProcessor::process7DayReceiveResult(unsigned, const void* record, unsigned length)
{
    // Read into a local array first, because the table is ordered by task id and not by arrival:
    // an entry for task 7 that comes first still goes to place 7.
    SevenDayEntry arrived[100];
    const std::optional<int> count = copyEntries<SevenDayEntry>(record, length, arrived);
    if (!count)
        return;
    sevenDayCount = *count;
    // A record with entries replaces the whole table, so tasks it does not name fall back to zero.
    // An empty one leaves the old entries in place.
    if (sevenDayCount > 0)
        std::fill(std::begin(sevenDays), std::end(sevenDays), SevenDayEntry {});
    for (const SevenDayEntry& entry : std::span(arrived, static_cast<size_t>(sevenDayCount)))
        if (entry.taskId >= 0 && entry.taskId < static_cast<int>(std::size(sevenDays)))
            sevenDays[entry.taskId] = entry;
    post(kSevenDaysChanged);
}
