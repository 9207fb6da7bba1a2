#pragma once

// What the game manager and the panel manager announce on the bus.

inline constexpr int kNormalPanelsClosed = 1; // the panel manager is about to close them
inline constexpr int kPanelPushed = 2; // another panel is on top of the stack
inline constexpr int kPanelStackEmpty = 3;
inline constexpr int kConfigLoadingBegins = 7;
inline constexpr int kConfigLoadingProgress = 8; // payload: int, percent; nobody posts it
inline constexpr int kStageSwitchBegins = 10;
inline constexpr int kStageStarted = 11; // after the loading screen
