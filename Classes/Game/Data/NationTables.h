/*
 * Declares the row structs for nation levels, seats, posts and post attributes. They share the
 * base ConfigData with its id, and each adds a kGenre that can be read from the type without an
 * object, and a parseFromCSV for its own columns.
 */
#pragma once

#include "Game/Data/ConfigData.h"

struct NationLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 104 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int conditionCapital = 0;
    int conditionCanton = 0;
    int conditionEvolution = 0;
    int conditionTime = 0;
    int canton = 0;
    int weaken = 0;
    int attribute = 0;
};

/// A seat: findConfig<OfficialSettingConfig>(number, scope).
struct OfficialSettingConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 105 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // Repeats from scope to scope, so it identifies a seat only together with scope. Keep it below
    // 10000, the step between two scopes in the id.
    int number = 0; // seat number within the scope
    int scope = 0;
    std::string name;
    int type = 0;
};

/// A post of the nation.
struct OfficialTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 106 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string otherNames[5];
    int scope = 0; // 1 a post of the nation, 2 of a city
    int period = 0;
    int awardAddition = 0;
    std::string icon;
};

struct OfficialAttributeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 107 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int configID = 0;
    std::string name;
    // attributeType[i] says what attributeValue[i] applies to, so both arrays need the same
    // length.
    int attributeType[4] = {};
    int attributeValue[4] = {};
    int propType = 0;
};

struct OfficialAttributeTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 108 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
};
