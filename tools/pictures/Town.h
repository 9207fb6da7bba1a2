#pragma once

#include "Name.h"

/// A building of the home city: what its name says it is, larger with its level.
void paintTownBuilding(Canvas& canvas, const Name& name);
// What lies between the buildings.
void paintMeadow(Canvas& canvas, const Name& name);
void paintStreet(Canvas& canvas, const Name& name);
void paintPond(Canvas& canvas, const Name& name);
void paintDrillGround(Canvas& canvas, const Name& name);
void paintField(Canvas& canvas, const Name& name);
void paintTree(Canvas& canvas, const Name& name);
/// A city of the world map. "Build1" is a small one, "Build2" a canton's seat, "Build3" a pass, "Build4" a capital.
void paintMapCity(Canvas& canvas, const Name& name);
/// The paved yard inside a city's walls, from above.
void paintCityYard(Canvas& canvas, const Name& name);
