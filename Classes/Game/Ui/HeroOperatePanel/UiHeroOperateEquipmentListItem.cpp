/*
 * Fills a row of the equipment list from an item id and passes a tap on to the open equipment
 * page. Each refresh looks the item up anew and hides the row when it is not found. A tap does
 * nothing for an item the hero already wears, puts on a free one at once, and asks first when
 * another hero wears it.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateEquipmentListItem.h"

#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroEquipmentsPage.h"
#include "Game/Ui/Screen.h"

static constexpr int kWornByOtherFormat = 41;
static constexpr int kTakeFromOtherFormat = 171;
static constexpr int kWornText = 497;

void UiHeroOperateEquipmentListItem::onInit()
{
    bindPart(cell, "goodItem");
    cell->setToucheEnable(false); // a row that is freed under the finger would keep its pressed look
    bind(txtName, "txt_name");
    bindRichText(txtMasters, "txt_desc");
    // The layout's names count from 1, the array from 0.
    for (const int number : { 1, 2 }) {
        PropertyLine& line = properties[number - 1];
        bind(line.name, formatted("txt_property_name_%d", number));
        bind(line.icon, formatted("img_bg_prop%d", number));
        bind(line.value, formatted("txt_property_%d", number));
    }
    bind(txtWearer, "txt_equiped_name");
    bind(imgWearer, "img_bg_name");
    bindTouchArea("layout_touch", [this] { onClicked(); });
    autoToRootSize();
}

void UiHeroOperateEquipmentListItem::onClose()
{
    // The hero is kept; only the item and the mark are reset.
    itemId = -1;
    selected = false;
}

void UiHeroOperateEquipmentListItem::setItemID(int id)
{
    itemId = id;
    refresh();
}

void UiHeroOperateEquipmentListItem::refresh()
{
    const HeldItem item = findHeldItem(itemId);
    getRootNode()->setVisible(static_cast<bool>(item));
    if (!item)
        return;
    cell->setItemID(itemId);
    setText(txtName, item.config->name);
    properties[0].show(item, 1);
    // The second property may be lacking; what show() answers decides whether its icon and value
    // are visible.
    setAllVisible({ properties[1].icon, properties[1].value }, properties[1].show(item, 2));
    const int wearerId = item.entry->heroId;
    setAllVisible({ txtWearer, imgWearer }, wearerId > 0);
    if (wearerId > 0)
        setText(txtWearer,
            wearerId == heroId ? gameText(kWornText) : formatText(kWornByOtherFormat, nameOfWearer(*item.entry)));
    showMasters(txtMasters, *item.config);
}

void UiHeroOperateEquipmentListItem::onClicked() const
{
    const HeldItem item = findHeldItem(itemId);
    if (!requireHeroCanEquip(heroId) || !item || item.entry->heroId == heroId)
        return;
    // The id is copied and the page is looked up only when this runs, since an answer to the
    // question may come after the row has changed its item or the page has closed.
    const auto putOn = [id = itemId] {
        if (UiHeroOperateHeroEquipmentsPage* page = findOpenEquipmentsPage())
            page->putOn(id);
    };
    if (item.entry->heroId < 1)
        putOn();
    else if (heroBag().isHeroUnEquipItem(item.entry->heroId))
        confirm(formatText(kTakeFromOtherFormat, nameOfWearer(*item.entry)), putOn);
}
