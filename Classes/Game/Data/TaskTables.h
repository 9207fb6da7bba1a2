/*
 * Holds one row of a task table per object, with the id from ConfigData as its key and kGenre as
 * the number of the table. Which column fills which field is written in the source file, so a new
 * field needs an entry there too, or it keeps the default given here.
 */
#pragma once

#include "Game/Data/ConfigData.h"

struct RecommandTaskCategoryConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 132 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
};

// Stands between the other two: its id is a task type, and category is the id of a
// RecommandTaskCategoryConfig.
struct RecommandTaskTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 133 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int category = 0;
    int guide1 = 0;
    int guide2 = 0;
};

// Its id is the task's own number. Several tasks can share a category and a taskType.
struct RecommandTaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 134 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int category = 0;
    int taskType = 0;
    int target = 0;
    int param1 = 0;
    int param2 = 0;
    int order = 0;
    int subId = 0;
    int awardLevel = 0;
    int awardCount = 0;
    int peerage = 0;
};

struct DailyTaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 135 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int category = 0; // from 0
    int count = 0;
    int counter = 0;
    int param = 0;
    int exploit = 0;
    int point1 = 0;
    int point2 = 0;
    // The path as the column's pattern built it, with folder and ending, and not the bare cell.
    std::string icon;
    int guideId = 0;
};

// The id counts from 0 as DailyTaskConfig::category does, so the two can be compared directly.
struct DailyCategoryConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 136 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string title;
};

struct DailyTaskAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 137 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int point = 0;
    int counter1 = 0;
    int counter2 = 0;
    // One index in the three arrays describes one award: its type, its parameter and how many.
    int awardType[5] = {};
    int awardParam[5] = {};
    int awardCount[5] = {};
};

/// A box of rewards.
struct BoxConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 138 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int level = 0;
    // Has its folder already; the ending is whatever the table gave.
    std::string icon;
};

/// The gift of a day in a new zone.
struct ZoneGiftConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 139 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // Parallel arrays as in DailyTaskAwardConfig, but with three places, so a loop over one must
    // not use the length of the other.
    int awardType[3] = {};
    int awardParam[3] = {};
    int awardCount[3] = {};
};
