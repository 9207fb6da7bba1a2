#pragma once

#include "Game/Data/ConfigData.h"
#include "engine/base/Types.h"

#include <vector>

/// A panel's name in the guides' tables. The order of the rows gives the panels' numbers (UiKind).
struct GuideUiMappingConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 68 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string uiName;
};

/// A step of the newbie guide: findConfig<GuideConfig>(frame, group).
struct GuideConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 69 };
    void parseFromCSV(CSVParser* csv, int row) override;
    /// Replaces the parts of the focus path by those of another path, which is not cut behind tasks. False when it is
    /// empty.
    bool updateVecFocusPart(const std::string& path);

    int peerage = 0;
    int triggerStyle = 0;
    int showStyle = 0;
    int nextFrameID = 0;
    int groupID = 0;
    int frameID = 0;
    int voice = 0;
    int focusKind = 0; // 0 none, 1 panel, 2 home city, 3 world map, 4 speed-up
    int focusValue = 0; // a panel's number, or what the city or the map counts
    int focusSkew = 0;
    int focusSubKind = 0; // home city: 1 dynamic, 2 multiple; world map: 3 birth, 4 capital, 5 city
    int accelerateKind = 0; // -1 none, 0 building, 1 technology, 2 training, 3 healing
    int finishType = 0;
    float delay = 0;
    engine::Vec2 headPosition;
    std::string desc;
    std::string condition;
    std::string focusNode; // a node path as written
    std::vector<std::string> focusParts; // that path, cut behind each list, page, scroll view or task
    std::string ui;
    std::string talk;
    std::string drop;

private:
    void readFocus(const char* cell);
};

/// A feature that opens with a rank of the peerage.
struct GuideOpenConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 147 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int peerage = 0;
};

/// A chapter of the peerage, by the rank that it belongs to.
struct GuideChapterConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 148 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string chapterName;
    std::string chapterTitle;
    std::string taskDesc;
    std::string openSystem; // the systems that the chapter opens, in one line
    std::string openSystemLines; // the same, one below the other
};

/// An entry of the smart-hand help.
struct PeerageTaskTypeHelpConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 150 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int set = 0;
    int group = 0;
    std::string groupName;
    std::string desc;
};

/// A step of a guide that leads to a task: findConfig<TaskGuideConfig>(group, step).
struct TaskGuideConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 131 };
    void parseFromCSV(CSVParser* csv, int row) override;

    /// What a step points at.
    enum Target {
        kPanelWidget,
        kMainWidget,
        kBuiltBuilding,
        kFixedBuilding,
        kWayToWorldMap, // a widget of the main screen
        kCity,
        kResourcePoint,
        kBanditPoint,
        kHelpPanel,
        kWarHelp,
        kWayToTasks, // a widget of the main screen
        kPracticeCity,
        kPracticeResourcePoint,
        kPracticeBanditPoint,
        kWayToHegemony, // a fixed building
    };

    int groupID = 0;
    int stepID = 0;
    std::string desc;
    int guideType = 0; // Target
    int focusUi = 0; // a panel's number, -1 for an unknown name, 0 for none
    std::vector<std::string> focusNode; // the path cut behind each list, page or scroll view; the last part has ",End"
    int extra = 0;
};

/// A question of the quiz at the start of the game.
struct GuideProblemConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 149 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string problem;
    int answer = 0;
    int select[4] = {};
    int voiceId = 0;
};
