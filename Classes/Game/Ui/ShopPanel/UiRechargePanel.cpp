/*
 * Presents the gift for the first recharge. The state among the server's activities decides which
 * of two buttons shows: one opens the shop, the other asks for the gift. showGift finds the gift's
 * row and keeps its id in activityId for that request, and the answer closes the panel and shows
 * the awards.
 */
#include "Game/Ui/ShopPanel/UiRechargePanel.h"

#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"

static const RegisterUi<UiRechargePanel> kRegistration(kUiRechargePanel);

static constexpr int kGiftWaits = 1;
static constexpr size_t kShownAwards = 3;

static const S2CActivityList& activities() { return ActivityProcessor::sharedActivityProcessor()->activities; }

// The table may hold several groups of this activity; the one the server names is shown, and null
// means that it has no row.
static const NewActivityConfig* findGift()
{
    for (const NewActivityConfig* row : allConfigs<NewActivityConfig>())
        if (row->activityType == kActivityFirstRecharge
            && row->activityGroup == activities().groups[kActivityFirstRecharge].group)
            return row;
    return nullptr;
}

void UiRechargePanel::bindMembers()
{
    bindClick("btn_close", [this] { onClickedBtn(kCloseButton); }, kNoSound);
    bindClick("layout", popPanel, kNoSound);
    bindClick(btnRecharge, "btn_recharge", [this] { onClickedBtn(kRechargeButton); }, kNoSound);
    bindClick(btnReceive, "btn_receive", [this] { onClickedBtn(kReceiveButton); }, kNoSound);
    bindParts(awards, "awarditem_%d");
}

void UiRechargePanel::onShow()
{
    playUiAnimation("animation0", true);
    btnReceive->setVisible(activities().firstRecharge == kGiftWaits);
    btnRecharge->setVisible(activities().firstRecharge != kGiftWaits);
    observe(kActivityAwarded, &UiRechargePanel::newActivityAwardReceive);
    showGift();
}

void UiRechargePanel::showGift()
{
    const NewActivityConfig* gift = findGift();
    // With -1 the receive button sends nothing.
    activityId = gift ? gift->id : -1;
    // Comes before the early return, so that without a gift no cell is left showing. Cells beyond
    // the first three stay hidden in either case.
    setAllVisible(awards, false);
    if (!gift)
        return;
    // awards must have at least kShownAwards cells, as first() may not reach beyond the span.
    const auto cells = std::span(awards).first(kShownAwards);
    showAwardsInPlace(cells, *gift);
    // An award without a type leaves its cell hidden, and that cell gets no effect.
    for (UiRechargeAwardItem* cell : cells)
        if (cell->getShow())
            cell->playUiAnimation("animation_effect", true);
}

void UiRechargePanel::onClickedBtn(int button)
{
    // The three buttons are bound with kNoSound, so the click is heard once, from here.
    playSound(kClickSound);
    if (button == kRechargeButton)
        openPanel(kUiShopPanel);
    else if (button == kCloseButton)
        popPanel();
    else if (button == kReceiveButton && activityId >= 0) {
        beginWait();
        ActivityProcessor::sharedActivityProcessor()->requestNewActivityAwardRecieve(activityId);
    }
}

void UiRechargePanel::newActivityAwardReceive(const S2CCommonAwardResult& result)
{
    popPanel();
    showAwardTips(&result);
}
