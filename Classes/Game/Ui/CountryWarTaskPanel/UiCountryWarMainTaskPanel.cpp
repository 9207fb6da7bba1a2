/*
 * Lists the player's tasks of one kind, driven by a table that gives each kind its row class,
 * blank note, title and way to find entries. refreshUi is the centre: it changes the page, renews
 * the pool of rows when the kind changes, collects the entries and sets their count. The pool then
 * hands each row its entry through a callback. onShow only subscribes to events, so the list stays
 * unfilled until refreshUi is called.
 */
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskPanel.h"

#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarTaskPanel/Kinds.h"
#include "Game/Ui/CountryWarTaskPanel/TeamTaskRows.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskBattleListItem.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskConvoyListItem.h"
#include "Game/World/MapMessages.h"

#include <numeric>

static const RegisterUi<UiCountryWarMainTaskPanel> kRegistration(kUiCountryWarMainTaskPanel);

namespace {

struct Page {
    UiComponent* (*createRow)();
    const char* blankNote;
    int titleText = 0;
    std::vector<int> (*findEntries)() = nullptr; // null: the server knows no such tasks
};

template <class Row> UiComponent* create() { return makeComponent<Row>(); }

// Gives 0 to count - 1, so upTo(3) is 0, 1, 2 and upTo(0) is empty. The count must not be
// negative, as the cast would turn it into a huge size.
std::vector<int> upTo(int count)
{
    std::vector<int> indexes(static_cast<size_t>(count));
    std::iota(indexes.begin(), indexes.end(), 0);
    return indexes;
}

// refreshUi indexes this table by task type, so the rows must keep the order of
// countrywar_main_task_type.
constexpr Page kPages[kTaskTypeCount] = {
    { create<UiCountryWarMainTaskDevelopListItem>, "txt_blank_desc_develop" },
    { create<UiCountryWarMainTaskQuarterListItem>, "txt_blank_desc_quarter" },
    { create<UiCountryWarMainTaskGatherListItem>, "txt_blank_desc_gather", 1030,
        [] { return upTo(countryWar().ownGatherings.getCount()); } },
    { create<UiCountryWarMainTaskDefendListItem>, "txt_blank_desc_garrision", 1029,
        [] { return upTo(countryWar().ownDefences.getCount()); } },
    { create<UiCountryWarMainTaskConvoyListItem>, "txt_blank_desc_convoy", 1054,
        [] { return upTo(convoys().ownConvoy.convoyId > 0 ? 1 : 0); } },
    { create<UiCountryWarMainTaskBattleListItem>, "txt_blank_desc_battle", 1146,
        [] { return upTo(countryWar().battles.getCount()); } },
    { create<UiCountryWarMainTaskTocampListItem>, "txt_blank_desc_tocamp", 1553,
        [] { return countryWar().getGroupIndexsByType(war::kEncamped); } },
    { create<UiCountryWarMainTaskReviveListItem>, "txt_blank_desc_revive", 1569,
        [] { return countryWar().getGroupIndexsByType(war::kFallen); } },
};

} // namespace

UiCountryWarMainTaskPanel::UiCountryWarMainTaskPanel() = default;
UiCountryWarMainTaskPanel::~UiCountryWarMainTaskPanel() = default;

void UiCountryWarMainTaskPanel::bindMembers()
{
    for (int type = 0; type < kTaskTypeCount; ++type)
        bind(txtBlanks[type], kPages[type].blankNote);
    bind(nodeBlank, "node_blank_page");
    bindClick("btn_close", popPanel);
    bind(list, "list_items");
    // The layout's first item serves as the model for rows and has to be taken before the list is
    // emptied.
    if (engine::Widget* slot = list->getItem(0)) {
        list->setItemModel(slot);
        list->removeAllItems();
    }
    list->setItemTouchScale(0.98f);
}

void UiCountryWarMainTaskPanel::onShow()
{
    observeAnswer(kOwnGroupsChanged, &UiCountryWarMainTaskPanel::onRecieveSelfGroupList);
    observe(kCityOwnerChanged, &UiCountryWarMainTaskPanel::onRecieveSelfGroupList);
    observe(kSecondTick, [this] {
        // entries may belong to another page, whose size says nothing about battles;
        // updateBattleList therefore checks the page before it redraws.
        if (countryWar().battles.getCount() != std::ssize(entries))
            updateBattleList();
    });
}

void UiCountryWarMainTaskPanel::onClose()
{
    keep(rows.get()); // one of its rows may be closing the panel
    rows = nullptr;
}

void UiCountryWarMainTaskPanel::onRecieveSelfGroupList()
{
    // Only these two pages are built from the troop groups, so the others need no redraw.
    if (taskType == kTocampTasks || taskType == kReviveTasks)
        refreshUi(taskType);
}

/// Each page has a pool of its own, so that no row of another class comes back.
void UiCountryWarMainTaskPanel::createRows()
{
    // The old pool is emptied and detached first, so that two pools never serve the same list
    // view.
    if (rows) {
        rows->resize(0);
        rows->setListView(nullptr, false);
    }
    rows = UiListViewAutoCache::create();
    rows->setListView(list, true);
    rows->setItemInitCallBack([this](UiComponent* row) {
        // refreshUi replaces entries before it sets the new count, so a row may still hold an
        // index past the end. The entry is itself an index: row 0 may well show group 2.
        if (const int index = row->getItemIndex(); index < std::ssize(entries))
            static_cast<UiCountryWarMainTaskListItem*>(row)->refreshUi(entries[index]);
    });
}

void UiCountryWarMainTaskPanel::refreshUi(countrywar_main_task_type type)
{
    if (!getRootNode())
        return;
    // The exchange stores the new type and yields the old one. The test for rows is needed as
    // well, because taskType starts as kDevelopTasks and opening that page first would not count
    // as a change.
    if (std::exchange(taskType, type) != type || !rows)
        createRows();
    setAllVisible(txtBlanks, false);
    // Checked before the table is read; an unknown type leaves a new, empty pool and no blank
    // note.
    if (type < 0 || type >= kTaskTypeCount)
        return;
    const Page& page = kPages[type];
    rows->setItemCreateCallBack(page.createRow);
    if (!page.findEntries)
        return;
    entries = page.findEntries();
    // The common blank node and this page's note appear together, and only when nothing was found.
    setAllVisible({ nodeBlank, txtBlanks[type] }, entries.empty());
    rows->setCount(static_cast<int>(entries.size()));
    setText(getWidget<engine::BitmapText>("fnt_title"), gameText(page.titleText));
}

void UiCountryWarMainTaskPanel::updateBattleList()
{
    if (taskType == kBattleTasks)
        refreshUi(kBattleTasks);
}
