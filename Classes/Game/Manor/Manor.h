#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <array>
#include <string>
#include <vector>

struct S2CCommonResult;
class ManorBuildField;
class ManorBuilding;
class ManorMultipleBuilding;
class ManorNpc;
class ManorStaticBuilding;
class UiBindComponent;

/// Which of the city's buildings a guide means.
enum guide_ui_focus_building_type : int {
    guide_ui_focus_building_static = 0,
    guide_ui_focus_building_single = 1,
    guide_ui_focus_building_resource = 2,
};

/// The home city: a map that the player moves over, with his buildings, build fields and people. The object stays for
/// the whole run; load() fills the scene, unload() empties it.
class Manor : public engine::Ref, public Singleton<Manor> {
public:
    /// The worker begins with the pictures that load() will need.
    static void decodeAhead(const std::string& sheet);
    void load(const std::string& layout, const std::string& sheet);
    void unload();
    void breathe(float dt);
    void loadNpcs();
    bool isLoaded() const { return layoutRoot; }

    // --- Camera: the map's point in the middle of the window
    void setCameraPosition(engine::Vec2 point);
    engine::Vec2 getCameraPosition() const { return camera; }
    void updateCamera(float dt);
    void setSpeed(engine::Vec2 velocity); // of the slide, in map units a second
    void setFastMove(engine::Vec2 target);
    void setCanMoveMap(bool can) { canMoveMap = can; }
    void shake();
    void setBlur(bool on); // adds the city to the blurred scene, or takes it out
    /// True when the map leaves a part of the window empty.
    bool checkBound() const;

    // --- Moving to a building. The answer is what to tap there, or null.
    engine::Widget* fastMoveToManorStaticBuilding(int number, bool showHand);
    engine::Widget* fastMoveToManorDynamicBuilding(int type, bool showHand);
    engine::Widget* fastMoveToBlankStationField(int type);
    void showTargetHand(engine::Vec2 point);
    void hideBuildingTargetHand();
    bool isTargetHandVisible() const;
    void touchMapBegan() { hideBuildingTargetHand(); }

    // --- What guides and auto-play tap
    engine::Widget* getDuplicateBuildingNode() const { return getStaticTouch(4); }
    engine::Widget* getCelebrityBuildingNode() const { return getStaticTouch(3); }
    engine::Widget* getContendBuildingNode() const { return getStaticTouch(11); }
    engine::Widget* getBuildingBtn(guide_ui_focus_building_type kind, int number) const;
    engine::Widget* getCurSelectedBuildingLayout() const; // under the pointing hand
    bool isDuplicateBuildingInView() const;

    // --- Buildings
    void constructMultipleBuildings();
    void refreshBuildings();
    void constructBuildingUpgradingFlag();
    void constructBarrackAnims();
    void destroyBarrackAnims(int soldier);
    void onClickedNodeBuilding(int index);
    void onClickedNodeStaticBuilding(int index);
    void onClickStationField(int index);
    static void openResourceWindow(int type, int station);

    // Nothing is left to do here; the stages, the player's handler and the guides still tell.
    void refreshFunctionState() { }
    void openBuilding(int) { }

    struct BoundNode;

private:
    friend Singleton;
    Manor();
    ~Manor() override;
    bool createCameraNode();

    void bindScenery();
    void bindTouchAreas();
    void bindBuildings();
    void placeCamera();
    void removeNpcs();
    void refreshBadges();
    engine::Node* find(const std::string& name) const;
    UiBindComponent* bindPart(const BoundNode& part) const;

    void refreshTimer();
    void refreshContentNotice();
    void onRecvBuildingAllList();
    void onRecvNewMultipleBuildingBuild() { constructMultipleBuildings(); }
    void onBuildingLevelStart(const S2CCommonResult& result);
    void onRecvSolderTrainBegin() { constructBarrackAnims(); }
    void onRecvSolderTrainFinish() { destroyBarrackAnims(0); }
    void onLogin();

    void addMultipleBuilding(int type, int station);
    void removeMultipleBuildings();
    /// The node of the building that stands once, or on this field; null when there is none.
    engine::Node* findBuildingNode(int type, int station, engine::Widget** touch = nullptr) const;
    engine::Widget* getStaticTouch(int number) const;

    engine::RefPtr<engine::Node> cameraNode; // in the root scene, empty while nothing is loaded
    engine::WeakPtr<engine::Node> layoutRoot;
    std::string spriteSheet;
    engine::Size mapSize;
    engine::Vec2 camera;
    engine::Vec2 speed;
    engine::Vec2 fastMoveTarget;
    bool isFastMoving = false;
    bool canMoveMap = false;

    // Borrowed from the layout
    engine::Node* nodeNpcs = nullptr;
    engine::Node* nodeTopNpc = nullptr;
    engine::Node* nodeBuildings = nullptr;

    std::vector<engine::RefPtr<UiBindComponent>> birds;
    std::array<engine::RefPtr<UiBindComponent>, 4> soldiers;
    engine::RefPtr<UiBindComponent> healEffect;
    engine::RefPtr<UiBindComponent> upgradeEffect;
    engine::RefPtr<UiBindComponent> targetHand;
    std::vector<engine::RefPtr<ManorNpc>> npcs;
    std::vector<engine::RefPtr<ManorBuildField>> fields; // by their number, from 1
    std::vector<engine::RefPtr<ManorBuilding>> singleBuildings; // by their type, from 1
    std::vector<engine::RefPtr<ManorStaticBuilding>> staticBuildings; // by their number, from 1
    std::vector<engine::RefPtr<ManorMultipleBuilding>> multipleBuildings; // the farthest first
};
