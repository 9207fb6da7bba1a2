#pragma once

#include "Game/Runtime/Message.h"

// What the game manager and the panel manager announce on the bus.

inline constexpr Message<> kNormalPanelsClosed { 1 }; // the panel manager is about to close them
inline constexpr Message<> kPanelPushed { 2 }; // another panel is on top of the stack
inline constexpr Message<> kPanelStackEmpty { 3 };
inline constexpr Message<> kConfigLoadingBegins { 7 };
inline constexpr Message<int> kConfigLoadingProgress { 8 }; // percent; nobody posts it
inline constexpr Message<> kStageSwitchBegins { 10 };
inline constexpr Message<> kStageStarted { 11 }; // after the loading screen
