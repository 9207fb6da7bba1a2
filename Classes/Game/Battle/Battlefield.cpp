/*
 * Puts the battle on the screen and lets messages drive it. The node hangs itself into the root
 * scene with its layers all shifted by boardOffset, and then waits. kBattleDeployed fills the
 * board from the hero bag's two lists, summons and revivals add to it later, and a finish message
 * ends the board and opens a result panel after a short delay. Troops come from TroopContainer and
 * stand on the Chessboard, while the layers here only hold what is drawn. unloadBattleMap also
 * takes off the message handlers, so they must be registered again before this node can hear of
 * another battle.
 */
#include "Game/Battle/Battlefield.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Battle/FloatingLabels.h"
#include "Game/Battle/Missile.h"
#include "Game/Battle/Soldier.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/GuideTables.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/DialogPanel/Kinds.h"
#include "Game/Ui/DialogPanel/UiDialogPanel.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/UiDuplicateResultSuccessPanel.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"

static constexpr int kMarchSound = 1105, kAttackSound = 1106, kDeploySound = 1127;
static constexpr int kReviveAnimation = 139, kSummonAnimation = 140;
static constexpr float kResultDelay = 1;

static engine::Vec2 windowCenter()
{
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    return { window.width / 2, window.height / 2 };
}

// Map 7 with ".csb" gives "battleMap/7/battleMap_7.csb".
static std::string mapFile(int map, const char* ending)
{
    const std::string number = std::to_string(map);
    return "battleMap/" + number + "/battleMap_" + number + ending;
}

Battlefield* Battlefield::create() { return engine::make<Battlefield>(); }
Battlefield::Battlefield() = default;
Battlefield::~Battlefield() = default; // the bus forgets an observer that is gone

bool Battlefield::init()
{
    engine::Scene* scene = GameManager::getInstance()->getRootScene();
    if (!scene)
        return false;
    const GameOptions& options = *GameOptions::GetInst();
    // Centres the board in the window, 5 units lower. With a window of 1200 x 700 and options of
    // 1000 x 600 the offset is (600 - 500, 350 - 300 - 5) = (100, 45).
    boardOffset = windowCenter() - toPoint({ options.Width, options.Height }) * 0.5f - engine::Vec2 { 0, 5 };
    // Must come before setCameraPosition, which divides by the content size.
    setContentSize(engine::Director::getInstance()->getWindowSize());
    setCameraPosition(windowCenter());
    scene->addChild(this, 2);
    // The layers start at 2 because the map takes 0 and the grid takes 1, whenever those are
    // loaded.
    bottomLayer = addOnBoard(Node::create(), 2);
    entityLayer = addOnBoard(Node::create(), 3);
    topLayer = addOnBoard(Node::create(), 4);
    labelLayer = addOnBoard(Node::create(), 5);
    // The board has to exist before the handlers are registered, since most of the battle's
    // messages end in a call on it.
    chessboard = engine::make<Chessboard>();
    chessboard->setBattlefield(this);
    registerNotificationHandler();
    return true;
}

engine::Node* Battlefield::addOnBoard(engine::Node* node, int z)
{
    addChild(node, z);
    node->setPosition(boardOffset);
    return node;
}

void Battlefield::registerNotificationHandler()
{
    using Self = Battlefield;
    // Binds each message to a member of this object. A handler may leave out the payload, as
    // captureBattleFinish does for three different messages.
    const auto hear = [this](auto message, auto handler) {
        MessageCenter::sharedMessageCenter()->addObserver(this, handler, message);
    };
    hear(kPlayerLevelUp, &Self::onRecvPlayerLevelup);
    hear(kMissileLaunched, &Self::addMissile);
    hear(kMissileVanished, &Self::removeMissile);
    hear(kTopEffect, &Self::addTopEffect);
    hear(kBottomEffect, &Self::addBottomEffect);
    hear(kViewEffect, &Self::addViewEffect);
    hear(kBloodTipsShown, &Self::addBloodTips);
    hear(kSkillNameShown, &Self::addSkillName);
    hear(kSecondSkillNameShown, &Self::addSkillNameSecond);
    hear(kBattleDeployed, &Self::battleStart);
    hear(kHeroSummoned, &Self::summonHero);
    hear(kHeroRevived, &Self::reviveHero);
    hear(kSkillHeroPrepared, &Self::prepareSkillHero);
    hear(kSupportHeroPrepared, &Self::prepareSuportHero);
    hear(kBattleFinished, &Self::battleFinish);
    hear(kOpponentLeft, &Self::battleLeave);
    hear(kCaptureFinished, &Self::captureBattleFinish);
    hear(kWatchedBattleFinished, &Self::captureWatchBattleFinish);
    hear(kContendFinished, &Self::contendBattleFinish);
    hear(kBarbarianFinished, &Self::captureBattleFinish);
    hear(kHegemonyCaptureFinished, &Self::captureBattleFinish);
}

