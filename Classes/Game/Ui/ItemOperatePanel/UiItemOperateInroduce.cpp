/*
 * Describes one item of the bag and leads from it to the item window, for levels or grades, or to
 * the hero window. Just the id is kept, and the item is looked up anew at each refresh and press,
 * so the buttons do nothing once it is gone. The filters stored here do not touch the description;
 * they are handed to the item window when it opens.
 */
#include "Game/Ui/ItemOperatePanel/UiItemOperateInroduce.h"

#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kPickersOrder = 0; // of the hero handler

void UiItemOperateInroduce::onInit()
{
    bindPart(bigView, "img_icon");
    bind(txtName, "txt_name");
    bind(txtDesc, "txt_desc");
    bind(txtLevel, "txt_lv");
    bind(txtOwner, "txt_owner");
    bind(imgOwner, "img_ownerIcon");
    bindRichText(txtMasters, "txt_owner_desc", true);
    bind(properties[0].value, "txt_property");
    bind(properties[1].value, "txt_property2");
    bindAll(txtBases, { "txt_property_base", "txt_property2_base" });
    for (const int number : { 1, 2 }) {
        // Name and icon are bound as optional, unlike the values above, so a layout may do without
        // them.
        bindOptional(properties[number - 1].name, formatted("txt_property_t%d", number));
        bindOptional(properties[number - 1].icon, formatted("img_property_icon_t%d", number));
    }
    bindClick("btn_lvlup", [this] { openItemWindow(true); });
    bindClick("btn_advance", [this] { openItemWindow(false); });
    bindClick("btn_equip", [this] { openHeroWindow(); });
}

void UiItemOperateInroduce::setItemID(int id)
{
    // The same id is not turned away: a repeated call draws the item's changed level, wearer or
    // values.
    itemId = id;
    refresh();
}

void UiItemOperateInroduce::refresh()
{
    const HeldItem item = findHeldItem(itemId);
    // The big view gets the id even when no item is found; the texts then keep what they last
    // showed.
    bigView->setItemID(itemId);
    if (!item)
        return;
    // Checked before the first text is set, so a level without a table row leaves the texts as
    // they were.
    if (!findConfig<ItemLevelConfig>(item.entry->level))
        return showMessageWarn("itemEntry: ItemLevelConfig not found");
    setText(txtName, item.config->name);
    setText(txtDesc, item.config->desc);
    setText(txtLevel, item.entry->level);
    for (const int number : { 1, 2 }) {
        const PropertyLine& line = properties[number - 1];
        // The value and its base are shown or hidden together, as the item has the property or
        // lacks it.
        setAllVisible({ line.value, txtBases[number - 1] }, line.show(item, number));
        setText(txtBases[number - 1], propertyOf(*item.config, number).base);
    }
    showWearer(imgOwner, txtOwner, *item.entry);
    // Follows the icon, so it must come after showWearer().
    txtOwner->setVisible(imgOwner->isVisible());
    showMasters(txtMasters, *item.config);
}

void UiItemOperateInroduce::openItemWindow(bool toLevelUp) const
{
    const ItemEntry* item = itemBag().getItemEntryById(itemId);
    if (!item)
        return;
    // Each limit bars just its own button: an item at the highest level can still go on to the
    // grade page.
    if (toLevelUp && item->level >= kHighestLevel)
        return showMessageWarn(kHighestItemLevelText);
    if (!toLevelUp && item->grade >= kHighestItemGrade)
        return showMessageWarn(kHighestItemGradeText);
    // The members are copied to locals before panels are closed. Nothing below reads this object,
    // so the code still holds if closing takes this view away; keep it so when adding steps.
    const int id = itemId, bagGenre = genre, bagPropertyKind = propertyKind;
    closePanelsAbove(kUiItemLevelUpPanel);
    if (auto* window = openPanel<UiItemLevelUpPanel>()) {
        window->setGeneFilterType(bagGenre);
        window->setPropertyFilterType(bagPropertyKind);
        toLevelUp ? window->showLevelUpPage() : window->showAdvancePage();
        window->setItemID(id);
    }
}

/// On the item's wearer, or else on the first hero.
void UiItemOperateInroduce::openHeroWindow() const
{
    const HeldItem item = findHeldItem(itemId);
    if (!item)
        return;
    int heroId = item.entry->heroId;
    // Nobody wears the item, so the first hero in the pickers' order whose type has a config is
    // taken. With no such hero the window stays shut.
    if (heroId < 1) {
        const std::vector<int> heroIds = listHeroes(
            kPickersOrder, [](const HeroEntry& hero) { return findConfig<HeroConfig>(hero.heroType) != nullptr; });
        if (heroIds.empty())
            return;
        heroId = heroIds.front();
    }
    closePanelsAbove(kUiHeroOperatePanel);
    if (auto* window = openPanel<UiHeroOperatePanel>()) {
        window->setUiType(UiHeroOperatePanel::kEquipment); // it may have lain open on another page
        window->resetHeroListTabs();
        window->showEquipments(kItemGenres);
        window->setHeroID(heroId, 0);
    }
}
