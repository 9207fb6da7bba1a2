#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The button of the auto-play, which shows whether it runs.
// Not built yet.
class UiHostingNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/hostingNode.csb";
};
