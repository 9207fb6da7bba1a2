#pragma once

// The numbers of this folder's panels: openPanel(kUiBattleBeforeDeployPanel).

inline constexpr int kUiBattleBeforeDeployPanel = 28;
