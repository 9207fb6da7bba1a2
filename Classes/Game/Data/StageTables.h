#pragma once

#include "Game/Data/ConfigData.h"

/// A stage of the campaign, with its elite variant: findConfig<DuplicateConfig>(chapter, stage).
struct DuplicateConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 11 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int chapterID = 0;
    int stageID = 0;
    std::string chapter;
    std::string chapterName;
    std::string stageName;
    std::string stageDesc;
    std::string eliteChapterName;
    std::string eliteStageName;
    std::string eliteStageDesc;
    std::string map;
    std::string battleMap;
    std::string city;
    std::string subject;
    std::string eliteSubject;
    std::string eliteMap;
    int position[2] = {};
    int mainStageAwardID = 0;
    int eliteStageAwardID = 0;
    int mainStageCoin = 0;
    int eliteStageCoin = 0;
    int stageEnemy1[5] = {};
    int stageEnemy2[5] = {};
    int mainBoxAwardID[4] = {};
    int eliteBoxAwardID[4] = {};
    int starCount[4] = {};
    std::string npc[3];
    std::string talk[3];
    int type[3] = {};
    int mainTimes = 0;
    int eliteTimes = 0;
};

/// One enemy hero of a stage. Its id only tells it from the others and changes at every load.
struct StageEnemyConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 43 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int heroType = 0;
    int chapterId = 0;
    int stageId = 0;
    std::string heroName;
    std::string cellposStr;
    int heroLevel = 0;
    int heroGrade = 0;
    int techGrade = 0;
    int techLevel1 = 0;
    int techLevel2 = 0;
    int techLevel3 = 0;
    int attriAdd = 0;
    std::string stageName;
    int maskType = 0;
};

/// A chapter of the expedition.
struct SpecialChapterConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 64 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int openLevel = 0;
};

/// A stage of the expedition. L and H are the lowest and the highest value.
struct SpecialStageConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 65 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int chapterId = 0;
    int stageId = 0;
    std::string chapterName;
    std::string stageName;
    int heroType = 0;
    int heroKind = 0;
    int outDegree[6] = {};
    int hLevelL = 0;
    int hLevelH = 0;
    int hGradeL = 0;
    int hGradeH = 0;
    int tLevelL = 0;
    int tLevelH = 0;
    int tGradeL = 0;
    int tGradeH = 0;
    int attrAddL = 0;
    int attrAddH = 0;
    int degreeDrop[6] = {};
    int heroExp = 0;
    std::string desc;
};

/// What a player can do after a lost battle.
struct FailJumpConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 70 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int category = 0; // from 0
    std::string title;
    std::string desc;
    std::string icon;
};
