#pragma once

struct S2CCommonResult;

// What the menus of the home city and of the world map do alike.

/// The player's guild, or the way into one.
void openGuild();
/// The picture of the dot on the nation's button; 0 for none.
int nationDot();
/// The server has taken the "new" marks off the heroes, or off the items.
void clearNewMarks(const S2CCommonResult& result);
