#pragma once

#include "Name.h"

/// A wide view over a land. Its words tell the time of day, the land and whether a river crosses it, its text what
/// stands where: "capital 70 48  army 40 71", the farthest first, each foot in hundredths of the picture.
void paintScene(Canvas& canvas, const Name& name);
/// Land from above, with a road through the places that its text lists.
void paintTerrain(Canvas& canvas, const Name& name);
/// An open field with trees at its edges.
void paintBattlefield(Canvas& canvas, const Name& name);
/// What stands in a scene or in the home city: a mountain, a tent, a signpost. Some of it has the name's colour.
void paintScenery(Canvas& canvas, const Name& name);
