#pragma once

#include "Game/Data/UiKind.h"

/// Where a panel's layout lies and how high the panel stands.
struct UiConfigPramas {
    const char* layoutFile;
    const char* spriteSheet; // loaded before the layout; empty for none
    /// 0 full-screen displays, 1 ordinary panels, 5 boxes and tips, 6 guide and big events, 7 floating tips.
    int layer;
};

/// By kind.
extern const UiConfigPramas kUiConfigPramas[kUiKindCount];
/// Null for a number that is no kind.
inline const UiConfigPramas* findUiConfig(int kind)
{
    return kind >= 0 && kind < kUiKindCount ? &kUiConfigPramas[kind] : nullptr;
}
