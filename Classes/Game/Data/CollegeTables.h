#pragma once

#include "Game/Data/ConfigData.h"

/// A subject of the research tree.
struct CollegeTreeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 88 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int specialty = 0; // the specialty whose tree shows the subject
    int subjectType = 0;
    int posRow = 0;
    int posCol = 0;
    int previousID[4] = {}; // the subjects linked before it in the tree layout
    int maxLevel = 0;
    std::string icon;
};

/// The attribute that a subject raises.
struct CollegeSubjectConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 89 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int datatype = 0; // from 0
    int symbol = 0;
};

/// A level of a subject: findConfig<CollegeLevelConfig>(subject, level).
struct CollegeLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 90 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int courseID = 0;
    std::string name;
    int subjectID = 0;
    int level = 0;
    std::string subjectName;
    int collegeLevel = 0;
    int previousID[4] = {};
    int previousLevel[4] = {}; // the level that the prerequisite of the same number must have reached
    int consumeType[5] = {}; // kinds of economy type 1
    int consumeValue[5] = {};
    int strength = 0;
    int value = 0;
    int consumeTime = 0; // seconds, before speed-ups
};

/// A branch of the research tree.
struct SpecialtyConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 91 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string icon;
};
