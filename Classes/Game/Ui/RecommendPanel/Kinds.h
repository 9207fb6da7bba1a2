#pragma once

// The numbers of this folder's panels: openPanel(kUiRecommendPanel).

inline constexpr int kUiRecommendPanel = 92;