void Battlefield::unregisterNotificationHandler() { MessageCenter::sharedMessageCenter()->removeAllObservers(this); }

// --- The map ---

void Battlefield::loadBattleMap(int map)
{
    // A negative id means that no marching sound runs, which lets the first walking troop of this
    // battle start one.
    walkSoundId = -1;
    walking = false;
    SoundManager::getInstance()->preload(kMarchSound);
    SoundManager::getInstance()->preload(kAttackSound);
    mapId = map;
    ResourceManager::getInstance()->loadImage(mapFile(map, ".plist"), false);
    mapLayout = engine::loadLayout(mapFile(map, ".csb"));
    // Without a layout there is no timeline either, but the grid and the camera below are still
    // set up.
    if (mapLayout) {
        addOnBoard(mapLayout, 0);
        mapTimeline = engine::loadTimeline(mapFile(map, ".csb"));
    }
    if (mapTimeline) {
        mapLayout->runAction(mapTimeline);
        mapTimeline->gotoFrameAndPause(0);
        mapTimeline->play("animation0", true);
    }
    refreshGrid();
    setCameraPosition(windowCenter());
    if (BlurNode* blur = GameManager::getInstance()->getBlurNode())
        blur->addBlurNode(this, false);
}

void Battlefield::unloadBattleMap()
{
    stopWalkSound();
    walking = false;
    if (BlurNode* blur = GameManager::getInstance()->getBlurNode())
        blur->removeBlurNode(this);
    // Stands before the check of mapId, so the handlers go even when no map was ever loaded.
    unregisterNotificationHandler();
    // A second call ends here, because the first one has set mapId back to -1.
    if (mapId < 0)
        return;
    // The four layers leave the node too, but the members still hold them, so a late removeSoldier
    // or removeEntity finds a layer and not null.
    removeAllChildren();
    mapLayout = gridcell = nullptr;
    mapTimeline = nullptr;
    // The exchange hands the old number to mapFile and marks the map as unloaded in one step.
    ResourceManager::getInstance()->unLoadImage(mapFile(std::exchange(mapId, -1), ".plist"));
}

// A Gridcell computes its lines once, in init, from the user's current map attributes. Another map
// therefore needs a new one.
void Battlefield::refreshGrid()
{
    removeChild(gridcell);
    gridcell = addOnBoard(Gridcell::create(), 1);
}

// The node itself stays at the window's centre and only its anchor moves. In a window 1000 wide, a
// point at x = 750 gives an anchor of 0.75, so the content shifts 250 to the left and that point
// lands at 500.
void Battlefield::setCameraPosition(engine::Vec2 point)
{
    setAnchorPoint({ point.x / getContentSize().width, point.y / getContentSize().height });
    setPosition(windowCenter());
}

// The centre of the window is the resting place that setCameraPosition gives the node, so a shake
// has to swing around it.
void Battlefield::shake() { HelperUtils::shakeNode(this, windowCenter(), 6); }

void Battlefield::breathe(float dt)
{
    chessboard->breathe(dt);
    // Acts only when the answer changes, so the sound is not asked for in every frame.
    if (const bool anyWalking = TroopContainer::sharedTroopContainer()->anyWalking; anyWalking != walking)
        enbaleWalkSound(anyWalking);
}

/// Once begun, the marching goes on to the end of the battle.
void Battlefield::enbaleWalkSound(bool on)
{
    walking = on;
    // With on = false only the flag is stored. The id check keeps a second loop from starting over
    // the first when the troops halt and walk again.
    if (on && walkSoundId < 0)
        walkSoundId = SoundManager::getInstance()->playSoundInGame(kMarchSound, true, 1);
}

// May be called repeatedly: battleFinish and unloadBattleMap both do, and the exchange leaves
// nothing to stop the second time.
void Battlefield::stopWalkSound()
{
    if (walkSoundId >= 0)
        SoundManager::getInstance()->stopSound(std::exchange(walkSoundId, -1));
}

