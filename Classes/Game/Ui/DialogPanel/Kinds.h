#pragma once

// The numbers of this folder's panels: openPanel(kUiDialogPanel).

inline constexpr int kUiDialogPanel = 64;
