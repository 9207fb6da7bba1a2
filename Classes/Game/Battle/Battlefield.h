#pragma once

#include "engine/scene/Node.h"

/// The board on which a battle is played back.
class Battlefield : public engine::Node {
public:
    static Battlefield* create();
    void loadBattleMap(int /*map*/) { }
    void unloadBattleMap() { }
    void breathe(float) { }
    void shake() { }
};

/// A battle without server.
class TestBattlefield : public Battlefield {
public:
    static TestBattlefield* create();
    void startTest() { }
};
