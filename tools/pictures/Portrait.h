#pragma once

#include "Name.h"

/// Head and shoulders of somebody.
void paintPortrait(Canvas& canvas, const Name& name);
