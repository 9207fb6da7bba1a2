#pragma once

#include "Game/Framework/GameStage.h"
#include "engine/base/Ref.h"

class Battlefield;
struct DeployHeroItem;

/// A battle, played back on the board. User tells which one; the stage tells the server that it is ready for it.
class BattleStage : public GameStage {
public:
    void onStart(const void* data, int a, int b) override;
    void onEnd() override;
    void breathe(float dt) override;
    void startPreload() override;
    bool preloadUpdate(float) override { return true; }

    void preLoadHeroResource(const DeployHeroItem& item);
    Battlefield* getBattlefield() const;

private:
    engine::RefPtr<engine::Node> battlefield; // while the stage runs
};

/// What every battle does at its end: its board, its objects and its pictures go, and the panels over it.
void dropBattle(engine::RefPtr<engine::Node>& battlefield);
