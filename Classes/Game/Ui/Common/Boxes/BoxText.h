#pragma once

#include "engine/widget/Text.h"

// Labels of the buttons
inline constexpr int kBoxOkText = 42;
inline constexpr int kCancelText = 44;

/// What a box says: one line stands in the middle, more begin at the left.
inline void setBoxText(engine::Text* label, std::string_view text)
{
    label->setString(text);
    label->setAlign(label->getLineCount() > 1 ? engine::Align::Left : engine::Align::Center);
}
