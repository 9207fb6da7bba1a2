#pragma once

#include "Game/Data/ConfigData.h"

/// A text of the game, found by its key. Formats have a table of their own.
struct StringFormatConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreString;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string key;
    std::string string;
};

/// One sound; the sound manager preloads, plays and releases sounds and music by this key.
struct SoundConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreSound;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string file;
    float volume = 0;
    float interval = 0;
    int maxCountOnce = 0;
};

/// One row of name parts; the player-creation panel builds a random name from them.
struct RandNameConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreRandName;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string lastName;
    std::string man;
    std::string woman;
};

/// One campaign stage that has its own loading screen.
struct LoadingConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreLoading;
    void parseFromCSV(CSVParser* csv, int row) override;

    int chapterId = 0;
    int stageId = 0;
    int duplicateType = 0;
    int gameTipsId = 0; // tip shown
    std::string picture;
};

/// One loading tip.
struct GameTipsConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreGameTips;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string desc;
    std::string ext;
};

/// One talk line of a camp leader, shown by the talk animation when the player picks or changes camp.
struct ForceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreForce;
    void parseFromCSV(CSVParser* csv, int row) override;

    int camp = 0;
    std::string heroName; // speaker's name
    std::string heroIcon; // speaker's picture
    std::string talkMessage;
    float delayTime = 0;
    int talkVoice = 0;
    int percent = 0;
};

/// One chat emoji.
struct EmojiConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEmoji;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string key;
    std::string face;
    std::string smallPicture;
    std::string picture;
};
