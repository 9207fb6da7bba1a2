#pragma once

#include "Game/Battle/EntityNode.h"

/// Something that shows over the board for one animation and then takes itself away.
class FloatingLabel : public EntityNode {
public:
    enum Status { kFree = 0, kShowing = 1 };

    int getStatus() const { return status; }
    void setStatus(int value) { status = value; }
    void displayDidFinish();

protected:
    void begin(engine::Vec2 point, int animationId);

private:
    int status = kFree;
};

/// The number of a hit or a healing.
class BloodTips : public FloatingLabel {
public:
    enum Type { kDamage = 0, kSkillDamage = 1, kHealing = 2 };

    void build(engine::Vec2 point, int value, int side, int tipType);
    void activate();

private:
    int type = kDamage;
};

/// The banner of a hero's skill over one of its targets.
class SkillName : public FloatingLabel {
public:
    static SkillName* create() { return engine::make<SkillName>(); }
    void build(engine::Vec2 point, int skillId, int kind); // of the first effect (1) or the second (2)
    void activate();
};
