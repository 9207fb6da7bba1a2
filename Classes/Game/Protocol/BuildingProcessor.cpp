/*
 * Keeps the list of home city buildings in step with the server and answers lookups on it.
 * Requests only send and leave the list alone; the handlers of the answers change it first and
 * post a message afterwards, so listeners find the new state. Lookups hand out copies and look
 * only at the first buildingCount slots. A running upgrade is not kept here but found among
 * guild().works, and updateFinishState notices its end by comparing that queue with watchedUpgrade
 * from call to call.
 */
#include "Game/Protocol/BuildingProcessor.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Runtime/Post.h"

const Incoming<BuildingProcessor> BuildingProcessor::kIncoming[] = {
    { 200, &BuildingProcessor::processBuildingAllList },
    { 201, &BuildingProcessor::processBuildingOperateNew },
    { 202, &BuildingProcessor::processBuildingOperateFlush },
    { 203, &BuildingProcessor::processBuildingRemove },
    { 204, &BuildingProcessor::processBuildingLevelupFinished },
    { 205, &BuildingProcessor::processBuildingResourceResponse },
    { 207, &BuildingProcessor::processBuildingBarrackReceiveSoldier },
};

BuildingProcessor* BuildingProcessor::sharedBuildingProcessor() { return shared(); }

