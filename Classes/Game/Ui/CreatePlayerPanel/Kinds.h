#pragma once

// The numbers of this folder's panels: openPanel(kUiCreatePlayerPanel).

inline constexpr int kUiCreatePlayerPanel = 6;
