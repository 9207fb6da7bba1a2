#pragma once

// The numbers of this folder's panels: openPanel(kUiLoseConnectPanel).

inline constexpr int kUiLoseConnectPanel = 43;
