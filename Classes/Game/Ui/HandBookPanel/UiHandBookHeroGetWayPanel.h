#pragma once

#include "Game/Ui/HandBookPanel/UiHandBookGetWayPanel.h"

class UiHandBookHeroSingleItem;

/// Where a hero and his souls can be got.
class UiHandBookHeroGetWayPanel : public UiHandBookGetWayPanel {
public:
    void setSoulType(int heroType) { showType(heroType); }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void refresh() override;

private:
    UiHandBookHeroSingleItem* icon = nullptr;
};

void openWaysToSouls(int heroType);
