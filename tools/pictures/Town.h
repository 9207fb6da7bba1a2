#pragma once

#include "Name.h"

/// A building of the home city: what its name says it is, larger with its level.
void paintTownBuilding(Canvas& canvas, const Name& name);
/// What lies and stands between the buildings: streets, meadows, trees, birds.
void paintTownGround(Canvas& canvas, const Name& name);
