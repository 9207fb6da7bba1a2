/*
 * Fills the rows for the player's groups that defend, gather, are encamped or have fallen, and
 * sets up two rows that have no data. The four group rows share bindTeam, called once from onInit,
 * and showTeam, called from each refreshUi with the record at the row's index or with null. What a
 * click or a timer needs later is kept as an id or an index and looked up again at that moment,
 * because the record may have changed or gone. The gathering and fallen rows also refresh on the
 * second tick.
 */
#include "Game/Ui/CountryWarTaskPanel/TeamTaskRows.h"

#include "Game/Ui/CountryWarPanel/MapFocus.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSetHeroItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSlotHeroItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

static void closePanels() { UiManager::getInstance()->closeNormalPanels(); }

// The name of the group text is passed in because the layouts differ: the gathering row calls it
// txt_res_name_0, the others txt_team_name. The cells stay hidden until showTeam finds heroes for
// them.
void UiCountryWarMainTaskTeamListItem::bindTeam(std::string_view groupName, std::function<void()> forward)
{
    bind(fntNumber, "fnt_id");
    bind(fntPower, "fnt_fighting");
    bind(txtGroup, groupName);
    bindParts(cells, "hero_item_%d");
    setAllVisible(cells, false);
    bindClick("btn_forward", std::move(forward));
    autoToRootSize();
}

// Null heroes mean that there is no group, and blank the number, power and name whatever the other
// arguments say.
void UiCountryWarMainTaskTeamListItem::showTeam(int groupId, int power, int heroCount, const CountryGuardHero* heroes)
{
    setText(fntNumber, heroes ? TextValue(groupId) : "");
    setText(fntPower, heroes ? TextValue(power) : "");
    setText(txtGroup, heroes ? war::groupTitle(groupId) : "");
    for (int i = 0; i < std::ssize(cells); ++i) {
        cells[i]->clear();
        // A place within heroCount may still be empty: with a count of 3 and a heroConfigId of 0
        // in the second, only cells 0 and 2 are shown.
        const bool isThere = heroes && i < heroCount && heroes[i].heroConfigId > 0;
        cells[i]->setVisible(isThere);
        if (!isThere)
            continue;
        cells[i]->setHeroID(heroes[i].heroId);
        cells[i]->refresh();
        cells[i]->showBlood(true);
    }
}

// --- Defending a slot

void UiCountryWarMainTaskDefendListItem::onInit()
{
    bindTeam("txt_team_name", [this] { goThere(); });
    bind(txtPlace, "txt_city_slot");
    bindAll(states, { "node_state_defend", "node_state_defend_list" });
}

void UiCountryWarMainTaskDefendListItem::refreshUi(int index)
{
    const DefendInfo* task = countryWar().ownDefences.getByIndex(index);
    showTeam(task);
    // Zeroes replace the ids of an earlier task, so the button of an emptied row leads nowhere.
    cityId = task ? task->cityId : 0;
    slotId = task ? task->slotId : 0;
    const auto* city = findConfig<CityConfig>(cityId);
    // A slot is found by the city's type together with the slot id, so the city has to be found
    // first. If either is unknown, the place stays blank.
    const auto* slot = city ? findConfig<SlotConfig>(city->cityType, slotId) : nullptr;
    setText(txtPlace, slot ? formatted("%s-%s", city->name, slot->slotName) : "");
    showOneOf(states, task ? task->state : -1);
}

void UiCountryWarMainTaskDefendListItem::goThere() const
{
    // A row without a task skips the map but still closes the panels.
    if (cityId != 0) {
        focusCity(cityId);
        countryWar().jumpSlotBySoltId(cityId, slotId);
    }
    closePanels();
}

// --- Gathering

void UiCountryWarMainTaskGatherListItem::onInit()
{
    bindTeam("txt_res_name_0", [this] { goThere(); });
    bind(txtCity, "txt_city_name");
    bind(txtResource, "txt_res_name");
    bindAll(states, { "node_going", "node_gathering", "node_gathering_fighting", "node_gathering_back" });
    observe(kSecondTick, &UiCountryWarMainTaskGatherListItem::refreshTimer);
}

