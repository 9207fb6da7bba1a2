#pragma once

#include "Game/Framework/UiComponent.h"

/// A march to a city, or a fallen group.
struct CityMovementGroup {
    int movementId = 0; // 0 for a fallen group
    int marker = 0; // above 0: named after its leader
    int startTime = 0;
    int duration = 0;
    int leaderHeroType = 0;
    int heroCount = 0;
    bool isFighting = false;
    int groupId = 0;
};

// The player's own, the soonest first.
std::vector<CityMovementGroup> listMarchesTo(int cityId, int stageType);
std::vector<CityMovementGroup> listFallenGroups();

/// A line that counts down, and has the city's lists of marches made anew when it has run out.
class CityCountdownRow : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryCityTroopListItem.csb";

    void onInit() override;
    void bindData(const CityMovementGroup& shown);

protected:
    virtual std::string describe() const = 0;
    virtual void onTapped() const = 0;

    CityMovementGroup entry;

private:
    void refreshTimer();
    void setDownTxt();

    engine::Text* txtTroop = nullptr;
    engine::Text* txtTime = nullptr;
};

class UiCountryCityTroopListItem : public CityCountdownRow {
    std::string describe() const override;
    void onTapped() const override;
};

class UiCountryCityReviveListItem : public CityCountdownRow {
    std::string describe() const override;
    void onTapped() const override;
};
