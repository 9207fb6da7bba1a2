/*
 * Shows the player's heroes as rows of cards and starts their selling and locking. setFilter()
 * stores a choice in User, refreshHeroList() rebuilds heroIds from the filtered and ordered
 * heroes, and fillRow() cuts that list into rows. Taps on cards arrive at onItemSelectedChange(),
 * which opens the hero or edits markedIds, depending on the mode. Heroes are picked either by
 * these marks or in a separate selection panel, and both ways end in sell() or lockOnly(), which
 * send one batch. Messages about changed heroes then refresh the list.
 */
#include "Game/Ui/HeroListPanel/UiHeroListPanel.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/HeroSelectPanel/UiHeroSelectPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/Kinds.h"
#include "engine/draw/Sprite.h"

static const RegisterUi<UiHeroListPanel> kRegistration(kUiHeroListPanel);

static constexpr int kSellValuableText = 706;
static constexpr int kSaleOrder = 3, kLockOrder = 7; // of HeroProcessor::sortHero
static constexpr int kNewHeroes = 0; // of the marks for what is new
static constexpr int kPlainGrade = 2;
// Taken from the message's own array, so the limit follows if the record changes.
static constexpr int kBatchSize = std::extent_v<decltype(SelectHeroNodeList::heroIds)>;

// The kind serves as the index, so the rows must keep the order of that enum. The last column is
// the value that filters nothing out.
static constexpr struct { // by UiHeroFilterPopUps::Kind
    int (User::*get)() const;
    void (User::*set)(int);
    int all;
} kFilters[] = {
    { &User::getHeroListCountryTab, &User::setHeroListCountryTab, HeroFilter::kAllCountries },
    { &User::getHeroListQualityTab, &User::setHeroListQualityTab, HeroFilter::kAllGrades },
    { &User::getHeroListSoldierTab, &User::setHeroListSoldierTab, HeroFilter::kAllSoldiers },
};

static void clearFilters()
{
    for (const auto& filter : kFilters)
        std::invoke(filter.set, user(), filter.all);
}

// --- Selling and locking

static SelectHeroNodeList batchOf(const std::vector<int>& heroIds)
{
    // The record has a fixed size: ids beyond kBatchSize are left out and unused places hold -1.
    // Three ids give a count of 3, with -1 from place 3 on.
    SelectHeroNodeList batch { .count = std::min(static_cast<int>(heroIds.size()), kBatchSize) };
    for (int i = 0; i < kBatchSize; ++i)
        batch.heroIds[i] = i < batch.count ? heroIds[i] : -1;
    return batch;
}

static void sell(const std::vector<int>& heroIds)
{
    const SelectHeroNodeList batch = batchOf(heroIds);
    heroBag().requestBatchSellHero(&batch);
    beginWait();
}

/// All others are unlocked by it, so an empty list counts too.
static void lockOnly(const std::vector<int>& heroIds)
{
    const SelectHeroNodeList batch = batchOf(heroIds);
    heroBag().requestBatchLockHero(&batch);
}

// Grade 3 is enough by itself; a hero of grade 2 or lower counts only through his degree. A hero
// who isn't held doesn't count.
static bool isValuable(int heroId)
{
    const auto [hero, config] = findHeldHero(heroId);
    return config && (hero->grade > kPlainGrade || config->degree >= kBestDegree);
}

static void sellWithCare(const std::vector<int>& heroIds)
{
    // The question may be answered after the caller's list is gone, so the callback holds its own
    // copy of the ids. An empty list passes both tests and sends nothing.
    if (std::ranges::any_of(heroIds, isValuable))
        confirm(kSellValuableText, [heroIds] { sell(heroIds); });
    else if (!heroIds.empty())
        sell(heroIds);
}

// Sets up the picker for one batch. The result is null if the panel didn't open.
static UiHeroSelectPanel* openSelection(
    UiHeroSelectPanel::Style style, int order, const UiHeroSelectPanel::SelectedCallback& onConfirmed)
{
    auto* selection = openPanel(&UiHeroSelectPanel::showStyle, style);
    if (selection) {
        selection->setMaxCanSelected(kBatchSize);
        selection->setSortType(order);
        selection->setSelectedCallBack(onConfirmed);
    }
    return selection;
}

