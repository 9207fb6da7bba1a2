#pragma once

#include "Game/Data/ConfigData.h"

/// What real money buys, as TreasureConfig keeps it. TreasureAwardConfig counts from 1.
enum TreasureType {
    kTreasureRecharge = 0,
    kTreasureDiscount = 1,
    kTreasureMonthCard = 2,
    kTreasureFund = 3,
    kTreasureDay = 4,
    kTreasureWeek = 5,
};

/// An offer of the common shop.
struct MallCommonConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 121 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int category = 0; // from 0
    int goodsType = 0;
    int goodsParam = 0;
    int goodsCount = 0;
    int priceType = 0;
    int price = 0;
    int vip = 0;
    float discount = 0;
};

/// An offer for a limited time.
struct MallLimitConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 122 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int date = 0;
    int category = 0; // from 0
    int group = 0;
    int index = 0;
    float discount = 0;
    int hot = 0;
    int vip = 0;
    int priceType = 0;
    int price = 0;
    int awardType[4] = {};
    int awardParam[4] = {};
    int awardCount[4] = {};
    std::string icon;
};

/// A pack of several things.
struct MallPackConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 123 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int category = 0; // from 0
    int group = 0;
    int index = 0;
    float discount = 0;
    int hot = 0;
    int vip = 0;
    int priceType = 0;
    int price = 0;
    int awardType[4] = {};
    int awardParam[4] = {};
    int awardCount[4] = {};
    std::string icon;
};

/// An offer for VIP players.
struct MallVipConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 124 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int goodsType = 0;
    int goodsParam = 0;
    int goodsCount = 0;
    int priceType = 0;
    int price = 0;
    int vip = 0;
    float discount = 0;
    int limit = 0;
    int order = 0;
    std::string icon;
};

/// What a treasure brings besides its gold.
struct TreasureAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 125 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int treasureType = 0;
    int treasureParam = 0;
    int worthType = 0;
    int worth = 0;
    int price = 0;
    int awardType[4] = {};
    int awardParam[4] = {};
    int awardCount[4] = {};
};

/// The free gift of a VIP level.
struct MallVipFreeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 126 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int vip = 0;
    float discount = 0;
    int price = 0;
    int awardType[4] = {};
    int awardParam[4] = {};
    int awardCount[4] = {};
    std::string icon;
};

/// The pack of a VIP level.
struct MallVipPackConfig : MallVipFreeConfig {
    static constexpr EnumConfigGenre kGenre { 127 };
};

/// An offer of the guild shop.
struct MallGuildConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 128 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int category = 0; // from 0
    int goodsType = 0;
    int goodsParam = 0;
    int goodsCount = 0;
    int priceType = 0;
    int price = 0;
};

/// An offer of the honour shop.
struct MallHornorConfig : MallGuildConfig {
    static constexpr EnumConfigGenre kGenre { 130 };
};

/// An offer of the day.
struct MallDayFreeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 129 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int counter = 0;
    int priceType = 0;
    int price = 0;
    int awardType[4] = {};
    int awardParam[4] = {};
    int awardCount[4] = {};
    std::string icon;
};

/// The prop for a genre and a pair of VIP values.
struct PropChangeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 159 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int genre = 0;
    int vip1 = 0;
    int vip2 = 0;
};

/// The price rate of the nation store for a player with enough points.
struct StorePriceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 167 };
    void parseFromCSV(CSVParser* csv, int row) override;

    /// The rate that the player's purchases have reached; 0 without one.
    static float GetPriceRate();

    int point = 0;
    float rate = 0; // applies from these points on
};

/// What the country war's own currencies buy.
struct MallAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 195 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int style = 0;
    int goodsType = 0;
    int goodsParam = 0;
    int goodsCount = 0;
    int consumeType = 0;
    int consumeParam = 0;
    int consumeCount = 0;
};

/// What a change of a hero or an item costs by style, degree and VIP level.
struct ConsumeChangeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 196 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int style = 0;
    int degree = 0;
    int vip = 0;
    int consumeType = 0;
    int consumeParam = 0;
    int consumeCount = 0;
    int consumeType2 = 0;
    int consumeParam2 = 0;
    int consumeCount2 = 0;
};
