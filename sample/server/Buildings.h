#pragma once

#include "Game/Data/BuildingTables.h"
#include "Game/Protocol/BuildingRecords.h"
#include "sample/server/Feature.h"

namespace sample {

/// The home city: its buildings, what they produce, and the soldiers that are trained and healed there.
class Buildings final : public Feature {
public:
    explicit Buildings(Player& owner);
    void enter() override;
    void tick() override;

    void build(const Request& request);
    void levelUp(const Request& request);
    void cancelLevelUp(const Request& request);
    void pullDown(const Request& request);
    void speedUpLevel(const Request& request);
    void collect(const Request& request);

    void train(const Request& request) { putSoldiers(request, kFirstBarracks); }
    void speedUpTraining(const Request& request) { speedUpSoldiers(request, kFirstBarracks); }
    void cancelTraining(const Request& request);
    void heal(const Request& request) { putSoldiers(request, kHospital); }
    void speedUpHealing(const Request& request) { speedUpSoldiers(request, kHospital); }
    void cancelHealing(const Request& request);

private:
    BuildingEntry* find(int buildingId);
    BuildingEntry* findType(int type);
    void tell(const BuildingEntry& building);
    void startWork(BuildingEntry& building, int level, int seconds);
    void finishLevel(int buildingId, int level);
    int secondsOfLevel(int type, int level) const;

    void putSoldiers(const Request& request, int buildingType);
    void speedUpSoldiers(const Request& request, int buildingType);
    void finishSoldiers(BuildingEntry& building);

    const std::vector<BuildingTypeConfig> types;
    const std::vector<BuildingLevelConfig> levels;
    std::vector<BuildingEntry> buildings;
    int lastId = 0;
};

} // namespace sample
