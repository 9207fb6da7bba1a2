#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/VersusPanel/VersusRules.h"

class UiVersusState1;
class UiVersusState2;
class UiVersusState3;
class UiVersusState4;
class UiVersusState5;

/// The front screen of the versus event: its phase, the best players, and the way in. The server moves the phases on.
class UiVersusPanel : public UiTemplate {
    void loadUiTypeConfiguration() override { setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true }); }
    void bindMembers() override;
    void bindButtons();
    void onShow() override;

    void showFacts();
    void showPhase(int phase);
    void showRankRow(int row, std::string_view name, int rankLevel);
    void refreshVersusInfo();
    void refreshVersusPlayerInfo();
    void refreshVersusRank();
    void refreshTimer();

    UiVersusState1* closedView = nullptr;
    UiVersusState2* joiningView = nullptr;
    UiVersusState3* matchingView = nullptr;
    UiVersusState4* fightingView = nullptr;
    UiVersusState5* resultView = nullptr;
    std::array<engine::Node*, kVersusPhases> litMarks {};
    std::array<engine::Text*, kVersusPhases> txtPhases {};
    engine::Text* txtTimer = nullptr;
};