// --- The layers ---

void Battlefield::addEntity(engine::Node* node, int layer)
{
    // The order must match the enum Layer, whose values are the indices. A node with a number
    // outside it is not added.
    engine::Node* const layers[] = { bottomLayer, entityLayer, topLayer };
    if (layer >= 0 && layer < std::ssize(layers))
        layers[layer]->addChild(node);
}

void Battlefield::removeEntity(engine::Node* node)
{
    // The caller need not remember which layer it chose, so all three are asked.
    for (engine::Node* layer : { bottomLayer.get(), entityLayer.get(), topLayer.get() })
        layer->removeChild(node);
}

// The soldier is told after it joins the layer, and in removeSoldier before it leaves. Both calls
// thus find it with a parent.
void Battlefield::addSoldier(Soldier* soldier)
{
    entityLayer->addChild(soldier);
    soldier->enterBattlefield();
}

void Battlefield::removeSoldier(Soldier* soldier)
{
    soldier->leaveBattlefield();
    entityLayer->removeChild(soldier);
}

void Battlefield::addMissile(Missile* missile)
{
    if (!missile)
        return;
    // A node can have only one parent, so a missile that still hangs somewhere is taken out first.
    missile->removeFromParent();
    entityLayer->addChild(missile);
    missile->enterBattlefield();
}

void Battlefield::removeMissile(Missile* missile)
{
    if (!missile)
        return;
    missile->leaveBattlefield();
    entityLayer->removeChild(missile);
}

void Battlefield::addViewEffect(AnimationNode* effect)
{
    if (!effect)
        return;
    // The depth comes from the position, so the poster must place the effect beforehand. At y =
    // 100 the order is -(100 >> 3) = -12 and at y = 20 it is -2, which draws the lower one in
    // front.
    sortByDepth(*effect);
    entityLayer->addChild(effect);
}

void Battlefield::addTopEffect(AnimationNode* effect) { topLayer->addChild(effect); }
void Battlefield::addBottomEffect(AnimationNode* effect) { bottomLayer->addChild(effect); }

void Battlefield::addBloodTips(BloodTips* tips)
{
    labelLayer->addChild(tips);
    if (tips)
        tips->activate();
}

void Battlefield::addSkillName(SkillName* banner)
{
    labelLayer->addChild(banner);
    if (banner)
        banner->activate();
}

void Battlefield::addSkillNameSecond(SkillName* banner)
{
    labelLayer->addChild(banner);
    // The captured RefPtr keeps the banner alive for the 0.2 seconds until it is activated, even
    // if it leaves the layer before.
    if (banner)
        HelperUtils::performFuntionDelay(this, [kept = engine::RefPtr(banner)] { kept->activate(); }, 0.2f, 0);
}

// --- Troops enter ---

static void countIn(const DeployHeroItem& item, int side)
{
    battle().statistics.createItem(side, item.heroId);
    if (BattleStatistics::Item* entry = battle().statistics.getStatisticsItem(side, item.heroId))
        entry->startValue = item.maxLife;
}

/// The hero of a summon or a revival where the player sees him.
static DeployHeroItem onLocalBoard(DeployHeroItem item)
{
    if (battle().mirrorSide == 1)
        BattleProcessor::transformChessPos(&item);
    return item;
}

static int localSideOf(const S2CBattleHero& arrival)
{
    // A mirrored view swaps the halves. Side 1 is the enemy for an unmirrored player, but with
    // mirrorSide 1 it is his own, and side 0 becomes the enemy.
    return (arrival.side != 0) != (battle().mirrorSide == 1) ? kEnemySide : kOwnSide;
}

static void showArrival(const Troop& troop, int animationId)
{
    if (AnimationNode* effect = AnimationManager::getInstance()->getFreeNode(animationId, true)) {
        // Placed before it is posted, because addViewEffect reads the position to sort it by
        // depth.
        effect->setPosition(troop.getCenterPosOnView() + engine::Vec2 { 0, 35 });
        effect->play(false, 0);
        post(kViewEffect, effect);
    }
}

// The order matters: setTroopAttribute names the cell, addTroop reads it from gridPos, and the
// troop starts only once it is on the board. A null from the container means that nothing was
// placed.
Troop* Battlefield::placeTroop(const DeployHeroItem& item, int side)
{
    Troop* troop = TroopContainer::sharedTroopContainer()->obtainTroop(item.heroType);
    if (!troop)
        return nullptr;
    troop->setChessboard(chessboard);
    troop->side = side;
    troop->setTroopAttribute(item);
    chessboard->addTroop(troop);
    troop->start();
    return troop;
}

