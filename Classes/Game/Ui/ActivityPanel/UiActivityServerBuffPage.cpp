/*
 * Draws the zone's subsidy from the held activity list: three awards, the same three multiplied by
 * the rate, and the days left. The button requests the gift, and receiveResult shows the award or
 * a refusal and then redraws the page.
 */
#include "Game/Ui/ActivityPanel/UiActivityServerBuffPage.h"

#include "Game/Data/TaskTables.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Screen.h"

#include <climits>

static constexpr int kRefusedText = 619;

void UiActivityServerBuffPage::onInit()
{
    bindParts(dayAwards, "dayAward_%d");
    bindParts(totalAwards, "totalAward_%d");
    bindAll(captions, { "txt_buff_receive", "txt_buff_received" });
    bind(txtDaysLeft, "txt_left_days");
    bindClick(btnReceive, "btn_receive", [] {
        beginWait();
        activities().requestZoneGift();
    });
    observeAnswer(kZoneGiftReceived, &UiActivityServerBuffPage::receiveResult);
}

void UiActivityServerBuffPage::refreshUi(bool)
{
    const S2CActivityList& held = heldActivities();
    if (const auto* gift = findConfig<ZoneGiftConfig>(held.zoneGiftId)) {
        for (size_t cell = 0; cell < dayAwards.size(); ++cell) {
            // Multiplied in 64 bits and clamped, since the product can exceed an int: 2,000,000 at
            // a rate of 2,000 is 4,000,000,000 and is shown as 2,147,483,647.
            const int64_t total = int64_t { gift->awardCount[cell] } * held.serverBuffRate;
            dayAwards[cell]->setAward(gift->awardType[cell], gift->awardParam[cell], gift->awardCount[cell]);
            totalAwards[cell]->setAward(gift->awardType[cell], gift->awardParam[cell],
                static_cast<int>(std::clamp<int64_t>(total, 0, INT_MAX)));
        }
    }
    setText(txtDaysLeft, held.serverBuffDays);
    // Also serves as the index of the caption: 0 shows the open one, 1 the received one, even when
    // only the days ran out.
    const bool isOver = held.serverBuffState == kStepReceived || held.serverBuffDays <= 0;
    btnReceive->setEnabled(!isOver);
    showOneOf(captions, isOver);
}

void UiActivityServerBuffPage::receiveResult(const S2CCommonAwardResult& result)
{
    if (result.result != 0)
        showMessageWarn(kRefusedText);
    else
        showAwardTips(&result);
    refreshUi(false);
}
