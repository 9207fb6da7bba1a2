#pragma once

/// Of heroes and soldiers, as their configs have it.
enum SoldierKind { kShieldKind = 0, kHalberdKind = 1, kCavalryKind = 2, kArcherKind = 3 };
