#pragma once

// For the sources of the world map's screens: the handlers that all of them read, and what all of them show.

#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/MapPlaces.h"

namespace war {

inline CountryWarMap& map() { return *CountryWarMap::getInstance(); }
inline bool isPlayer(int playerId) { return playerId == player().role.playerId; }

// Empty for what does not exist.
std::string cityName(int cityId);
std::string groupName(int groupId); // of the player's saved groups, from 1
std::string groupTitle(int groupId); // with its number
/// What an encamped group does at its city.
std::string encampedText(const CountryEncampInfo& group);

int reviveCost();
// What a tap on this button or row asks for, unless the player is too poor.
void revive(engine::Node* tapped, int groupId);
void setMode(engine::Node* tapped, int groupId, int mode, int price);
/// With a tip when he has not.
bool canPay(int economyType, int economyId, int price);

/// What lies below feels the finger too, and it makes a click only within this share of the usual tolerance.
void letTouchesPass(engine::Widget* area, float share);
inline constexpr float kOnMapTolerance = 0.5f;
inline constexpr float kInListTolerance = 0.1f;

} // namespace war
