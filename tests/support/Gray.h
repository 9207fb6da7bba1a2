#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Program.h"
#include "engine/widget/ImageView.h"

/// Whether an image is drawn without its colours.
inline bool isGray(engine::ImageView* image)
{
    return dynamic_cast<engine::Drawable*>(image->getVirtualRenderer())->getProgram()
        == engine::programs::get(engine::programs::kGrey);
}
