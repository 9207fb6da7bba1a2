/*
 * Keeps the buildings of one player's city and declares the requests that build, raise, speed up,
 * empty and pull them down. Soldiers are trained and healed through the same private methods, and
 * only the building type handed to them tells the two kinds of work apart. The tables of types,
 * levels and prices are fixed for the life of the object, while the list of buildings is the state
 * that changes.
 */
#pragma once

#include "Game/Data/BuildingTables.h"
#include "Game/Protocol/BuildingRecords.h"
#include "sample/server/Feature.h"
#include "sample/server/WorkPrices.h"

#include <span>

namespace sample {

/// Rows of buildingeffect.csv.
inline constexpr int kGuildHelps = 5, kTradeAllowance = 6, kHospitalBeds = 8, kSoldiersInOneTraining = 10,
                     kStorage = 13;

/// The home city: its buildings, what they produce, and the soldiers that are trained and healed there.
class Buildings final : public Feature {
public:
    explicit Buildings(Player& owner);
    void enter() override;
    void tick() override;
    /// Of the highest of this type; 0 when none stands.
    int levelOf(int type) const;
    void addEffects(std::span<float> sums) const;
    /// What all of them together give of one kind.
    int sumOf(int effect) const;
    /// Of wood, stone or iron.
    int storageOf(int material) const;

    void build(const Request& request);
    void levelUp(const Request& request);
    void cancelLevelUp(const Request& request);
    void pullDown(const Request& request);
    void speedUpLevel(const Request& request);
    void collect(const Request& request);

    // A change in putSoldiers, speedUpSoldiers or cancelSoldiers reaches training and healing
    // alike, so both have to be tried after it.
    void train(const Request& request) { putSoldiers(request, kFirstBarracks); }
    void speedUpTraining(const Request& request) { speedUpSoldiers(request, kFirstBarracks); }
    void cancelTraining(const Request& request) { cancelSoldiers(request, kFirstBarracks); }
    void heal(const Request& request) { putSoldiers(request, kHospital); }
    void speedUpHealing(const Request& request) { speedUpSoldiers(request, kHospital); }
    void cancelHealing(const Request& request) { cancelSoldiers(request, kHospital); }

private:
    BuildingEntry* find(int buildingId);
    BuildingEntry* findType(int type);
    void tell(const BuildingEntry& building);
    const BuildingLevelConfig* findLevel(int type, int level) const;
    Goods costOfNextLevel(int type, int level) const;
    bool payForLevel(const BuildingLevelConfig& conditions, const Goods& cost, int seconds, bool isAtOnce);
    void raise(BuildingEntry& building, int seconds, bool isAtOnce);
    void finishLevel(int buildingId, int level);
    void openBuildings(int houseLevel);
    void remove(int buildingId);

    void putSoldiers(const Request& request, int buildingType);
    void speedUpSoldiers(const Request& request, int buildingType);
    void cancelSoldiers(const Request& request, int buildingType);
    void finishSoldiers(BuildingEntry& building);
    void dismiss(BuildingEntry& building);

    // As const members these can be set only while the object is constructed, and they are
    // initialised in the order in which they stand here.
    const std::vector<BuildingTypeConfig> types;
    const std::vector<BuildingLevelConfig> levels;
    const WorkPrices prices;
    // References and pointers into this vector become invalid when it has to grow, and erasing an
    // entry invalidates those to it and to the ones behind it. An id, as finishLevel and remove
    // take it, outlives such changes.
    std::vector<BuildingEntry> buildings;
    int lastId = 0;
};

} // namespace sample
