#pragma once

#include "Game/Battle/EntityNode.h"

/// The coloured ground under a troop while the player prepares a hero's skill.
class SkillRange : public EntityNode {
public:
    enum MaskType { kCaster = 0, kAlly = 1, kEnemy = 2, kReach = 3 };

    static SkillRange* create() { return engine::make<SkillRange>(); }
    bool init() override;
    void setMaskType(int type); // another number changes nothing
    void pulse(); // anew: leaving the scene stops it

    engine::ImageView* maskImage = nullptr;
};