void Battlefield::announce(const Troop& troop)
{
    post(troop.side == kOwnSide ? kOwnHeroEntered : kEnemyHeroEntered, troop.hero.get());
}

void Battlefield::battleStart()
{
    // Both start equal and a kPlayerLevelUp changes only levelAfter, so the result panel can tell
    // whether the player rose during the battle.
    levelBefore = levelAfter = player().attributes.level;
    const bool isWatched = user().getCurrentBattleType() == kWatchedBattle;
    // The panel is opened before the loop below, as deploy posts the entering heroes to the
    // panels.
    openPanel(isWatched ? kUiBattleWatchPanel : kUiBattlePanel);
    // The roster and the statistics are emptied before deploy fills them, so a second start builds
    // them anew instead of adding to the first.
    heroBag().resetBattleRoster();
    battle().statistics.clear();
    battle().reward.clear();
    for (const int slot : { 2, 5, 8, 1, 4, 7, 0, 3, 6 }) { // column by column, from the right
        deploy(heroBag().selfDeployList.cells[slot].item, kOwnSide);
        deploy(heroBag().enemyDeployList.cells[slot].item, kEnemySide);
    }
    SoundManager::getInstance()->playSoundInGame(kDeploySound);
}

void Battlefield::deploy(const DeployHeroItem& item, int side)
{
    // An empty cell of the list has no hero id.
    if (item.heroId < 1)
        return;
    // Who defends hears of the start twice: by the answer to his "ready", and by the enemy's list.
    const Troop* there = TroopContainer::sharedTroopContainer()->findUsed(
        [&](const Troop& troop) { return troop.troopId == item.troopId && troop.side == side; });
    // A troop that is already there is neither placed nor announced again, yet it goes into the
    // roster, which battleStart has just emptied. A revived one stays out of both roster and
    // announcement.
    if (const Troop* troop = there ? there : placeTroop(item, side); troop && !item.isRevived) {
        HeroProcessor& heroes = heroBag();
        // The roster is for the player's own heroes and has a fixed size; whoever comes after it
        // is full still fights but is not listed. Ids and levels share one index, so the count
        // moves only with the second write.
        if (side == kOwnSide && heroes.battleRosterCount < std::ssize(heroes.battleRosterHeroIds)) {
            heroes.battleRosterHeroIds[heroes.battleRosterCount] = item.heroId;
            heroes.battleRosterLevels[heroes.battleRosterCount++] = item.level;
        }
        if (!there)
            announce(*troop);
    }
    countIn(item, side);
}

// The troop is placed where the player sees it, with cell and side both turned for a mirrored
// view. Unlike a deployed hero, a summoned one is not announced to the panels.
void Battlefield::summonHero(const S2CBattleHero& summon)
{
    if (summon.hero.heroId < 1)
        return;
    if (const Troop* troop = placeTroop(onLocalBoard(summon.hero), localSideOf(summon)))
        showArrival(*troop, kSummonAnimation);
    countIn(summon.hero, summon.side);
}

void Battlefield::reviveHero(const S2CBattleHero& revival)
{
    if (revival.hero.heroId < 1)
        return;
    Troop* troop = TroopContainer::sharedTroopContainer()->searchTroopById(revival.hero.troopId);
    if (troop) {
        // The new attributes come first, so that revive and the move below work with the values of
        // the revival.
        troop->setTroopAttribute(onLocalBoard(revival.hero));
        troop->revive();
        // moveTroop refuses a cell that is taken. If the troop still holds its own cell, that
        // refusal changes nothing.
        chessboard->moveTroop(troop, troop->gridPos); // its cell may have been another's meanwhile
    } else { // the news comes late: it has left the board
        troop = placeTroop(onLocalBoard(revival.hero), localSideOf(revival));
    }
    if (troop) {
        showArrival(*troop, kReviveAnimation);
        if (!revival.hero.isRevived)
            announce(*troop);
    }
    countIn(revival.hero, revival.side);
}

void Battlefield::prepareSkillHero(Hero* hero) { chessboard->setPrepareSkillHero(hero); }
void Battlefield::prepareSuportHero(Hero* hero) { chessboard->setPrepareSuportHero(hero); }

