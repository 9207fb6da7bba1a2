/*
 * Cells of the selection list, eight to a row. The list gives a row its index, the row numbers its
 * cells from it, and the panel then puts a hero and a tick into each. A tap changes nothing here:
 * it goes to the open panel, which decides and calls setSelected back.
 */
#include "Game/Ui/HeroSelectPanel/UiHeroSelectListItem.h"

#include "Game/Ui/Common/Cells/HeroBadges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroSelectPanel/UiHeroSelectPanel.h"
#include "Game/Ui/Screen.h"

void UiHeroSelectSingleItem::onInit()
{
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(imgFollower, "img_follower");
    bind(tick, "spr_selected");
    tick->setVisible(false);
    bindPart(portrait, "heroIcon");
    const auto tell = [this] {
        if (auto* panel = findOpenPanel<UiHeroSelectPanel>())
            panel->onItemSelectedStageChange(this);
    };
    bindTouchArea("layout_touch", tell, kClickSound)
        ->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { playPressAnimation(phase); });
}

void UiHeroSelectSingleItem::onHide()
{
    UiBindComponent::onHide();
    setHeroID(-1);
}

void UiHeroSelectSingleItem::setHeroID(int id)
{
    // The same id is not drawn again, so a new level would not show. onHide sets -1, which makes
    // the next showing draw afresh.
    if (std::exchange(heroId, id) == id)
        return;
    const auto [hero, config] = findHeldHero(id);
    if (!config)
        return;
    portrait->setHeroID(id);
    setText(txtName, config->name);
    setText(txtLevel, hero->level);
    showFollowerMark(imgFollower, *hero, *config);
}

void UiHeroSelectSingleItem::setSelected(bool selected)
{
    isSelected = selected;
    tick->setVisible(selected);
}

void UiHeroSelectSingleItem::reset()
{
    // Without a hero id the unused cell no longer answers the panel's search by id.
    heroId = itemIndex = -1;
    setSelected(false);
}

void UiHeroSelectListItem::onInit()
{
    bindParts(cells, "hero_%d", 1);
    setContentSize(getRootNode()->getContentSize());
}

void UiHeroSelectListItem::setItemIndex(int index)
{
    UiComponent::setItemIndex(index);
    // Row 2 numbers its eight cells 16 to 23; a negative row index empties them instead.
    int place = index * static_cast<int>(cells.size());
    for (UiHeroSelectSingleItem* card : cells)
        index < 0 ? card->reset() : card->setItemIndex(place++);
}
