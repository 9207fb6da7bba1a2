#pragma once

#include "Canvas.h"

#include <string>

/// Draws the picture that a name promises: its words tell the kind, the colour and the sign on it.
/// A width or height of 0 leaves the size to the kind.
Canvas paint(const std::string& name, int width, int height);
