#pragma once

#include "engine/scene/Node.h"

enum GameStageId {
    kLoginStage = 0,
    kLoadStage = 1,
    kManorStage = 2,
    kBattleStage = 3,
    kHegemonyStage = 4,
    kCountryWarStage = 5,
    kCountryWarEditStage = 6,
    kCountryWarEditRoadStage = 7,
    kCountryWarEditResourceStage = 8,
    kCountryWarEditAmbushStage = 9,
    kCountryWarEditCityStage = 10,
    kTestBattleStage = 11,
    kVersusStage = 12,
    kStageCount = 13,
};

/// One mode of the running game. Exactly one is current; only that one is visible.
class GameStage : public engine::Node {
public:
    GameStage() = default;
    virtual void onInit() { }
    virtual void onStart(const void* data, int a, int b) = 0;
    virtual void onEnd() = 0;
    virtual void breathe(float) { } // every frame while current, unless the game is paused
    virtual void startPreload() { } // asked by the loading stage: fetch what is needed
    virtual bool preloadUpdate(float) { return true; } // true when it has arrived
    /// The connection was lost while the stage waited, and stands again: ask anew.
    virtual void resumePreload() { }
};

/// One line in a stage's source file makes its class the stage of its id.
struct StageRegistration {
    using Create = GameStage* (*)();
    StageRegistration(GameStageId id, Create create);
};
template <class Stage> struct RegisterStage : StageRegistration {
    explicit RegisterStage(GameStageId id)
        : StageRegistration(id, []() -> GameStage* { return new Stage; })
    {
    }
};
GameStage* createStage(GameStageId id); // null for an id without class
