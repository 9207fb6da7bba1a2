#include "Game/Ui/ShopPanel/UiRechargePanel.h"

#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiRechargePanel> kRegistration(kUiRechargePanel);

static constexpr int kGiftWaits = 1;
static constexpr size_t kShownAwards = 3;

static const S2CActivityList& activities() { return ActivityProcessor::sharedActivityProcessor()->activities; }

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
    bindClose();
    bindClick("layout", popPanel, kNoSound);
    bindClick(btnRecharge, "btn_recharge", [] { openPanel(kUiShopPanel); });
    bindClick(btnReceive, "btn_receive", [this] { claim(); });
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
    activityId = gift ? gift->id : -1;
    setAllVisible(awards, false);
    if (!gift)
        return;
    const auto cells = std::span(awards).first(kShownAwards);
    showAwardsInPlace(cells, *gift);
    for (UiRechargeAwardItem* cell : cells)
        if (cell->getShow())
            cell->playUiAnimation("animation_effect", true);
}

void UiRechargePanel::claim() const
{
    if (activityId >= 0)
        ActivityProcessor::sharedActivityProcessor()->requestNewActivityAwardRecieve(activityId);
}

void UiRechargePanel::newActivityAwardReceive(const S2CCommonAwardResult& result)
{
    popPanel();
    showAwardTips(&result);
}
