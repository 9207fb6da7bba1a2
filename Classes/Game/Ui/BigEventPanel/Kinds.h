#pragma once

// The numbers of this folder's panels: openPanel(kUiBigEventPanel).

inline constexpr int kUiBigEventPanel = 224;
