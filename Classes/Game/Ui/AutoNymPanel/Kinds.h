#pragma once

// The numbers of this folder's panels: openPanel(kUiAutoNymPanel).

inline constexpr int kUiAutoNymPanel = 98;
