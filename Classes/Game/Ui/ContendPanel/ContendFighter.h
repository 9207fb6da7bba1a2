#pragma once

#include "engine/Forward.h"

class UiPlayerItemContend;
struct S2CContendPlayers;

/// The widgets that show one of the two on the contest's stage. The panel binds them.
struct ContendFighter {
    static constexpr const char* kLetters[] = { "a", "b" }; // in the widgets' names, by side

    void show(const S2CContendPlayers& players, int side) const;

    UiPlayerItemContend* cell = nullptr;
    engine::Text* txtCamp = nullptr;
    engine::Text* txtOfficial = nullptr;
    engine::BitmapText* fntLevel = nullptr;
};
