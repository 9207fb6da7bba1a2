#pragma once

#include "Game/Battle/EntityNode.h"

/// A troop that walks the roads of the world map.
// Not built yet.
class CountryWarMapTroop : public EntityNode {
public:
    void showFocusEffect() { }
};
