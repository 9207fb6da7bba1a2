/*
 * Draws an equipment cell from its stored state. An owned item's id goes before a required type,
 * and setItemType draws a bare type without storing an owned id. Every redraw starts with reset(),
 * which also deselects the cell, and fills the parts again from the config tables. Counts, dots,
 * names and VIP marks are put on top by separate calls, which belong after the item is set,
 * because drawing an item hides the count and replaces the name and the VIP level.
 */
#include "Game/Ui/Common/Cells/UiGoodsItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Ui/Common/Cells/CellCache.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/RenderTexture.h"

static constexpr int kRedDot = 3;
static constexpr int kBlueDot = 4;

/// The wearer's name takes the colour of the item's star.
static engine::Color colorOfStar(int star)
{
    static constexpr engine::Color kColors[]
        = { { 214, 255, 199, 255 }, { 178, 214, 255, 255 }, { 234, 207, 255, 255 }, { 255, 231, 171, 255 } };
    // The table covers stars 0 to 3; any other star gives white.
    return star >= 0 && star < std::ssize(kColors) ? kColors[star] : kPureWhite;
}

static ItemEntry* findItem(int id) { return itemBag().getItemEntryById(id); }

void UiGoodsItem::onInit()
{
    bind(imgIcon, "img_item");
    bind(imgLock, "img_lock");
    bind(imgFrame, "img_frame");
    bind(imgAdvance, "img_quality");
    bind(imgWorn, "img_put_on");
    bind(imgRarity, "img_degree");
    bind(imgDot, "img_new_tips");
    bind(imgVipBg, "img_viplevel_bg");
    bind(imgVip, "img_goods_viplevel");
    bind(txtName, "txt_goods_name");
    bind(txtWearer, "txt_hero_name");
    bind(txtCount, "txt_num");
    bind(txtLevel, "txt_level");
    auto* effect = getWidget("effect_selected");
    selectEffect.init(effect, kSelectEffectLayout);
    bindTouchArea(layoutTouch, "layout_touch", [this] { callCopy(onClick, this); });
    // The press animation is only the default callback. setTouchEvent replaces it, so a screen
    // with its own callback has to play the animation itself if it wants it.
    onTouch = [](UiGoodsItem* cell, engine::TouchPhase phase) { cell->playPressAnimation(phase); };
    layoutTouch->setTouchCallback(
        [this](engine::Widget*, engine::TouchPhase phase) { callCopy(onTouch, this, phase); });
    // reset() does not touch the dot, the VIP background or the count, so they get their hidden
    // state here.
    imgDot->setVisible(false);
    imgVipBg->setVisible(false);
    txtCount->setVisible(false);
    reset();
}

void UiGoodsItem::reset()
{
    for (engine::Node* part :
        std::initializer_list<engine::Node*> { imgRarity, imgWorn, imgLock, imgIcon, imgFrame, txtLevel, imgAdvance })
        part->setVisible(false);
    setSelected(false);
}

// --- What is shown ---

void UiGoodsItem::setItemID(int id)
{
    itemId = id;
    redraw();
}

void UiGoodsItem::clear()
{
    // Gray is taken off directly, not through setGray(false), which does nothing unless the item
    // is still found in the bag.
    if (std::exchange(isGray, false))
        HelperUtils::setSpriteGray(getBoundNode(), false);
    imgDot->setVisible(false);
    // This redraws, so a cell with a required type shows the missing item again instead of staying
    // empty.
    setItemID(-1);
}

void UiGoodsItem::setRequiredItemTypeAndGrade(int type, int advance)
{
    requiredType = type;
    requiredAdvance = advance;
    redraw();
}

void UiGoodsItem::redraw()
{
    reset();
    // An owned id that the bag does not know leaves the cell blank; it does not fall back to the
    // required item.
    if (itemId > 0)
        drawOwned();
    else if (requiredType > 0)
        drawRequired();
}

void UiGoodsItem::drawOwned()
{
    const ItemEntry* entry = findItem(itemId);
    const auto* item = entry ? findConfig<ItemConfig>(entry->itemType) : nullptr;
    if (!item)
        return;
    drawItem(*item, entry->level, entry->grade);
    // The lock setting is read only while drawing and its setter does not redraw, so it has to be
    // set before the item id.
    imgLock->setVisible(entry->isLocked == 1 && enableLock);
    showWearer(entry->heroId, *item);
}

void UiGoodsItem::setItemType(int type, int level, int advance)
{
    // The owned id stays as it was, so a later redraw() shows that item and not this type.
    itemType = type;
    reset();
    if (const auto* item = findConfig<ItemConfig>(type))
        drawItem(*item, level, advance);
}

