#pragma once

#include "Game/Framework/UiBindComponent.h"

/// Runs on a subject, and on its specialty, while the college works on it.
class UiResearchingMark : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingTechResearchAnimComponent.csb";

    void onInit() override { hide(); }
    void onShow() override
    {
        UiBindComponent::onShow();
        playUiAnimation("animation0", true);
    }
};
