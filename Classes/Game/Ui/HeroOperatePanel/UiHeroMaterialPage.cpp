/*
 * Runs what pages that use up heroes for another have in common: the slots, the list of candidates
 * and the attributes before and after. A row number leads through materialIds to a hero,
 * takeFromRow() vets him, and putIntoSlot() gives him a place. The slot cells themselves hold the
 * chosen ids, so there is no second list to keep in step. bindMaterialPage() has to run before the
 * other methods, as slots, summary and rows are null until then.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroMaterialPage.h"

#include "Game/Data/Figure.h"
#include "Game/Framework/SmallWidgets.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroListItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroSummary.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static constexpr float kRollSeconds = 0.4f;

// Pairs a row of the layout with the attribute it displays. It is indexed together with
// `attributes`, so both need the same length.
static constexpr struct {
    const char* name;
    int HeroAttribute::* value;
} kAttributeRows[] = {
    { "node_ll", &HeroAttribute::force },
    { "node_ml", &HeroAttribute::ruse },
    { "node_ts", &HeroAttribute::lead },
    { "node_db", &HeroAttribute::army },
    { "node_sl", &HeroAttribute::total },
};

void UiHeroMaterialPage::bindMaterialPage(int rowSource, const char* emptyNote)
{
    summary = keep(make<UiHeroSummary>(getBoundNode(), ""));
    bind(txtLevel, "txt_hero_level");
    for (size_t i = 0; i < attributes.size(); ++i) {
        engine::Node* row = getWidget(kAttributeRows[i].name);
        attributes[i] = { bindNumber(row, "txt_begin"), bindNumber(row, "txt_end") };
    }
    bindParts(slots, "heroItem_%d", 1);
    for (UiHeroRectangeItem* slot : slots)
        slot->setClickedEvent([this](UiHeroRectangeItem* cell) { onClickedSlot(cell); });
    const auto fill = [this, rowSource](UiHeroOperateHeroListItem* row, int index) {
        row->setSource(rowSource);
        row->setHeroID(materialIds[index]);
    };
    bindList(rows, "list_items", fill, { .gradual = true, .touchScale = 0.95f, .emptyNote = emptyNote });
}

UiHeroMaterialPage::Number UiHeroMaterialPage::bindNumber(engine::Node* row, const char* name)
{
    auto* label = row->find<engine::Text>(name);
    // A label that the layout lacks leaves both pointers null, and showHero() skips the pair.
    return { label, label ? keep(RollNumberAction::create(label, kRollSeconds, 0)) : nullptr };
}

void UiHeroMaterialPage::onShow()
{
    clearSlots();
    rows->getListView()->jumpToTop();
}

void UiHeroMaterialPage::setHeroID(int id)
{
    // The new id is stored before refresh() reads it. Setting the same id again keeps the chosen
    // materials but still refreshes.
    if (std::exchange(heroId, id) != id)
        clearSlots();
    refresh();
}

void UiHeroMaterialPage::showHero(const HeldHero& hero, int levelAfter, int gradeAfter)
{
    const HeroEntry& entry = *hero.entry;
    summary->showHero(hero);
    setText(txtLevel, entry.level);

    const Figure* figure = Figure::getInstance();
    HeroAttribute before = figure->calculateHeroLevelAttribute(heroId, entry.level, entry.grade);
    // The present army comes from the entry, not from the calculation. When nothing grows, `after`
    // is a copy of this, so both columns agree.
    before.army = entry.armyCapacity;
    const bool grows = levelAfter != entry.level || gradeAfter != entry.grade;
    const HeroAttribute after = grows ? figure->calculateHeroLevelAttribute(heroId, levelAfter, gradeAfter) : before;
    const auto show = [](const Number& number, int value) {
        if (!number.label)
            return;
        setText(number.label, value);
        number.roll->rollTo(value);
    };
    for (size_t i = 0; i < attributes.size(); ++i) {
        show(attributes[i][0], before.*kAttributeRows[i].value);
        show(attributes[i][1], after.*kAttributeRows[i].value);
    }
}

// --- Slots and list ---

void UiHeroMaterialPage::clearSlots()
{
    for (UiHeroRectangeItem* slot : slots)
        slot->clear();
}

std::array<int, kMaterialSlots> UiHeroMaterialPage::getSlotIds() const
{
    std::array<int, kMaterialSlots> ids {};
    std::ranges::transform(slots, ids.begin(), &UiHeroRectangeItem::getHeroID);
    return ids;
}

bool UiHeroMaterialPage::isInSelected(int materialId) const
{
    return std::ranges::count(slots, materialId, &UiHeroRectangeItem::getHeroID) > 0;
}

bool UiHeroMaterialPage::isAvailable(const HeroEntry& hero) const
{
    return hero.supportId <= 0 && hero.heroId != heroId && !isInSelected(hero.heroId)
        && heroBag().getHeroGroupId(hero.heroId) < 1;
}

void UiHeroMaterialPage::showMaterials(std::vector<int> heroIds)
{
    // The ids have to be in place before the count is set, because the rows look themselves up
    // here by index.
    materialIds = std::move(heroIds);
    rows->setCount(static_cast<int>(materialIds.size()));
}

const HeroEntry* UiHeroMaterialPage::takeFromRow(int row) const
{
    const bool isListed = row >= 0 && row < std::ssize(materialIds);
    const HeroEntry* material = isListed ? heroBag().getHeroEntryById(materialIds[row]) : nullptr;
    const int refusal = material ? materialRefusal(*material) : 0;
    // A row out of range or a hero who is gone also ends here, with null and without a message.
    // Only a hero who is held but refused brings a warning.
    if (refusal == 0)
        return material;
    showMessageWarn(refusal);
    return nullptr;
}

bool UiHeroMaterialPage::putIntoSlot(int materialId, int slotCount)
{
    // The count must not exceed kMaterialSlots, as it indexes the slots unchecked. With a count of
    // 3 and the ids 4, -1, 6, the material goes into slot 1; with no gap among the three the
    // answer is false.
    for (int slot = 0; slot < slotCount; ++slot)
        if (slots[slot]->getHeroID() < 1) {
            slots[slot]->setHeroID(materialId);
            return true;
        }
    return false;
}

void UiHeroMaterialPage::onClickedSlot(UiHeroRectangeItem* slot)
{
    if (slot->getHeroID() < 1)
        return;
    // Cleared before the page is told, so that getSlotIds() and isInSelected() no longer report
    // the hero when it reacts.
    slot->clear();
    onSlotEmptied();
    playSound(kClickSound);
}
