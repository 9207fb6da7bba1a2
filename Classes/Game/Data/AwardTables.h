#pragma once

#include "Game/Data/ConfigData.h"

/// What real money buys: gold, month cards and the like.
struct TreasureConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 45 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    std::string extDesc;
    std::string icon;
    std::string productId;
    std::string productIdIos;
    std::string doubleDesc;
    int treasureType = 0; // from 0
    int treasureParam = 0;
    int treasureGold = 0;
    int priceType = 0;
    int price = 0;
    int vipPoint = 0;
    int variable = 0;
    int counter = 0;
    int limit = 0;
};

/// A package of up to five rewards.
struct AwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 19 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int type[5] = {};
    int param[5] = {};
    int count[5] = {};
};

/// A currency or resource: findConfig<MoneyConfig>(resType, resParam).
struct MoneyConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 51 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int resType = 0;
    int resParam = 0;
    std::string moneyname;
    std::string moneydesc;
    std::string moneytips;
};

/// One arena ranking reward.
struct ArenaAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 44 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int ranking = 0;
    int gold = 0;
    int guildb = 0;
    int growth = 0;
};

/// A day of a month's sign-in.
struct LoginAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 23 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int year = 0;
    int month = 0;
    int step = 0;
    int awardType = 0;
    int awardParam = 0;
    int awardCount = 0;
    int vipExt = 0;
};

/// One invitation reward.
struct InvitationConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 47 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int peerage = 0;
    int count = 0;
    int awardType = 0;
    int awardParam = 0;
    int awardCount = 0;
};

/// A celebrity, shown as a frame with its tip.
struct CelebrityConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 72 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int awardType = 0;
    int awardParam = 0;
    int awardCount1 = 0;
    int awardCount2 = 0;
};

/// One wish gift; the wish panel walks the table by row.
struct WishConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 77 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int giftLevel = 0;
    int giftType = 0;
    int giftParam = 0;
    int giftCount = 0;
};