// --- The end ---

void Battlefield::onRecvPlayerLevelup(const S2CPlayerValue& level) { levelAfter = level.value; }

/// A guide's step must not stand over the result.
static void endGuideStep(bool isWon)
{
    UiNewBibleLayout* layer = UiManager::getInstance()->getNewbieGuidePanel();
    const GuideConfig* step = layer && layer->isVisible() ? layer->getNewGuideConfig() : nullptr;
    if (!step)
        return;
    NewGuideManager& guide = *NewGuideManager::sharedNewGuideManager();
    // A won battle moves an ordinary guide group on by a step, while a group from
    // kFirstOneOffGroup upwards is hidden and marked as finished. After a defeat the step is only
    // hidden, and its group stays unfinished.
    if (isWon && step->groupID < kFirstOneOffGroup)
        return guide.skipFrame();
    guide.hideNewGuide();
    if (isWon)
        guide.finishGroup(step->groupID, 1);
}

void Battlefield::endOnBoard()
{
    // Who waits here for the next battle may hear of its start before its teams load a board of its own.
    MessageCenter::sharedMessageCenter()->removeObserver(this, kBattleDeployed);
    // Takes the masks away and keeps them away: without a prepared hero, the refresh in
    // Chessboard::breathe shows none while the result is awaited.
    chessboard->setPrepareSkillHero(nullptr);
    chessboard->battleEnd();
}

void Battlefield::battleFinish(const S2CBattleFinish* finish)
{
    stopWalkSound();
    // Result 0 is a victory. Without a record the guide is left alone, but the battle ends all the
    // same.
    if (finish)
        endGuideStep(finish->result == 0);
    captureBattleFinish();
}

void Battlefield::captureBattleFinish()
{
    endOnBoard();
    // The battle type and the result are read when the delay is over, not now, so both must still
    // be those of this battle by then.
    HelperUtils::performFuntionDelay(this, [this] { showBattleResult(); }, kResultDelay, 0);
}

void Battlefield::contendBattleFinish() { captureBattleFinish(); }

void Battlefield::captureWatchBattleFinish()
{
    static constexpr int kContestWatcher = 5;
    endOnBoard();
    contest().watchedPlayers = contest().players; // the next pair may come while the result shows
    const auto showResult = [] {
        const bool isContest = user().getWatcherType() == kContestWatcher;
        openPanel(isContest ? kUiContendWatchBattleResultPanel : kUiWatchBattleResultPanel);
    };
    HelperUtils::performFuntionDelay(this, showResult, kResultDelay, 0);
}

// There is no result panel and no delay here: the board ends and the game goes straight to the
// manor.
void Battlefield::battleLeave()
{
    endOnBoard();
    GameManager::getInstance()->loadStage(kManorStage);
}

// The types named here have one panel for every result. For the others the result decides: a stage
// battle gives the success panel for 0 and the fail panel for 1, another type gives the PvP panel
// for both, and a result of 2 gives -1, on which showBattleResult opens nothing.
int resultPanelOf(int battleType, int result)
{
    switch (battleType) {
    case kCaptureBattle:
    case kVersusBattle:
        return kUiCaptureBattleResultSequencePanel;
    case kContendBattle:
        return kUiContendBattleResultPanel;
    case kBarbarianBattle:
    case kTransferBattle:
    case kGatherBattle:
    case kBanditBattle:
    case kEncampBattle:
    case kMercenaryBattle:
        return kUiCaptureBattleResultPanel;
    default:
        if (result != 0 && result != 1)
            return -1;
        if (battleType != kStageBattle && battleType != kSpecialStageBattle)
            return kUiPvpBattleResultPanel;
        return result == 0 ? kUiDuplicateResultSuccessPanel : kUiDuplicateResultFailPanel;
    }
}

void Battlefield::showBattleResult()
{
    const int kind = resultPanelOf(user().getCurrentBattleType(), battle().battleResult);
    if (kind < 0)
        return;
    if (auto* victory = UiManager::getInstance()->openUi<UiDuplicateResultSuccessPanel>(kind))
        victory->setPlayerLevelUpInfo(levelBefore, levelAfter);
}

void Battlefield::showDemoBattleResult()
{
    if (auto* dialog = UiManager::getInstance()->openUi<UiDialogPanel>(kUiDialogPanel))
        dialog->setDialogType(1);
}
