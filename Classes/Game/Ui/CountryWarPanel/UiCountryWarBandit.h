/*
 * Declares the map widget of a bandit band, which keeps its own copy of the band's record and
 * redraws when setBanditPoint replaces it.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryPointRecords.h"

/// A band of bandits on the world map, with the life that it has left.
class UiCountryWarBandit : public UiComponent {
public:
    static UiCountryWarBandit* create()
    {
        return make<UiCountryWarBandit>("ui/countryWar/countrywarBanditAutoBatching.csb");
    }
    void onInit() override;
    void cleanup() override;

    void setBanditPoint(const BanditPoint& point);
    // The id of the point on the map, not the banditId that a tap sends.
    int getPointId() const { return banditData.pointId; }

    void breathe(float) { }
    void active() { }
    void destroy() { }

private:
    void choosePose();
    void refreshUi();

    engine::ImageView* imgLevel = nullptr;
    engine::ImageView* imgName = nullptr;
    engine::LoadingBar* barLife = nullptr;
    engine::Node* nodeFight = nullptr;
    // Starts zeroed, so refreshUi draws nothing before the first record arrives.
    BanditPoint banditData {};
};
