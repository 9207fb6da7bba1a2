/*
 * Shows the player's stock of one resource as a short number and as a bar filled by its share of
 * the capacity. setEconomyType stores the pair, sets the icon and finds the pair's row in
 * kResources, which decides where amount and capacity come from. The observed messages go through
 * refreshUi into setEconomyType again with the stored pair, and a touch uses the same row to
 * choose a tab of the gain panel.
 */
#include "Game/Ui/Common/Resources/UiResourceItemWithProgress.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Framework/UiManager.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Layout.h"
#include "engine/widget/Text.h"

static constexpr Message<> kStocksOutdated { 42 }; // nobody posts it
static constexpr int kMiddleIcon = 1;

static constexpr struct {
    int type;
    int param;
    int producer; // the building whose level tells the capacity; 0: a fixed one
    int gainTab; // where the panel of the ways to more shows it, in type 1
} kResources[] = {
    { kAwardTroops, kSoldiers, 0, kSoldierCurrency },
    { kAwardTroops, kForage, 0, kForageCurrency },
    { kAwardMoney, kWood, 10, kWood },
    { kAwardMoney, kStone, 11, kStone },
    { kAwardMoney, kIron, 12, kIron },
};

static auto findResource(int type, int param)
{
    return std::ranges::find_if(
        kResources, [type, param](const auto& row) { return row.type == type && row.param == param; });
}

void UiResourceItemWithProgress::onInit()
{
    bind(imgIcon, "img_icon");
    bind(txtValue, "txt_value");
    bind(btnAdd, "btn_add");
    bind(layoutTouch, "layout_touch");
    bind(barProgress, "bar_res_progress");
    bindClick(layoutTouch, [this] { handleClick(); }, kNoSound);
    observe({ kEconomyChanged, kCityResourcesChanged, kStocksOutdated }, &UiResourceItemWithProgress::refreshUi);
}

void UiResourceItemWithProgress::setEconomyType(int economyType, int economyParam)
{
    type = economyType;
    param = economyParam;
    HelperUtils::setImageIconByRes(type, param, imgIcon, kMiddleIcon);
    const auto resource = findResource(type, param);
    // A pair without a row, such as the initial (0, -1), leaves number and bar as they were.
    if (resource == std::end(kResources))
        return;
    const int amount
        = type == kAwardTroops ? player().getResourceByType(param) : player().getEconomyByType(type, param);
    // Only the two troop rows have producer 0, so param 1 takes the barrack's capacity and the
    // other one that of forage.
    const int capacity = resource->producer > 0 ? BuildingUtils::calculateResourceTotalCapcity(resource->producer)
        : param == 1                            ? BuildingUtils::getBarrackCapcity()
                                                : BuildingUtils::getForageCapcity();
    txtValue->setString(shortNumber(amount));
    // 100.0 keeps the division from dropping fractions: 50 of 200 gives 25. A capacity of 0 counts
    // as full, which also avoids dividing by it.
    barProgress->setPercent(capacity == 0 ? 100 : static_cast<float>(amount * 100.0 / capacity));
}

void UiResourceItemWithProgress::handleClick()
{
    const auto resource = findResource(type, param);
    if (resource == std::end(kResources))
        return;
    // Troops go out under kAwardMoney too, because the panel finds a tab only for that type.
    if (auto* panel = UiManager::getInstance()->openUi<UiResourceMultiGainPanel>(kUiResourceMultiGainPanel))
        panel->setSelectedTab(kAwardMoney, resource->gainTab);
}
