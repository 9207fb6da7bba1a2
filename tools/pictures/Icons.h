#pragma once

#include "Name.h"

/// A symbol on a framed tile.
void paintIcon(Canvas& canvas, const Name& name);
/// A symbol and nothing around it.
void paintSymbol(Canvas& canvas, const Name& name);
/// A symbol on a disc.
void paintMedal(Canvas& canvas, const Name& name);
/// An empty place that hints at what belongs there.
void paintSlot(Canvas& canvas, const Name& name);
void paintFlag(Canvas& canvas, const Name& name);
void paintChest(Canvas& canvas, const Name& name);