static void openLocks()
{
    // The heroes locked now are selected beforehand. Since lockOnly() unlocks whoever is not in
    // its list, confirming would otherwise release them all.
    if (UiHeroSelectPanel* selection = openSelection(UiHeroSelectPanel::kLockStyle, kLockOrder, lockOnly))
        for (const HeroEntry& hero : heroBag().heroList)
            if (hero.isLocked == 1)
                selection->setHeroSelected(hero.heroId, true);
}

// --- The panel

static void leave()
{
    // The request goes out only if some hero still carries the mark for new.
    if (heroBag().getNewHeroCount() > 0)
        player().requestClearNewFlag(kNewHeroes);
    popPanel();
}

void UiHeroListPanel::bindMembers()
{
    // Order and mode start afresh with each binding, and the arrow below is set from the same
    // flag.
    isBestFirst = true;
    operateMode = kBrowseHeroes;
    bindList(rows, "listView", [this](UiHeroListItem* row, int index) { fillRow(row, index); },
        { .emptyNote = "img_no_hero" });
    bind(txtNoHero, "txt_no_hero");
    bind(txtNoMatch, "txt_no_hero_special");
    bind(txtCount, "txt_num_hero");
    bind(orderArrow, "spr_zhan_up");
    orderArrow->setFlippedY(isBestFirst);
    bindClick("btn_close", leave);
    bindClick("btn_sell", [] { openSelection(UiHeroSelectPanel::kSaleStyle, kSaleOrder, sellWithCare); });
    bindClick("btn_lock", openLocks);
    bindClick("btn_sell_sure", [this] { finishMarking(kMarkToSell); });
    bindClick("btn_lock_sure", [this] { finishMarking(kMarkToLock); });
    bindClick("btn_tab_fight", [this] { reverseOrder(); });
    bindClick("btn_deploy", editMainTeam);
    bindClick("btn_showbook", [] { openPanel(kUiShowBookPanel); });
    bindFilters();
}

void UiHeroListPanel::bindFilters()
{
    // The entries and labels below are set to the unfiltered choice, so the values stored in User
    // have to match them first.
    clearFilters();
    bindAll(filterNames, { "txt_country_tips", "txt_grade_tips", "txt_soldiers_tips" });
    hold(popUps, keep(UiBindComponent::make<UiHeroFilterPopUps>(getRootNode(), {})));
    for (const auto kind :
        { UiHeroFilterPopUps::kCountry, UiHeroFilterPopUps::kGrade, UiHeroFilterPopUps::kSoldiers }) {
        popUps->bindFilter(kind, [this, kind](int value) { setFilter(kind, value, true); });
        popUps->markEntry(kind, kFilters[kind].all);
        setText(filterNames[kind], popUps->getEntryText(kind, kFilters[kind].all));
    }
}

void UiHeroListPanel::onShow()
{
    observe({ kHeroFlagsChanged, kHeroesChanged }, &UiHeroListPanel::refreshHeroList);
    observe(kScreenTouched, &UiHeroListPanel::onTopTouchEvent);
    refreshHeroList(); // heroes and the team may have changed on the screens above
}

void UiHeroListPanel::onClose()
{
    // The filters lie in User and would outlast the panel, so they are reset on closing.
    clearFilters();
    heroIds.clear();
    markedIds.clear();
}

void UiHeroListPanel::onTopTouchEvent(const engine::Vec2& location)
{
    popUps->onScreenTouched();
    popUps->hideOutside(location);
}

// --- The list

void UiHeroListPanel::setFilter(UiHeroFilterPopUps::Kind kind, int value, bool refresh)
{
    // The setters are public and may be called while the layout isn't there; the widgets used
    // below need it.
    if (!getRootNode())
        return;
    // Without a refresh, only the stored value and the marked entry change; the label and the list
    // stay as they are.
    if (refresh)
        setText(filterNames[kind], popUps->getEntryText(kind, value));
    // This comes before the comparison, so that picking the current entry again still closes the
    // pop-up.
    popUps->hide(kind);
    const auto& filter = kFilters[kind]; // GCC's bounds check garbles an index inside such a call
    if (std::invoke(filter.get, user()) == value)
        return;
    std::invoke(filter.set, user(), value);
    popUps->markEntry(kind, value);
    if (refresh)
        showFromTop();
}

void UiHeroListPanel::reverseOrder()
{
    isBestFirst = !isBestFirst;
    orderArrow->setFlippedY(isBestFirst);
    showFromTop();
}

void UiHeroListPanel::showFromTop()
{
    // Emptying the list first makes the new result start at the top instead of at the old scroll
    // position.
    rows->setCountFromTop(0);
    refreshHeroList();
}

