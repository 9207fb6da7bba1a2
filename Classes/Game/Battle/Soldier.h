#pragma once

#include "Game/Battle/EntityNode.h"
#include "Game/Battle/SoldierSkill.h"
#include "Game/Runtime/ChessUtils.h"

class Troop;
struct SoldierConfig;

/// What a soldier is doing just now.
struct SoldierAction {
    enum State { kNone, kIdle, kWalk, kSkill, kDeath, kWin };

    void clear() { *this = { .animationDone = true }; }
    void setTarget(Soldier* soldier);
    bool isTargetValide() const;

    bool mustArrive = false; // a walk that nothing interrupts
    bool animationDone = false;
    State state = kNone;
    GridPos targetCell; // of a walk
    engine::Vec2 targetPosition;
    Soldier* target = nullptr; // of an attack
    int targetTag = -1;
    float duration = 0; // seconds until he thinks again
    float elapsed = 0;
};

/// One figure of a troop. He plays his troop's command out by himself, for the look only: no blow of his does harm.
class Soldier : public EntityNode {
public:
    enum Validity { kReset = 0, kOnBattlefield = 1, kLeft = 2 };
    enum Facing { kFaceRight = 0, kFaceLeft = 1, kFaceAway = 2, kFaceViewer = 3 }; // the last two are mirrored

    static Soldier* create(const SoldierConfig* row) { return engine::make<Soldier>(row); }
    bool init(const SoldierConfig* row);
    void initSoldierView();
    void reset();
    void enterBattlefield();
    void leaveBattlefield();
    void start();

    using EntityNode::setPosition;
    void setPosition(engine::Vec2 point) override;
    void setWorldPosition(engine::Vec2 point) { setPosition(ChessUtils::worldToView(point)); }
    void faceEnemy();
    void setNextDirection(GridPos other);
    void setPlaySpeed(float speed) { playSpeed = speed; }
    /// Mirrors him as he faces, and names the clip of an action ("idle", "run", "attack", "death", "win") for that.
    std::string getAnimationName(std::string_view word);

    void update(float dt) override;
    void processAi();
    void processAction();

    void idle(float seconds);
    void walkTo(GridPos destination, bool mustArrive);
    void endWalk();
    void attack(Soldier* enemy); // does nothing until he is ready for a blow
    void endSkill();
    void playFinish() { action.animationDone = true; }
    void win();

    // Who has fallen stays down, whatever his troop does, until he is stood up.
    void death();
    void endDeath(); // gone at once
    void standUp();
    bool isFallen() const { return action.state == SoldierAction::kDeath; }

    bool isValide() const { return validity == kOnBattlefield; }
    bool isValideWithTag(int knownTag) const { return knownTag == getTag() && isValide(); }
    void setTarget(Soldier* enemy);
    bool checkTarget(const SoldierSkillConfig*); // forgets one who has gone
    bool isArriveDestination(engine::Vec2 point) const;

    const SoldierConfig* config = nullptr;
    Troop* troop = nullptr;
    int formationIndex = -1;
    int side = 0;
    int facing = kFaceRight;
    float moveSpeed = 0; // view units a second
    GridPos cell;
    Soldier* target = nullptr; // whom he attacked last
    bool needAction = false; // his action has ended
    SoldierAction action;
    int lastCommandId = 0; // of the last walk that he followed
    bool reachedDestination = false; // he has been on that walk's next cell, and heads for its goal
    Validity validity = kReset;

private:
    using EntityNode::init;
    void onIdle();
    void onWalk();
    void onSkill();
    void onDeath();
    void walkForward();
    void updateRunSmoke();
    void setAnimationSpeed(float speed);
    void showFully();

    engine::RefPtr<SkillStatus> skillStatus; // both null without a skill row: he doesn't attack
    engine::RefPtr<SoldierSkill> skill;
    int targetTag = 0;
    float frameTime = 0;
    float smokeTimer = 0; // seconds to the next puff of dust
    float playSpeed = 1;
    float animationSpeed = 1;
};
