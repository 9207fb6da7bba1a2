#pragma once

#include "Game/Data/ConfigData.h"
#include "Game/Data/DropStages.h"

#include <vector>

/// A piece of equipment.
struct ItemConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 13 };
    void parseFromCSV(CSVParser* csv, int row) override;
    /// Adds what the item gives at a level to the sums of force, ruse and lead. Its masters get more of it.
    void addPropAddition(int& heroType, int& force, int& ruse, int& lead, int level, float factor) const;

    std::string name;
    std::string desc;
    std::string icon;
    int genre = 0; // from 0
    int degree = 0;
    int star = 0; // from 0
    int propType1 = 0;
    int propValue1 = 0;
    int propType2 = 0;
    int propValue2 = 0;
    int master1 = 0;
    int master2 = 0;
    int extra = 0;
    int outExp = 0; // what the item gives as level-up material, besides what was spent on it
    float consumeRate = 0; // times the experience that a level needs
    int consume = 0;
    int breed = 0;
    int needs = 0; // pieces needed for the whole item
    int sell = 0;
    int vip = 0;
    int appear = 0;
    int change = 0;
    int dropStation[5] = {};
    std::vector<DropPieceDuplicateInfo> dropStageId;
};

/// A step of an item's advance.
struct ItemGradeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 33 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int addition = 0;
    int consumeCoin = 0;
    int consumeNumber = 0;
    int consumeTotal = 0;
    int level = 0;
    int degrade = 0;
};

struct ItemLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 36 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int consumeExp = 0; // experience needed for the next level
    int consumeTotal = 0; // total experience up to this level
};
