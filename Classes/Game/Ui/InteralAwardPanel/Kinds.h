#pragma once

// The numbers of this folder's panels: openPanel(kUiInteralAwardPanel).

inline constexpr int kUiInteralAwardPanel = 253;
