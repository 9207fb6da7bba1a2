#pragma once

#include "Game/Data/ConfigData.h"

inline constexpr EnumConfigGenre kGenreNationManual { 142 }; // a second table of a class below
inline constexpr EnumConfigGenre kGenreNationManualDetail { 143 }; // a second table of a class below
/// A help text of a panel.
struct HelpConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 67 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int group = 0;
    std::string uiName;
    int uiGroup = 0;
    std::string groupName;
    std::string desc;
};

/// A quiz question.
struct ProblemConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 63 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int type = 0;
    int degree = 0;
    int answer = 0;
    std::string option[4];
    std::string question;
};

/// An entry of the guild's or the nation's handbook.
struct ManualConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 140 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string manualName;
    int groupId = 0; // its lines are the details of this manualId, in the order of their rows
};

/// A line of a handbook entry. Its id only tells it from the others and changes at every load.
struct ManualDetailConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 141 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int manualId = 0;
    int type = 0; // 0 a paragraph, 1 a bulleted one, 2 a picture
    std::string ext; // the text, or the picture's name
};

/// A frame animation in a help text.
struct GifHelpConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 157 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string frameName;
    int frameCount = 0;
    float frameTime = 0;
};

/// A page of the game book: findConfig<GameBookConfig>(itemId, group).
struct GameBookConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 160 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int group = 0;
    int itemId = 0;
    int type = 0; // 0: the page is built from the content table, else it is a layout
    int contentGroup = 0;
    std::string title;
    std::string layout;
};

/// A line of the pages that are built from texts.
struct GameBookContentConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 161 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int group = 0;
    int titleType = 0;
    std::string content;
};

/// The page that a panel's help button opens.
struct GameBookUiConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 162 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int uiLocation = 0;
    std::string uiName;
    int showBookGroup = 0;
    int showBookStage = 0;
};
