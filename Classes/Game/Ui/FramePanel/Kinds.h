#pragma once

// The numbers of this folder's panels: openPanel(kUiFramePanel).

inline constexpr int kUiFramePanel = 199;
