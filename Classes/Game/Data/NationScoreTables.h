/*
 * Declares the row structs of the nation score tables. Each derives from ConfigData, which
 * supplies the id, carries the number of its table in a compile-time kGenre and overrides
 * parseFromCSV to fill itself from one row. Numbers start at 0 and strings empty, so an object
 * that has not been parsed holds no stray values.
 */
#pragma once

#include "Game/Data/ConfigData.h"

struct NationScoreBanditConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 168 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int level = 0;
    int score = 0;
};

/// What capturing a city scores: the first row whose city score is high enough counts.
struct NationScoreCaptureConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 169 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // Since the first match counts, the order of the rows in the table matters as much as this
    // value.
    int cityScore = 0;
    int cityType1 = 0;
    int cityType2 = 0;
    int cityType3 = 0;
};

struct NationScoreOccupyConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 170 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // Only the row's own number; the inherited id holds the city type, counted from 0.
    int configID = 0;
    int cityMax = 0;
    int score = 0;
};

struct NationScoreOccupyRateConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 171 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int score = 0;
    int rate = 0;
};

struct NationScoreRecommendConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 172 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int score = 0;
    std::string icon;
    std::string iconFile;
};

struct NationScoreAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 173 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int awardStyle = 0; // from 0
    int awardNumber = 0;
    std::string name;
    int score = 0;
    int exploit = 0;
    // Slot i of awardType, awardParam and awardCount belongs together, so the three arrays must
    // keep the same length.
    int awardType[5] = {};
    int awardParam[5] = {};
    int awardCount[5] = {};
};

/// What a ranking or a post adds to the rewards.
struct NationScoreAwardAdditionConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 174 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int ranking = 0;
    int official = 0;
    int rankingAddition = 0;
    int officialAddition = 0;
};
