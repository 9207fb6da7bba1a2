/*
 * Shows what a hero wears in his slots, what the items add to his attributes, and a list of items
 * to choose from by genre. refresh redraws all of it from the item and hero bags. Each change of
 * equipment starts from a copy of the worn items, alters it and passes it to request, which also
 * notes the attributes in remembered. A later refresh compares the current attributes with these
 * and plays the differences as effects. Slot, genre and tab share their numbers, apart from the
 * tab for all slots.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroEquipmentsPage.h"

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/Columns.h"
#include "Game/Data/Figure.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Ui/Common/Cells/UiEquipItem.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateEquipmentListItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/HeroOperatePanel/UiHeroSummary.h"
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kNothingBetterText = 659;
static constexpr int kVersusHeroText = 1592;
static constexpr int kChangeTexts[] = { 95, 39, 40, 41 }; // total, force, ruse, lead
static constexpr int kEquipSound = 1134;
static constexpr int kUnequipSound = 1135;
static constexpr int kShiningStar = 3;
static constexpr engine::Color kMasterItemColor = kPaleGrey;
static constexpr engine::Color kWornMasterItemColor { 231, 130, 63, 255 };
static constexpr float kMasterLineShift = -7; // for each name less than four

// Orders of the handler
static constexpr int kOneGenreOrder = 3;
static constexpr int kAllGenresOrder = 7;

/// The names of a slot's lines. No item has a third property.
static constexpr std::pair<const char*, const char*> kSlotLines[]
    = { { "txt_strength_tips", "txt_strength" }, { "txt_ruse_tips", "txt_ruse" }, { "txt_army_tips", "txt_army" } };

// Gives the order that the labels and kChangeTexts follow: { 10, 20, 30 } becomes { 60, 10, 20, 30
// }.
static std::array<int, 4> withTotalFirst(const std::array<int, 3>& attributes)
{
    const auto [force, ruse, lead] = attributes;
    return { force + ruse + lead, force, ruse, lead };
}

// A slot without an item stays 0, which a request takes as empty. Changing one slot therefore
// begins here, so that the others keep their items.
static HeroItems itemsWornBy(int heroId)
{
    HeroItems worn { .heroId = heroId, .itemIds = {} };
    for (int genre = 0; genre < kItemGenres; ++genre)
        if (const HeldItem item = findWornItem(heroId, genre))
            worn.itemIds[genre] = item.entry->itemId;
    return worn;
}

// Null while the hero window is closed.
UiHeroOperateHeroEquipmentsPage* findOpenEquipmentsPage()
{
    const auto* window = findOpenPanel<UiHeroOperatePanel>();
    return window ? window->getEquipmentsPage() : nullptr;
}

// A hero with the versus support id is turned away with a message; otherwise the bag's answer
// decides.
bool requireHeroCanEquip(int heroId)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    if (!hero || hero->supportId != kVersusSupportId)
        return heroBag().isHeroUnEquipItem(heroId);
    showMessageWarn(kVersusHeroText);
    return false;
}

void UiHeroOperateHeroEquipmentsPage::onInit()
{
    summary = keep(make<UiHeroSummary>(getBoundNode(), ""));
    bindAll(txtAttributes, { "txt_hero_fighting", "txt_liliang", "txt_moulv", "txt_tongshuai" });
    bindAll(txtGains, { "txt_fight_up", "txt_liliang_up", "txt_moulv_up", "txt_tongshuai_up" });
    bindAll(txtCombatValues,
        { "txt_attack_wu", "txt_defence_wu", "txt_defence_fa", "txt_penetration_wu", "txt_penetration_fa" });
    bindAll(txtMasterItems, "txt_equip_master_%d");
    bind(masterBlock, "node_eq");
    bind(masterTitle, "master");
    bindClick("btn_auto_equip", [this] { onClickedBtn(kAutoEquip); });
    bindClick(btnUnequipAll, "btn_auto_unequip", [this] { onClickedBtn(kUnequipAll); });
    bindParts(changeEffects, "change_effect_%d", 0, "ui/heroOperatePanel/heroOperatePopEffect.csb");
    setAllVisible(changeEffects, false);
    bindSlots();
    // Reads itemIds when a row is filled, so refreshList replaces the ids before it sets the
    // count.
    const auto fill = [this](UiHeroOperateEquipmentListItem* row, int index) {
        row->setHeroID(heroId);
        row->setItemID(itemIds[index]);
    };
    bindList(rows, "list_items", fill, { .gradual = true, .touchScale = 0.95f, .emptyNote = "txt_empty" });
    observe(kHeroEquipped, &UiHeroOperateHeroEquipmentsPage::onEquipItemChange);
}

void UiHeroOperateHeroEquipmentsPage::bindSlots()
{
    bindParts(cells, "equipitem_%d");
    for (int slot = 0; slot < kSlots; ++slot) {
        cells[slot]->setEquipSlotID(slot);
        cells[slot]->enableSelectEffect(true);
        cells[slot]->setClickedEvent([this, slot](UiEquipItem*) { onClickedSlot(slot); });
    }
    bindParts(shines, "shineEffect_%d", 0, "ui/heroOperatePanel/heroEquipShineEffect.csb");
    setAllVisible(shines, false);

    bindPart(slotTip, "doEquipItemTip", "ui/heroOperatePanel/heroEquipItemTips.csb");
    bindClick("btn_strength_tip", [this] { strengthenTipItem(); }, kNoSound);
    bindClick("btn_unequiped_tip", [this] { unequipTipItem(); }, kNoSound);
    bindClick(tipCatcher, "tipClosePanel", [this] { closeSlotTip(); }, kNoSound);
    // The catcher lets touches through: a tap beside the tip closes it and still reaches what lies
    // beneath.
    tipCatcher->setSwallowTouches(false);
    closeSlotTip();
}

// The buttons belong to the caller, and their order gives the tab numbers, which refreshList
// compares with the genre of the items.
void UiHeroOperateHeroEquipmentsPage::setTabs(std::span<engine::Widget* const> buttons)
{
    for (int tab = 0; tab < std::ssize(buttons); ++tab)
        bindClick(buttons[tab], [this, tab] { onClickedTab(tab); });
    tabs = keep(engine::make<UiTabs>(std::vector(buttons.begin(), buttons.end())));
    tabs->select(0);
}

void UiHeroOperateHeroEquipmentsPage::onShow()
{
    UiBindComponent::onShow();
    closeSlotTip();
}

void UiHeroOperateHeroEquipmentsPage::onEquipItemChange() { post(kHeroDotsChanged); }

// --- The hero ---

void UiHeroOperateHeroEquipmentsPage::setHeroID(int id)
{
    if (std::exchange(heroId, id) != id) {
        // Takes the new hero's attributes as the base, or showPropertyChange would play the
        // difference between two heroes as if it were a gain or loss. With the same id the base
        // stays, and refresh shows what has really changed.
        remembered = Figure::getInstance()->calculateHeroAttribute(id);
        closeSlotTip(); // it spoke of another hero's item
    }
    refresh();
}

void UiHeroOperateHeroEquipmentsPage::refresh()
{
    Attributes fromItems {};
    // showSlot draws a slot and answers its share, so one pass gives both the cells and the sums
    // for showTotals.
    for (int slot = 0; slot < kSlots; ++slot)
        std::ranges::transform(fromItems, showSlot(slot), fromItems.begin(), std::plus());
    btnUnequipAll->setEnabled(itemBag().isHeroEquipItem(heroId));
    showTotals(fromItems);
    if (const HeldHero hero = findHeldHero(heroId))
        showHero(hero);
    refreshList();
    showPropertyChange();
    refreshMasterEquip();
}

/// Answers what the slot's item adds.
UiHeroOperateHeroEquipmentsPage::Attributes UiHeroOperateHeroEquipmentsPage::showSlot(int slot)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    // Without a held hero the item and its config are null and the slot is drawn blank. A config
    // thus implies a hero, which the test for a master below relies on.
    const auto [item, config] = hero ? findWornItem(heroId, slot) : HeldItem {};
    engine::Node* node = cells[slot]->getBoundNode();
    cells[slot]->setHeroID(heroId);
    setTextBelow(node, "txt_title", config ? config->name : "");
    shines[slot]->setVisible(config && config->star >= kShiningStar);
    if (shines[slot]->getShow())
        shines[slot]->playUiAnimation("animation0", true);

    Attributes added {};
    const bool isMaster = config && (hero->heroType == config->master1 || hero->heroType == config->master2);
    // For either of its two master types the item counts for extra percent more. With extra 50 a
    // plain value of 101 becomes 151.5 and is cut to 151. Each property is cut by itself, before
    // the sums.
    const float mastery = isMaster ? 1 + static_cast<float>(config->extra) / 100 : 1;
    for (int number = 1; const auto& [nameLabel, valueLabel] : kSlotLines) {
        // The third line asks for no property and so stays blank; its labels still have to be
        // emptied.
        const ItemProperty property = config && number <= 2 ? propertyOf(*config, number) : ItemProperty {};
        ++number;
        // Types count from 1 and the array from 0, so type 2 goes to added[1]. Other types are
        // neither shown nor summed.
        const bool isShown = property.type >= 1 && property.type <= std::ssize(added);
        int value = 0;
        if (isShown) {
            const int plain = Figure::getInstance()->getItemPropValue(property.base, item->level, item->factor);
            value = truncate(static_cast<float>(plain) * mastery);
            added[property.type - 1] += value;
        }
        setTextBelow(node, nameLabel, isShown ? nameOfProperty(property.type) : "");
        setTextBelow(node, valueLabel, isShown ? formatted("+%d", value) : "");
    }
    return added;
}

void UiHeroOperateHeroEquipmentsPage::showTotals(const Attributes& fromItems)
{
    const std::array<int, 4> gains = withTotalFirst(fromItems);
    for (size_t i = 0; i < gains.size(); ++i)
        setText(txtGains[i], gains[i]);
}

void UiHeroOperateHeroEquipmentsPage::showHero(const HeldHero& hero)
{
    const HeroEntry& entry = *hero.entry;
    summary->showHero(hero);
    // In the order in which onInit binds txtCombatValues; change both together.
    const int combatValues[]
        = { entry.attackPower, entry.forceDefence, entry.ruseDefence, entry.forcePower, entry.rusePower };
    for (size_t i = 0; i < txtCombatValues.size(); ++i)
        setText(txtCombatValues[i], combatValues[i]);
    const std::array<int, 4> attributes = withTotalFirst(Figure::getInstance()->calculateHeroAttribute(heroId));
    for (size_t i = 0; i < attributes.size(); ++i)
        setText(txtAttributes[i], attributes[i]);
}

// Plays one effect for each attribute that differs from the remembered figures and remembers the
// present ones, so a second call without a change plays nothing. If force goes from 100 to 112 and
// lead from 50 to 45, the changes are total +7, force +12 and lead -5, which take the first three
// effects.
void UiHeroOperateHeroEquipmentsPage::showPropertyChange()
{
    if (!heroBag().getHeroEntryById(heroId))
        return;
    const Attributes now = Figure::getInstance()->calculateHeroAttribute(heroId);
    Attributes differences {};
    std::ranges::transform(now, std::exchange(remembered, now), differences.begin(), std::minus());
    const std::array<int, 4> changes = withTotalFirst(differences);
    // Losses have one animation for when something was gained as well and another for when nothing
    // was.
    const char* lossAnimation = std::ranges::max(changes) > 0 ? "animation1" : "animation2";
    size_t used = 0;
    for (size_t i = 0; i < changes.size(); ++i) {
        if (changes[i] == 0)
            continue;
        const bool isGain = changes[i] > 0;
        // The effects are taken in turn and not by attribute, so unchanged attributes leave no
        // gap.
        UiBindComponent* effect = changeEffects[used++];
        // The minus sign is part of the format, hence the absolute value.
        setTextBelow(effect->getBoundNode(), isGain ? "txt_add_num" : "txt_dec_num",
            formatted(isGain ? "%s +%d" : "%s -%d", gameText(kChangeTexts[i]), std::abs(changes[i])));
        effect->show();
        effect->playUiAnimationOnceThenHide(isGain ? "animation0" : lossAnimation);
    }
}

void UiHeroOperateHeroEquipmentsPage::refreshMasterEquip()
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    const std::vector<int> types
        = hero ? itemBag().getHeroMasterEquipType(heroBag().getOriginType(hero->heroType)) : std::vector<int>();
    masterBlock->setVisible(!types.empty());
    const std::vector<int> worn = itemBag().isEquipMaster(heroId);
    // Types beyond the number of labels are not shown. The bound also keeps types[i] within the
    // vector below.
    const int count = static_cast<int>(std::min(types.size(), txtMasterItems.size()));
    for (int i = 0; i < std::ssize(txtMasterItems); ++i) {
        const auto* config = i < count ? findConfig<ItemConfig>(types[i]) : nullptr;
        txtMasterItems[i]->setVisible(config);
        setText(txtMasterItems[i], config ? config->name : "");
        // worn holds positions in the list of types, not item ids, so it is searched for i.
        txtMasterItems[i]->setTextColor(std::ranges::count(worn, i) > 0 ? kWornMasterItemColor : kMasterItemColor);
    }
    // With four names the title stays at 0; with two it moves to -14.
    masterTitle->setPositionY(kMasterLineShift * static_cast<float>(std::ssize(txtMasterItems) - count));
}

// Takes the id of a held hero, not his type, and answers the first item in the table that has his
// type as master1. An item that names him only as master2 is passed over. Null if he is not held
// or no item matches.
const ItemConfig* UiHeroOperateHeroEquipmentsPage::getMasterItemConfig(int masterId) const
{
    if (const HeroEntry* hero = heroBag().getHeroEntryById(masterId))
        for (const ItemConfig* config : allConfigs<ItemConfig>())
            if (config->master1 == hero->heroType)
                return config;
    return nullptr;
}

// --- The list ---

void UiHeroOperateHeroEquipmentsPage::setSlotID(int slot)
{
    selectSlot(slot);
    onClickedTab(slot);
    TaskGuideManager::getInstance()->doContinue();
}

void UiHeroOperateHeroEquipmentsPage::onClickedTab(int tab)
{
    // A tap on the current tab changes nothing, so the list keeps its scroll position.
    if (std::exchange(currentTab, tab) == tab)
        return;
    if (tabs)
        tabs->select(tab);
    refreshList();
    rows->getListView()->jumpToTop();
}

void UiHeroOperateHeroEquipmentsPage::refreshList()
{
    if (heroId < 0 || currentTab < 0)
        return;
    // The flag holds for one call: when it was set to false, the rows are redrawn with the ids
    // they have, and the next call builds the list anew. A return above, without a hero or a tab,
    // does not use it up.
    if (!std::exchange(forceRefresh, true))
        return rows->refreshRows();
    itemIds = listItems(currentTab == kAllSlots ? kAllGenresOrder : kOneGenreOrder, [this](const ItemEntry& item) {
        const auto* config = findConfig<ItemConfig>(item.itemType);
        return config && (currentTab == kAllSlots || config->genre == currentTab);
    });
    rows->setCount(static_cast<int>(itemIds.size()));
}

// --- Slots and their tip ---

void UiHeroOperateHeroEquipmentsPage::selectSlot(int slot)
{
    for (int other = 0; other < kSlots; ++other)
        cells[other]->setSelected(other == slot);
}

// The cell is selected even if it is empty, but the tip needs a worn item to speak of.
void UiHeroOperateHeroEquipmentsPage::onClickedSlot(int slot)
{
    static constexpr engine::Vec2 kRightEdgeOfCell { 100, 50 };
    selectSlot(slot);
    engine::Node* tip = slotTip->getBoundNode();
    if (!findWornItem(heroId, slot) || !tip->getParent())
        return;
    tipSlot = slot;
    // Cell and tip may have different parents, so the point goes from the cell's space to the
    // world's and from there to that of the tip's parent. Half the tip's height is then taken off:
    // an edge at 300 and a height of 120 give 240.
    const engine::Vec2 edge
        = tip->getParent()->toNodeSpace(cells[slot]->getBoundNode()->toWorldSpace(kRightEdgeOfCell));
    tip->setPosition(edge.x, edge.y - tip->getContentSize().height / 2);
    slotTip->show();
    tipCatcher->setVisible(true);
}

bool UiHeroOperateHeroEquipmentsPage::isStrengthenTipsVisible() const { return slotTip->getBoundNode()->isVisible(); }

void UiHeroOperateHeroEquipmentsPage::closeSlotTip()
{
    slotTip->hide();
    tipCatcher->setVisible(false);
}

// tipSlot outlasts the closing of the tip. The item is looked up again, as it may have left the
// slot since the tip was opened.
void UiHeroOperateHeroEquipmentsPage::strengthenTipItem()
{
    closeSlotTip();
    if (const HeldItem item = findWornItem(heroId, tipSlot)) {
        playSound(kClickSound);
        openItemLevelUp(item.entry->itemId);
    }
}

// Also looks the item up anew, and asks the bag whether the hero may take it off.
void UiHeroOperateHeroEquipmentsPage::unequipTipItem()
{
    closeSlotTip();
    if (findWornItem(heroId, tipSlot) && heroBag().isHeroUnEquipItem(heroId))
        takeOff(tipSlot);
}

// --- Requests. Each names all four slots; what it leaves out is taken off. ---

void UiHeroOperateHeroEquipmentsPage::request(const HeroItems& items)
{
    heroBag().requestEquipItems(&items);
    // The next effects count from the moment of the request, not from the last drawing.
    remembered = Figure::getInstance()->calculateHeroAttribute(heroId);
}

// The item's genre picks the slot, and what was worn there gives way to it. False means that
// nothing was sent: the item or the hero is not held, or the genre has no slot here.
bool UiHeroOperateHeroEquipmentsPage::equipSlot(int itemId)
{
    const ItemConfig* config = findHeldItem(itemId).config;
    if (!config || config->genre < 0 || config->genre >= kSlots || !heroBag().getHeroEntryById(heroId))
        return false;
    HeroItems items = itemsWornBy(heroId);
    items.itemIds[config->genre] = itemId;
    request(items);
    return true;
}

void UiHeroOperateHeroEquipmentsPage::unEquipSlot(int genre)
{
    if (genre < 0 || genre >= kSlots || !findWornItem(heroId, genre))
        return;
    HeroItems items = itemsWornBy(heroId);
    items.itemIds[genre] = 0;
    request(items);
}

void UiHeroOperateHeroEquipmentsPage::putOn(int itemId)
{
    if (!equipSlot(itemId)) // it may have gone while the player was asked
        return;
    // The list must be built anew at the next refresh, even if someone had asked for a mere
    // redraw.
    setForceRefresh(true);
    beginWait();
    playSound(kEquipSound);
}

void UiHeroOperateHeroEquipmentsPage::takeOff(int genre)
{
    unEquipSlot(genre);
    setForceRefresh(true);
    beginWait();
    playSound(kUnequipSound);
}

// Putting on goes through requireHeroCanEquip, with its message for a versus hero; taking off asks
// the bag alone.
void UiHeroOperateHeroEquipmentsPage::onClickedBtn(int action)
{
    if (action == kAutoEquip && requireHeroCanEquip(heroId))
        autoEquip();
    else if (action == kUnequipAll && heroBag().isHeroUnEquipItem(heroId))
        unequipAll();
}

/// Fills the empty slots: with what serves his genre best, or else with the strongest.
void UiHeroOperateHeroEquipmentsPage::autoEquip()
{
    const int heroType = heroBag().getHeroEntryById(heroId)->heroType;
    HeroItems items = itemsWornBy(heroId);
    bool hasFound = false;
    for (int genre = 0; genre < kSlots; ++genre) {
        // What he already wears is kept, even if something better is at hand.
        if (items.itemIds[genre] > 0)
            continue;
        const ItemEntry* best = itemBag().getMostFitEquipItem(heroType, genre, 0);
        if (!best)
            best = itemBag().getMostFingtingEquipItem(heroType, genre);
        if (best) {
            // The finds are gathered in the copy, so a single request fills all the slots.
            items.itemIds[genre] = best->itemId;
            hasFound = true;
        }
    }
    request(items);
    hasFound ? playSound(kEquipSound) : showMessageWarn(kNothingBetterText);
}

void UiHeroOperateHeroEquipmentsPage::unequipAll()
{
    // The empty braces make every id 0, and so each slot is cleared at once.
    request({ .heroId = heroId, .itemIds = {} });
    if (itemBag().isHeroEquipItem(heroId))
        playSound(kUnequipSound);
}
