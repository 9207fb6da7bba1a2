/*
 * Draws one row for a team of five heroes and handles its edit and rename buttons. A row is either
 * the campaign's team or a saved group, and groupIndex tells which; both refresh methods set it
 * before the heroes are drawn, since drawing and buttons depend on it. For a saved group the row
 * also looks up the troop on the world map to tell its city and its state. That same lookup
 * decides whether the group may be edited.
 */
#include "Game/Ui/BattleArrayPanel/UiBattleArrayListItem.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/BattleArrayPanel/UiBattleArrayPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSetHeroItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/HeroDeployPanel/UiHeroGroupReNamePanel.h"

static constexpr int kOpenFrame = 0, kLockedFrame = 5;
static constexpr int kAwayText = 1564;

static const auto& savedGroups() { return heroBag().heroGroupList.groups; }

// Indexes start at 0: with an attribute of 3, groups 0 to 2 are open and group 3 is locked.
static bool isLocked(int index) { return static_cast<float>(index) >= player().getTotalAttribute(kTotalHeroGroups); }

/// Null while the group is not on the world map.
static const CountryEncampInfo* findOnMap(int groupId)
{
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups)
        if (group.groupId == groupId)
            return &group;
    return nullptr;
}

static std::string statusOf(const CountryEncampInfo& group)
{
    static constexpr int kFightingText = 411;
    static constexpr int kStateTexts[] = { 409, 406, 407, 408, 405, 1093, 1545 };
    // A fight outranks the state. After it a state outside 0 to 6 gives an empty text, because it
    // also serves as the index into the table.
    if (group.fightFlag != 0)
        return gameText(kFightingText);
    if (group.encampState < 0 || group.encampState >= std::ssize(kStateTexts))
        return "";
    // Before the first visit to the map nobody knows who holds the city, and so what the team does there.
    const bool isKnown = group.groupMode != war::kPlainMode || countryWar().getCountryCityByCityId(group.cityId);
    // An encamped troop is described by its work there when that can be told; if not, the plain
    // text of its state stands in.
    const std::string work = group.encampState == war::kEncamped && isKnown ? war::encampedText(group) : "";
    return work.empty() ? gameText(kStateTexts[group.encampState]) : work;
}

static std::string whereaboutsOf(int groupId)
{
    const CountryEncampInfo* group = findOnMap(groupId);
    const auto* city = group ? findConfig<CityConfig>(group->cityId) : nullptr;
    return city ? city->name + "-" + statusOf(*group) : "";
}

void UiBattleArrayListItem::onInit()
{
    bindParts(cells, "item_%d");
    for (UiCountryWarSetHeroItem* cell : cells)
        cell->showBlood(true);
    bind(txtTitle, "txt_title");
    bind(txtCity, "txt_city");
    bind(btnRename, "btn_changename");
    bindTouchArea(layoutRename, "layout_changename", [this] { rename(); });
    bindTouchArea("btn_edit", [this] { edit(); }, kClickSound);
}

// A cell shows if it lies below count and its id is above 0: with ids 7, 0, 9 and count 3, cells 0
// and 2 are visible. groupIndex must be set beforehand, for it picks the campaign's look and hides
// the rename button.
void UiBattleArrayListItem::showHeroes(const int32_t (&heroIds)[5], int count)
{
    for (int i = 0; i < std::ssize(cells); ++i) {
        const bool isTaken = i < count && heroIds[i] > 0;
        cells[i]->setVisible(isTaken);
        if (!isTaken)
            continue;
        cells[i]->setHeroID(heroIds[i]);
        if (groupIndex == kCampaignTeam)
            cells[i]->duplicateUi();
        cells[i]->refresh();
    }
    setAllVisible({ btnRename, layoutRename }, groupIndex != kCampaignTeam);
}

void UiBattleArrayListItem::refreshUiByDuplicate()
{
    groupIndex = kCampaignTeam;
    const DTOHeroMission& team = user().getMission(kMainMission);
    showHeroes(team.heroIds, team.count);
    setText(txtTitle, "");
}

void UiBattleArrayListItem::refreshUi(int index)
{
    // An index past the list leaves the row unchanged.
    if (index < 0 || index >= std::ssize(savedGroups()))
        return;
    groupIndex = index;
    const HeroGroupRecord& group = savedGroups()[index];
    showHeroes(group.heroIds, group.count);
    setText(txtTitle, formatted("%d.%s", group.groupId, group.name));
    setText(txtCity, whereaboutsOf(group.groupId));
    gotoFrameAndPause(isLocked(index) ? kLockedFrame : kOpenFrame);
}

void UiBattleArrayListItem::edit() const
{
    if (groupIndex == kCampaignTeam)
        return editMainTeam();
    if (isLocked(groupIndex))
        showMessageWarn(kTeamLockedText); // he may prepare it all the same
    const CountryEncampInfo* group = findOnMap(savedGroups()[groupIndex].groupId);
    const int capital = countryWar().getCapitalCityConfigId(player().getCountryWarSide());
    // A group that is not on the map may be edited freely. One that is there must be encamped in
    // the capital of the player's own side; marching, or encamped elsewhere, it is refused.
    if (group && (group->encampState != war::kEncamped || group->cityId != capital))
        return showMessageWarn(kAwayText);
    UiBattleArrayPanel::jumpToEditHeroGroup(groupIndex);
}

void UiBattleArrayListItem::rename() const
{
    if (groupIndex == kCampaignTeam)
        return;
    // Unlike editing, renaming stops at a locked group. The click sound comes after the checks, so
    // a refused touch does not play it.
    if (isLocked(groupIndex))
        return showMessageWarn(kTeamLockedText);
    playSound(kClickSound);
    // The rename panel takes the group's id, whereas the edit mode takes its index in the list.
    openPanel(&UiHeroGroupReNamePanel::setGroupId, savedGroups()[groupIndex].groupId);
}
