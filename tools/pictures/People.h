#pragma once

#include "Name.h"

/// Head and shoulders of somebody.
void paintPortrait(Canvas& canvas, const Name& name);
/// A round face in a mood.
void paintFace(Canvas& canvas, const Name& name);
/// Somebody on foot or on a horse: blue or red, from the front or the back, in one step of what they do.
void paintFigure(Canvas& canvas, const Name& name);
/// A piece of a puppet; all pieces of one puppet have its colour.
void paintPart(Canvas& canvas, const Name& name);
