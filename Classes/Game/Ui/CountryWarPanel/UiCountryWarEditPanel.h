#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/CountryWarPanel/FingerSpeeds.h"

/// Lies over each of the map's editors: it moves their camera, and places the selected point by numbers.
class UiCountryWarEditPanel : public UiTemplate {
public:
    UiCountryWarEditPanel();
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    bool canHandleBackPress() override { return false; }

private:
    void onDotResSelected();
    void placeDot() const;

    engine::TextField* fieldX = nullptr;
    engine::TextField* fieldY = nullptr;
    FingerSpeeds fingers;
};
