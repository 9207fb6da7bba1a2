#pragma once

// The numbers of this folder's panels: openPanel(kUiShowBookPanel).

inline constexpr int kUiShowBookPanel = 50;
