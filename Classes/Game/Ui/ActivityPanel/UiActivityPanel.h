#pragma once

#include "Game/Framework/UiTemplate.h"

/// The running activities, and what a player gets for coming back.
// Not built yet.
class UiActivityPanel : public UiTemplate {
public:
    enum Channel { kActivities = 0, kAwards = 1 };
    void setChannel(int /*channel*/) { }
    void showCategoryPage(int /*category*/) { }
};
