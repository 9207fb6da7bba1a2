#pragma once

// The numbers of this folder's panels: openPanel(kUiFriendPanel).

inline constexpr int kUiFriendPanel = 51;
inline constexpr int kUiFriendChallengePanel = 52;
