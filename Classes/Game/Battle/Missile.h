#pragma once

#include "Game/Battle/EntityNode.h"

class Soldier;
struct MissileConfig;

/// An arrow or a stone on its way to where its target stood at the launch. It does no harm.
class Missile : public EntityNode {
public:
    static Missile* create(int missileType) { return engine::make<Missile>(missileType); } // null for an unknown one
    Missile();
    ~Missile() override;
    bool init(int missileType);
    using EntityNode::setPosition;
    void setPosition(engine::Vec2 point) override;
    void update(float dt) override;

    void launchParabolaToTarget(engine::Vec2 from, engine::Vec2 to, float gravityFactor);
    void launchVerticalToTarget(engine::Vec2 from, engine::Vec2 to); // straight, for two seconds
    void adjustOffsetByTargetPos(engine::Vec2& start, engine::Vec2 target) const;
    void setLaucher(Soldier* soldier);

    bool isValide() const { return state == kIdle; } // free for another launch
    void enterBattlefield() { }
    void leaveBattlefield();

    const MissileConfig* config = nullptr;

private:
    enum State { kIdle, kWait, kFly, kExplode, kVanish };

    using EntityNode::init;
    void enter(State next, float seconds);
    void launch();
    void onWait();
    void doFly();
    void onFly();
    void flyVertical();
    void flyParabola();
    void turnToVelocity();
    bool checkArrivalTarget() const;
    void doExplode();
    void onExplode() { doVanish(); }
    void doVanish();
    void onVanish();

    engine::Vec2 startPosition;
    engine::Vec2 targetPosition;
    engine::Vec2 velocity;
    float flyTime = 0;
    float gravityScale = 1;
    float duration = 0; // of this state
    float elapsed = 0;
    float frameTime = 0;
    State state = kIdle;
    engine::WeakPtr<Soldier> launcher;
};
