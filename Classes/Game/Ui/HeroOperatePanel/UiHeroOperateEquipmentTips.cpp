/*
 * Shows an item, or two side by side for comparison, with the buttons that fit how the tips were
 * opened. Both styles start with begin(), which stores the hero and the target and hides the three
 * equip buttons; the style then brings back the one that applies. A worn item is remembered by its
 * genre and a listed one by its id, with -1 in the other field. The button handlers look the item
 * up again from these instead of keeping a pointer.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateEquipmentTips.h"

#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroEquipmentsPage.h"
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kGradeFormat = 23;

// Frames of the layout; those of a list by the placement.
static constexpr int kSlotFrame = 10;
static constexpr int kOneItemFrames[] = { 15, 0 };
static constexpr int kTwoItemsFrames[] = { 20, 5 };

void UiHeroOperateEquipmentTips::onInit()
{
    sides = { bindSide("bg_1"), bindSide("bg_2") };
    bindClick("btn_lvlup", [this] { levelUp(); }, kNoSound);
    bindClick(btnEquip, "btn_equip", [this] { equip(); }, kNoSound);
    bindClick(btnReplace, "btn_replace", [this] { equip(); }, kNoSound);
    bindClick(btnUnequip, "btn_unequip", [this] { unequip(); }, kNoSound);
}

UiHeroOperateEquipmentTips::Side UiHeroOperateEquipmentTips::bindSide(const char* name)
{
    Side side { .node = getWidget(name) };
    // A side may lack the goods cell or the masters' label; showItem() skips whichever is null.
    if (engine::Node* goods = side.node->findByName("goods"))
        side.cell = keep(make<UiGoodsItem>(goods, UiGoodsItem::kLayout));
    side.txtMasters = replaceTextWithRich(side.node->find<engine::Text>("txt_owner_desc"), true);
    return side;
}

void UiHeroOperateEquipmentTips::showItem(const Side& side, const ItemEntry* entry)
{
    // A null entry, or one without a table row, leaves the side as it was.
    const HeldItem item { entry, entry ? findConfig<ItemConfig>(entry->itemType) : nullptr };
    if (!item)
        return;
    engine::Node* node = side.node;
    if (side.cell)
        side.cell->setItemID(entry->itemId);
    if (side.txtMasters)
        showMasters(side.txtMasters, *item.config);
    setTextBelow(node, "txt_name", item.config->name);
    setTextBelow(node, "txt_grade", formatText(kGradeFormat, entry->grade));
    // The labels are looked up by name within the given side, so one loop serves both sides. The
    // order of the values is that of PropertyLine: name, icon, value.
    for (const int number : { 1, 2 })
        PropertyLine { node->find<engine::Text>(formatted("txt_p_n_%d", number)),
            node->find<engine::ImageView>(formatted("img_p_%d", number)),
            node->find<engine::Text>(formatted("txt_p_v_%d", number)) }
            .show(item, number);
    if (engine::Node* second = node->findByName("node_p_2"))
        second->setVisible(propertyOf(*item.config, 2).isShown());
}

void UiHeroOperateEquipmentTips::begin(int wearerId, int genre, int itemId)
{
    heroId = wearerId;
    slotGenre = genre;
    listItemId = itemId;
    setAllVisible({ btnEquip, btnReplace, btnUnequip }, false);
}

void UiHeroOperateEquipmentTips::showEquipItemStyle(int wearerId, int genre)
{
    begin(wearerId, genre, -1);
    // With nothing worn in that slot, the buttons stay hidden and neither the content nor the
    // frame changes.
    if (const HeldItem worn = findWornItem(heroId, genre)) {
        btnUnequip->setVisible(true);
        setBgContent1(worn.entry);
        gotoFrameAndPause(kSlotFrame);
    }
}

void UiHeroOperateEquipmentTips::showListItemStyle(int wearerId, int itemId, int placement)
{
    begin(wearerId, -1, itemId);
    const HeldItem item = findHeldItem(itemId);
    if (!item)
        return;
    setBgContent1(item.entry);
    const HeldItem worn = findWornItem(heroId, item.config->genre);
    // The worn item of this genre can be the listed one itself. Then the replace button is visible
    // but disabled, and no second item is shown.
    const bool wearsAnother = worn && worn.entry->itemId != itemId;
    (worn ? btnReplace : btnEquip)->setVisible(true);
    btnReplace->setEnabled(wearsAnother);
    if (wearsAnother)
        setBgContent2(worn.entry);
    // The comparison serves as the index 0 or 1: with another item worn, placement 0 pauses at
    // frame 20 and placement 1 at frame 5.
    gotoFrameAndPause((wearsAnother ? kTwoItemsFrames : kOneItemFrames)[placement >= 1]);
}

// --- Buttons ---

void UiHeroOperateEquipmentTips::levelUp()
{
    // Genre 0 is a slot too, so only a negative one means that the tips came from the list.
    if (const HeldItem item = slotGenre >= 0 ? findWornItem(heroId, slotGenre) : findHeldItem(listItemId)) {
        hide();
        openItemLevelUp(item.entry->itemId);
    }
}

void UiHeroOperateEquipmentTips::equip()
{
    // Page and item are both checked before hiding, so the tips stay open when nothing can be put
    // on.
    if (UiHeroOperateHeroEquipmentsPage* page = findOpenEquipmentsPage(); page && findHeldItem(listItemId)) {
        hide();
        page->putOn(listItemId);
    }
}

void UiHeroOperateEquipmentTips::unequip()
{
    // The button is visible only in the slot style, where slotGenre has been set.
    if (UiHeroOperateHeroEquipmentsPage* page = findOpenEquipmentsPage(); page && findWornItem(heroId, slotGenre)) {
        hide();
        page->takeOff(slotGenre);
    }
}
