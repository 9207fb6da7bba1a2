#pragma once

#include "Name.h"

// What lies and moves on the maps. Its cities are in Town.h.

/// A country where a new player chooses his own: an island of its colour.
void paintLand(Canvas& canvas, const Name& name);
/// A dash of a country's border, with a glow on its lower side, the inner one.
void paintBorderDash(Canvas& canvas, const Name& name);
/// A dash of a gatherer's way.
void paintGatherDash(Canvas& canvas, const Name& name);
/// Where the war moves: points to the right.
void paintFrontArrow(Canvas& canvas, const Name& name);
/// A sword with its point up.
void paintFrontBlade(Canvas& canvas, const Name& name);
/// A loaded cart from the side, its shaft to the right.
void paintWagon(Canvas& canvas, const Name& name);
/// A clear ball around what is shielded.
void paintBubble(Canvas& canvas, const Name& name);
