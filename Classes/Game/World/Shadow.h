/*
 * A node that holds a pointer to one sprite; a change of index has no effect on it.
 */
#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

/// A soldier's shadow.
class Shadow : public engine::Node {
public:
    static Shadow* create() { return engine::make<Shadow>(); }
    bool init() override;

    void flipDirection(bool flipped);
    void changeIndex(int) { }

private:
    engine::Sprite* sprite = nullptr;
};