void UiCountryWarMainTaskGatherListItem::refreshUi(int index)
{
    const GatherInfo* task = countryWar().ownGatherings.getByIndex(index);
    showTeam(task);
    // Kept so that the tick and the click find this same task again, even if its index in the list
    // has changed.
    taskId = task ? task->taskId : 0;
    const auto* type = task ? findConfig<ResourceTypeConfig>(task->resourceType) : nullptr;
    setText(txtResource, type ? type->name : "");
    const auto* point = task ? findConfig<ResourcePosConfig>(task->pointId) : nullptr;
    // A pointId without a resource position is taken as the number of a city itself.
    setText(txtCity, task ? war::cityName(point ? point->cityID : task->pointId) : "");
    // Needed because refreshTimer leaves the states untouched when there is no task, and an
    // earlier one would stay visible.
    setAllVisible(states, false);
    refreshTimer();
}

void UiCountryWarMainTaskGatherListItem::refreshTimer()
{
    static constexpr int kReturning = 3;
    if (const GatherInfo* task = countryWar().ownGatherings.getById(taskId))
        showOneOf(states, task->state >= 0 && task->state < kReturning ? task->state : kReturning);
}

void UiCountryWarMainTaskGatherListItem::goThere() const
{
    if (const GatherInfo* task = countryWar().ownGatherings.getById(taskId)) {
        // In states 1 and 2 the group is at the resource point; otherwise it is on its way, and
        // the map has to follow the gatherers instead.
        if (task->state == 1 || task->state == 2)
            focusResourcePoint(task->pointId);
        else
            focusGatherers(task->gatherId);
    }
    closePanels();
}

// --- Encamped

void UiCountryWarMainTaskTocampListItem::onInit()
{
    // Reads cityId when clicked, so it follows the latest refreshUi.
    bindTeam("txt_team_name", [this] {
        if (cityId != 0)
            focusCity(cityId);
        closePanels();
    });
    bind(txtState, "Text_45");
    bind(txtPlace, "txt_city_slot");
}

void UiCountryWarMainTaskTocampListItem::refreshUi(int index)
{
    const CountryEncampInfo* group = countryWar().ownTroopGroups.getByIndex(index);
    showTeam(group);
    cityId = group ? group->cityId : 0;
    setText(txtPlace, war::cityName(cityId));
    setText(txtState, group ? war::encampedText(*group) : "");
}

// --- Fallen

void UiCountryWarMainTaskReviveListItem::onInit()
{
    bindTeam("txt_team_name", [this] {
        // The panels stay open here, unlike with the other groups' buttons.
        if (const CountryEncampInfo* group = getGroup())
            war::revive(this, group->groupId);
    });
    bind(txtTime, "Text_45");
    bind(txtPlace, "txt_city_slot");
    setText(getWidget<engine::Text>("tst_res_fh"), war::reviveCost());
    observe(kSecondTick, &UiCountryWarMainTaskReviveListItem::refreshTimer);
}

const CountryEncampInfo* UiCountryWarMainTaskReviveListItem::getGroup() const
{
    return countryWar().ownTroopGroups.getByIndex(groupIndex);
}

void UiCountryWarMainTaskReviveListItem::refreshUi(int index)
{
    groupIndex = index;
    const CountryEncampInfo* group = getGroup();
    showTeam(group);
    setText(txtPlace, group ? war::cityName(group->cityId) : "");
    refreshTimer();
}

void UiCountryWarMainTaskReviveListItem::refreshTimer()
{
    const CountryEncampInfo* group = getGroup();
    // A state begun at 1000 that lasts 300 has 50 seconds left at 1250. At 1300 the text still
    // shows zero; from 1301 on the value is negative and the text is hidden, as it is without a
    // group.
    const int left = group ? group->stateTime + group->stateDuration - serverNow() : -1;
    txtTime->setVisible(left >= 0);
    if (left >= 0)
        setText(txtTime, TimeUtils::formatTime(left));
}

// --- Tasks that the server does not know

void UiCountryWarMainTaskDevelopListItem::onInit()
{
    setAllVisible({ getWidget("img_bg_bar_time"), getWidget("img_state_finish") }, false);
    // The cells are bound only to be hidden, so a local array is enough.
    std::array<UiCountryWarSlotHeroItem*, 5> cells {};
    bindParts(cells, "hero_item_%d");
    setAllVisible(cells, false);
    bindClick("btn_forward", [] { });
    autoToRootSize();
}

void UiCountryWarMainTaskQuarterListItem::onInit()
{
    std::array<UiCountryWarSlotHeroItem*, 5> cells {};
    bindParts(cells, "node_formation_hero_%d");
    bindClick("btn_forward", [] { }, kNoSound);
    autoToRootSize();
}
