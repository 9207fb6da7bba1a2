/*
 * Runs the list, the selection and composing for the pages derived from it, which supply their
 * data through virtual methods. A refresh rebuilds shownTypes, restores the selection and then
 * shows or hides the notes for an empty list. Composing only sends a request; the derived page
 * calls onComposed when the answer comes. Meanwhile successorType remembers which entry is to be
 * selected next, and a new selection, another filter or a new showing clears it.
 */
#include "Game/Ui/HandBookPanel/UiHandBookPage.h"

#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Screen.h"

static constexpr int kAll = 0; // the filter
static constexpr int kEntriesInView = 15;

static int heldCoins() { return player().attributes.coin; }

void UiHandBookPage::bindPage(const Words& words, UiListViewAutoCache* grid)
{
    rows = grid;
    effectName = words.effect;
    changedMessage = words.changedMessage;
    fullText = words.fullText;
    tooFewText = words.tooFewText;
    HelperUtils::enableListViewScrollBar(rows->getListView());
    bindTabs(filters, words.filters, [this](int filter) { onClickedTab(filter); });
    filters->select(kAll);
    bindClick(btnWays, "btn_getway", [this] { openWaysToGet(selectedType); });
    bindClick(btnCompose, "btn_heceng", [this] { compose(); });
    setAllVisible({ btnWays, btnCompose }, false);
    bind(txtCount, "txt_piece_count");
    bind(txtCost, "txt_cost");
    bind(nodeDetails, "node_left");
    bind(nodeFilters, "node_btn_shaixuan");
    bind(imgListBg, "bg_right");
    bind(imgNone, "img_no");
    bindAll(emptyNotes, { words.noneAtAll, words.noneOfFilter });
    bindPart(effect, "lvlupeffect", "ui/common/levelUpAndAdavnceEffect.csb");
    effect->hide();
}

void UiHandBookPage::onShow()
{
    UiBindComponent::onShow();
    observeAnswer(changedMessage, &UiHandBookPage::refresh);
    observe({ kPropUsedAtOnce, kEconomyChanged }, &UiHandBookPage::colourCost);
    successorType = -1; // the server may have refused to compose
    refresh(); // the filter and the selection stay
}

void UiHandBookPage::onHide()
{
    UiBindComponent::onHide();
    stopObserving();
}

// --- The list

void UiHandBookPage::onClickedTab(int filter)
{
    if (filter == filters->getSelected())
        return;
    filters->select(filter);
    // With no selection left, restoreSelection begins the new list at its top.
    selectedType = successorType = -1;
    refresh();
}

void UiHandBookPage::refresh()
{
    if (successorType > 0)
        selectedType = successorType;
    shownTypes = listTypes(filters->getSelected());
    const int count = static_cast<int>(shownTypes.size());
    rows->getListView()->setScrollBarEnabled(count > kEntriesInView);
    restoreSelection();
    showEmptiness();
}

/// The selection stays, drawn anew, and the list with it; or both begin at the top.
void UiHandBookPage::restoreSelection()
{
    const int count = static_cast<int>(shownTypes.size());
    // Cleared first because select() returns early for the type that is already selected, and the
    // counts and the price would then keep their old values.
    const int before = std::exchange(selectedType, -1);
    successorType = -1;
    if (std::ranges::count(shownTypes, before) > 0) {
        rows->setCount(count);
        select(before);
    } else {
        rows->setCountFromTop(count);
        if (count > 0)
            select(shownTypes.front());
    }
}

void UiHandBookPage::showEmptiness()
{
    const bool isEmpty = shownTypes.empty();
    const bool isFiltered = filters->getSelected() != kAll;
    setAllVisible({ imgListBg, nodeDetails }, !isEmpty);
    imgNone->setVisible(isEmpty);
    // The flag serves as an index: 0 is the note without a filter, 1 the one with a filter, and -1
    // matches neither.
    showOneOf(emptyNotes, isEmpty ? isFiltered : -1);
    // An empty filter keeps its buttons while the full list has entries, or the player could not
    // get back to them.
    nodeFilters->setVisible(!isEmpty || (isFiltered && !listTypes(kAll).empty()));
}

// --- The selection

void UiHandBookPage::select(int type)
{
    if (type == selectedType)
        return;
    selectedType = type;
    // A choice made before the answer arrives wins over the planned successor.
    successorType = -1;
    setAllVisible({ btnWays, btnCompose }, true);
    if (const std::optional<Recipe> recipe = recipeOf(type)) {
        setText(txtCount, formatted("%d/%d", recipe->held, recipe->needed));
        setText(txtCost, recipe->coins);
        colourCost();
        showDetails(type);
    }
    rows->refreshRows();
}

void UiHandBookPage::moveSelection(int places)
{
    if (shownTypes.empty())
        return;
    const auto count = std::ssize(shownTypes);
    // A selection that is not in the list counts as the last entry. Adding count before the second
    // remainder keeps steps to the left in range: with 5 entries, from place 0 by -1, (-1 % 5 + 5)
    // % 5 gives 4.
    const auto start = std::min(std::ranges::find(shownTypes, selectedType) - shownTypes.begin(), count - 1);
    select(shownTypes[static_cast<size_t>(((start + places) % count + count) % count)]);
}

/// A price that takes the last coin is red too, though it can be paid.
void UiHandBookPage::colourCost()
{
    if (const std::optional<Recipe> recipe = recipeOf(selectedType))
        markShortage(txtCost, recipe->coins >= heldCoins());
}

// --- Composing

void UiHandBookPage::compose()
{
    successorType = -1;
    const std::optional<Recipe> recipe = recipeOf(selectedType);
    if (!recipe || recipe->entryId < 0)
        return;
    if (isStoreFull())
        return showMessageWarn(fullText);
    if (recipe->held < recipe->needed)
        return showMessageWarn(tooFewText);
    if (heldCoins() < recipe->coins)
        return showMessageWarn(kNoCoinsText);
    beginWait();
    requestCompose(recipe->entryId);

    const auto place = std::ranges::find(shownTypes, selectedType);
    // Once too few pieces remain for another round, the selection is to move to the next entry, or
    // to the previous one from the end of the list. With 10 needed, 25 held leave 15 and the
    // selection stays; 15 held leave 5 and it moves.
    if (recipe->held - recipe->needed < recipe->needed && place != shownTypes.end() && shownTypes.size() >= 2)
        successorType = place + 1 != shownTypes.end() ? place[1] : place[-1];
}

void UiHandBookPage::onComposed()
{
    refresh();
    playSoulEffect();
}

void UiHandBookPage::playSoulEffect()
{
    effect->show();
    effect->playUiAnimationOnceThenHide(effectName);
}
