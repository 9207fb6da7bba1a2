#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"
#include "engine/scene/Node.h"

#include <string>
#include <string_view>
#include <vector>

struct CityTroopItem;
struct HeroEntry;

/// Base of the tasks of auto-play. A task is a row of steps: each looks at the step number and at the screen, presses
/// one thing, and says how long to wait. What is static serves the script too.
class CommonHosting : public engine::Ref {
public:
    enum Status { kIdle = 0, kRunning = 1, kFinished = 3 };

    /// Waits out the delay, or takes a step.
    void onHosting(float dt);
    /// Whether a battle that has begun is its own.
    virtual bool isFighting() const { return false; }

    float stepDelay = 0; // seconds; of a finished task, the pause before the next one
    Status status = kIdle;
    int step = 0;

    // --- Finding and pressing

    /// The kind of the top panel: the last opened that has a background, or is the message box. -1 for none.
    static int getLastOpenedUi();
    /// "list_item_2,btn_deploy": each name below the one before. Null also for no root or no name.
    static engine::Node* findNodeByPath(engine::Node* root, std::string_view path);
    /// On the main screen of the home city or the world map; null anywhere else.
    static engine::Node* findMainUiNode(std::string_view name);
    /// False unless that panel is on top and has the node. The click begins in the next frame.
    static bool focusUiNode(int kind, std::string_view path, int focusType, bool click);
    /// Always true.
    static bool focusMainUiNode(std::string_view name, int focusType, bool click, float = 0);
    static bool checkJumpToManorStage();
    static bool checkJumpToCountryWar();
    /// Always true.
    static bool fastMoveAndSelectCity(int cityId, bool animate, bool select, float delay);
    /// What opens a resource point on the map; null while it is out of view.
    static engine::Widget* findResPointButton(int pointId);
    static int getCityIdOfCityPanel(); // -1 while it is closed
    /// Of a slot's hero in the city panel; empty for an unknown city.
    static std::string getSlotButtonPath(int cityId, int slot);
    static bool isDeployPanelDeployed();

    // --- Searches on the world map (CommonHostingSearches.cpp). An id or an index is -1 for none.

    /// A full team with action force camps in one city.
    static bool isPlayerCityHerosEncamp();
    static int getGatherablePointId();
    /// Among the cities of the player's heroes, the strongest first: the first in which a full team camps.
    static int getGatherCitySetOffItemIndex();
    static int getGatherSetOffCityId(); // that city
    static void addACollectableHero(std::vector<CityTroopItem>& groups, const HeroEntry& hero);
    static int getDevelopableCity();
    static int getDestroyableCity();
    static int getQuarterableCity();
    static int getDevelopAwardRecvCity() { return -1; } // the server tells of no such awards
    static bool isCityDevelopable(int cityId);
    static bool isCityDestroyable(int cityId);
    static bool isCityQuarterable(int cityId, int& slot); // it chooses no slot
    static bool isCitySelfCamp(int cityId);
    /// Whether the heroes there make a full team that the city can man; the first asks for less action force.
    static bool isQuickDeployable(int cityId);
    static bool isCityQuickDeployable(int cityId);

    // --- Shared steps. Like all steps they answer whether they acted.

    bool checkCloseAwardAllTipsPanel();
    bool checkOpenDeployPanelFromSlotAllListPanel();
    bool checkDeployHeros();

protected:
    static constexpr float kStepSeconds = 2;
    static constexpr float kLongestWaitSeconds = 300; // for a screen that may never come

    /// Tries the steps in their order.
    virtual void takeStep(float dt) = 0;

    /// The answer of a readiness test: a task that has work begins anew.
    bool beginIf(bool isReady);
    /// Step 0: from the other stage to this one. It acts only if it has to.
    bool enterStage(bool (*jump)(), float seconds);
    // How a step that has acted ends: all answer true.
    bool waitFor(float seconds = kStepSeconds);
    bool goTo(int nextStep, float seconds = kStepSeconds);
    bool finish(float pause = kStepSeconds);
    bool giveUp(float pause = 0); // closes the panels

    /// Shows a fixed building of the home city, and taps it when the camera is there.
    static void visitBuilding(int number, engine::Node* touchArea);
    /// Switches the skills to automatic; false while there is no battle to do it in.
    static bool switchAutoSkillOn();
    static bool inspireWatchedBattle();

    float runTime = 0; // seconds since it was chosen
};

/// There is one object of each task.
template <class Kind> class OneHosting : public Singleton<Kind> {
public:
    /// As it was made.
    void initialize()
    {
        Kind* self = static_cast<Kind*>(this);
        self->stepDelay = 0;
        self->status = CommonHosting::kIdle;
        self->step = 0;
        if constexpr (requires { self->forget(); })
            self->forget();
    }
};

/// A task that runs as a node, outside the scene.
class HostingNode : public engine::Node {
public:
    ~HostingNode() override;
    bool init() override;
    virtual void onHosting(float) { }
};
