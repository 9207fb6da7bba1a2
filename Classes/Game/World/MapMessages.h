#pragma once

// What the world map announces on the bus.

inline constexpr int kMapCameraMoved = 329;
inline constexpr int kCityOwnerChanged = 330; // payload: int, the new camp or hegemony owner
inline constexpr int kMapOpeningOver = 331; // the flight to the capital has ended
inline constexpr int kCityWidgetsRefreshed = 337;
inline constexpr int kCityWidgetPlaced = 556; // payload: int, the city's id
