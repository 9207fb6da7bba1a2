#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/CountryWarPanel/FingerSpeeds.h"

/// Lies over each of the map's editors: it moves their camera, offers their operations, and places a point by numbers.
class UiCountryWarEditPanel : public UiTemplate {
public:
    UiCountryWarEditPanel();
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    bool canHandleBackPress() override { return false; }

private:
    void bindOperations();
    void onDotResSelected();
    void placeDot() const;

    engine::TextField* fieldX = nullptr;
    engine::TextField* fieldY = nullptr;
    engine::CheckBox* checkMove = nullptr;
    engine::CheckBox* checkTerritories = nullptr;
    engine::CheckBox* checkStraight = nullptr;
    FingerSpeeds fingers;
};
