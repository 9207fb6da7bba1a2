#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The campaign's small effects: the marker over the next fight, and the light of the star boxes.
class UiDuplicateAnimations : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateAnimations.csb";

    void play(const std::string& effect, bool loop)
    {
        show();
        playUiAnimation(effect, loop);
    }
    void stop()
    {
        gotoFrameAndPause(0);
        hide();
    }
};
