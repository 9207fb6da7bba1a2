#pragma once

#include "Game/Data/ConfigData.h"

/// A page of the activity window.
struct NewActivityTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 48 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string title;
    std::string content;
};

/// A goal of an activity, with its rewards.
struct NewActivityConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 49 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int activityType = 0; // from 0
    int activityGroup = 0;
    int activityIndex = 0;
    std::string title;
    int awardType[5] = {};
    int awardParam[5] = {};
    int awardCount[5] = {};
    int conditionType = 0;
    int conditionValue = 0;
    std::string conditionDay;
};

struct IntegrationTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 184 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string description;
    int group = 0;
    int score = 0;
};

/// Rewards of the integration activity by points.
struct IntegrationAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 185 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int group = 0;
    int score = 0;
    int activityIndex = 0; // from 0
    int awardType = 0;
    int awardParam = 0;
    int awardCount = 0;
};

/// The texts of the activity notice panel.
struct ActivityNoticeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 197 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string activityName;
    std::string activityCon;
};

/// A task of the seven-day activity.
struct Activity7DayTaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 198 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int day = 0;
    int taskType = 0;
    std::string desc;
    std::string desc2;
    int param = 0;
    int guideId = 0;
    int awardType = 0;
    int awardParam = 0;
    int awardCount = 0;
};
