/*
 * Declares the row structs of the peerage tables. Most rows stand for a rank, with the inherited
 * id as its level, while portraits, tasks, task types and attribute types are numbered on their
 * own. Each struct fills itself through its override of parseFromCSV and is told apart by its
 * kGenre, which must differ from that of every other table.
 */
#pragma once

#include "Game/Data/ConfigData.h"

/// A rank of the peerage.
struct PeerageConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 109 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int groupCount = 0;
    int troopCount[2] = {};
    std::string icon;
};

/// What a rank raises.
struct PeerageAttributeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 110 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    // Four complete paths, all built from a single cell; they hold no bare name.
    int attriType[5] = {};
    int attriValue[5] = {};
};

struct PeerageAttributeTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 111 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
};

/// A portrait for the player.
struct PeeragePortraitConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 112 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int peerage = 0; // the rank that unlocks it
    int change = 0; // the cost of changing to it
    std::string iconF;
    std::string iconY;
    std::string iconH;
    std::string iconR;
};

struct PeerageSalaryConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 113 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    // Five slots across three parallel arrays: index i has to be the same in all three to describe
    // one award. Unfilled slots stay 0.
    int awardType[5] = {};
    int awardParam[5] = {};
    int awardCount[5] = {};
};

struct PeerageTaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 114 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int peerage = 0;
    // One less than the number in the table, so add 1 before comparing it with the id of a
    // PeerageTaskTypeConfig.
    int taskType = 0; // from 0
    int target = 0;
    int param1 = 0;
    int param2 = 0;
    int order = 0;
    int ranking = 0;
    int roleExp = 0;
    // Tasks have two award slots, not the five of salaries and rank awards, so code that walks the
    // slots must not assume a common length.
    int awardType[2] = {};
    int awardParam[2] = {};
    int awardCount[2] = {};
};

struct PeerageTaskTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 115 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int guideID = 0; // the task guide that leads to such a task
};

/// What reaching a rank pays.
struct PeerageUpAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 116 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int awardType[5] = {};
    int awardParam[5] = {};
    int awardCount[5] = {};
};

struct PeerageSpeedPlusConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 117 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    // A float because it is a factor that may have a fraction: 0.5 would halve a duration. The
    // default 0 is not neutral, as it would leave no duration at all; neutral is 1.
    float speedPlus = 0; // times the duration of training and healing
};
