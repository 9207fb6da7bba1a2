#pragma once

#include "Game/Data/ConfigData.h"

struct GuildLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 12 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int stage = 0;
    int consume = 0;
    int memberSize = 0;
    std::string stageName;
};

/// A red packet that a member gives to the guild.
struct GuildPacketConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 50 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int totalCount = 0;
    int giftType = 0;
    int giftParam = 0;
    int giftAmount = 0;
    int consumeType = 0;
    int consumeParam = 0;
    int consumeCount = 0;
    int prestige = 0;
    int condition = 0;
    std::string name;
    std::string icon;
};

/// A line of the guild's log.
struct GuildLogConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 62 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string templateText;
};

/// A level of the technology hall.
struct GuildTechMainConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 97 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int consume = 0;
    int memberLimit = 0;
};

/// A technology of the guild.
struct GuildTechEntryConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 98 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int datatype = 0; // from 0
    int symbol = 0;
    std::string icon;
};

/// A level of a technology: findConfig<GuildTechLevelConfig>(techType, level).
struct GuildTechLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 99 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int techID = 0;
    std::string name;
    int techType = 0;
    int level = 0;
    int levelPoint = 0;
    int openLevel = 0;
    int consumeParam1 = 0; // what the first kind of donation takes
    int consumeCount1 = 0;
    int consumeParam2 = 0; // and the second
    int consumeCount2 = 0;
    int receiveMerit = 0;
    int receivePrestige = 0;
    int receivePoint = 0;
    int value1 = 0;
    int value2 = 0;
    int researchTime = 0;
};

struct GuildGiftTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 100 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int genre = 0;
    int level = 0;
    std::string name;
    std::string desc;
    std::string unit;
    std::string icon;
};

/// A reward box of the guild.
struct GuildAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 101 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int awardType[5] = {};
    int awardParam[5] = {};
    int awardCount[5] = {};
};

struct GuildSignConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 102 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int day1 = 0;
    int day2 = 0;
    int awardBox = 0;
};

struct GuildTaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 103 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    std::string icon;
    int number[3] = {}; // the targets
    int awardID[3] = {};
    int awardBox[3] = {};
};
