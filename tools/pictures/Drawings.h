#pragma once

#include "Name.h"

constexpr Paint kWood = Paint::hex(0xa06c3c);

/// Draws what this pictogram or word stands for into a square of this size; false when there is no drawing of it.
bool drawThing(Canvas& canvas, std::string_view thing, Point center, float size, Paint wood = kWood);
