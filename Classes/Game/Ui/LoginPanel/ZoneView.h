#pragma once

#include "engine/Forward.h"

#include <array>

struct ZoneItem;

/// The texts and the state's picture that show a zone, in whatever layout they stand.
struct ZoneView {
    engine::Text* name = nullptr;
    engine::Text* number = nullptr;
    int numberFormat = 9;
    std::array<engine::Widget*, 3> states {}; // one of them shows

    void show(const ZoneItem& zone) const;
    void clear() const;
};

/// The zone that the player used last, or else the newest; null when there is none.
const ZoneItem* findDefaultZone();
