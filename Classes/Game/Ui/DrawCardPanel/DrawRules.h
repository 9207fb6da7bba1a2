#pragma once

#include "Game/Runtime/Message.h"

#include <span>
#include <vector>

// The rules of recruiting. They know no widget.

inline constexpr Message<int> kDrawOneAgain { 51 }; // the kind that was drawn
inline constexpr Message<int> kDrawTenAgain { 52 }; // the same

inline constexpr int kNewCardSound = 1151;

/// As on the wire: three pools, each with a single draw and one of ten.
enum DrawKind { kCoinDraw, kCoinTenDraw, kGoldDraw, kGoldTenDraw, kMeritDraw, kMeritTenDraw, kDrawKinds };
inline constexpr int kTenHeroes = 10;
/// Of the layouts that show a gold price: the full one stands struck out beside its half.
inline constexpr int kDiscountFrame = 5;

constexpr bool isDrawKind(int kind) { return kind >= 0 && kind < kDrawKinds; }
constexpr int heroesPerDraw(int kind) { return kind % 2 == 0 ? 1 : kTenHeroes; }
/// The draws of the same pool; for what is no kind, the single one for coins.
constexpr int singleDrawOf(int kind) { return isDrawKind(kind) ? kind - kind % 2 : kCoinDraw; }
constexpr int tenDrawOf(int kind) { return isDrawKind(kind) ? singleDrawOf(kind) + 1 : kCoinDraw; }

/// How a draw would be paid now: for nothing, else with tickets, else with its currency.
struct DrawPayment {
    enum Means { kFree = 0, kTickets = 1, kGold = 2, kMerit = 3, kCoin = 4 };
    bool isShort() const { return held < amount; }

    Means means = kFree;
    int ticket = 0; // the pool's prop
    int currency = 0; // the pool's
    int amount = 0; // of the tickets or the currency
    int held = 0; // of the same
};
DrawPayment paymentOf(int kind); // of one of the six
int heldTickets(int kind);
bool isDrawTicket(int propType); // of any pool
int fullPriceOf(int kind);
bool isCoinDrawFree();
/// The single draw for gold costs half, and no ticket comes first.
bool isGoldDrawHalved();
int dailyCoinDraws();

// Why the player cannot draw, as a text id; 0 when he can.
int dailyRefusal(int kind);
int drawRefusal(int kind);

std::vector<int> heroesOfCamp(int camp);
/// The hero types whose cells light up before a result: of the favoured camp, or of the whole map.
std::vector<int> pickFlashes(int count);

/// When each of them lights up, ever faster, in seconds from the answer.
struct FlashPlan {
    struct Flash {
        int heroType;
        float time;
    };
    std::vector<Flash> flashes;
    float resultTime = 0;
};
FlashPlan planFlashes(std::span<const int> picks, std::span<const int> typesOnMap, int heroCount);
