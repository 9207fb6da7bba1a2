#pragma once

// What the screens of the login tell each other on the bus.

inline constexpr int kLoginMayGoOn = 19; // version and resources are right
inline constexpr int kAccountFormLeft = 22;
inline constexpr int kLoginKindsLeft = 23;
inline constexpr int kMobileLoginChosen = 24;
inline constexpr int kAccountLoginChosen = 25;
inline constexpr int kRegistrationChosen = 26;
inline constexpr int kBindGuest = 28; // payload: UserLoginItem
inline constexpr int kDeleteLogin = 29; // payload: UserLoginItem
inline constexpr int kResourcesReady = 31;
inline constexpr int kZoneChosen = 421; // payload: int, the index in the zone list

/// The setting that holds the player's consent to the terms: 1 = given.
inline constexpr const char* kConsentSetting = "UserPrivilegeState";
