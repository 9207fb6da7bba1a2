#pragma once

#include "Game/Framework/UiTemplate.h"

/// What a won campaign stage has brought.
// Not built yet.
class UiDuplicateResultSuccessPanel : public UiTemplate {
public:
    void setPlayerLevelUpInfo(int /*levelBefore*/, int /*levelAfter*/) { }
};
