#pragma once

#include "engine/base/Ref.h"

/// Counts the taps beside a guide's target, one a second. A player who keeps at it is asked whether he would skip.
class TapCounter : public engine::Ref {
public:
    static TapCounter* create() { return engine::make<TapCounter>(); }
    bool init() { return true; }

    void increaseTap();
    void clearTap() { count = lastTime = 0; }

private:
    int count = 0;
    int lastTime = 0; // of the server
};
