#pragma once

#include "Game/Runtime/Message.h"

// What the world map announces on the bus.

inline constexpr Message<> kMapCameraMoved { 329 };
inline constexpr Message<int> kCityOwnerChanged { 330 }; // the new camp or hegemony owner
inline constexpr Message<> kMapOpeningOver { 331 }; // the flight to the capital has ended
inline constexpr Message<> kCityWidgetsRefreshed { 337 };
inline constexpr Message<int> kCityWidgetPlaced { 556 }; // the city's id
