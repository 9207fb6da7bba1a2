#pragma once

#include "Game/Data/ConfigData.h"

inline constexpr int kFirstProducer = 9; // the types of farm, sawmill, quarry and mine follow each other

/// What a kind of building is for, which also chooses the page of its window. The file's "Style" is one higher.
enum BuildingStyle { kStylePolitics, kStyleNoPage, kStyleProducer, kStyleChallenge, kStyleAssist };

inline constexpr EnumConfigGenre kGenreClientInitValue { 87 }; // a second table of a class below
struct BuildingTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 81 };
    void parseFromCSV(CSVParser* csv, int row) override;
    bool isProducer() const { return style == kStyleProducer; }

    std::string name;
    int style = 0; // a BuildingStyle
    int initialize = 0;
    int openLevel = 0;
    int multiple = 0;
    int levelMax = 0;
    int consumeType[4] = {}; // kinds of economy type 1
    int consumeValue[4] = {};
    int consumeTime = 0;
    std::string desc;
    std::string descLine; // the same without line breaks
};

/// A level of a building: findConfig<BuildingLevelConfig>(type, level).
struct BuildingLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 82 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int type = 0;
    int level = 0;
    std::string name;
    int previousType = 0; // the building that must stand first
    int previousLevel = 0; // and its level
    int consumeType[4] = {}; // kinds of economy type 1
    int consumeValue[4] = {};
    int strength = 0;
    int effectType[2] = {};
    int effectValue[2] = {};
    int produceType = 0;
    int produceParam = 0;
    int produceValue = 0;
    int consumeTime = 0;
    std::string icon;
};

/// What a building raises, and how the value is shown.
struct BuildingEffectConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 83 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int datatype = 0; // how the value is shown, from 0
    int symbol = 0;
    std::string icon;
};

/// A building of the home city that is always there.
struct BuildingStaticConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 84 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int style = 0;
    int initialize = 0;
    int openLevel = 0;
    int multiple = 0;
    int levelMax = 0;
};

/// A resource field of the home city.
struct BuildingResourceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 85 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int openLevel = 0;
};

/// A constant of the game; Figure looks them up by number. The client has a second table for its own ones.
struct InitValueConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 86 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int value = 0;
};
