#pragma once

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Protocol/ItemRecords.h"

namespace sample {

/// What heroes and items are worth at a level and a grade, and what it takes to get there. It knows the tables only.
class Growth {
public:
    static constexpr int kTopLevel = 100;
    static constexpr int kFollowerLevel = 4; // of every player
    static const Growth& get();

    HeroAttributes baseOf(const HeroConfig& type, int level, int grade) const;
    int armyOf(const HeroConfig& type, int level, int grade) const;
    /// What an item adds to a hero of this type.
    void addItem(HeroAttributes& sum, const ItemConfig& type, const ItemEntry& item, int heroType) const;
    /// Each grade after the first adds its percent.
    float itemFactor(int grade) const;
    int saleValue(int sumSoFar, const ItemConfig& type, const ItemEntry& item) const;

    /// A sum of experience with one more material. Copper is paid point for point.
    int addMaterial(int sum, const HeroConfig& type, int level) const;
    int addMaterial(int sum, const ItemConfig& type, int level) const;
    /// Turns the experience that it holds into levels.
    void settle(HeroEntry& hero, const HeroConfig& type) const;
    void settle(ItemEntry& item, const ItemConfig& type) const;

    const std::vector<HeroGradeConfig> heroGrades;
    const std::vector<HeroMaterialConfig> heroMaterials;
    const std::vector<ItemGradeConfig> itemGrades;
    const FollowerLevelConfig highestGrades; // to which that follower level lets heroes and items rise

private:
    Growth();
    float levelRate(int level) const;

    const std::vector<HeroLevelConfig> heroLevels;
    const std::vector<HeroDegreeConfig> degrees;
    const std::vector<HeroInitConfig> firstPoints;
    const std::vector<HeroGrowConfig> pointsPerLevel;
    const std::vector<HeroTalentConfig> talents;
    const std::vector<ItemLevelConfig> itemLevels;
};

} // namespace sample
