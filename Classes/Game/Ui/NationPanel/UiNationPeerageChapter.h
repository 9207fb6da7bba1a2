#pragma once

#include "Game/Framework/UiTemplate.h"

/// The chapters of the peerage.
// Not built yet.
class UiNationPeerageChapter : public UiTemplate {
public:
    void refreshPanelByPeerage(int) { }
};
