#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarPanel/UiMiniMapAttackEffect.h"
#include "Game/World/RoadFounder.h"

class MapLayer;
struct ConvoyMovement;
struct MovementGroup;

/// The whole world in a corner of the map's main panel: territories, cities, points, what travels and what fights.
/// A finger on it moves the camera.
class UiCountryWarMiniMap : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMiniMap.csb";
    using attack_effect_type_side = UiMiniMapAttackEffect::minimap_attack_effect;

    ~UiCountryWarMiniMap() override;
    void onInit() override;
    void setStageType(int type) { stageType = type; }
    void loadCity();
    void drawBounds(const std::vector<Outline>& outlines, int camp);

private:
    /// Pictures that are tagged with their ids. The markers of their fights are tagged from `firstMarker` on.
    struct Pictures {
        MapLayer* node = nullptr;
        int firstMarker = 0;
    };

    void createLayers();
    void observePoints();
    void updateCameraPosition();
    void blinkOwnBounds();

    void createResPoint(int pointId);
    void createBanditPoint(int pointId);
    void createResPoints();
    void createBanditPoints();
    engine::Node* addPicture(const Pictures& pictures, int id, std::string_view frame, engine::Vec2 world);
    void removePicture(const Pictures& pictures, int id);
    void removePictures(const Pictures& pictures);

    void refreshTroops();
    void createConvoy(const ConvoyMovement& convoy);
    void createTransfer(const MovementGroup& march);
    void moveCart(engine::Node* cart, bool isFighting, engine::Vec2 world) const;
    void updateCityAttackEffect();
    void showAttack(const Pictures& pictures, const engine::Node* picture, bool isFighting, bool isOwn = false);
    static engine::Node* createAttackEffect(attack_effect_type_side side, int markerTag, engine::Vec2 position);

    void onTouch(engine::TouchPhase phase);
    void followFinger() const;

    engine::Node* imgSelf = nullptr;
    engine::Widget* layoutTouch = nullptr;
    engine::DrawNode* frameNode = nullptr;
    MapLayer* effectLayer = nullptr;
    Pictures cityLayer { .firstMarker = 0 };
    Pictures convoyLayer { .firstMarker = 10'000'000 };
    Pictures transferLayer { .firstMarker = 20'000'000 };
    Pictures resourceLayer { .firstMarker = 30'000'000 };
    Pictures banditLayer { .firstMarker = 50'000'000 };
    std::array<engine::DrawNode*, kCampCount> outlineNodes {};
    std::array<engine::DrawNode*, kCampCount> areaNodes {};

    int stageType = 0;
    engine::Vec2 miniScale;
    float lastMapScale = 0; // for which the camera's rectangle was drawn
    engine::Vec2 cameraTarget; // where the finger wants the camera
};
