#pragma once

// The numbers of this folder's panels: openPanel(kUiQuestionPanel).

inline constexpr int kUiQuestionPanel = 74;
inline constexpr int kUiQuestionSuccessPanel = 75;
