#pragma once

#include "engine/Forward.h"

/// The ten seconds between two invitations. A panel keeps it beyond its layout, so that closing does not end them.
class InviteCooldown {
public:
    /// For a new layout: the button is bright unless the last invitation is still fresh.
    void restore(engine::Widget* button) const;
    /// An invitation has gone out: the button dims.
    void start(engine::Widget* button);
    /// A second has passed. Until the last one the button is disabled, and the clock stands in for its caption.
    void tick(engine::Widget* button, engine::Node* caption, engine::Text* clock) const;

private:
    int getSecondsLeft() const;

    int lastTime = 0; // server time
};
