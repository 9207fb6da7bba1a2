#pragma once

#include "Game/Battle/HeroSkill.h"
#include "Game/Runtime/ChessUtils.h"

struct DeployHeroItem;
struct HeroConfig;

/// The hero of a troop on the board. He is not drawn: the troop's flag shows his face.
class Hero : public engine::Ref {
public:
    static Hero* create(const HeroConfig* row, const HeroSkillConfig* skillRow);
    bool init(const HeroConfig* row, const HeroSkillConfig* skillRow);
    void setAttribute(const DeployHeroItem& item);
    void update(float dt);

    /// His skill is played so many seconds from now, once, however often this is called until then.
    void setCastSkillPrepareTime(float seconds) { prepareTime = seconds; }
    float getCastSkillPrepareTime() const { return prepareTime; }
    void addLauncherEffect() { skill->addLauncherEffect(this); }
    void skillAttack() { skill->cast(this); }

    GridPos getGridPos() const { return gridPos; }
    void setGridPos(GridPos cell) { gridPos = cell; }
    int getTag() const { return tag; }
    void setTag(int number) { tag = number; }
    int getMaskType() const { return maskType; } // above 0: the row of the face that he shows instead of his own
    void setMaskType(int type) { maskType = type; }

    const HeroConfig* config = nullptr;
    const HeroSkillConfig* skillConfig = nullptr; // null for a hero without a skill
    engine::RefPtr<HeroSkill> skill;

    // As he was deployed.
    int heroId = 0;
    int heroType = 0;
    int grade = 0;
    int level = 0;
    int soldierLevel = 0;
    int fighting = 0;
    int focusIndex = 0; // his tactic: 0 none, 1 to 8
    int attribute1 = 0;
    int attribute2 = 0;
    int attribute3 = 0;
    int troopId = 0;
    int soldierCount = 0;
    int maxLife = 0;
    int life = 0; // the troop has the present one
    int moveSpeed = 0;

    int lockTargetId = 0; // the troop that the last command named
    bool targetValid = false; // his skill had somebody to aim at when its masks were last shown

private:
    GridPos gridPos;
    float prepareTime = 0;
    int tag = 0;
    int maskType = 0;
};
