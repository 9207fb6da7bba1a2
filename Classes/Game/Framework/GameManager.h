#pragma once

#include "Game/Runtime/Net.h"
#include "engine/Forward.h"

class GameStage;

/// The frame of the game: its loop, its root scene and its stages.
class GameManager : public NetListener {
public:
    static GameManager* getInstance();

    /// The data is valid during the call. Null for an id without a stage.
    GameStage* startStage(int id, const void* data, int a, int b);
    GameStage* getStage(int) { return nullptr; }
    int getcurrStage() const { return currentStage; }
    bool isInStage(int id) const { return currentStage == id; }
    engine::Node* getRootScene() const;

    void NetLoseConnected() override { }
    void NetHasConnected() override { }

private:
    int currentStage = 0;
};