void UiHeroListPanel::refreshHeroList()
{
    if (!getRootNode())
        return;
    // The filter is read anew on each refresh, and the lambda may hold it by reference because
    // listHeroes() returns a finished list.
    const HeroFilter filter = HeroFilter::ofRoster();
    heroIds = listHeroes(kRosterOrder, [&filter](const HeroEntry& hero) { return filter.admits(hero.heroType); });
    if (!isBestFirst)
        std::ranges::reverse(heroIds);
    const int count = static_cast<int>(heroIds.size());
    // Rounds up: 13 heroes give (13 + 5) / 6 = 3 rows, the last with a single card, and 0 heroes
    // give 5 / 6 = 0 rows.
    rows->setCount((count + UiHeroListItem::kCards - 1) / UiHeroListItem::kCards);
    rows->getListView()->setVisible(count > 0);
    // One of the two texts is chosen: under the default filter an empty list means that there are
    // no heroes, under another that none match.
    txtNoHero->setVisible(filter == HeroFilter {});
    txtNoMatch->setVisible(filter != HeroFilter {});
    setText(txtCount, formatted("%d/%d", count, HeroProcessor::kMaxListed));
    popUps->hideCatcher();
}

void UiHeroListPanel::fillRow(UiHeroListItem* row, int index)
{
    row->setName(formatted("list_item_%d", index));
    for (int position = 0; position < UiHeroListItem::kCards; ++position) {
        // Row 2, position 1 shows place 2 * 6 + 1 = 13. Places past the end get -1, which closes
        // the card.
        const int place = index * UiHeroListItem::kCards + position;
        row->refreshItem(position, place < std::ssize(heroIds) ? heroIds[place] : -1);
    }
}

std::string UiHeroListPanel::getHeroListSingleItemNameByHeroId(int heroId) const
{
    if (!getRootNode() || !heroBag().getHeroEntryById(heroId))
        return {};
    // Joins the names given by fillRow() and the row's onInit(): the hero at place 13 yields
    // "list_item_2,hero_item_1".
    for (const UiHeroListItem* row : rows->getVisibleRows())
        for (int position = 0; position < UiHeroListItem::kCards; ++position)
            if (const UiHeroListSingleItem* card = row->getItem(position); card->getHeroID() == heroId)
                return row->getName() + "," + card->getName();
    return {};
}

// --- Taps on the cards

void UiHeroListPanel::onItemSelectedChange(int heroId, bool selected)
{
    playSound(kClickSound);
    if (operateMode == kBrowseHeroes)
        return openHero(heroId);
    if (operateMode != kMarkToSell && operateMode != kMarkToLock)
        return;
    // An id is kept once at most, and erasing one that isn't there does nothing.
    if (!selected)
        std::erase(markedIds, heroId);
    else if (!isHeroHasSellTag(heroId))
        markedIds.push_back(heroId);
}

void UiHeroListPanel::openHero(int heroId) const
{
    auto* window = openPanel<UiHeroOperatePanel>(kUiHeroOperatePanel);
    if (!window || heroId < 0)
        return;
    window->showHeroIntroduce(0);
    window->setSortedFromLow(!isBestFirst);
    window->setHeroID(heroId, 0);
}

void UiHeroListPanel::setOperateMode(int mode)
{
    // Marks belong to one mode; clearing them keeps heroes marked for sale from being locked, or
    // the reverse.
    if (std::exchange(operateMode, mode) != mode)
        markedIds.clear();
}

bool UiHeroListPanel::isHeroHasSellTag(int heroId) const { return std::ranges::count(markedIds, heroId) > 0; }

void UiHeroListPanel::finishMarking(HeroOperateMode purpose)
{
    const bool isSale = purpose == kMarkToSell;
    // The marks are taken out before sending. Without any, nothing is sent, which matters for
    // locks: an empty list passed to lockOnly() would unlock everyone.
    if (const std::vector<int> marked = std::exchange(markedIds, {}); !marked.empty())
        isSale ? sell(marked) : lockOnly(marked);
    // Taps open heroes again from here on, and the button that starts the marking takes back its
    // place from the confirming one.
    setOperateMode(kBrowseHeroes);
    getWidget(isSale ? "btn_sell" : "btn_lock")->setVisible(true);
    getWidget(isSale ? "btn_sell_sure" : "btn_lock_sure")->setVisible(false);
}
