#pragma once

#include "Game/Runtime/Message.h"

// What the screens of the login tell each other on the bus.

struct UserLoginItem;

inline constexpr Message<> kLoginMayGoOn { 19 }; // version and resources are right
inline constexpr Message<> kAccountFormLeft { 22 };
inline constexpr Message<> kLoginKindsLeft { 23 };
inline constexpr Message<> kMobileLoginChosen { 24 };
inline constexpr Message<> kAccountLoginChosen { 25 };
inline constexpr Message<> kRegistrationChosen { 26 };
inline constexpr Message<UserLoginItem> kBindGuest { 28 };
inline constexpr Message<UserLoginItem> kDeleteLogin { 29 };
inline constexpr Message<> kResourcesReady { 31 };
inline constexpr Message<int> kZoneChosen { 421 }; // the index in the zone list

/// The setting that holds the player's consent to the terms: 1 = given.
inline constexpr const char* kConsentSetting = "UserPrivilegeState";
