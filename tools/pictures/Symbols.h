#pragma once

#include "Name.h"

/// What stands for the thing that a name tells: a pictogram, the name of a drawing, a few letters, or nothing.
std::string findSymbol(const Name& name);
/// The same, but a name that tells nothing gets a thing that stays with it.
std::string chooseSymbol(const Name& name);
/// Inside a square of this size.
void drawSymbol(Canvas& canvas, std::string_view symbol, Point center, float size);
