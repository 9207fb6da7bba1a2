#pragma once

// The numbers of this folder's panels: openPanel(kUiMailPanel).

inline constexpr int kUiMailPanel = 39;
