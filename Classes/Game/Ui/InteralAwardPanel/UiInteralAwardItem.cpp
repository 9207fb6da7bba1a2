/*
 * Draws one award of the points activity and asks for it when tapped. loadData() keeps the award's
 * id and claim slot, then picks the look from the player's points and that slot's state. Whether
 * the effect is visible doubles as the flag that a claim is possible, which onClickedItem() reads
 * back. onInit() must run first, as loadData() uses the parts bound there.
 */
#include "Game/Ui/InteralAwardPanel/UiInteralAwardItem.h"

#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/IntegrationProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Screen.h"

static constexpr float kPressedScale = 0.98f;

enum ClaimState { kNoSlot = -1, kUnclaimed, kClaimed };

static IntegrationProcessor& activity() { return *IntegrationProcessor::sharedIntegrationProcessor(); }

void UiInteralAwardItem::onInit()
{
    bindPart(cell, "awardItem");
    cell->clear();
    cell->hide();
    bindPart(claimEffect, "effect", "ui/activity/activityTodaySignAwardEffect.csb");
    claimEffect->playUiAnimation("animation0", true);
    bindTouchArea(imgBackground, "bg", [this] { onClickedItem(); }, kClickSound);
    imgBackground->setTouchCallback([](engine::Widget* area, engine::TouchPhase phase) {
        area->setScale(phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved ? kPressedScale : 1);
    });
}

int UiInteralAwardItem::getClaimState() const
{
    // The slot comes from the table and the list from the activity's data, so an index outside the
    // list gives kNoSlot, which counts as neither claimable nor claimed.
    const auto& states = activity().integration.isClaimed;
    return claimSlot >= 0 && claimSlot < std::ssize(states) ? states[claimSlot] : kNoSlot;
}

void UiInteralAwardItem::loadData(const IntegrationAwardConfig& award)
{
    awardId = award.id;
    claimSlot = award.activityIndex;
    cell->setAward(award.awardType, award.awardParam, 1);
    cell->show();
    if (award.awardCount > 1)
        cell->setNumber(award.awardCount);
    setText(getWidget<engine::Text>("txt_name"), cell->getAwardName());
    setText(getWidget<engine::BitmapText>("txt_score"), award.score);

    const bool isReached = player().getCounter(kCounterPoints) >= award.score;
    const bool canClaim = isReached && getClaimState() == kUnclaimed;
    showFrame(imgBackground, isReached ? "interalaward/bg_item1.png" : "interalaward/bg_item2.png");
    showFrame(getWidget<engine::ImageView>("Image_1"),
        isReached ? "interalaward/bg_score1.png" : "interalaward/bg_score2.png");
    getWidget("mask")->setVisible(!isReached);
    getWidget("img_aware_get")->setVisible(getClaimState() == kClaimed);
    claimEffect->setVisible(canClaim);
    // A cell that took touches would catch the tap meant for the background, so it gives way while
    // the award can be claimed.
    cell->setEnableTouch(!canClaim);
}

void UiInteralAwardItem::onClickedItem() const
{
    // The state is read again here because it may have changed since loadData() last set the
    // effect.
    if (!claimEffect->getShow() || getClaimState() == kClaimed)
        return;
    activity().requestIntegrationAward(awardId);
    beginWait();
}
