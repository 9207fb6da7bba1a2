/*
 * Runs the bag's page of props: it picks the stacks that belong to the current tab, lays them out
 * five to a row and keeps the grid and the details on the same selection. A choice, whether by
 * click or by a refresh, goes from the grid's onChosen to the page's setPropID, which then tells
 * both parts. When the bag changes, the grid is rebuilt and the selection stays or moves to a
 * neighbour remembered beforehand. The tab itself is read from the open panel; the page only
 * remembers which one it showed last.
 */
#include "Game/Ui/PropOperatePanel/UiMagicItemOperatePage.h"

#include "Game/Data/PropTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Common/Cells/UiMagicItem.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/UiMagicItemOperateInroduce.h"
#include "Game/Ui/PropOperatePanel/UiMagicItemOperatePanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kSoldText = 630;
static constexpr int kUseRequest = 77;
static constexpr int kSaleRequest = 78;
static constexpr int kLongestName = 4; // characters

// The index is the genre: 1 to 5 share the box tab, 6 is the speed-up tab, 7 the resource tab, and
// 0 and 8 fall under the others. A new genre needs an entry here, or propsOfTab leaves its props
// out.
static constexpr BagTab kTabOfGenre[]
    = { kOtherTab, kBoxTab, kBoxTab, kBoxTab, kBoxTab, kBoxTab, kSpeedupTab, kResourceTab, kOtherTab };

static int tabOfBag()
{
    const auto* panel = UiManager::getInstance()->getUi<UiMagicItemOperatePanel>(kUiMagicItemOperatePanel);
    return panel ? panel->getObjStyle() : kResourceTab;
}

/// Those of the tab that the bag shows, as indexes of the handler's list.
static std::vector<int> propsOfTab()
{
    const int tab = tabOfBag();
    std::vector<int> indexes;
    for (int index = 0; index < propBag().getCount(); ++index) {
        // The range of the genre is tested before it serves as an index. A prop without a config
        // row is skipped as well.
        const auto* prop = findConfig<PropMainConfig>(propBag().getPropEntryByIndex(index)->propType);
        if (prop && prop->genre >= 0 && prop->genre < std::ssize(kTabOfGenre) && kTabOfGenre[prop->genre] == tab)
            indexes.push_back(index);
    }
    return indexes;
}

// --- A row

void UiMagicItemOperateListItem::onInit()
{
    bindParts(cells, "item_%d", 1);
    for (size_t i = 0; i < cells.size(); ++i)
        names[i] = cells[i]->getBoundNode()->find<engine::Text>("txt_item_name");
    setContentSize(getRootNode()->getContentSize());
}

void UiMagicItemOperateListItem::onClose()
{
    for (UiMagicItem* cell : cells)
        cell->clear();
}

void UiMagicItemOperateListItem::setItemName(int index, std::string_view name)
{
    if (index < 0 || index >= kCells || !names[index])
        return;
    // `end` is an offset in bytes that moves by whole characters, so a character of several bytes
    // is not cut in two. "Wood" stays as it is, while "Timber" becomes "Timb...".
    size_t end = 0;
    for (int count = 0; count < kLongestName && end < name.size(); ++count)
        engine::nextCharacter(name, end);
    setText(names[index], std::string(name.substr(0, end)) + (end < name.size() ? "..." : ""));
}

// --- The grid

