#pragma once

#include "Name.h"

/// A villager of the city, or a man of the map's troops, from the front or the back (U), in one step of his way.
void paintFigure(Canvas& canvas, const Name& name);
/// A piece of a puppet; all pieces of one puppet have its colour.
void paintPuppetPart(Canvas& canvas, const Name& name);
