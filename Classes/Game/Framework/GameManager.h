#pragma once

#include "Game/Framework/GameStage.h"
#include "Game/Runtime/Net.h"
#include "engine/Forward.h"

#include <array>

class BlurNode;

/// The shell of the running game: the root scene, the stages and the switch between them, the update that drives every
/// manager, the one-second tick, and what happens when the connection is lost.
class GameManager : public engine::Ref, public NetListener {
public:
    static GameManager* getInstance();
    static void purgeInstance();

    void start();
    void end();
    void update(float dt);

    void addStage(int id, GameStage* stage);
    GameStage* getStage(int id) const;
    bool isInStage(int id) const { return getStage(id) == currentStage; }
    /// The new stage, or null when the id has none.
    GameStage* startStage(int id, const void* data = nullptr, int a = -1, int b = -1);
    /// Through the loading screen: what nearly every switch does.
    void loadStage(int next, int from = -1) { startStage(kLoadStage, &next, from, -1); }
    virtual GameStage* getCurrentStage() const { return currentStage; }
    virtual int getcurrStage() const { return currentStageId; }
    virtual int getPrevStage() const { return previousStageId; } // the last left of 2, 4, 5 and 12

    virtual bool getPause() const { return paused; }
    virtual void setPause(bool value);

    bool isNetLosed() const { return netLost; }
    void setNetLosed(bool lost) { netLost = lost; }
    void NetLoseConnected() override;
    void NetHasConnected() override { }

    void loadConfigs();
    void reloadConfigs(); // after a resource patch
    static void loadCommonResource();
    void unloadCommonResource();
    static void reloadFntFiles();

    engine::Scene* getRootScene() const { return rootScene; }
    BlurNode* getBlurNode() const;
    engine::Node* getBlurLayerColor() const { return blackLayer; }

    void playManorBGM();
    void playCountryBGM();
    void playerBattleBGM();
    void playPlaceBGM(); // of the city or the map, after a window with music of its own
    void shake();
    void enableTextFieldAutoFit(engine::TextField* field);
    void processTextFieldEvent(engine::TextField*, int) { }

private:
    GameManager();
    ~GameManager() override;
    bool openPackages();
    void tick();

    GameStage* currentStage = nullptr;
    bool paused = false;
    engine::RefPtr<engine::Scene> rootScene;
    engine::RefPtr<engine::Node> blurNode;
    engine::RefPtr<engine::Node> blackLayer;
    std::array<engine::RefPtr<GameStage>, kStageCount> stages;
    float untilTick = 1; // seconds to the next one-second tick
    bool netLost = false;
    bool configsLoaded = false;
    int currentStageId = 0;
    int previousStageId = 0;
};
