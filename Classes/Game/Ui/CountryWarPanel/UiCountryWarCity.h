#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryCityRecords.h"

class AnimationNode;

/// A city on the world map. What never moves is drawn into one picture; the fight, the treasure box and the target's
/// marker lie on the map's own layers. The widgets are pooled, and each serves any city.
class UiCountryWarCity : public UiComponent {
public:
    static UiCountryWarCity* create() { return make<UiCountryWarCity>("ui/countryWar/countryWarCity.csb"); }
    UiCountryWarCity();
    ~UiCountryWarCity() override;
    void onInit() override;
    void cleanup() override;

    void setStageType(int type) { stageType = type; }
    void setCityData(const CountryCity& city);
    const CountryCity& getCityData() const { return cityData; }
    int getCityState() const { return cityData.warState; }
    void reset() { cityData = {}; }
    // Null for an unknown kind of city.
    engine::Widget* getCityButton() const;
    engine::Node* getCityNode() const;

    void refresh();
    void refreshHeroState();
    void setCityHeroNum(int count);
    void buildCache();
    void dropCache();

    void updateStrategyTarget();
    void hideTargetEffect();
    void showStrategyTargetEffect();
    void showFocusEffect();
    void showFireEffect(bool on);
    void removeProtectEffect();
    void showVersusCityResult();
    void showMoveEffect(bool) { }

private:
    enum Shape { kLarge, kMiddle, kSmall, kPass, kBirth, kFort, kShapeCount };
    struct Kind;
    /// What the baked picture shows beside the record.
    struct Emblems {
        std::string flag;
        std::string_view plate;
        int heroCount = 0;
        int heroType = 0;
        bool operator==(const Emblems&) const = default;
    };

    const Kind* getKind() const;
    void bindShapes();
    void showShape();
    void showFightEffect(bool on);
    void showTreasureEffect(bool on);
    void refreshCityOccupantInfo();
    void refreshCitySafeState();
    void setSafeTime(int seconds);
    void onRefreshTimer();
    void onRefreshCityOperation();
    void onClickedBtn() const;
    engine::Vec2 placeOnMap(const engine::Node* anchor) const;

    std::array<engine::Node*, kShapeCount> shapes {};
    std::array<engine::Widget*, kShapeCount> touchAreas {};
    std::array<engine::ImageView*, 6> digits {};
    std::array<engine::Node*, 2> separators {};
    engine::Text* txtHolder = nullptr;
    engine::Text* txtHeroCount = nullptr;
    engine::Text* txtId = nullptr;
    engine::Text* txtName = nullptr;
    engine::Node* imgSafe = nullptr;
    engine::Node* imgWarning = nullptr;
    engine::ImageView* imgFlag = nullptr;
    engine::ImageView* imgPlate = nullptr;
    engine::ImageView* imgHero = nullptr;
    engine::ImageView* imgTask = nullptr;
    engine::Node* nodeHero = nullptr;
    engine::Node* nodeSafeTime = nullptr;
    engine::Node* nodeProtect = nullptr;
    engine::Node* nodeFire = nullptr;
    engine::Node* fightAnchor = nullptr;
    engine::Node* treasureAnchor = nullptr;
    engine::Node* targetAnchor = nullptr;
    engine::Node* nodeVisual = nullptr;

    CountryCity cityData {};
    int stageType = 0;
    engine::RefPtr<AnimationNode> protectAnim;
    engine::RenderTexture* bakedImage = nullptr; // lies in the layout
    Emblems emblems;
    std::optional<std::pair<CountryCity, Emblems>> baked; // what that picture shows
};
