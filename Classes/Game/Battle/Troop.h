#pragma once

#include "Game/Battle/Command.h"
#include "Game/Battle/Hero.h"

#include <array>
#include <string>
#include <vector>

class AnimationNode;
class Buffer;
class Chessboard;
class Flag;
class SkillRange;
class Soldier;
struct SoldierConfig;
struct SoldierSkillConfig;

/// A hero's soldiers on the board, with their flag. The server's record says what they do; the troop turns its life
/// into the number of soldiers who stand, and keeps its nodes together. After its death it serves another hero whose
/// soldiers are of the same kind.
class Troop : public engine::Ref {
public:
    enum LifeState { kFresh = 0, kActive = 1, kReleased = 2 };
    static constexpr int kMaxSoldiers = 16;

    static Troop* create(const SoldierConfig* soldiers, const SoldierSkillConfig* skill);
    Troop();
    ~Troop() override;
    bool init(const SoldierConfig* soldiers, const SoldierSkillConfig* skill);
    void reset();
    void setTroopAttribute(const DeployHeroItem& item); // after the board and the side
    Chessboard* getChessboard() const;
    void setChessboard(Chessboard* board);
    int getTag() const { return tag; }
    void setTag(int number) { tag = number; }

    // The board's side.
    void addAllThingsToBattle();
    void removeAllThingsFromBattle();
    void battleEnd();

    // Commands.
    void start();
    void idle() { order(kTroopIdle, kBrief); }
    void assemble() { order(kTroopAssemble, kBrief); }
    void walkTo(GridPos next, GridPos goal);
    void setCurGridPos(const GridPos& cell); // its soldiers follow with their next action
    void embattle();
    void attack(Troop* target);
    void targetDeath();
    void death();
    void win();

    // What happens to it.
    void receiveDamage(int damage, int lifeLeft, int isSkill);
    void receiveRemedy(int amount, int lifeLeft);
    void revive(); // after setTroopAttribute()
    void addBuff(int buffId);
    void removeBuff(int buffId);
    void addPassive(int passiveId);
    void addTactic(int tacticId);
    void addFollowAnimation(AnimationNode* node, engine::Vec2 offset); // until the node goes back to its pool
    void addBloodTip(engine::Vec2 point, int value, int tipSide, int kind);
    void playAttackSound();

    // Every frame.
    void update(float dt);
    void processCommand(float dt);
    void updateSoldiers(float dt);
    void walkForward();

    bool isArriveDestination() const;
    bool isWalking() const { return lifeState == kActive && command.type == kTroopWalk && !isArriveDestination(); }
    bool isDeath() const { return command.type == kTroopDeath || lifeState == kReleased; }
    /// Whether it is still the living troop that had this tag.
    bool isValideWithID(int knownTag) const { return knownTag == tag && life != 0 && lifeState == kActive; }
    engine::Vec2 getCenterPosOnView() const { return displayPos; }
    engine::Vec2 getCenterPosBySoldier() const;

    // Of a side's living troops on this troop's board.
    int calculateFrontCol(int ofSide) const;
    int calculateBackCol(int ofSide) const;
    int calculateBackRow(int ofSide) const;

    // Its soldiers, by their number in the formation.
    void buildSoldiers();
    void addSoldier(Soldier* soldier);
    void removeSoldier(Soldier* soldier);
    void removeSoldiersOutOfLife(int lifeLeft); // without any animation
    void reviveSoldiers();
    static GridPos getSoldierGridPosByIndex(int index);
    Soldier* getSoldierByIndex(int index) const;
    engine::Vec2 getSoldierOffset(int index) const; // from the corner of the cell
    static engine::Vec2 getServerWorldCornerPos(GridPos cell);
    Soldier* randSoldier() const; // one who stands on the battlefield
    Soldier* randInitSoldier() const; // also before the start
    template <class Visit> void forEachSoldier(Visit visit) const
    {
        for (const SoldierSlot& slot : slots)
            if (slot.soldier)
                visit(*slot.soldier);
    }

    const SoldierConfig* soldierConfig = nullptr;
    const SoldierSkillConfig* soldierSkillConfig = nullptr;
    engine::RefPtr<Hero> hero;
    engine::RefPtr<Flag> flagNode;
    engine::RefPtr<SkillRange> skillRange;
    engine::RefPtr<Buffer> bufferUp;
    engine::RefPtr<Buffer> bufferDown;

    int troopId = 0;
    int side = 0; // 0 left, 1 right
    int life = 0;
    int moveSpeed = 0; // world units a second
    int shownSoldiers = 0; // who stand
    LifeState lifeState = kFresh;
    Command command;
    GridPos gridPos; // -1, -1 off the board
    GridPos goalCell; // where the soldiers gather
    engine::Vec2 viewPos; // of its cell
    engine::Vec2 worldPos; // goes from the centre of one cell to that of the next

private:
    static constexpr float kBrief = 0.1f;

    struct SoldierSlot {
        engine::Vec2 offset;
        engine::RefPtr<Soldier> soldier;
    };
    struct FollowEntry {
        engine::RefPtr<AnimationNode> node;
        int use; // of that node
        engine::Vec2 offset;
    };

    void order(TroopOrder type, float duration = 0);
    void onDeath();
    void startSoldier(Soldier& soldier) const;
    void placeSoldier(Soldier& soldier) const;
    int findEmptySlot() const;
    int soldiersByLife() const;
    template <class Fits> Soldier* pickSoldier(Fits fits) const;
    void thinOut(void (Soldier::*fall)());
    void showNumber(int value, int kind, int lift);
    void showTrait(int animationId, int Troop::* playing, const std::string& picture, bool isAdditive, float lift);
    void placeNodes(engine::Vec2 point);

    engine::WeakPtr<Chessboard> chessboard;
    std::array<SoldierSlot, kMaxSoldiers> slots;
    std::vector<FollowEntry> followList;
    int tag = 0;
    int soldierCount = 0; // at full life
    int lifePerSoldier = 0;
    int scaleLevel = 0;
    engine::Vec2 destPos; // where worldPos goes
    engine::Vec2 displayPos; // where flag, mask and effects stand
    engine::Vec2 displayTarget;
    float followSpeed = 0; // of displayPos
    float lastDt = 0;
    int passiveCount = 0; // effects that still play or wait
    int tacticCount = 0;
    int lastAttackSoundTime = 0; // server time
};
