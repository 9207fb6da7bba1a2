#pragma once

#include "Game/Data/ConfigData.h"

/// A recommended team.
struct RecomendFormationConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 76 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string title;
    int camp = 0;
    int heroType[5] = {};
    int introduceHero1 = 0;
    int introduceHero2 = 0;
    std::string introduce1;
    std::string introduce2;
    std::string desc;
};

/// A camp whose heroes can be drawn.
struct HeroDrawCampConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 118 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int mainHero = 0;
    int openRate = 0;
};

/// Two heroes that belong together.
struct HeroLinkConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 119 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int heroType1 = 0;
    int heroType2 = 0;
    std::string heroName1;
    std::string heroName2;
};

struct HeroGroupConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 120 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int peerage = 0; // peerage rank that opens the group
};

/// Heroes that grant a bonus together.
struct HeroTagConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 182 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string tagDesc;
    std::string tagName;
    int style = 0; // from 0
    int target = 0; // what the tag's bonus applies to, from 0
    int attribute1 = 0; // from 0
    int addition1 = 0;
    int attribute2 = 0; // from 0
    int addition2 = 0;
    int extHero1 = 0;
    int extAdditionA1[4] = {}; // what the first extra hero adds to the first attribute
    int extAdditionA2[4] = {}; // and to the second
    int member[5] = {}; // hero kinds
    int extHero2 = 0;
    int extAdditionB1[4] = {};
    int extAdditionB2[4] = {};
};

struct HeroTacticConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 183 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string attribute;
    std::string desc;
    std::string effect;
};

/// What a hero or an item of a grade adds to the follower score.
struct FollowerScoreConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 164 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int degreeScore4 = 0; // by degree; the lower ones count nothing
    int degreeScore5 = 0;
    int degreeScore6 = 0;
    int degreeAdd4 = 0;
    int degreeAdd5 = 0;
    int degreeAdd6 = 0;
};

struct FollowerLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 165 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int score = 0;
    int heroGrade = 0;
    int itemGrade = 0;
};
