#pragma once

#include "Game/Framework/UiTemplate.h"

/// One item, with the pages on which it is improved.
// Not built yet.
class UiItemLevelUpPanel : public UiTemplate {
public:
    void setItemID(int /*itemId*/) { }
    void showAdvancePage() { }
};
