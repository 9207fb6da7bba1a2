#pragma once

#include "Game/Data/ConfigData.h"

inline constexpr EnumConfigGenre kGenreFormatString { 2 }; // a second table of a class below
/// A text of the game, found by its key. Formats have a table of their own.
struct StringFormatConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 3 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string key;
    std::string string;
};

struct SoundConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 0 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string file;
    float volume = 0;
    float interval = 0;
    int maxCountOnce = 0;
};

/// Parts of which a random player name is made.
struct RandNameConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 4 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string lastName;
    std::string man;
    std::string woman;
};

/// The loading screen of a campaign stage: findConfig<LoadingConfig>(stage, chapter).
struct LoadingConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 5 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int chapterId = 0;
    int stageId = 0;
    int duplicateType = 0;
    int gameTipsId = 0;
    std::string picture;
};

/// A tip of the loading screen.
struct GameTipsConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 6 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string desc;
    std::string ext;
};

/// What a camp's leader says when the player chooses it.
struct ForceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 73 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int camp = 0;
    std::string heroName;
    std::string heroIcon;
    std::string talkMessage;
    float delayTime = 0;
    int talkVoice = 0;
    int percent = 0;
};

/// A chat message that equals the key is shown as the picture.
struct EmojiConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 154 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string key;
    std::string face;
    std::string smallPicture;
    std::string picture;
};
