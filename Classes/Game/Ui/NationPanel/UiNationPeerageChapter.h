#pragma once

#include "Game/Framework/UiTemplate.h"

/// The chapters of the peerage.
class UiNationPeerageChapter : public UiTemplate {
public:
    void refreshPanelByPeerage(int) { }
};
