#pragma once

#include "Game/Framework/UiTemplate.h"

/// One hero, with the pages on which he grows.
// Not built yet.
class UiHeroOperatePanel : public UiTemplate {
public:
    void setUiType(int /*type*/) { }
    void resetHeroListTabs() { }
    void setHeroID(int /*heroId*/, int /*offset*/) { }
    void showHeroLvlup() { }
    void showHeroAdvance() { }
    void showEquipments(int /*slot*/) { }
};
