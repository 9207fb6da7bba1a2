#pragma once

#include "Name.h"

/// A loaded cart from the side, its shaft to the right.
void paintWagon(Canvas& canvas, const Name& name);
/// A clear ball around what is shielded.
void paintBubble(Canvas& canvas, const Name& name);
