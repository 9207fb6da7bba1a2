#pragma once

#include "Game/Data/ConfigData.h"

/// The common shop; the mall handler counts its offers by category.
struct MallCommonConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallCommon;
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

/// Limited offers of the amazing shop; the mall handler's shop tips also read it.
struct MallLimitConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallLimit;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int date = 0;
    int category = 0; // from 0
    int group = 0;
    int index = 0; // place within the group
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

/// Pack offers of the amazing shop.
struct MallPackConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallPack;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int category = 0; // from 0
    int group = 0;
    int index = 0; // place within the group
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

/// VIP goods; the single and multiple buy panels read it.
struct MallVipConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallVip;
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

/// Rewards that belong to the recharge offers (treasures) of the shop and the month card.
struct TreasureAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreTreasureAward;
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

/// The free gifts of each VIP level.
struct MallVipFreeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallVipFree;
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

/// The packs of each VIP level: the same columns as the free gifts.
struct MallVipPackConfig : MallVipFreeConfig {
    static constexpr EnumConfigGenre kGenre = kGenreMallVipPack;
};

/// The guild shop.
struct MallGuildConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallGuild;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int category = 0; // from 0
    int goodsType = 0;
    int goodsParam = 0;
    int goodsCount = 0;
    int priceType = 0;
    int price = 0;
};

/// The honour shop: the same columns as the guild shop.
struct MallHornorConfig : MallGuildConfig {
    static constexpr EnumConfigGenre kGenre = kGenreMallHornor;
};

/// Daily offers of the discount page and the month-card page.
struct MallDayFreeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallDayFree;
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

/// Props whose price depends on the VIP level; read by the VIP price helpers of Part 1.127 (which walk the rows and
/// select them by "Genre", "Vip1" and "Vip2" together, answering with "Type") and the military panel.
struct PropChangeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenrePropChange;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int genre = 0;
    int vip1 = 0;
    int vip2 = 0;
};

/// Price rates of the nation store by a player value, read by `StorePriceConfig::GetPriceRate()`.
struct StorePriceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreStorePrice;
    void parseFromCSV(CSVParser* csv, int row) override;

    int point = 0;
    float rate = 0; // applies from these points on
};

/// Goods of the country-war award check page and the task panel.
struct MallAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreMallAward;
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int style = 0;
    int goodsType = 0;
    int goodsParam = 0;
    int goodsCount = 0;
    int consumeType = 0; // what it costs: kind
    int consumeParam = 0;
    int consumeCount = 0; // how much
};

/// Costs of a change by style, degree and VIP level, read by the VIP prop change component.
struct ConsumeChangeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreConsumeChange;
    void parseFromCSV(CSVParser* csv, int row) override;

    int style = 0;
    int degree = 0;
    int vip = 0;
    int consumeType = 0;
    int consumeParam = 0;
    int consumeCount = 0; // first cost: how much
    int consumeType2 = 0;
    int consumeParam2 = 0;
    int consumeCount2 = 0; // second cost: how much
};
