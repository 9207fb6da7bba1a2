#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

class Hero;
struct S2CBattleFinish;
struct S2CBattleHero;
struct S2CPlayerValue;
class AnimationNode;
class BloodTips;
class Chessboard;
class Missile;
class SkillName;
class Soldier;
class Troop;
struct DeployHeroItem;

/// The scene of a battle: a map, the board, and the layers on which all that happens is drawn. It deploys the troops
/// when the server's lists are complete, and opens the result when the battle is over.
class Battlefield : public engine::Node {
public:
    enum Layer { kBottomLayer = 0, kEntityLayer = 1, kTopLayer = 2 };

    static Battlefield* create(); // in the game's root scene; null without one
    Battlefield();
    ~Battlefield() override;
    bool init() override;
    void registerNotificationHandler();
    void unregisterNotificationHandler();

    void loadBattleMap(int map);
    void unloadBattleMap();
    void refreshGrid();
    void breathe(float dt);
    void enbaleWalkSound(bool on);
    void setCameraPosition(engine::Vec2 point); // it shows in the middle of the window
    void shake();
    Chessboard* getChessboard() const { return chessboard; }

    void addSoldier(Soldier* soldier);
    void removeSoldier(Soldier* soldier);
    void addMissile(Missile* missile);
    void removeMissile(Missile* missile);
    void addEntity(engine::Node* node, int layer);
    void removeEntity(engine::Node* node);
    void addViewEffect(AnimationNode* effect); // among the units, as deep as it stands
    void addTopEffect(AnimationNode* effect);
    void addBottomEffect(AnimationNode* effect);
    void addBloodTips(BloodTips* tips);
    void addSkillName(SkillName* banner);
    void addSkillNameSecond(SkillName* banner);

    void showBattleResult();
    void showDemoBattleResult();

    engine::Vec2 boardOffset; // of the board's view positions in this node

protected:
    /// A started troop on the cell that the item names; null for an unknown hero.
    Troop* placeTroop(const DeployHeroItem& item, int side);
    static void announce(const Troop& troop); // to the panels

private:
    void battleStart();
    void deploy(const DeployHeroItem& item, int side);
    void summonHero(const S2CBattleHero& summon);
    void reviveHero(const S2CBattleHero& revival);
    void prepareSkillHero(Hero* hero);
    void prepareSuportHero(Hero* hero);
    void onRecvPlayerLevelup(const S2CPlayerValue& level);
    void battleFinish(const S2CBattleFinish* finish);
    void captureBattleFinish();
    void contendBattleFinish();
    void captureWatchBattleFinish();
    void battleLeave();
    void endOnBoard();
    void stopWalkSound();
    engine::Node* addOnBoard(engine::Node* node, int z);

    int walkSoundId = -1;
    bool walking = false;
    int levelBefore = 0; // the player's
    int levelAfter = 0;
    int mapId = -1;
    engine::RefPtr<engine::Node> mapLayout;
    engine::RefPtr<engine::Timeline> mapTimeline;
    engine::RefPtr<engine::Node> gridcell;
    engine::RefPtr<engine::Node> bottomLayer; // masks, and effects under the units
    engine::RefPtr<engine::Node> entityLayer; // soldiers, flags, missiles
    engine::RefPtr<engine::Node> topLayer; // effects over the units
    engine::RefPtr<engine::Node> labelLayer; // numbers and banners
    engine::RefPtr<Chessboard> chessboard;
};

/// The kind of the panel that follows a battle of this type and result, or -1.
int resultPanelOf(int battleType, int result);
