/*
 * Shows an award through one of up to three cells: the general award cell, an item cell or a hero
 * cell. Each setter makes its cell the visible one through showOnly(), fills it and then writes
 * the name. Where the layout lacks the item or hero cell, its setter falls back to the award cell.
 */
#include "Game/Ui/Common/Cells/UiAwardItemComponent.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/RowNames.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "engine/widget/Text.h"

void UiAwardItemComponent::onInit()
{
    bind(txtName, "txt_awardname");
    bindPart(award, "node_award");
    if (findWidget<engine::Node>("node_item"))
        bindPart(item, "node_item");
    if (findWidget<engine::Node>("node_hero"))
        bindPart(hero, "node_hero");
    // Null matches no bound cell, so the entry starts with all of them hidden.
    showOnly(nullptr);
    setSwallowTouches(false);
    autoToRootSize();
}

void UiAwardItemComponent::showOnly(const engine::Ref* cell)
{
    award->getBoundNode()->setVisible(award == cell);
    if (item)
        item->getBoundNode()->setVisible(item == cell);
    if (hero)
        hero->getBoundNode()->setVisible(hero == cell);
}

// The item and hero cells are not given the count, so it joins the name: "Bow" and 3 give "Bow
// x3".
void UiAwardItemComponent::showName(const std::string& name, int count)
{
    txtName->setString(name.empty() ? "" : name + " x" + std::to_string(count));
}

void UiAwardItemComponent::setAwardItem(int type, int id, int count)
{
    showOnly(award);
    award->setAward(type, id, count);
    txtName->setString(award->getAwardName());
}

void UiAwardItemComponent::setEquipItem(int itemId, int, int itemType, int count)
{
    if (!item)
        return setAwardItem(kAwardItem, itemType, count);
    showOnly(item);
    // Without a held item the cell is drawn from the type alone.
    if (itemId <= 0)
        item->setItemType(itemType, 1, 1);
    else if (itemBag().getItemEntryById(itemId))
        item->setItemID(itemId);
    showName(nameOfRow<ItemConfig>(itemType), count);
}

void UiAwardItemComponent::setHeroItem(int heroId, int, int heroType, int count)
{
    if (!hero)
        return setAwardItem(kAwardHero, heroType, count);
    showOnly(hero);
    if (heroId <= 0)
        hero->setCommonHero(heroType, 1, 1, 0);
    else if (heroBag().getHeroEntryById(heroId))
        hero->setHeroID(heroId);
    showName(nameOfRow<HeroConfig>(heroType), count);
}
