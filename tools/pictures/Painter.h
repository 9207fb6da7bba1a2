#pragma once

#include "Canvas.h"
#include "Wanted.h"

#include <string>

/// Draws the picture that a name promises: its words tell the kind, the colour and the symbol on it.
Canvas paint(const std::string& path, const Picture& picture);
