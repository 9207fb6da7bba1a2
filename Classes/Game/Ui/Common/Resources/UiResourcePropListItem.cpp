/*
 * Makes a row out of one prop, with the buttons that the number held allows. setPropType stores
 * prop and need and leaves the drawing to doRefresh, which can also run alone when only the held
 * number has changed. fillPropList builds the rows of a list, and reorderPropList hands other
 * props to rows that stand.
 */
#include "Game/Ui/Common/Resources/UiResourcePropListItem.h"

#include "Game/Data/PropTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Common/Resources/UiPropMultiUsePanel.h"
#include "Game/Ui/Screen.h"

void UiResourcePropListItem::onInit()
{
    bind(imgIcon, "img_prop_icon");
    bind(txtTitle, "txt_prop_title");
    bind(txtDesc, "txt_prop_desc");
    bind(txtHeld, "txt_prop_num");
    bind(txtPrice, "txt_buy_to_use_gold_count");
    bindTouchArea(btnSingle, "btn_prop_single", [this] { useOne(); }, kClickSound);
    bindTouchArea(btnMulti, "btn_prop_multi", [this] { useSeveral(); }, kClickSound);
    bindTouchArea(btnBuy, "btn_prop_buy", [this] { buyAndUse(); }, kClickSound);
    // Has to be read before doRefresh first moves the button, as the layout's own place is lost
    // after that.
    singleX = btnSingle->getPositionX();
}

void UiResourcePropListItem::setPropType(int prop, int resourceNeed)
{
    propId = prop;
    need = resourceNeed;
    doRefresh();
}

void UiResourcePropListItem::doRefresh()
{
    const auto* resource = findConfig<PropResourceConfig>(propId);
    if (!resource)
        return;
    const int held = heldProps(propId);
    setText(txtTitle, resource->name);
    setText(txtDesc, resource->desc);
    setText(txtHeld, held);
    btnSingle->setVisible(held >= 1);
    btnMulti->setVisible(held >= 2);
    btnBuy->setVisible(held == 0);
    // With one held, the multi button is hidden and the single one moves into its place. With two
    // or more it goes back to singleX.
    btnSingle->setPositionX(held < 2 ? btnMulti->getPositionX() : singleX);

    const auto* prop = findConfig<PropMainConfig>(propId);
    showFile(imgIcon, prop ? std::string_view(prop->icon) : "");
    setText(txtPrice, prop ? std::to_string(prop->buyPrice) : "");
}

void UiResourcePropListItem::useOne() const
{
    beginWait();
    propBag().requestPropFastUse(propId, 1);
}

void UiResourcePropListItem::useSeveral() const
{
    const auto* resource = findConfig<PropResourceConfig>(propId);
    if (!resource)
        return;
    // A need of 1000 and a stock of 400 hand 600 to the panel. A stock of 1000 or more hands over
    // kNothingMissing.
    const int missing = need - player().getEconomyByType(resource->resType, resource->resParam);
    openPanel(&UiPropMultiUsePanel::bindMultiUseResProp, propId, missing > 0 ? missing : kNothingMissing, 0);
}

void UiResourcePropListItem::buyAndUse() const
{
    const auto* resource = findConfig<PropResourceConfig>(propId);
    const auto* prop = findConfig<PropMainConfig>(propId);
    if (!resource || !prop)
        return;
    // The callback holds copies of id and price instead of the row, which may show another prop by
    // the time the question is answered.
    confirmGold(formatText(kBuyFormat, resource->name, 1, prop->buyPrice), [id = propId, price = prop->buyPrice] {
        // Gold is checked at the answer, not before the question, since the stock can change in
        // between.
        if (!HelperUtils::checkPlayerRes(kAwardMoney, kGold, price, true))
            return;
        beginWait();
        propBag().requestPropFastBuyAndUse(id);
    });
}

void fillPropList(engine::ListView* list, std::span<const int> propIds, int need)
{
    fillList<UiResourcePropListItem>(list, static_cast<int>(propIds.size()),
        [&](UiResourcePropListItem* row, int index) { row->setPropType(propIds[index], need); });
    list->jumpToTop();
}

void reorderPropList(const engine::ListView* list, std::span<const int> propIds)
{
    // Three props for five rows change the first three, and an index without a row is passed over.
    // The need of the changed rows becomes 0.
    for (int index = 0; index < std::ssize(propIds); ++index)
        if (auto* row = rowAt<UiResourcePropListItem>(list, index))
            row->setPropType(propIds[index], 0);
}
