/*
 * Lists the mercenaries on offer in rows of five and lets the player pick some for an attack. The
 * picked keys are not kept here but in the handler's selectedMercenaries, where a value of 0 or
 * less marks a free place. refreshList filters the handler's records into offers and sizes the
 * list, and fillRow gives each row its slice of them. A tap on a cell and a tick on a whole row
 * both end in onSelected, which writes the keys. hire leaves the keys for the formation panel,
 * while cancel wipes them.
 */
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenaryBorrowPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"

using Cell = UiCountryWarMercenaryBorrowItem;
using Row = UiCountryWarMercenaryBorrowListItem;
using Panel = UiCountryWarMercenaryBorrowPanel;

static const RegisterUi<Panel> kRegistration(kUiCountryWarMercenaryBorrowPanel);

static std::span<int> selection() { return countryWar().selectedMercenaries; }
static bool isFreePlace(int key) { return key <= 0; }

// --- A mercenary

void UiCountryWarMercenaryBorrowItem::onInit()
{
    bindHero();
    bind(txtLevel, "txt_level");
    bind(txtOwner, "txt_borrower");
    bind(txtFighting, "txt_fight");
    bind(txtHires, "txt_borrow_count");
    bind(imgSelected, "img_sel");
    imgSelected->setVisible(false);
    bindChoice("bg", kNoSound);
}

void UiCountryWarMercenaryBorrowItem::setBorrowData(const MercenaryHero& mercenary)
{
    hero = mercenary;
    head->setMercenaryData(hero);
    showCaption(hero.heroType, hero.level);
    setText(txtFighting, hero.fighting);
    setText(txtOwner, hero.ownerName);
    setText(txtHires, borrowCountText(hero.borrowCount));
}

// Changes only the mark, while the key itself is written by onSelected. The row is told at once,
// so its check box follows taps on single cells; row stays null until setListItem is called.
void UiCountryWarMercenaryBorrowItem::setSelected(bool selected)
{
    imgSelected->setVisible(selected);
    if (row)
        row->handleCheckBoxWholeRowChange();
}

// --- A row

void UiCountryWarMercenaryBorrowListItem::onInit()
{
    HeroCellRow::onInit();
    for (Cell* cell : cells)
        cell->setListItem(this);
    bind(checkBox, "check_box_select_whole_row");
    // The area passes on the opposite of the box's present state and does not touch the box
    // itself, which updateCheckBox sets from the cells.
    bindTouchArea("layout_check_box_select_whole_row", [this] { handleWholeRowSelected(!checkBox->isSelected()); });
}

std::vector<Cell*> UiCountryWarMercenaryBorrowListItem::getShownCells() const
{
    std::vector<Cell*> shown;
    for (Cell* cell : cells)
        if (cell->getBoundNode()->isVisible())
            shown.push_back(cell);
    return shown;
}

void UiCountryWarMercenaryBorrowListItem::updateCheckBox()
{
    const std::vector<Cell*> shown = getShownCells();
    // all_of is true for an empty range, so without the first test a row with no visible cell
    // would appear ticked.
    checkBox->setSelected(!shown.empty() && std::ranges::all_of(shown, &Cell::getSelected));
}

void UiCountryWarMercenaryBorrowListItem::handleWholeRowSelected(bool on)
{
    auto* panel = findOpenPanel<Panel>();
    if (!panel)
        return;
    // onSelected drops a key silently when no place is free, so the places are emptied before the
    // row's keys go in. The refresh at the end takes the marks off cells in other rows whose keys
    // were dropped here.
    Panel::clearSelectedHero();
    for (const Cell* cell : getShownCells())
        panel->onSelected(cell->getBorrowData().key, on);
    panel->refreshList();
}

// --- The panel

bool Panel::isInSelected(int key) { return !isFreePlace(key) && std::ranges::count(selection(), key) > 0; }
void Panel::clearSelectedHero() { std::ranges::fill(selection(), 0); }
int Panel::getNumOfSelecedHero()
{
    return static_cast<int>(std::ranges::count_if(selection(), std::not_fn(isFreePlace)));
}

