#pragma once

// The numbers of this folder's panels: openPanel(kUiResourcePropPanel).

inline constexpr int kUiResourcePropPanel = 119;
inline constexpr int kUiPropMultiUsePanel = 122;
inline constexpr int kUiResourceMultiGainPanel = 123;
inline constexpr int kUiVipPointPropPanel = 124;
