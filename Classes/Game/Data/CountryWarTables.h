#pragma once

#include "Game/Data/ConfigData.h"

/// A level of a kind of city: findConfig<CityLevelConfig>(cityType, level), the type from 0.
struct CityLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 94 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int type = 0; // from 0
    int level = 0;
    std::string name;
    int point = 0;
    int reduce = 0;
    int garrisonLimit = 0; // garrison slots that can defend the city
    int quarterLimit = 0; // largest number of quartered troops
    int defensePlus = 0;
};

/// A task that develops or destroys a city.
struct DevelopTaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 95 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int target = 0; // what the task acts on, from 0
    int consumeTime = 0;
    int consumeProp = 0;
};

struct DevelopAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 96 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int point = 0;
    int exploit = 0;
    int awardLevel = 0;
    int awardCount = 0;
};

/// A scheduled action of the country war. The rows are in the order of time.
struct CountryTimeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 144 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cupNo = 0;
    int roundNo = 0; // number of the stage within the cup
    int actionType = 0;
    int actionAward = 0;
    std::string actionName;
    std::string trigerTime; // year/month/day hour:minute:second
    int trigerSeconds = 0; // the same as Unix seconds
};

struct QuarterAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 145 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int coin = 0;
    int forage = 0;
    int honor = 0;
    int exploit = 0;
    int boxLevel = 0;
};

/// A good of the trade hall.
struct TradeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 146 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int resType = 0;
    int resParam = 0;
    int hand = 0;
    int weight = 0;
    int price[3] = {};
    int priceStep[2] = {};
};

struct MercenaryPostConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 151 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int peerage = 0;
    int borrowAward = 0;
};

struct SupportPostConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 152 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int official = 0;
};

struct HegemonyCityConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 181 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityType = 0; // from 0
    int area = 0;
    int level = 0;
    int guard = 0;
};

struct SupportConsumeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 192 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int consume = 0;
    int levelRate = 0;
    int gradeRate = 0;
};

struct SupportGradeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 193 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int consume = 0;
    int total = 0;
    std::string name;
};

struct SupportLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 194 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int consume = 0;
    int total = 0;
};

struct StrategyTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 163 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    float awardPlus = 0;
};
