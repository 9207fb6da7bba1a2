#pragma once

#include "engine/Forward.h"

/// Draws `content` into a picture and shows that instead: one node for a cell of many. The first call makes the
/// picture, which covers `area` and lies in `parent`; later ones renew it.
void bakeCell(engine::RenderTexture*& cache, engine::Node* parent, engine::Size area, engine::Node* content);
