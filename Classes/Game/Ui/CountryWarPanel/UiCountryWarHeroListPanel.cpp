/*
 * Sorts the player's groups into nine pages by what they are doing, counts them for the badges on
 * the tabs and lists those of the chosen page. A table ties each page to its widgets, its states
 * and its text for an empty list. A tap, an opening and a change in the world all end in
 * setPageType(), which calls refreshList(). The rows are given indexes out of groupIndexes, so
 * that vector has to be renewed before the list is told its new length.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarHeroListPanel.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarHeroBarListItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/MapMessages.h"

static const RegisterUi<UiCountryWarHeroListPanel> kRegistration(kUiCountryWarHeroListPanel);

namespace {

// Stands in the place of a state on the first page, and goes to getGroupIndexsByType() like one.
constexpr int kAll = -1;

struct Page {
    const char* button;
    const char* badge;
    const char* count;
    std::initializer_list<int> states;
    int emptyText; // 0: the one that is there
};

const Page kPages[] = {
    { "btn_all", "img_num_all", "txt_num_all", { kAll }, 0 },
    { "btn_encamp", "img_num_encamp", "txt_num_encamp", { war::kEncamped }, 389 },
    { "btn_defeat", "img_num_defeat", "txt_num_defeat", { war::kGarrisoned, war::kDefending }, 390 },
    { "btn_moving", "img_num_moving", "txt_num_moving", { war::kMarching }, 392 },
    { "btn_quarter", "img_num_quarter", "txt_num_quarter", {}, 391 },
    { "btn_transfer", "img_num_transfer", "txt_num_transfer", {}, 393 },
    { "btn_gather", "img_num_gather", "txt_num_gather", { war::kGathering }, 394 },
    { "btn_escape", "img_num_escape", "txt_num_escape", { war::kEscaping }, 1090 },
    { "btn_revive", "img_num_revive", "txt_num_revive", { war::kFallen }, 1546 },
};

// Joins the groups of all the page's states and sorts them, so that they follow the handler's
// order and not that of the states: { 4, 1 } and { 2 } become { 1, 2, 4 }. A page without states
// gives an empty list.
std::vector<int> groupsOf(const Page& page)
{
    std::vector<int> indexes;
    for (const int state : page.states)
        std::ranges::copy(countryWar().getGroupIndexsByType(state), std::back_inserter(indexes));
    std::ranges::sort(indexes);
    return indexes;
}

} // namespace

void UiCountryWarHeroListPanel::bindMembers()
{
    // The loop reads the table up to kPageCount, so a new page needs both a row there and a higher
    // count in the header.
    static_assert(std::size(kPages) == kPageCount);
    for (int i = 0; i < kPageCount; ++i) {
        bindClick(tabs[i], kPages[i].button, [this, i] { onClickedBtn(i); });
        bind(imgCounts[i], kPages[i].badge);
        bind(txtCounts[i], kPages[i].count);
    }
    bindClose();
    bind(txtTotal, "txt_num");
    bind(txtEmpty, "txt_empty");
    bindList(rows, "list_heros",
        [this](UiCountryWarHeroBarListItem* row, int index) {
            // An index past the end of the present list gets no group; the row is given hero -1
            // and is not refreshed.
            if (index >= std::ssize(groupIndexes))
                return row->setHeroID(-1);
            row->setGroupID(groupIndexes[index]);
            row->setHeroType(pageType);
            row->refreshItem();
        },
        { .gradual = true });
}

void UiCountryWarHeroListPanel::onShow()
{
    observe({ kOwnGroupsChanged, kCityOwnerChanged }, &UiCountryWarHeroListPanel::onRecvListViewRefresh);
    // The first opening finds -1 and starts on page 0; a later one returns to the page shown last.
    onClickedBtn(std::max(pageType, 0));
    getWidget<engine::ListView>("list_items")->jumpToTop();
}

void UiCountryWarHeroListPanel::onHide()
{
    // The list is null until bindMembers() has run.
    if (rows)
        rows->getListView()->stopAutoScroll();
}

void UiCountryWarHeroListPanel::onClickedBtn(int index)
{
    if (index == kPageCount)
        return closeWithAniamtionIfPosssible();
    if (!getRootNode() || index < 0 || index > kPageCount)
        return;
    setPageType(index);
    rows->getListView()->jumpToTop();
    if (const auto* caption = tabs[index]->find<engine::Text>("Text_Value"))
        setText(getWidget<engine::BitmapText>("txt_title"), caption->getString());
    HelperUtils::playListEnterAnimation(rows->getListView(), 0.4f, 0.12f);
}

void UiCountryWarHeroListPanel::setPageType(int page)
{
    // Also turns away the -1 that pageType holds before a page was chosen, since refreshList()
    // uses it as an index.
    if (!getRootNode() || page < 0 || page >= kPageCount)
        return;
    pageType = page;
    for (int i = 0; i < kPageCount - 1; ++i) // the last one stays enabled
        tabs[i]->setEnabled(i != page);
    refreshList();
}

// Recounts every page, not just the open one, because one group that changes its state alters two
// badges.
void UiCountryWarHeroListPanel::refreshList()
{
    static constexpr int kCountFormat = 64;
    for (int i = 0; i < kPageCount; ++i) {
        const std::vector<int> groups = groupsOf(kPages[i]);
        imgCounts[i]->setVisible(!groups.empty());
        setText(txtCounts[i], groups.size());
        if (i == pageType)
            groupIndexes = groups;
    }
    if (const int text = kPages[pageType].emptyText; text != 0)
        setText(txtEmpty, gameText(text));
    txtEmpty->setVisible(groupIndexes.empty());
    setText(txtTotal, formatText(kCountFormat, groupIndexes.size()));
    txtTotal->setVisible(false);
    rows->getListView()->stopAutoScroll();
    // Comes after groupIndexes was replaced, for the row callback reads it.
    rows->setCount(static_cast<int>(groupIndexes.size()));
}
