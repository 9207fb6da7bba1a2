#pragma once

#include <string>
#include <vector>

struct CountryCity;
struct OfficialEntry;

// The rules of the nation's screens. They know no widget.

// --- Posts

/// The camp's throne, or null.
const OfficialEntry* findThrone(int camp);
/// Of the first post of the canton's highest type, or null.
const OfficialEntry* findCaptainPost(int cityId);
/// The ruler's picture tells the level of his nation.
std::string postPicture(int officialType, int camp);

/// What a tap on a seat does.
struct SeatTap {
    enum Deed { kNothing, kTip, kResign, kApply, kChallenge, kDismiss, kAppoint, kNeedsHigherPost } deed = kNothing;
    int textId = 0; // of a tip
    friend bool operator==(SeatTap, SeatTap) = default;
};
/// The post may be null.
SeatTap tapOnCentralSeat(const OfficialEntry* post);
SeatTap tapOnCitySeat(const OfficialEntry* post);

/// The board and the mail need a post and a rank. A tip says what lacks.
bool requireVoiceOnBoard();
bool requireVoiceByMail();

// --- Countries and cantons

/// The other open camps, the greatest first.
std::vector<int> rankOtherCamps();
/// The seats of the cantons in a camp's home area, whoever holds them.
std::vector<int> cantonSeatsOf(int camp);
bool hasDoubleEvolution(int cityId);

// --- Technologies

struct TechStanding {
    int level = 0;
    int reached = 0; // levels of technologies, towards the next
    int needed = 0; // 0 at the top
};
TechStanding techStandingOf(int sumOfLevels);

// --- Strategy

/// 1 for a city at a road of the player's camp, else 0.
int getCityAttackWeight(int cityId);
/// 1 for a city next to another camp's, else 0.
int getCityDefenceWeight(int cityId);
/// The cities that a strategy of this type can aim at, the most urgent first.
std::vector<int> strategyCandidates(int strategyType);
/// Empty for a type without a bonus.
std::string strategyBonusText(int strategyType);
/// Seconds until the player may take the target of a slot back; 0 or less when he may.
int cancelLockLeft(int slot);

inline constexpr int kDefenceStrategy = 1;
inline constexpr int kStrategyTypes = 3;