void UiGoodsItem::drawItem(const ItemConfig& item, int level, int advance)
{
    vipLevel = item.vip;
    showFile(imgIcon, item.icon);
    // Degree and advance count from 1 and the tables from 0: degree 1 takes entry 0. The star in
    // drawRequired is used as it is.
    showFrame(imgRarity, g_ItemRarityRes[item.degree - 1]);
    showFrame(imgAdvance, g_ItemQualityTextRes[advance - 1]);
    // drawRequired() grays icon and quality on their own, and reset() only hides them, so the gray
    // has to be undone here.
    if (requiredType > 0)
        HelperUtils::setSpriteGray(imgIcon, false); // the missing item has come
    if (requiredAdvance > 0)
        HelperUtils::setSpriteGray(imgAdvance, false);
    txtLevel->setVisible(true);
    setText(txtLevel, level);
    txtCount->setVisible(false);
    txtName->setString(item.name);
}

void UiGoodsItem::showWearer(int heroId, const ItemConfig& item)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    const auto* config = hero ? findConfig<HeroConfig>(hero->heroType) : nullptr;
    imgWorn->setVisible(config);
    if (!config)
        return;
    txtWearer->setString(config->name);
    txtWearer->setTextColor(colorOfStar(item.star));
}

void UiGoodsItem::drawRequired()
{
    const auto* item = findConfig<ItemConfig>(requiredType);
    if (!item)
        return;
    vipLevel = item->vip;
    showFile(imgIcon, item->icon);
    // The frame is shown for a missing item only; the reset() before each redraw hides it once an
    // owned one takes the place.
    showFrame(imgFrame, g_ItemStarFrameEmptyRes[item->star]);
    showFrame(imgRarity, g_ItemRarityRes[item->degree - 1]);
    showFrame(imgAdvance, g_ItemQualityTextRes[requiredAdvance - 1]);
    HelperUtils::setSpriteGray(imgIcon, true);
    HelperUtils::setSpriteGray(imgAdvance, true);
    txtCount->setVisible(false);
    txtName->setString(item->name);
}

// --- Counts, marks, looks ---

void UiGoodsItem::setTotalNum(int count)
{
    txtCount->setVisible(true);
    setText(txtCount, count);
}

void UiGoodsItem::setNumProgress(int have, int need)
{
    txtCount->setVisible(true);
    txtCount->setString(std::to_string(have) + "/" + std::to_string(need));
}

void UiGoodsItem::setSelected(bool on)
{
    if (std::exchange(isSelected, on) != on)
        on ? selectEffect.play(true) : selectEffect.stop();
}

void UiGoodsItem::setGray(bool gray)
{
    if (gray) {
        isGray = true;
        txtWearer->setTextColor(kPureWhite);
        HelperUtils::setSpriteGray(getBoundNode(), true);
        return;
    }
    const ItemEntry* entry = findItem(itemId);
    const auto* item = entry ? findConfig<ItemConfig>(entry->itemType) : nullptr;
    // Without a known owned item the cell stays gray and isGray stays true, so clear() can still
    // undo it.
    if (!item)
        return;
    isGray = false;
    txtWearer->setTextColor(colorOfStar(item->star));
    HelperUtils::setSpriteGray(getBoundNode(), false);
}

void UiGoodsItem::showDot(int status, bool shown)
{
    showFrame(imgDot, g_DotTipsStatus[status]);
    // Comes after showFrame so that the caller's choice decides whether the dot is seen.
    imgDot->setVisible(shown);
}

void UiGoodsItem::showRedDotTips(bool shown) { showDot(kRedDot, shown); }
void UiGoodsItem::showBlueDotTips(bool shown) { showDot(kBlueDot, shown); }

void UiGoodsItem::showVip(bool shown)
{
    imgVipBg->setVisible(false); // VIP marks are out of use
    if (shown && vipLevel > 0)
        imgVip->loadTexture("common/TY_PIC_Item_v" + std::to_string(vipLevel) + ".png", engine::PictureKind::Frame);
}

void UiGoodsItem::showItemName(bool visible, const std::string& name)
{
    txtName->setVisible(visible);
    // An empty name keeps the text that drawing the item has set. The visibility lasts through
    // redraws, since reset() leaves the name alone.
    if (!name.empty())
        txtName->setString(name);
}

void UiGoodsItem::setToucheEnable(bool on) { layoutTouch->setTouchEnabled(on); }

void UiGoodsItem::buildCache()
{
    engine::Node* base = nullptr;
    engine::Node* content = nullptr;
    bind(base, "layoutBase");
    bind(content, "nodeVisual");
    bakeCell(cache, base, getBoundNode()->getContentSize(), content);
}
