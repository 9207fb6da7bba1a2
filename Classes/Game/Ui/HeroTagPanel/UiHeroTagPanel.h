#pragma once

#include "Game/Framework/UiTemplate.h"

/// The hero tags, and what their members gain.
// Not built yet.
class UiHeroTagPanel : public UiTemplate {
public:
    void setTagId(int /*tagId*/) { }
};
