#pragma once

#include "engine/action/Action.h"
#include "engine/scene/Node.h"

/// For a button whose request pays and has no answer that could end a wait: false for a second tap within a second.
inline bool takesTap(engine::Node* button)
{
    static constexpr int kPauseTag = 7'301;
    if (button->getActionByTag(kPauseTag))
        return false;
    engine::Action* pause = engine::delay(1);
    pause->setTag(kPauseTag);
    button->runAction(pause);
    return true;
}
