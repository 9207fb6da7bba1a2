#pragma once

#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/GuildWorkRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"
#include "engine/base/Types.h"

/// The buildings of the home city. A running upgrade is a work in the guild handler's queue.
class BuildingProcessor : public SharedProcessor<BuildingProcessor> {
public:
    static BuildingProcessor* sharedBuildingProcessor();

    virtual int init();
    void clear();

    /// `atOnce`: 1 finishes it for gold.
    void requestBuildingBuildNew(int type, int station, int atOnce);
    void requestBuildingLevelUp(int buildingId, int atOnce);
    void requestBuildingLevelUpCancel(int buildingId);
    void requestBuildingRemove(int buildingId);
    /// Mode 0 with prop -1 and count 1 is the free speed-up, 1 costs gold, 2 uses props.
    void requestBuildingUpgradeAccelerate(int buildingId, int mode, int propId, int count);
    void requestBuildingUpgradeAccelerateBuy(int buildingId, int propId);
    void requestBuildingResource(int buildingId);
    void requestBarrackTrain(int atOnce, int soldiers);
    void requestBarrackAccelerate(int mode, int propId, int count);
    void requestBarrackAccelerateBuy(int propId);
    void requestBarrackTrainCancel();

    // Copies; the "none" entry when there is no such building.
    BuildingEntry getBuildingEntryById(int buildingId) const;
    BuildingEntry getBuildingEntryByType(int type, int station) const;
    BuildingEntry getKingHouseEntry() const { return getBuildingEntryByType(kMainHouse, 0); }
    BuildingEntry getCollegeEntry() const { return getBuildingEntryByType(kCollege, 0); }
    BuildingEntry getBuildingEntryByIdx(int index) const;
    BuildingEntry getMaxLevelBuildingEntry(int type) const;
    std::vector<BuildingEntry> getBuildingEntrysByType(int type) const;
    int getBuildingIndex(int type) const; // -1 when there is none
    int getSoldierKind(int type) const; // 1 to 4 for barracks, else -1
    /// Work id -1 when nothing is upgraded.
    GuildWorkEntry getUpgradingEntry() const;
    /// Tells the player once that an upgrade has ended. Called again and again.
    void updateFinishState();
    void forgetUpgrade() { watchedUpgrade = -1; } // it was cancelled

    int buildingCount = 0;
    BuildingEntry buildings[kMaxBuildings];
    int resourceCount = 0;
    BuildingResourceEntry resources[kMaxBuildings] {}; // of the last collection
    engine::Vec2 savedCamera; // where the home city was left

private:
    void processBuildingAllList(unsigned, const void*, unsigned);
    void processBuildingOperateNew(unsigned, const void*, unsigned);
    void processBuildingOperateFlush(unsigned, const void*, unsigned);
    void processBuildingRemove(unsigned, const void*, unsigned);
    void processBuildingLevelupFinished(unsigned, const void*, unsigned);
    void processBuildingResourceResponse(unsigned, const void*, unsigned);
    void processBuildingBarrackReceiveSoldier(unsigned, const void*, unsigned);

    int watchedUpgrade = -1; // the type of the building whose upgrade runs

    static const Incoming<BuildingProcessor> kIncoming[];
};

inline BuildingProcessor& homeCity() { return *BuildingProcessor::sharedBuildingProcessor(); }
