/*
 * Keeps editable copies of the saved hero groups, so that edits reach the hero bag only when
 * requestHeroGroupSave hands one group over. init leaves the copies empty, so copyHeroGroupInfo
 * has to run before an existing group can be edited. Within a record the members fill the first
 * `count` places without gaps; adding, removing and searching rely on that. A group index out of
 * range is ignored or gets a neutral answer.
 */
#include "Game/Ui/HeroDeployPanel/HeroGroupEditComponent.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/HeroProcessor.h"
#include "engine/base/Utf8.h"

#include <algorithm>
#include <cstring>

static constexpr int kPlaces = 5;

static bool isGroup(int group) { return group >= 0 && group < HeroGroupEditComponent::kGroups; }
// Bounds a stored count before it is used as a limit: 7 is read as 5, and -1 as 0.
static int countOf(const HeroGroupRecord& record) { return std::clamp<int>(record.count, 0, kPlaces); }

static DeployedHero entryAt(const HeroGroupRecord& record, int place)
{
    return { record.heroIds[place], record.rows[place], record.columns[place] };
}

static void setEntry(HeroGroupRecord& record, int place, const DeployedHero& hero)
{
    record.heroIds[place] = hero.heroId;
    record.rows[place] = hero.row;
    record.columns[place] = hero.column;
}

/// The place of the first entry that fits, or -1.
template <class Test> static int findPlace(const HeroGroupRecord& record, Test fits)
{
    for (int place = 0; place < countOf(record); ++place)
        if (fits(entryAt(record, place)))
            return place;
    return -1;
}

const HeroGroupRecord* findSavedGroup(int group)
{
    return isGroup(group) ? &heroBag().heroGroupList.groups[group] : nullptr;
}

std::string savedGroupName(int group)
{
    const HeroGroupRecord* saved = findSavedGroup(group);
    return saved ? std::string(engine::fieldText(saved->name)) : std::string();
}

bool HeroGroupEditComponent::init()
{
    clear();
    return true;
}

void HeroGroupEditComponent::clear()
{
    for (int group = 0; group < kGroups; ++group)
        clearGroup(group);
}

void HeroGroupEditComponent::clearGroup(int group)
{
    if (!isGroup(group))
        return;
    // Entries are blanked as well as the count, because checkHeroIsDeployed searches all the ids
    // without regard to the count. The name is left alone.
    for (int place = 0; place < kPlaces; ++place)
        setEntry(copies[group], place, {});
    copies[group].count = 0;
}

// Replaces the copies, names included, so edits that were not saved are lost.
void HeroGroupEditComponent::copyHeroGroupInfo() { std::ranges::copy(heroBag().heroGroupList.groups, copies.begin()); }

bool HeroGroupEditComponent::addHeroGroupHeroIdAtPos(int group, int heroId, int row, int column)
{
    // An id of 0 is refused without a tip. Formation::swapCells counts on this when it moves a
    // hero to an empty cell.
    if (heroId <= 0 || !isGroup(group))
        return false;
    const int count = countOf(copies[group]);
    if (count == kPlaces) {
        showMessageWarn(kTeamFullText);
        return false;
    }
    // The new member goes behind the last one. Neither the cell nor the hero is checked for being
    // there already, so the caller must clear the cell first, as Formation::place does.
    setEntry(copies[group], count, { heroId, row, column });
    copies[group].count = count + 1;
    return true;
}

void HeroGroupEditComponent::removeHeroGroupHeroId(int group, int heroId)
{
    if (!isGroup(group))
        return;
    HeroGroupRecord& copy = copies[group];
    const int found = findPlace(copy, [heroId](const DeployedHero& hero) { return hero.heroId == heroId; });
    if (found < 0)
        return;
    // The count drops first and then bounds the shift. Removing the second of four moves places 2
    // and 3 down to 1 and 2, and place 3 is blanked below so that its id is not found twice.
    copy.count = countOf(copy) - 1;
    for (int place = found; place < copy.count; ++place)
        setEntry(copy, place, entryAt(copy, place + 1));
    setEntry(copy, copy.count, {});
}

int HeroGroupEditComponent::getHeroGroupHeroIdByPos(int group, int row, int column) const
{
    const auto standsThere = [&](const DeployedHero& hero) { return hero.row == row && hero.column == column; };
    const int found = isGroup(group) ? findPlace(copies[group], standsThere) : -1;
    return found < 0 ? 0 : copies[group].heroIds[found];
}

int HeroGroupEditComponent::getHeroGroupDeployCount(int group) const
{
    return isGroup(group) ? countOf(copies[group]) : 0;
}

bool HeroGroupEditComponent::checkHeroIsDeployed(int group, int heroId) const
{
    return isGroup(group) && heroId > 0 && std::ranges::count(copies[group].heroIds, heroId) > 0;
}

bool HeroGroupEditComponent::hasHeroTypeInHeroGroup(int group, int originType) const
{
    // A member's type is reduced to its origin before comparing, so `originType` must be an origin
    // type too. Members whose hero is gone match nothing.
    const auto isOfOrigin = [originType](const DeployedHero& member) {
        const HeroEntry* hero = heroBag().getHeroEntryById(member.heroId);
        return hero && heroBag().getOriginType(hero->heroType) == originType;
    };
    return isGroup(group) && findPlace(copies[group], isOfOrigin) >= 0;
}

void HeroGroupEditComponent::requestHeroGroupSave(int group) const
{
    if (!isGroup(group))
        return;
    // Slot and record are put into the hero bag before the request, which is itself given only the
    // index.
    heroBag().editGroupSlot = group;
    heroBag().editGroup = copies[group];
    // The group may have been renamed since it was copied, and the whole record will replace the saved one.
    std::memcpy(heroBag().editGroup.name, findSavedGroup(group)->name, sizeof(HeroGroupRecord::name));
    heroBag().requestHeroGroupDispatchSave(group);
}

bool HeroGroupEditComponent::isHeroGroupFomationEqual(int group) const
{
    const HeroGroupRecord* saved = findSavedGroup(group);
    // An unknown group counts as unchanged.
    if (!saved)
        return true;
    // Looks for the same hero on the same cell at any place of the saved record, so the order of
    // entries does not matter: A and B saved as B and A are still equal.
    const auto isChanged = [saved](const DeployedHero& edited) {
        return findPlace(*saved, [&](const DeployedHero& hero) {
            return hero.heroId == edited.heroId && hero.row == edited.row && hero.column == edited.column;
        }) < 0;
    };
    // The counts must agree too, since the search runs only from the copy to the saved group and
    // would miss a member who was removed.
    return copies[group].count == saved->count && findPlace(copies[group], isChanged) < 0;
}
