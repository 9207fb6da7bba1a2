#pragma once

#include "Game/Framework/GameStage.h"
#include "engine/base/Ref.h"

class TestBattlefield;

/// A battle without server, for trying out heroes and effects.
class TestBattleStage : public GameStage {
public:
    void onStart(const void* data, int a, int b) override;
    void onEnd() override;
    void breathe(float dt) override;

    TestBattlefield* getBattlefield() const;

private:
    engine::RefPtr<engine::Node> battlefield; // while the stage runs
};
