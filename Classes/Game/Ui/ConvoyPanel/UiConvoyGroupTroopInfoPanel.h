#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerPortrait.h"

/// The card of a convoy that was tapped on the world map: to rob it, defend it, or watch its robbery.
class UiConvoyGroupTroopInfoPanel : public UiTemplate {
public:
    void setConvoyInfo(const ConvoyInfo& info);
    void onReceiveConvoyInfoSync(const ConvoyInfo& info) { setConvoyInfo(info); }

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;

    void refreshUi();
    void showYield();
    void showRobbery();
    void showClock(const ConvoyClock& clock);
    void refreshBtnState();
    void onRefreshTimer();
    void followRobbery() const;

    ConvoyInfo convoy {};
    ConvoyPortraits portraits {};
    std::array<engine::Node*, 10> stars {};
    std::array<engine::ImageView*, 2> imgYields {};
    engine::Text* txtTime = nullptr;
    engine::LoadingBar* barTime = nullptr;
    engine::Widget* btnRob = nullptr;
    engine::Widget* btnDefend = nullptr;
    engine::Widget* btnWatch = nullptr;
};
