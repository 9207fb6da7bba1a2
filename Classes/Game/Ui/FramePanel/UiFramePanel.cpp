/*
 * Requests the celebrity list on each showing and redraws the ten slots when it arrives. The
 * admire button asks for a reward, and its answer only refreshes that button. Slots report touches
 * back through showTip() and hideTip(), which fill and place the one tip they share.
 */
#include "Game/Ui/FramePanel/UiFramePanel.h"

#include "Game/Data/AwardTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/FramePanel/Kinds.h"
#include "Game/Ui/FramePanel/UiFrameItem.h"
#include "Game/Ui/Screen.h"
#include "engine/loop/Director.h"

static const RegisterUi<UiFramePanel> kRegistration(kUiFramePanel);

static constexpr int kRankFormat = 187, kUnrankedFormat = 188;
static constexpr float kTipGap = 20;

void UiFramePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiFramePanel::bindMembers()
{
    bindClose();
    bindClick(btnAdmire, "btn_idmire", [] {
        player().requestCelebrityReward();
        beginWait();
    });
    bindParts(slots, "slot_%d");
    // A slot draws nothing until it has its index, so this must come before the first refresh().
    for (int slot = 0; slot < kSlots; ++slot)
        slots[slot]->setItemIndex(slot);
    bind(tip, "img_tip");
    bind(txtDesc, "txt_desc");
    bind(txtRank, "txt_rank");
    hideTip();
}

void UiFramePanel::onShow()
{
    observeAnswer(kCelebritiesArrived, &UiFramePanel::onRecieveList);
    observeAnswer(kCelebrityAwarded, &UiFramePanel::onRecieveReward);
    player().requestCelebrityList();
    beginWait();
}

void UiFramePanel::refresh()
{
    for (UiFrameItem* slot : slots) {
        slot->show();
        slot->refresh();
    }
    refreshButton();
}

// A counter of 0 leaves the button on; one counted award turns it off.
void UiFramePanel::refreshButton() { btnAdmire->setEnabled(player().getCounter(kCounterCelebrityAward) < 1); }

void UiFramePanel::onRecieveReward(const S2CCommonAwardResult& answer)
{
    if (answer.result == 0)
        refreshButton();
}

void UiFramePanel::showTip(int slotIndex, engine::Vec2 worldPoint)
{
    if (!getRootNode())
        return;
    tip->setVisible(true);
    if (const auto* honour = findConfig<CelebrityConfig>(slotIndex + 1)) {
        const CelebrityEntry* holder = findCelebrity(slotIndex);
        setText(txtDesc, honour->desc);
        // A vacant slot still gets its description, but no line about rank.
        txtRank->setVisible(holder != nullptr);
        if (holder)
            setText(txtRank,
                formatText(holder->ownRank >= 1 ? kRankFormat : kUnrankedFormat, holder->value, holder->ownRank));
    }
    placeTip(worldPoint);
}

/// Above the finger and to its left.
void UiFramePanel::placeTip(engine::Vec2 worldPoint)
{
    const engine::Size size = tip->getContentSize();
    const float windowHeight = engine::Director::getInstance()->getWindowSize().height;
    // This is the lower left corner of the tip in world space. For a touch at x = 200 and a tip
    // 300 wide, x comes to -100 and is moved to 0.
    engine::Vec2 corner { worldPoint.x - size.width, worldPoint.y + kTipGap };
    if (corner.x < 0)
        corner.x = 0;
    // In a window 640 high, a tip 200 high at y = 500 would reach 700, so it is lowered to 420 and
    // ends 20 below the edge.
    if (corner.y + size.height > windowHeight)
        corner.y = windowHeight - size.height - kTipGap;
    // The corner was worked out in world space, so it is converted to the space of layout_detail.
    tip->setPosition(getWidget("layout_detail")->toNodeSpace(corner));
}

void UiFramePanel::hideTip()
{
    if (getRootNode())
        tip->setVisible(false);
}
