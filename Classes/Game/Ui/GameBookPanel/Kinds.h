#pragma once

// The numbers of this folder's panels: openPanel(kUiGameBookPanel).

inline constexpr int kUiGameBookPanel = 222;
