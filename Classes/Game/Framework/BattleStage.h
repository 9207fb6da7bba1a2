#pragma once

#include "Game/Framework/GameStage.h"
#include "engine/base/Ref.h"

class Battlefield;

/// A battle, played back on the board.
class BattleStage : public GameStage {
public:
    void onStart(const void* data, int a, int b) override;
    void onEnd() override;
    Battlefield* getBattlefield() const;

private:
    engine::RefPtr<engine::Node> battlefield; // while the stage runs
};
