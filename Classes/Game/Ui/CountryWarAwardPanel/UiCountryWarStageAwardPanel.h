#pragma once

#include "Game/Framework/UiTemplate.h"

/// What a stage of the country war pays.
// Not built yet.
class UiCountryWarStageAwardPanel : public UiTemplate {
public:
    void SetStageAwardType(int) { }
};
