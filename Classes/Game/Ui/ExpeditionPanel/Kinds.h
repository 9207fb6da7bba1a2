#pragma once

// The numbers of this folder's panels: openPanel(kUiExpeditionPanel).

inline constexpr int kUiExpeditionPanel = 258;
inline constexpr int kUiExpeditionPreviewPanel = 259;