void UiMagicItemOperateItemBag::onInit()
{
    const auto fill = [this](UiMagicItemOperateListItem* row, int index) { fillRow(row, index); };
    bindList(rows, "list_items", fill, { .gradual = true });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiMagicItemOperateItemBag::fillRow(UiMagicItemOperateListItem* row, int index)
{
    for (int i = 0; i < UiMagicItemOperateListItem::kCells; ++i) {
        UiMagicItem* cell = row->cells[i];
        // Row 2, cell 3 shows place 2 * 5 + 3 = 13 of the tab's list.
        const int place = index * UiMagicItemOperateListItem::kCells + i;
        // Null past the end of the list, which happens in a last row that is not full, and also
        // for a stack that has left the bag since the list was built. Such cells are hidden.
        const PropEntry* entry = place < std::ssize(propUids) ? propBag().getPropEntryById(propUids[place]) : nullptr;
        const auto* prop = entry ? findConfig<PropMainConfig>(entry->propType) : nullptr;
        cell->setVisible(prop);
        cell->setSelected(prop && entry->uid == selectedUid);
        if (!prop)
            continue;
        cell->setPropID(entry->uid);
        row->setItemName(i, prop->name);
        // Asks the cell for its prop at the moment of the click instead of capturing the uid, so a
        // cell that is filled again reports what it shows now.
        cell->setClickedEvent([this](const UiMagicItem* clicked) {
            playSound(kClickSound);
            onChosen(clicked->getPropID());
        });
    }
}

// Ends by calling onChosen, so setChosenEvent has to come first: an empty std::function throws
// when it is called.
void UiMagicItemOperateItemBag::refreshPage(bool keepPlace)
{
    std::vector<int> indexes = propsOfTab();
    propBag().sort(indexes);
    // The indexes hold only for the bag's list as it is now, so the grid keeps uids instead.
    propUids.clear();
    for (const int index : indexes)
        propUids.push_back(propBag().getPropEntryByIndex(index)->uid);

    static constexpr int kCells = UiMagicItemOperateListItem::kCells;
    // Rounds up: 11 props give (11 + 4) / 5 = 3 rows, 10 give 2 and none give 0.
    const int rowCount = (static_cast<int>(propUids.size()) + kCells - 1) / kCells;
    int chosen = propUids.empty() ? -1 : propUids.front();
    if (keepPlace) {
        rows->setCount(rowCount);
        const PropEntry* selected = propBag().getPropEntryById(selectedUid);
        // A selected stack that is gone or down to 0 passes the selection to nextUid. If that is
        // not on this tab either, the first prop is chosen.
        const int kept = selected && selected->count >= 1 ? selectedUid : nextUid;
        if (std::ranges::count(propUids, kept) > 0)
            chosen = kept;
    } else {
        rows->setCountFromTop(rowCount);
    }
    // Comes last, when the list has its new rows, because the choice returns through setPropID and
    // marks the visible cells.
    onChosen(chosen);
}

void UiMagicItemOperateItemBag::setPropID(int uid)
{
    selectedUid = uid;
    // Only visible rows need the change; fillRow compares with selectedUid whenever it fills a
    // row.
    for (const UiMagicItemOperateListItem* row : rows->getVisibleRows())
        for (UiMagicItem* cell : row->cells)
            cell->setSelected(uid > 0 && cell->getPropID() == uid);
    refreshNextPropID(uid);
}

// Worked out while the stack is still listed, since its place cannot be found once it is gone. In
// 7, 8, 9 the uid 8 remembers 9, and 9, being last, remembers 8. A lone stack remembers itself,
// and one not in the list gives -1.
void UiMagicItemOperateItemBag::refreshNextPropID(int uid)
{
    const auto place = std::ranges::find(propUids, uid);
    if (place == propUids.end())
        nextUid = -1;
    else if (place + 1 != propUids.end())
        nextUid = place[1];
    else
        nextUid = place == propUids.begin() ? uid : place[-1];
}

// --- The page

void UiMagicItemOperatePage::onInit()
{
    bind(imgNone, "img_no");
    bindPart(details, "node_introduce");
    bindPart(bag, "node_bag");
    // Set before any refresh of the grid, which calls it without a test.
    bag->setChosenEvent([this](int uid) { setPropID(uid); });
    details->hide();
    bag->hide();
}

void UiMagicItemOperatePage::onShow()
{
    UiBindComponent::onShow();
    observeAnswer(kPropsChanged, &UiMagicItemOperatePage::onRefreshList);
    observeAnswer(kPropUsed, &UiMagicItemOperatePage::onItemAward);
}

void UiMagicItemOperatePage::refreshPage()
{
    checkHaveProp();
    const int tab = tabOfBag();
    // std::exchange stores the new tab and returns the old one. The same tab keeps its place;
    // another tab, or the first call with shownTab at -1, starts from the top.
    bag->refreshPage(std::exchange(shownTab, tab) == tab);
}

void UiMagicItemOperatePage::checkHaveProp()
{
    const bool hasProps = !propsOfTab().empty();
    details->setVisible(hasProps);
    bag->setVisible(hasProps);
    imgNone->setVisible(!hasProps);
}

// Neither part reports a choice from its own setPropID, so the round that began with onChosen ends
// here.
void UiMagicItemOperatePage::setPropID(int uid)
{
    bag->setPropID(uid);
    details->setVisible(uid >= 1);
    details->setPropID(uid);
}

void UiMagicItemOperatePage::onRefreshList()
{
    // Runs before the grid is rebuilt, because the rebuild ends in setPropID, which has the last
    // word on whether the details are visible.
    checkHaveProp();
    bag->onRefreshPropList();
}

/// The stack may be gone by now, so the answer's type tells what was used. Bags that open a panel show their awards
/// there.
void UiMagicItemOperatePage::onItemAward(const S2CCommonAwardResult& answer)
{
    if (answer.result != 0)
        return;
    if (answer.requestId == kSaleRequest)
        return showMessageWarn(kSoldText);
    // For a use request, value is taken as the type of the prop; other requests give null and show
    // nothing.
    const auto* prop = answer.requestId == kUseRequest ? findConfig<PropMainConfig>(answer.value) : nullptr;
    if (prop && (prop->genre == kPropGift || prop->genre == kPropHero || prop->genre == kPropItem))
        showAwardTips(&answer);
}
