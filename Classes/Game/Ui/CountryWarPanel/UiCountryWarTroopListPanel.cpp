/*
 * Gathers the player's troops from garrisons, marches, gatherers, the convoy and the fallen into
 * one list. Each refresh builds the entries anew in a fixed order, the capital first, and compares
 * them with the former ones to spare the list needless rebuilding. Apart from that, each change of
 * the view fades the rows near its upper and lower edge, and a touch on the arrow area scrolls on
 * by a page.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarTroopListPanel.h"

#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/MapMessages.h"

void UiCountryWarTroopListPanel::onInit()
{
    bindList(rows, "listItems",
        [this](UiCountryWarTroopListItem* row, int index) {
            if (index < std::ssize(entries))
                row->setEntry(entries[index]);
        },
        { .gradual = true });
    // Measured once from the row model, because updateOpacity works out each row's place from its
    // index and this height.
    if (const engine::Widget* slot = rows->getListView()->getItemModel())
        rowHeight = static_cast<int>(slot->getContentSize().height);
    // The list keeps this function, so it holds the panel weakly and does nothing once the panel
    // is gone.
    rows->setUpdateViewFunc([self = engine::WeakPtr(this)] {
        if (self)
            self->updateOpacity();
    });
    bindClick("layout_touch", [this] { pageDown(); }, kNoSound);
    observe({ kMarchesChanged, kMarchAdded, kMarchChanged, kCityWidgetsRefreshed, kConvoyTaskArrived },
        &UiCountryWarTroopListPanel::handleTroopListRefresh);
    observe(kPlayerAttributesChanged, &UiCountryWarTroopListPanel::onRecvPlayerAttrChanged);
    refresh();
}

void UiCountryWarTroopListPanel::onShow()
{
    UiBindComponent::onShow();
    refresh();
}

void UiCountryWarTroopListPanel::onHide()
{
    UiBindComponent::onHide();
    rows->freeAllItem();
    stopObserving();
}

void UiCountryWarTroopListPanel::onRecvPlayerAttrChanged()
{
    // Depends on refresh putting the capital at the front. Other changes of the player's
    // attributes leave the list alone.
    if (!entries.empty() && entries.front().cityId != player().getCapitalCityId())
        refresh();
}

// --- The entries

void UiCountryWarTroopListPanel::refresh()
{
    // Moves the old entries out for the comparison below and leaves the list empty for the new
    // ones.
    const std::vector<TroopListEntry> shown = std::exchange(entries, {});
    createCapitalCityTroop();
    addStationedTroops();
    for (const MovementGroup& march : countryWar().marches)
        addTroopMoving(march);
    for (const GatherMarching& march : countryWar().gatherMarches)
        addTroopGathering(march);
    if (const ConvoyInfo& convoy = convoys().ownConvoy; convoy.convoyId > 0)
        addTroopConvoying(convoy);
    addFallenTroops();
    // The entries may be equal while the rows are gone, as after onHide has freed them, so the
    // first row must exist too.
    if (entries == shown && rows->getItem(0)) // most news are of others, and a finger may be on a row
        return rows->refreshRows();
    rows->setCount(static_cast<int>(entries.size()));
    rows->getListView()->setScrollBarEnabled(false);
    getWidget("img_list_troops_arrow")->setVisible(false);
}

void UiCountryWarTroopListPanel::createCapitalCityTroop()
{
    entries.push_back({ .cityId = player().getCapitalCityId(), .kind = TroopListEntry::kCapital });
}

// Finds the city's entry or adds one, so that a city has a single row. The reference must be used
// at once: the next entry added may move the list.
TroopListEntry& UiCountryWarTroopListPanel::getStationedEntry(int cityId)
{
    for (TroopListEntry& entry : entries)
        if (entry.kind == TroopListEntry::kStationed && entry.cityId == cityId)
            return entry;
    return entries.emplace_back(TroopListEntry { .cityId = cityId, .kind = TroopListEntry::kStationed });
}

// Adds up the heroes, while the first group with a leader gives the head: groups of 5 and 3 show 8
// under the first leader.
static void countInto(TroopListEntry& entry, const CountryEncampInfo& group)
{
    entry.count += group.heroCount;
    if (entry.heroId == 0)
        entry.heroId = group.leaderHeroType;
}

void UiCountryWarTroopListPanel::addStationedTroops()
{
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups)
        if (const int state = group.encampState;
            state == war::kEncamped || state == war::kGarrisoned || state == war::kDefending)
            countInto(getStationedEntry(group.cityId), group);
}

void UiCountryWarTroopListPanel::addAHeroInCity(const HeroEntry& hero)
{
    TroopListEntry& entry = getStationedEntry(hero.cityId);
    // The first hero gives the head even with a strength of 0, and later only a stronger one
    // replaces him: strengths of 300, 500 and 400 leave the second hero's head and a count of 3.
    if (++entry.count == 1 || hero.totalFighting > entry.bestValue) {
        entry.heroId = hero.heroType;
        entry.bestValue = hero.totalFighting;
    }
}

void UiCountryWarTroopListPanel::addTroopMoving(const MovementGroup& march)
{
    // Marches on another stage than the user's present one are left out.
    if (war::isPlayer(march.ownerId) && march.stageType == user().getStageType())
        entries.push_back({ .heroId = march.leaderHeroType,
            .count = march.heroCount,
            .moveId = march.movementId,
            .moveType = march.kind,
            .groupNo = march.groupId,
            .kind = TroopListEntry::kMoving });
}

void UiCountryWarTroopListPanel::addTroopGathering(const GatherMarching& march)
{
    if (war::isPlayer(march.ownerId))
        entries.push_back({ .heroId = march.leaderHeroType,
            .count = march.soldiers,
            .recordId = march.movementId,
            .kind = TroopListEntry::kGathering });
}

void UiCountryWarTroopListPanel::addTroopConvoying(const ConvoyInfo& convoy)
{
    // A convoy counts until its end time, and no longer once it has been robbed.
    if (war::isPlayer(convoy.ownerId) && serverNow() < convoyClock(convoy).endTime && convoy.isRobbed == 0)
        entries.push_back({ .heroId = convoy.heroes[0].heroType,
            .count = convoy.heroCount,
            .recordId = convoy.convoyId,
            .kind = TroopListEntry::kConvoying });
}

void UiCountryWarTroopListPanel::addFallenTroops()
{
    // All fallen groups share one entry, which is added only if it holds any heroes.
    TroopListEntry fallen { .kind = TroopListEntry::kReviving };
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups)
        if (group.encampState == war::kFallen)
            countInto(fallen, group);
    if (fallen.count > 0)
        entries.push_back(fallen);
}

// --- Scrolling

int edgeOpacity(int middle, int viewHeight)
{
    static constexpr double kFading = 0.2; // of half the view
    const int half = viewHeight / 2;
    const double inside = half == 0 ? 0 : (half - std::abs(middle - half)) / static_cast<double>(half);
    return std::clamp(static_cast<int>(inside * 255 / kFading), 0, 255);
}

void UiCountryWarTroopListPanel::updateOpacity()
{
    const engine::ListView* list = rows->getListView();
    const auto view = static_cast<int>(list->getContentSize().height);
    // The inner container's y is negative at the top and rises to 0 at the bottom. With 1000
    // inside a view of 400, y goes from -600 to 0, and this from 0 to 600.
    const int scrolled = static_cast<int>(list->getInnerContainerSize().height) - view
        + static_cast<int>(list->getInnerContainerPosition().y);
    for (UiCountryWarTroopListItem* row : rows->getVisibleRows()) {
        // Doubling keeps the half row in whole numbers: row 2 at a height of 80 has its middle at
        // 200, and scrolled by 120 it stands at 80 in the view.
        const int opacity = edgeOpacity((2 * row->getItemIndex() + 1) * rowHeight / 2 - scrolled, view);
        row->setOpacity(opacity);
        row->setVisible(opacity > 0);
    }
}

void UiCountryWarTroopListPanel::pageDown()
{
    static constexpr float kSeconds = 0.1f;
    engine::ListView* list = rows->getListView();
    const float view = std::trunc(list->getContentSize().height);
    const float range = std::trunc(list->getInnerContainerSize().height) - view;
    // Without this, a list that fits its view would divide by 0.
    if (range > 0)
        list->scrollToVerticalPercent(
            100 * (range + std::min(std::trunc(list->getInnerContainerPosition().y + view), 0.f)) / range, kSeconds);
}
