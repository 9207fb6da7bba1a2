#pragma once

#include "Game/Data/BuildingTables.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Runtime/GameText.h"

#include <string>

// What several building windows ask about the home city.

// Types of building, beside those that the handlers name.
inline constexpr int kLeagueHouse = 3;
inline constexpr int kEmbassy = 4;
inline constexpr int kTradeHouse = 5;
inline constexpr int kSchool = 6;

inline constexpr float kSecondsBeforeGuide = 0.1f;

inline constexpr const char* kBuildingsSheet = "ui/building/buildings.plist";
inline constexpr const char* kEffectIconSheet = "ui/building/buildingEffectIcon.plist";
inline constexpr const char* kStrengthIcon = "BE_Icon_shilitisheng.png";

// How an order is given, as the requests count it.
inline constexpr int kQueued = 0;
inline constexpr int kAtOnce = 1;

/// How a running upgrade or research is ended, as the requests count it; without a prop.
enum FinishMode { kFinishFree = 0, kFinishForGold = 1 };
inline constexpr int kNoProp = -1;

inline bool exists(const BuildingEntry& building) { return building.type != -1; }
inline bool exists(const GuildWorkEntry& work) { return work.workId != -1; }
inline bool exists(const CollegeSubject& subject) { return subject.subjectId != -1; }

/// Of most windows: they pop up over the blurred city, and stay below what they open.
UiStyle styleOverCity();

/// The place in the list of buildings; -1 when none stands there.
int findBuildingIndex(int type, int station);

/// A name of two characters gets a space between them.
std::string spacedTitle(const std::string& name);

/// False, with this tip, when the player has less gold.
bool requireGold(int price, int warningText);

/// The one button that a running work offers beside its cancel button.
enum WorkButton { kFreeButton, kSpeedupButton, kAssistButton, kWorkButtons, kNoWorkButton = -1 };
WorkButton chooseWorkButton(const GuildWorkEntry& work, bool isFree);

/// Asks first.
void cancelResearch();
