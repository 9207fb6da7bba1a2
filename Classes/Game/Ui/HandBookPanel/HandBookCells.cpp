/*
 * Fills the cells that show a hero's souls or an item's pieces, and the rows that hold them. A
 * cell is given a type, looks it up in the tables and in the bag, and hands picture, star and
 * counts to showPiece, which the two kinds share. A tap passes the type on to the matching page of
 * the open bag panel.
 */
#include "Game/Ui/HandBookPanel/HandBookCells.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroPage.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemPage.h"
#include "Game/Ui/PropOperatePanel/UiMagicItemOperatePanel.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/ClippingNode.h"

static constexpr int kLowestClippedStar = 2; // from here on a piece has a shape of its own
static constexpr float kMaskThreshold = 0.1f;
static constexpr const char* kSelectedGlow = "common/TY_Select_Effect_2.png";

void UiHandBookCell::onInit()
{
    bind(imgFrame, "frame");
    bind(imgHead, "head");
    bind(txtCount, "txt_count");
    // Optional because cells outside a row have no caption; setCaption checks for that.
    bindOptional(txtName, "txt_item_name");
    bind(barCount, "progress_count");
    bind(nodeStencil, "node_stencil");
    engine::Node* effect = getWidget("effect_selected");
    selectEffect.init(effect, kSelectEffectLayout);
    if (auto* glow = effect->find<engine::ImageView>("img_bg"))
        showFrame(glow, kSelectedGlow);
    engine::Widget* area = bindTouchArea("touch", [this] { onClicked(); }, kClickSound);
    area->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { playPressAnimation(phase); });
}

void UiHandBookCell::setCaption(const std::string& name)
{
    if (txtName)
        setText(txtName, name);
}

void UiHandBookCell::showPiece(const std::string& picture, int star, int held, int needed)
{
    // The star picks both the clipping and the frame table, so the two must be decided together:
    // star 1 gets a plain picture in an empty star frame, star 2 a clipped one in a piece frame.
    const bool isShaped = star >= kLowestClippedStar;
    setClipped(isShaped);
    showFile(imgHead, picture);
    showFrame(imgFrame, isShaped ? g_PieceFrameRes[star] : g_StarFrameEmptyRes[star]);
    setText(txtCount, formatted("%d/%d", held, needed));
    barCount->setPercent(static_cast<float>(percentOf(held, needed)));
}

/// The picture moves into the cell's one clipping node, and out of it again.
void UiHandBookCell::setClipped(bool on)
{
    // The clipping node is made once, for the first shaped piece. If a cell shows star 1, then 3,
    // then 1, the first call does nothing, the second builds the node, and the third moves the
    // picture back to nodeStencil and hides the node. A later shaped piece uses it again.
    if (on && !clip) {
        engine::Node* mask = getWidget("spr_mask");
        mask->setVisible(true);
        clip = HelperUtils::createStencilMask(imgHead, mask, false, kMaskThreshold);
        nodeStencil->addChild(clip);
    } else if (clip && clip->isVisible() != on) {
        // This reference keeps the picture alive between leaving one parent and joining the next.
        // Without it, removal could drop the last one.
        const engine::RefPtr<engine::Node> head = imgHead;
        head->removeFromParent(false);
        (on ? clip : nodeStencil)->addChild(head);
        clip->setVisible(on);
    }
}

// --- Souls

void UiHandBookHeroSingleItem::onInit()
{
    UiHandBookCell::onInit();
    bind(imgRarity, "img_type");
    bind(imgSoldierBg, "img_soldier_bg");
    bind(imgSoldierKind, "soldier_kind");
}

void UiHandBookHeroSingleItem::setHeroPieceId(int heroType)
{
    type = heroType;
    refresh();
}

void UiHandBookHeroSingleItem::refresh()
{
    const auto* hero = findConfig<HeroConfig>(type);
    // A type that the table doesn't know leaves the cell as it was.
    if (!hero)
        return;
    // Without an entry in the bag the hero still shows, with 0 of the souls needed.
    const SoulEntry* held = heroBag().getSoulEntryByHeroType(type);
    showPiece(hero->rectangleHead, hero->star, held ? held->count : 0, hero->soul);
    setCaption(hero->name);
    showFrame(imgRarity, g_HeroRarityResSmall[hero->degree]);
    showFrame(imgSoldierBg, g_HeroSoldierBgRes[hero->star]);
    showFrame(imgSoldierKind, g_SoldierKindSelfRes[hero->kind]);
}

void UiHandBookHeroSingleItem::onClicked()
{
    // With no bag panel open the tap has no effect.
    if (const auto* bag = findOpenPanel<UiMagicItemOperatePanel>())
        bag->getSoulPage()->setHeroPieceID(type);
}

void UiHandBookHeroListItem::onInit()
{
    bindParts(cells, "hero_%d");
    // The row takes on the size of its layout's root node.
    setContentSize(getRootNode()->getContentSize());
}

// --- Pieces

void UiHandBookItemSingleItem::onInit()
{
    UiHandBookCell::onInit();
    bind(imgRarity, "img_degree");
}

void UiHandBookItemSingleItem::setItemPieceId(int itemType)
{
    type = itemType;
    refresh();
}

void UiHandBookItemSingleItem::refresh()
{
    const auto* item = findConfig<ItemConfig>(type);
    if (!item)
        return;
    const PieceEntry* held = itemBag().getPieceEntryByPieceType(type);
    showPiece(item->icon, item->star, held ? held->count : 0, item->needs);
    setCaption(item->name);
    // An item's degree counts from 1 and the pictures from 0, so degree 1 takes picture 0. A
    // hero's degree indexes its own table directly.
    showFrame(imgRarity, g_ItemRarityRes[item->degree - 1]);
}

void UiHandBookItemSingleItem::onClicked()
{
    if (const auto* bag = findOpenPanel<UiMagicItemOperatePanel>())
        bag->getPiecePage()->setItemPieceID(type);
}

void UiHandBookItemListItem::onInit()
{
    bindParts(cells, "item_%d");
    setContentSize(getRootNode()->getContentSize());
}
