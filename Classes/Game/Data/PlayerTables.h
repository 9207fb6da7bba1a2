/*
 * Declares the row structs that describe the player: levels, VIP levels, purchase prices, fighting
 * power, prestige and the military panel. Each is a ConfigData with a kGenre of its own and a
 * parseFromCSV that loads one row. What the id means depends on the table, for instance a level in
 * one and the number of a purchase in another.
 */
#pragma once

#include "Game/Data/ConfigData.h"

/// A level of the player.
struct RoleLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 18 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int exp = 0; // experience needed for the next level
    int token = 0;
    int fighting = 0;
};

struct VipLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 24 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int consume = 0;
    int resetArenaTime = 0;
    int resetDuplicateTime = 0;
    int buyTokenTime = 0;
    int changeHeroTime = 0;
    int doubleCoin = 0;
    int freeTime = 0;
    int groupCount = 0;
    // Its length sets how many TroopCount%d columns are read, so a change here needs the same
    // change in the table.
    int troopCount[2] = {};
};

/// What the n-th purchase of a day costs.
struct VipBuyPriceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 17 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int arenaPrice = 0;
    int duplicatePrice = 0;
    int shopPrice = 0;
    int changeNormal = 0;
    int changeSenior = 0;
    int changeRare = 0;
    int evolutionNormal = 0;
    int evolutionSenior = 0;
    int evolutionRare = 0;
    int revivePrice = 0;
    int healthPrice = 0;
    int techPrice = 0;
    int rebornPrice = 0;
    int lurePrice = 0;
    // Stands among prices but is an amount: how many tokens go with tokenPrice.
    int tokenCount = 0;
    int tokenPrice = 0;
};

/// A part of the fighting power.
struct StrengthConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 92 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
};

/// An attribute that the fighting power counts.
struct TotalAttributeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 93 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    // Already shifted when the row is read; don't subtract 1 again.
    int datatype = 0; // from 0
    int symbol = 0;
};

struct PrestigeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 153 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int value1 = 0;
    int value2 = 0;
};

/// A tab of the military panel.
struct MilitaryConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 158 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // One less than the number in the table, unlike id.
    int militaryType = 0; // from 0
    std::string militaryName;
    // An int and not a bool, so it keeps the number from the cell.
    int isOpen = 0;
};
