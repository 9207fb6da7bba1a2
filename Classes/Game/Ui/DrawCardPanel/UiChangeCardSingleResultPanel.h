#pragma once

#include "Game/Ui/DrawCardPanel/CardPanels.h"

/// One new hero, shown as a large card with his skill.
class UiChangeCardSingleResultPanel : public UiRevealPanel {
public:
    void showSingleCard(int heroId, int prestige);

protected:
    void bindMembers() override;

private:
    engine::Text* txtPrestige = nullptr;
};
