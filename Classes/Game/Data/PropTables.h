#pragma once

#include "Game/Data/ConfigData.h"

/// PropConfig::genre.
enum PropKind {
    kPropGeneral = 0,
    kPropGift = 1,
    kPropRandom = 2,
    kPropSelect = 3,
    kPropHero = 4,
    kPropItem = 5,
    kPropSpeedup = 6,
    kPropResource = 7,
    kPropTicket = 8,
};

/// What every table of props says about a prop. A prop has the same id in each of them.
struct PropConfig : ConfigData {
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int genre = 0; // from 0
};

/// The main definition of a prop.
struct PropMainConfig : PropConfig {
    static constexpr EnumConfigGenre kGenre { 52 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int conditionType = 0;
    int condition = 0;
    int buyPrice = 0;
    int sellPrice = 0;
    int limit = 0;
    std::string icon;
    std::string smallIcon;
};

/// A speed-up.
struct PropAccelConfig : PropConfig {
    static constexpr EnumConfigGenre kGenre { 53 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int style = 0; // from 0
    int accelerateTime = 0; // seconds
};

struct PropConsumeConfig : PropConfig {
    static constexpr EnumConfigGenre kGenre { 54 };
};

/// A bag with up to five things in it.
struct PropBagConfig : PropConfig {
    void parseFromCSV(CSVParser* csv, int row) override;

    int resType[5] = {};
    int resParam[5] = {};
    int resCount[5] = {};
};

struct PropGiftConfig : PropBagConfig {
    static constexpr EnumConfigGenre kGenre { 55 };
};

struct PropHeroConfig : PropBagConfig {
    static constexpr EnumConfigGenre kGenre { 56 };
};

struct PropItemConfig : PropBagConfig {
    static constexpr EnumConfigGenre kGenre { 57 };
};

struct PropRandomConfig : PropBagConfig {
    static constexpr EnumConfigGenre kGenre { 58 };
};

struct PropSelectConfig : PropBagConfig {
    static constexpr EnumConfigGenre kGenre { 59 };
};

/// A pack of one resource.
struct PropResourceConfig : PropConfig {
    static constexpr EnumConfigGenre kGenre { 60 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int resType = 0;
    int resParam = 0;
    int resCount = 0;
};

/// A ticket that stands for a treasure of the shop.
struct PropRechargeConfig : PropConfig {
    static constexpr EnumConfigGenre kGenre { 61 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int treasureID = 0;
};
