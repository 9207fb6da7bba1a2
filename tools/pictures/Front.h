#pragma once

#include "Name.h"

// What the war draws over the world map.

/// A dash of a country's border, with a glow on its lower side, the inner one.
void paintBorderDash(Canvas& canvas, const Name& name);
/// Points to the right.
void paintFrontArrow(Canvas& canvas, const Name& name);
/// A dash of a gatherer's way.
void paintGatherDash(Canvas& canvas, const Name& name);
/// A sword with its point up.
void paintBlade(Canvas& canvas, const Name& name);
