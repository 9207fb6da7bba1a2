/*
 * Keeps the widgets of a camp's plate together with two render textures that stand in for its
 * static and dynamic nodes. bindData bakes the static one itself, while the dynamic one is baked
 * only through buildDynamicCache. After destroy both are gone until they are built again.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

struct CountryEncampMain;

/// The plate above a troop that camps at a city. All of it but the fight is baked into one picture.
class UiTocampTroopInfoComponent : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarTocampTroopInfo.csb";
    static UiTocampTroopInfoComponent* create();

    void onInit() override;
    void bindData(const CountryEncampMain& encamp);
    void showFightAnim(bool on);
    void destroy();
    void buildStaticCache() { bake(nodeStatic, staticCache); }
    void buildDynamicCache() { bake(nodeDynamic, dynamicCache); }

private:
    // The values index sideMarkers and sideBackgrounds, so their order must match the widget names
    // bound in onInit.
    enum Side { kSelf, kSameCamp, kEnemy, kSideCount };

    void showStars(int count);
    void bake(engine::Node* node, engine::RenderTexture*& cache);

    engine::Text* txtName = nullptr;
    engine::Text* txtNameRed = nullptr;
    engine::Text* txtTime = nullptr;
    engine::ImageView* imgHero = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Node* imgHide = nullptr;
    engine::Node* imgHeadRed = nullptr;
    std::array<engine::Node*, kSideCount> sideMarkers {};
    std::array<engine::Node*, kSideCount> sideBackgrounds {};
    std::array<engine::Node*, 5> stars {};
    engine::Node* nodeRender = nullptr;
    engine::Node* nodeStatic = nullptr;
    engine::Node* nodeDynamic = nullptr;
    engine::Node* nodeFight = nullptr;
    // Both caches are null before their first bake and after destroy; bake takes null as the sign
    // to create one.
    engine::RenderTexture* staticCache = nullptr;
    engine::RenderTexture* dynamicCache = nullptr;
};
