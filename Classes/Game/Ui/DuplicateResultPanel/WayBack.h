#pragma once

// How a result leads out of the battle. What a stage is to restore must be told before that stage is loaded.

/// Whether a map opens the panels again that the player left there. It always shows the place that he left.
enum class MapPanels { Closed, Restored };

/// The world map or the versus map, by the player's stage type; -1 for any other type.
int getPlayersMap();
/// The stage that the battle was entered from; the home city when there was none.
int getStageBeforeBattle();

void restoreMap(int stage, bool withPanels, bool withPlace);
void restoreManor(bool withPanels);
void leaveBattleFor(int stage);
/// Back to the player's map as he left it; nothing happens when he has none.
void leaveBattleForMap(MapPanels panels);