void Panel::bindMembers()
{
    // Binding resets the target, so setCityID and setSlotID have to be called after it for hire to
    // pass their values on.
    cityId = slotId = -1;
    bindClick("btn_close", [this] { cancel(); });
    bindClick(btnOk, "btn_ok", [this] { hire(); });
    bindClick("btn_refresh", [this] { askAgain(); });
    bindList(rows, "list_heros", [this](Row* row, int index) { fillRow(row, index); },
        { .gradual = true, .emptyNote = "txt_no_hires" });
    btnOk->setEnabled(getNumOfSelecedHero() > 0); // those of the last attack are still picked
}

void Panel::onShow()
{
    refreshList();
    observeAnswer(kMercenariesArrived, &Panel::onRevMercenaryData);
}

void Panel::onRevMercenaryData()
{
    if (countryWar().mercenaries.getCount() < 1)
        return showMessageWarn(kNobodyToHireText);
    refreshList();
    btnOk->setEnabled(false);
}

void Panel::refreshList()
{
    static constexpr size_t kColumns = std::tuple_size_v<decltype(Row::cells)>;
    if (!getRootNode())
        return;
    // A hero whose type has no HeroConfig row is left out, so a position in offers can differ from
    // the one in the handler's list. fillRow therefore reads offers only.
    offers.clear();
    for (const MercenaryHero& hero : countryWar().mercenaries)
        if (findConfig<HeroConfig>(hero.heroType))
            offers.push_back(hero);
    // Rounds up, so a last row that is partly filled still counts: 7 offers give (7 + 4) / 5 = 2
    // rows, 5 give 1 and none give 0.
    rows->setCount(static_cast<int>((offers.size() + kColumns - 1) / kColumns));
}

void Panel::fillRow(Row* row, int index)
{
    // With 7 offers, row 1 starts at position 5: its first two cells take offers 5 and 6, and the
    // other three are hidden.
    size_t position = static_cast<size_t>(index) * row->cells.size();
    for (Cell* cell : row->cells) {
        cell->setVisible(position < offers.size());
        if (position < offers.size()) {
            cell->setBorrowData(offers[position]);
            cell->setSelected(isInSelected(offers[position].key));
            cell->setClickedEvent([this](Cell* tapped) { toggle(tapped); });
        }
        ++position;
    }
    // Hiding a cell does not update the box, so it is worked out again once the visibility of the
    // whole row is settled.
    row->updateCheckBox();
}

// Picking puts the key into the first free place, and a key that is already there or finds no
// place is ignored without a message. Dropping a key leaves a gap that the next pick fills: 11,
// 12, 0 becomes 0, 12, 0 without 11, and then 15, 12, 0 with 15.
void Panel::onSelected(int key, bool selected)
{
    const auto place = std::ranges::find_if(selection(), isFreePlace);
    if (!selected)
        std::ranges::replace(selection(), key, 0);
    else if (!isInSelected(key) && place != selection().end())
        *place = key;
    if (getRootNode())
        btnOk->setEnabled(getNumOfSelecedHero() > 0);
}

void Panel::toggle(Cell* cell)
{
    // The full team is tested here because onSelected would ignore the key in silence and the cell
    // would still get its mark. Taking a mark off needs no free place.
    const bool selected = !cell->getSelected();
    if (selected && std::ranges::none_of(selection(), isFreePlace))
        return showMessageWarn(kTeamFullText);
    onSelected(cell->getBorrowData().key, selected);
    cell->setSelected(selected);
}

/// No answer comes: the list that the handler holds is the latest.
void Panel::askAgain()
{
    countryWar().requestCountryMercenaryHires();
    clearSelectedHero();
    onRevMercenaryData();
}

void Panel::cancel()
{
    clearSelectedHero();
    closeWithAniamtionIfPosssible();
}

void Panel::hire()
{
    if (getNumOfSelecedHero() == 0)
        return cancel();
    // Unlike cancel, this path does not clear the picks, since the formation opened next works
    // with them.
    closeWithAniamtionIfPosssible();
    if (auto* formation = openPanel(&UiHeroDeployPanel::bindData, kMercenaryMission, -1, cityId, slotId, -1, -1, -1)) {
        formation->setActionButtonMode(UiHeroDeployPanel::kFightMode);
        formation->autoBorrowMission();
    }
}
