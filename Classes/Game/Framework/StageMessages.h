#pragma once

inline constexpr int kNormalPanelsClosed = 1; // the panel manager is about to close them
inline constexpr int kStageStarted = 11; // after the loading screen
