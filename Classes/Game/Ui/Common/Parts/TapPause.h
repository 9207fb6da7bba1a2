#pragma once

#include "engine/action/Action.h"
#include "engine/scene/Node.h"

/// For a button whose request has no answer that could end a wait: false for a second tap within a second, unless the
/// first is paid for by then. `held` is what the player has of its price.
inline bool takesTap(engine::Node* button, int held = 0)
{
    static constexpr int kPauseTags = 1 << 30; // one for each amount
    const int tag = kPauseTags ^ held;
    if (button->getActionByTag(tag))
        return false;
    engine::Action* pause = engine::delay(1);
    pause->setTag(tag);
    button->runAction(pause);
    return true;
}
