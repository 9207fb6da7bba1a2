#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The player's follower level and score, and the grades that they allow. Bound to a panel's root.
class UiFollowerHeader : public UiBindComponent {
public:
    /// False when the table lacks one of the levels; then only a part is drawn, or nothing.
    bool draw();
};
