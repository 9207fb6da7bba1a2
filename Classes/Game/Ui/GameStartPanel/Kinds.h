#pragma once

// The numbers of this folder's panels: openPanel(kUiGameStartCG).

inline constexpr int kUiGameStartCG = 201;
inline constexpr int kUiGameStartQuestion = 202;
