#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The button of the auto-play, which shows whether it runs.
class UiHostingNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/hostingNode.csb";

    void onInit() override;
    engine::Rect getWorldBoundingBox() const;

private:
    void followHosting();

    engine::Widget* button = nullptr;
    UiBindComponent* animation = nullptr;
    bool showsRunning = false;
};
