/*
 * Lists the player's marches to a city and his fallen groups, and shows each as a row that counts
 * down to its end. Both lists are built afresh from the shared country war state and sorted by end
 * time. A row keeps a copy of its entry from bindData(), rewrites the time on each tick and, once
 * it has run out, marks the troop lists of the city panels it can find as dirty.
 */
#include "Game/Ui/CountryWarCityPanel/CityTroopRows.h"

#include "Game/Data/HeroTables.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivatePreviewPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveTroopInfoPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskPanel.h"

static int endOf(const CityMovementGroup& entry) { return entry.startTime + entry.duration; }

std::vector<CityMovementGroup> listMarchesTo(int cityId, int stageType)
{
    std::vector<CityMovementGroup> entries;
    // The marker stays 0, so describe() names the row by its group and hero count, not by its
    // leader.
    for (const MovementGroup& march : countryWar().marches)
        if (march.targetCity == cityId && march.stageType == stageType && war::isPlayer(march.ownerId))
            entries.push_back({ march.movementId, 0, march.startTime, march.duration, march.leaderHeroType,
                march.heroCount, march.isFighting != 0, march.groupId });
    sortBy(entries, &endOf);
    return entries;
}

std::vector<CityMovementGroup> listFallenGroups()
{
    std::vector<CityMovementGroup> entries;
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups)
        if (group.encampState == war::kFallen)
            entries.push_back({ 0, 0, group.stateTime, group.stateDuration, group.leaderHeroType, group.heroCount,
                false, group.groupId });
    sortBy(entries, &endOf);
    return entries;
}

void CityCountdownRow::onInit()
{
    bindTouchArea("img_troop", [this] { onTapped(); });
    bind(txtTroop, "txt_troop");
    bind(txtTime, "txt_troop_time");
    observe(kSecondTick, &CityCountdownRow::refreshTimer);
    autoToRootSize();
}

void CityCountdownRow::bindData(const CityMovementGroup& shown)
{
    entry = shown;
    setText(txtTroop, describe());
    setDownTxt();
}

// A fighting march keeps the time that bindData() wrote, and its ticks do not mark the lists
// dirty.
void CityCountdownRow::refreshTimer()
{
    if (!entry.isFighting)
        setDownTxt();
}

void CityCountdownRow::setDownTxt()
{
    const int left = endOf(entry) - serverNow();
    setText(txtTime, TimeUtils::formatTime(std::max(left, 0)));
    // The lists are marked one second past the end and not later, so an overdue row that is still
    // listed does not mark them every second. With an end at 1000 the label reads zero at 1000 and
    // 1001, and the marking happens at 1001.
    if (left != -1)
        return;
    const UiManager& panels = *UiManager::getInstance();
    if (auto* city = panels.getUi<UiCountryWarCityPanel>(kUiCountryWarCityPanel))
        city->setTroopListDirty(true);
    if (auto* preview = panels.getUi<UiCountryWarCityPrivatePreviewPanel>(kUiCountryWarCityPrivatePreviewPanel))
        preview->setTroopListDirty(true);
}

std::string UiCountryCityTroopListItem::describe() const
{
    static constexpr int kGroupFormat = 130, kLeaderFormat = 324;
    // An entry with neither a marker nor a movement gets an empty line.
    if (entry.marker < 1)
        return entry.movementId > 0 ? formatText(kGroupFormat, war::groupName(entry.groupId), entry.heroCount) : "";
    const auto* leader = findConfig<HeroConfig>(entry.leaderHeroType);
    return leader ? formatText(kLeaderFormat, leader->name) : "";
}

void UiCountryCityTroopListItem::onTapped() const
{
    const int movementId = entry.movementId;
    if (movementId < 1)
        return;
    if (auto* panel = openPanel<UiCountryWarMoveTroopInfoPanel>(kUiCountryWarMoveTroopInfoPanel))
        panel->refreshPanel(movementId);
}

std::string UiCountryCityReviveListItem::describe() const
{
    static constexpr int kFallenFormat = 621;
    return formatText(kFallenFormat, war::groupName(entry.groupId), entry.heroCount);
}

// The entry plays no part here: each fallen group leads to the same tasks.
void UiCountryCityReviveListItem::onTapped() const { openPanel(&UiCountryWarMainTaskPanel::refreshUi, kReviveTasks); }
