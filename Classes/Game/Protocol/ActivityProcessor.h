/*
 * Declares the shared holder of the activity state: private handlers fill its public fields from
 * the server's records, other code reads them directly, and the request methods only send.
 */
#pragma once

#include "Game/Protocol/ActivityRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// The running activities and the player's progress in them.
class ActivityProcessor : public SharedProcessor<ActivityProcessor> {
public:
    static ActivityProcessor* sharedActivityProcessor();

    virtual int init();
    void clear();

    void requestNewActivity();
    void requestNewActivityAwardRecieve(int activityId);
    void requestInNotice();
    void requestZoneGift();
    void requestWishData();
    void requestApplyWish(int slot, int giftId);
    void requestWishAward(int slot);
    void request7DayAward(int taskId);

    // Tells how many entries at the front of notices are filled.
    int noticeCount = 0;
    InNotice notices[10] {};
    S2CActivityList activities {};
    S2CDoubleActivity doubleActivity {};
    // The number of entries in the last record, not the highest task id: for tasks 3 and 40 it is
    // 2, so it is no limit for a loop over sevenDays.
    int sevenDayCount = 0;
    SevenDayEntry sevenDays[100] {}; // by task id

private:
    void processInNoticeResult(unsigned, const void*, unsigned);
    void processNewActivityList(unsigned, const void*, unsigned);
    void processDoubleActivityList(unsigned, const void*, unsigned);
    void processZoneGiftReceiveResult(unsigned, const void*, unsigned);
    void processWishGiftReceiveResult(unsigned, const void*, unsigned);
    void process7DayReceiveResult(unsigned, const void*, unsigned);

    static const Incoming<ActivityProcessor> kIncoming[];
};
