#pragma once

#include "Name.h"

/// One step of what a soldier does, by a name like "spear_run_B_D_2": blue or red, looking right (D) or left (U).
void paintSoldier(Canvas& canvas, const Name& name);
/// One step of a skill or another effect on the board, by a name like "fx_ring_red_3".
void paintBattleEffect(Canvas& canvas, const Name& name);
/// The parts of a troop's flag, and the masks under it.
void paintStandard(Canvas& canvas, const Name& name);
