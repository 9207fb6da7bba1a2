#pragma once

#include "engine/widget/Text.h"

/// What a box says: one line stands in the middle, more begin at the left.
inline void setBoxText(engine::Text* label, std::string_view text)
{
    label->setString(text);
    label->setTextHorizontalAlignment(label->getLineCount() > 1 ? engine::Align::Left : engine::Align::Center);
}
