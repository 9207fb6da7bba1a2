/*
 * Draws what a hero wears in one equipment slot. The item comes from a hero and slot looked up in
 * the item bag, from an owned item's id, or from a bare type with level and grade. Each way hides
 * the item's parts first and ends in drawItem, so a failed lookup leaves the slot's background
 * picture without an item. The selection effect runs apart from this and survives a redraw.
 */
#include "Game/Ui/Common/Cells/UiEquipItem.h"

#include "Game/Data/ItemTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Ui/Screen.h"

static constexpr const char* kSlotPictures[] = { "common/Item_Img_Bg_Weapon.png", "common/Item_Img_Bg_Armor.png",
    "common/Item_Img_Bg_Horse.png", "common/Item_Img_Bg_Book.png" };

void UiEquipItem::onInit()
{
    bind(imgIcon, "img_item");
    bind(imgFrame, "img_frame");
    bind(imgSlot, "img_equip_type");
    bind(imgRarity, "img_degree");
    bind(imgAdvance, "img_quality");
    bind(txtLevel, "txt_level");
    auto* node = getWidget("txt_num");
    node->setVisible(false);
    bind(node, "effect_selected");
    selectEffect.init(node, kSelectEffectLayout);
    bindClick("layout_touch", [this] { callCopy(onClick, this); }, kNoSound);
    hideItem();
}

void UiEquipItem::setHeroID(int id)
{
    heroId = id;
    redraw();
}

void UiEquipItem::setEquipSlotID(int id)
{
    slotId = id;
    redraw();
}

void UiEquipItem::redraw()
{
    hideItem();
    if (!heroBag().getHeroEntryById(heroId))
        return;
    // The slot id doubles as the item genre: slot 2 shows the horse picture and asks the bag for
    // an item of genre 2. The picture is set before the lookup, so a slot without an item still
    // shows its kind.
    setItemGenre(slotId);
    drawEntry(itemBag().getItemByHeroIDAndItemGenre(heroId, slotId));
}

void UiEquipItem::hideItem()
{
    for (engine::Node* part :
        std::initializer_list<engine::Node*> { imgFrame, imgIcon, imgAdvance, imgRarity, txtLevel })
        part->setVisible(false);
}

void UiEquipItem::setEquipByID(int itemId)
{
    hideItem();
    drawEntry(itemBag().getItemEntryById(itemId));
}

void UiEquipItem::drawEntry(const ItemEntry* entry)
{
    if (const auto* item = entry ? findConfig<ItemConfig>(entry->itemType) : nullptr)
        drawItem(*item, entry->level, entry->grade);
}

void UiEquipItem::setEquipByType(int itemType, int level, int advance)
{
    hideItem();
    if (const auto* item = findConfig<ItemConfig>(itemType))
        drawItem(*item, level, advance);
}

void UiEquipItem::drawItem(const ItemConfig& item, int level, int advance)
{
    setItemGenre(item.genre);
    showFile(imgIcon, item.icon);
    showFrame(imgFrame, g_ItemStarFrameEmptyRes[item.star]);
    showFrame(imgRarity, g_ItemRarityRes[item.degree - 1]);
    showFrame(imgAdvance, g_ItemQualityTextRes[advance - 1]);
    txtLevel->setVisible(true);
    setText(txtLevel, level);
}

void UiEquipItem::setItemGenre(int genre)
{
    // A genre without a picture keeps the one loaded before.
    if (const std::string_view picture = PictureTable(kSlotPictures)[genre]; !picture.empty())
        imgSlot->loadTexture(picture, engine::PictureKind::Frame);
}

void UiEquipItem::setSelected(bool on)
{
    // The effect is touched only when the state changes, so selecting twice does not start it
    // again. The state is recorded even while the effect is switched off.
    if (std::exchange(selected, on) != on)
        (on && showsSelection) ? selectEffect.play(true) : selectEffect.stop();
}
