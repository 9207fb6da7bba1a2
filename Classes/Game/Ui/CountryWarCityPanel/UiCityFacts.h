#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiCountryWarCityForageTips;
struct CityConfig;
struct S2CCountryCityInfo;

/// The figures around the city panel's slots. It is bound to the panel's root, and has no layout of its own.
class UiCityFacts : public UiBindComponent {
public:
    void onInit() override;
    /// At each opening: nothing is left of the last city.
    void reset();
    void hideTips();

    /// Name, type, owner, awards and official.
    void showBase(const S2CCountryCityInfo& city, const CityConfig& row, int cantonCamp, int cantonIndex);
    void refreshStrategyInfo(int cityId);
    void refreshResourceInfo(int cityId);
    void refreshCityProgressBar(const S2CCountryCityInfo& city);
    void refreshCityDefenseInfo(const S2CCountryCityInfo& city);
    void refreshSafetyStatus(const S2CCountryCityInfo& city);

private:
    struct Store {
        engine::Text* title = nullptr;
        std::array<engine::Text*, 2> labels {}; // of the own side and of the enemy
        std::array<engine::LoadingBar*, 2> bars {};
    };
    void showAwards(const CityConfig& row);
    void showOfficial(const S2CCountryCityInfo& city, const CityConfig& row, int cantonCamp, int cantonIndex);

    engine::BitmapText* fntTitle = nullptr;
    std::array<engine::Node*, 3> fntRelations {}; // own, enemy, nobody's
    engine::ImageView* imgCamp = nullptr;
    engine::Text* txtType = nullptr;
    engine::Text* txtBelongTitle = nullptr;
    engine::Text* txtBelong = nullptr;
    engine::Text* txtScore = nullptr;
    std::array<engine::Node*, 5> sprStars {};
    engine::ImageView* imgPost = nullptr;
    engine::ImageView* imgOfficial = nullptr;
    RichTextEx* txtOfficial = nullptr;
    RichTextEx* txtStrategy = nullptr;
    std::string strategy; // as shown: a rich label is laid out anew only when it has changed

    std::array<engine::Text*, 6> txtCounts {};
    RichTextEx* txtSoldiers = nullptr;
    RichTextEx* txtForage = nullptr;
    engine::Text* txtConsume = nullptr;
    engine::Text* txtLasts = nullptr;
    UiCountryWarCityForageTips* ownTips = nullptr;
    UiCountryWarCityForageTips* cityTips = nullptr;

    engine::Text* txtLevel = nullptr;
    std::array<Store, 2> stores; // forage, soldiers
    engine::Text* txtDefense = nullptr;
    engine::LoadingBar* barDefense = nullptr;
    engine::Node* nodeSafety = nullptr;
    std::array<engine::Node*, 2> txtSafetyTitles {}; // warned, protected
    engine::Text* txtSafetyTime = nullptr;
};
