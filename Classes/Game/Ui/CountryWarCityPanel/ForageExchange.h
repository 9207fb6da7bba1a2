#pragma once

#include "Game/Protocol/CommonRecords.h"

#include <array>

/// The arithmetic of trading forage and soldiers with a city's store for coins. Arrays are by kForage and kSoldiers.
struct ForageExchange {
    enum Mode { kTurnIn = 0, kTurnOut = 1 };
    using Amounts = std::array<int, 2>;

    struct Terms {
        int least;
        int most; // in one exchange
        int step;
        int capacity; // of the city's store
    };
    static constexpr Terms kTerms[] = { { 0, 100'000, 1000, 1'000'000 }, { 0, 10'000, 100, 100'000 } };
    static constexpr int kTaxPercent = 10, kForagePerCoin = 10, kCoinsPerSoldier = 2;

    /// What there is to trade with.
    struct Means {
        Amounts own {};
        Amounts store {};
        int coins = 0;
        int frontFactor = 1; // 2 at the front, where coins go half as far
    };
    /// Why a count cannot rise: a text, or with a number a format.
    struct Refusal {
        int textId = 0; // 0: it can
        int number = 0;
        bool operator==(const Refusal&) const = default;
    };

    /// Both counts go down to what is possible, or up to it when both are 0. Forage has the first call on the coins.
    void initTurnCount();
    /// How far each count can go while the other stays.
    void refreshMaxima();
    int limit(int good, int wanted) const;
    /// Paid when turning out, received when turning in.
    int getPrice() const;
    int getOwnAfter(int good) const;
    int getStoreAfter(int good) const;
    int getSliderPercent(int good) const;
    Refusal findRefusal(int good) const;
    bool isBelowStep(const Amounts& amounts) const;

    int mode = kTurnIn;
    Means means;
    Amounts counts {};
    Amounts maxima {};

private:
    int getCoinsLeft(int soldiers) const;
    int getAffordableForage(int coins, int most) const;
    int getAffordableSoldiers(int coins) const;
    int getMostToTurnIn(int good) const;
};
