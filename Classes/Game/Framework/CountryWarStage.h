#pragma once

#include "Game/Framework/GameStage.h"

/// The map of the country war.
class CountryWarStage : public GameStage {
public:
    /// The next start opens the panels, or shows the place, that the player left.
    void setRevertStack(bool, bool) { }
};
