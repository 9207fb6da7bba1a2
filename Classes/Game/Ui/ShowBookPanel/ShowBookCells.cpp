/*
 * Fills the cells of the show book from the config tables and passes taps on. Setting a type
 * stores it and calls refresh, in which each kind of cell looks up its row and sets pictures, name
 * and greyness. A tap calls choose, which finds the open book and gives the type to its hero or
 * item page; with no book open nothing happens.
 */
#include "Game/Ui/ShowBookPanel/ShowBookCells.h"

#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/UiShowBookHeroPage.h"
#include "Game/Ui/ShowBookPanel/UiShowBookItemPage.h"
#include "Game/Ui/ShowBookPanel/UiShowBookPanel.h"

void UiShowBookSlot::onInit()
{
    bind(imgHead, "head");
    bind(txtName, "txt_name");
    getWidget("img_viplevel_bg")->setVisible(false); // VIP marks are out of use
    selectEffect.init(getWidget("effect_selected"), kSelectEffectLayout);
    bindTouchArea(
        "touch", [this] { choose(); }, kClickSound)
        ->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { playPressAnimation(phase); });
}

// Hiding ends the selection effect, so a cell shown again does not bring back its old selection.
void UiShowBookSlot::onHide()
{
    UiBindComponent::onHide();
    reset();
}

void UiShowBookSlot::setType(int entryType)
{
    // Stored first because refresh reads it back through getType.
    type = entryType;
    refresh();
}

void UiShowBookSlot::setSelected(bool on) { on ? selectEffect.play(true) : selectEffect.stop(); }

// --- Heroes ---

void UiShowBookHeroSingleItem::onInit()
{
    UiShowBookSlot::onInit();
    bind(imgFrame, "frame");
    bind(imgRarity, "img_type");
    bind(imgSoldierKind, "soldier_kind");
}

void UiShowBookHeroSingleItem::refresh()
{
    const auto* hero = findConfig<HeroConfig>(getHeroType());
    if (!hero)
        return;
    showFile(imgHead, hero->rectangleHead);
    showFrame(imgFrame, g_StarFrameEmptyRes[hero->star]);
    showFrame(imgRarity, g_HeroRarityResSmall[hero->degree]);
    showFrame(imgSoldierKind, g_SoldierKindSelfRes[hero->kind]);
    setText(txtName, hero->name);
    // Called with true or false each time, so a cell that is given another type can also lose its
    // grey.
    HelperUtils::setSpriteGray(getBoundNode(), !heroBag().isHaveHeroType(hero->id));
}

void UiShowBookHeroSingleItem::choose() const
{
    if (const auto* book = findOpenPanel<UiShowBookPanel>())
        book->getHeroPage()->setHeroType(getHeroType());
}

// --- Items ---

void UiShowBookItemSingleItem::onInit()
{
    UiShowBookSlot::onInit();
    bind(imgRarity, "img_degree");
}

void UiShowBookItemSingleItem::refresh()
{
    const auto* item = findConfig<ItemConfig>(getItemType());
    if (!item)
        return;
    showFile(imgHead, item->icon);
    // Degrees count from 1 and the table from 0: degree 1 takes the first picture.
    showFrame(imgRarity, g_ItemRarityRes[item->degree - 1]);
    setText(txtName, item->name);
    HelperUtils::setSpriteGray(getBoundNode(), isGray());
}

bool UiShowBookItemSingleItem::isGray() const { return itemBag().getItemCountByType(getItemType()) < 1; }

void UiShowBookItemSingleItem::choose() const
{
    if (const auto* book = findOpenPanel<UiShowBookPanel>())
        book->getItemPage()->setItemType(getItemType());
}