int BuildingProcessor::init()
{
    savedCamera = {};
    buildingCount = 0;
    std::fill(std::begin(buildings), std::end(buildings), BuildingEntry {});
    // Has to come before registerIncoming: clear() unregisters the same table, and the other way
    // round the handlers would be gone again.
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void BuildingProcessor::clear()
{
    // The buildings and their count survive clear(); only init() empties them.
    watchedUpgrade = -1;
    unregisterIncoming(kIncoming);
}

// --- Requests ---

void BuildingProcessor::requestBuildingBuildNew(int type, int station, int atOnce)
{
    sendWords(227, type, station, atOnce);
}

void BuildingProcessor::requestBuildingLevelUp(int buildingId, int atOnce) { sendWords(228, buildingId, atOnce); }

void BuildingProcessor::requestBuildingLevelUpCancel(int buildingId) { sendWords(229, buildingId); }

void BuildingProcessor::requestBuildingRemove(int buildingId) { sendWords(230, buildingId); }

void BuildingProcessor::requestBuildingUpgradeAccelerate(int buildingId, int mode, int propId, int count)
{
    sendWords(231, buildingId, mode, propId, count);
}

void BuildingProcessor::requestBuildingUpgradeAccelerateBuy(int buildingId, int propId)
{
    // Has the same four arguments as the request above, with mode and count left at 0.
    sendWords(232, buildingId, 0, propId, 0);
}

void BuildingProcessor::requestBuildingResource(int buildingId) { sendWords(233, buildingId); }

// The record wants the soldiers first, the reverse of the parameter order.
void BuildingProcessor::requestBarrackTrain(int atOnce, int soldiers) { sendWords(234, soldiers, atOnce); }

void BuildingProcessor::requestBarrackAccelerate(int mode, int propId, int count)
{
    sendWords(235, mode, propId, count);
}

void BuildingProcessor::requestBarrackAccelerateBuy(int propId) { sendWords(236, 0, propId, 0); }

void BuildingProcessor::requestBarrackTrainCancel() { sendWords(237, 0); }

// --- Answers. Their lengths are not fixed: what a record lacks is not read. ---

/// Hides the wait indicator, which every answer but the list does, and takes what the record holds.
template <class Record> static const Record* readAnswer(const void* record, unsigned length)
{
    // Comes before the record is looked at, so an answer that cannot be read still ends the wait.
    // The callers return on null without touching the list.
    endWait();
    return readHead<Record>(record, length);
}

void BuildingProcessor::processBuildingAllList(unsigned, const void* record, unsigned length)
{
    // Without a count the old buildingCount stays and nothing is posted.
    if (const std::optional<int> count = copyEntries<BuildingEntry>(record, length, buildings, kLooseList)) {
        buildingCount = *count;
        post(kBuildingsArrived);
    }
}

void BuildingProcessor::processBuildingOperateNew(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readAnswer<S2CBuildingEntry>(record, length);
    if (!arrived)
        return;
    // With 50 buildings held the new one is not stored, but both messages still go out.
    if (buildingCount < kMaxBuildings)
        buildings[buildingCount++] = arrived->building;
    const int type = arrived->building.type;
    post(kBuildingChanged, &type);
    post(kBuildingBuilt, arrived);
}

void BuildingProcessor::processBuildingOperateFlush(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readAnswer<S2CBuildingEntry>(record, length);
    if (!arrived)
        return;
    for (BuildingEntry& building : std::span(buildings, static_cast<size_t>(buildingCount)))
        if (building.buildingId == arrived->building.buildingId) {
            // Replaced in its own slot, so the indexes of all buildings stay the same. An unknown
            // id changes nothing in the list, yet the message is posted.
            building = arrived->building;
            break;
        }
    const int type = arrived->building.type;
    post(kBuildingChanged, &type);
}

void BuildingProcessor::processBuildingRemove(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readAnswer<S2CBuildingId>(record, length);
    if (!arrived)
        return;
    int type = -1, kept = 0;
    // Closes the gap in one pass and keeps the order. Removing id 7 from 5, 7, 9 leaves 5 in slot
    // 0, skips 7, moves 9 to slot 1 and ends with kept at 2. If the id is not found, type stays -1
    // and the list is unchanged.
    for (int i = 0; i < buildingCount; ++i) {
        if (buildings[i].buildingId == arrived->buildingId)
            type = buildings[i].type;
        else
            buildings[kept++] = buildings[i];
    }
    buildingCount = kept;
    post(kBuildingRemoved, &type);
}

void BuildingProcessor::processBuildingLevelupFinished(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readAnswer<S2CBuildingId>(record, length);
    if (!arrived)
        return;
    NewGuideManager& guide = *NewGuideManager::sharedNewGuideManager();
    if (!guide.isBuildingSpeedUpFree) {
        guide.breathe(0); // no frame has seen the work end when the phone lay aside
        guide.isBuildingUpgrading = false;
    }
    // Cleared in either case, so a free speed-up skips the guide's step for one finished upgrade
    // only.
    guide.isBuildingSpeedUpFree = false;
    // The record holds just an id, so the type comes from the list, or is -1 for an unknown
    // building. The level is not raised here; a changed entry comes with record 202.
    const int type = getBuildingEntryById(arrived->buildingId).type;
    post(kBuildingLevelUp, &type);
}

void BuildingProcessor::processBuildingResourceResponse(unsigned, const void* record, unsigned length)
{
    endWait();
    if (const std::optional<int> count = copyEntries<BuildingResourceEntry>(record, length, resources, kLooseList)) {
        resourceCount = *count;
        post(kBuildingResourceCollected);
    }
}

void BuildingProcessor::processBuildingBarrackReceiveSoldier(unsigned, const void*, unsigned) { endWait(); }

// --- Lookups ---

template <class Test> static BuildingEntry findBuilding(std::span<const BuildingEntry> buildings, Test test)
{
    // The first match in list order wins. It is returned by value, so a later removal that shifts
    // the slots cannot change what the caller holds.
    const auto found = std::find_if(buildings.begin(), buildings.end(), test);
    return found == buildings.end() ? BuildingEntry {} : *found;
}

BuildingEntry BuildingProcessor::getBuildingEntryById(int buildingId) const
{
    return findBuilding({ buildings, static_cast<size_t>(buildingCount) },
        [buildingId](const BuildingEntry& building) { return building.buildingId == buildingId; });
}

BuildingEntry BuildingProcessor::getBuildingEntryByType(int type, int station) const
{
    return findBuilding({ buildings, static_cast<size_t>(buildingCount) },
        [=](const BuildingEntry& building) { return building.type == type && building.station == station; });
}

BuildingEntry BuildingProcessor::getBuildingEntryByIdx(int index) const
{
    return index >= 0 && index < buildingCount ? buildings[index] : BuildingEntry {};
}

std::vector<BuildingEntry> BuildingProcessor::getBuildingEntrysByType(int type) const
{
    std::vector<BuildingEntry> found;
    std::copy_if(buildings, buildings + buildingCount, std::back_inserter(found),
        [type](const BuildingEntry& building) { return building.type == type; });
    return found;
}

BuildingEntry BuildingProcessor::getMaxLevelBuildingEntry(int type) const
{
    // Starts as the "none" entry with level -1, so even a building of level 0 replaces it. Of
    // equal levels the first is kept, and without a building of the type the "none" entry is
    // returned.
    BuildingEntry highest;
    for (const BuildingEntry& building : getBuildingEntrysByType(type))
        if (building.level > highest.level)
            highest = building;
    return highest;
}

int BuildingProcessor::getBuildingIndex(int type) const
{
    // The index is good only until the list changes, as a removal moves the later buildings down.
    for (int i = 0; i < buildingCount; ++i)
        if (buildings[i].type == type)
            return i;
    return -1;
}

int BuildingProcessor::getSoldierKind(int type) const
{
    // Type 8 gives 1 and type 11 gives 4, while 7 and 12 give -1.
    return type >= kFirstBarracks && type <= kFirstBarracks + 3 ? type - kFirstBarracks + 1 : -1;
}

GuildWorkEntry BuildingProcessor::getUpgradingEntry() const
{
    static constexpr int kUpgrade = 0;
    for (const GuildWorkEntry& work : guild().works)
        if (work.kind == kUpgrade)
            return work;
    return { .workId = -1, .buildingId = -1, .buildingType = -1 };
}

void BuildingProcessor::updateFinishState()
{
    const GuildWorkEntry upgrade = getUpgradingEntry();
    if (upgrade.workId != -1) {
        // Taken once per watch; further calls leave it alone while an upgrade is in the queue.
        if (watchedUpgrade == -1)
            watchedUpgrade = upgrade.buildingType;
        return;
    }
    // Reached when no upgrade is queued. If type 2 was watched, its name is shown once; the reset
    // below makes the next calls silent. A cancelled upgrade looks the same from here, so
    // forgetUpgrade() must run before the next call.
    const auto* finished = watchedUpgrade >= 1 ? findConfig<BuildingTypeConfig>(watchedUpgrade) : nullptr;
    watchedUpgrade = -1;
    if (finished)
        showMessageWarnFormat(427, finished->name.c_str());
}
