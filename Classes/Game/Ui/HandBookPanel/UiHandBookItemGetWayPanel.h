#pragma once

#include "Game/Framework/UiTemplate.h"

/// Where an item and its pieces can be got.
// Not built yet.
class UiHandBookItemGetWayPanel : public UiTemplate {
public:
    void setPieceType(int /*itemType*/) { }
};
