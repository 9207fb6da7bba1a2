#pragma once

#include "Game/Framework/UiTemplate.h"

/// A choice among heroes: for an exchange of cards, or as the heroes whom the player dreams of.
// Not built yet.
class UiHeroChangeCardSelectPanel : public UiTemplate {
public:
    void setMaxCanSelected(int /*count*/) { }
    void setPanelType(int /*type*/) { }
    void refreshByType() { }
};
