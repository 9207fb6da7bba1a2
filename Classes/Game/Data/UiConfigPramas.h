#pragma once

/// Where a panel's layout lies and how high the panel stands.
struct UiConfigPramas {
    const char* layoutFile;
    const char* spriteSheet; // loaded before the layout; empty for none
    /// 0 full-screen displays, 1 ordinary panels, 5 boxes and tips, 6 guide and big events, 7 floating tips.
    int layer;
};

/// Panels are opened by their number, which stands in Kinds.h of their folder; the table in the source has all of them.
extern const int kUiKindCount;
/// Null for a number that is no panel's.
const UiConfigPramas* findUiConfig(int kind);
