#pragma once

// The numbers of this folder's panels: openPanel(kUiBattleArrayPanel).

inline constexpr int kUiBattleArrayPanel = 173;
