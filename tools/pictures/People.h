#pragma once

#include "Name.h"

/// A villager, worker or soldier of the city and the map, from the front or the back (U), in one step of what he does.
void paintFigure(Canvas& canvas, const Name& name);
/// A piece of a puppet; all pieces of one puppet have its colour.
void paintPuppetPart(Canvas& canvas, const Name& name);
