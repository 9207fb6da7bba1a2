/*
 * Runs the player's home city as a scene. load() builds it from a layout file and image sheets,
 * hooks it to the message center and binds people, scenery and buildings to named nodes; unload()
 * takes this apart again. In between, breathe() moves the camera and the people each frame, while
 * the second tick and server messages refresh buildings and effects. A set layoutRoot marks a city
 * that stands, and find() needs it, so binding can only follow the layout. The camera position
 * outlives a visit in homeCity().savedCamera.
 */
#include "Game/Manor/Manor.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/Framework/User.h"
#include "Game/Manor/ManorBuildField.h"
#include "Game/Manor/ManorBuilding.h"
#include "Game/Manor/ManorMultipleBuilding.h"
#include "Game/Manor/ManorNpc.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/Glide.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/Common/Overlays/EffectPanels.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/UiMainPanel.h"
#include "engine/base/Log.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "engine/store/Settings.h"
#include "engine/widget/Widget.h"

#include <utility>

static constexpr int kCameraZ = 1;
static constexpr int kNpcTipsZ = 1;
static constexpr int kBuildFields = 32;
static constexpr float kNoticeSeconds = 2;
// One draw below this limit is used for everybody, so the people keep their timing relative to
// each other and only the moment of the visit varies.
static constexpr int kLongestWalk = 800; // seconds that the people have been under way

// Used besides the sheet that the caller names. decodeAhead(), load() and unload() all walk this
// list, which keeps loading and unloading in pairs.
static constexpr const char* kSheets[] = { "ui/manor/manorNpc.plist", "ui/manor/manorBuildings.plist",
    "ui/manor/manorBuildingsExt.plist", "ui/manor/manorEffect.plist", "ui/building/buildingEffect.plist" };

/// A node of the city and the layout file that it is a copy of.
struct Manor::BoundNode {
    const char* node;
    const char* layout;
};

// Several nodes share one layout file, so bindScenery() starts each loop at a random point;
// otherwise equal birds would move in step.
static constexpr Manor::BoundNode kBirds[] = {
    { "birdGroup", "ui/manor/birdGroup.csb" },
    { "bird2", "ui/manor/manorBird2.csb" },
    { "bird4", "ui/manor/manorBird4.csb" },
    { "bird6", "ui/manor/manorBird4.csb" },
    { "bird7", "ui/manor/manorBird4.csb" },
    { "bird8", "ui/manor/manorBird4.csb" },
    { "bird9", "ui/manor/manorBird2.csb" },
    { "bird10", "ui/manor/manorBird4.csb" },
    { "bird11", "ui/manor/manorBird4.csb" },
};

static constexpr Manor::BoundNode kHealEffect = { "hospital_heal_effect", "ui/manor/hospitalHealEffect.csb" };
static constexpr Manor::BoundNode kUpgradeEffect
    = { "node_building_upgrade_effect", "ui/building/buildingUpgradeEffect.csb" };
static constexpr Manor::BoundNode kTargetHand
    = { "manor_building_target", "ui/manor/buildings/manorBuildingTargetArrow.csb" };

// bindScenery() pairs these with the soldiers array by index, so the table needs at least as many
// entries as the array, and a change of order changes which soldier stands at an index.
static constexpr Manor::BoundNode kSoldierNodes[] = {
    { "anim_soldier_sword", "ui/manor/soldierdaobing.csb" },
    { "anim_soldier_spear", "ui/manor/soldierqiangbing.csb" },
    { "anim_soldier_horse", "ui/manor/soldierqibing.csb" },
    { "anim_soldier_arrow", "ui/manor/soldiergongbing.csb" },
};

// The index is the type, from 1.
static constexpr Manor::BoundNode kSingleBuildings[] = {
    { "node_building_kinghouse", "ui/manor/buildings/manorBuildingKingHouse.csb" },
    { "node_building_tech", "ui/manor/buildings/manorBuildingTech.csb" },
    { "node_building_league", "ui/manor/buildings/manorBuildingLeague.csb" },
    { "node_building_embassy", "ui/manor/buildings/manorBuildingEmbassy.csb" },
    { "node_building_trade", "ui/manor/buildings/manorBuildingTrade.csb" },
    { "node_building_school", "ui/manor/buildings/manorBuildingSchool.csb" },
    { "node_building_hospital", "ui/manor/buildings/manorBuildingHospital.csb" },
    { "node_building_barrack", "ui/manor/buildings/manorBuildingBarrack.csb" },
};

// The index is the number, from 1.
static constexpr Manor::BoundNode kStaticBuildings[] = {
    { "node_building_drawcard", "ui/manor/buildings/manorBuildingDrawcard.csb" },
    { "node_building_military", "ui/manor/buildings/manorBuildingMilitary.csb" },
    { "node_building_celebrity", "ui/manor/buildings/manorBuildingCelebrity.csb" },
    { "node_building_dup", "ui/manor/buildings/manorBuildingDuplicate.csb" },
    { "node_building_arena", "ui/manor/buildings/manorBuildingArena.csb" },
    { "node_building_expedition", "ui/manor/buildings/manorBuildingExpedition.csb" },
    { "node_building_friend", "ui/manor/buildings/manorBuildingShop.csb" },
    { "node_building_ranking", "ui/manor/buildings/manorBuildingRanking.csb" },
    { "node_building_settlement", "ui/manor/buildings/manorBuildingHall.csb" },
    { "node_building_tag", "ui/manor/buildings/manorBuildingTag.csb" },
    { "node_building_contend", "ui/manor/buildings/manorBuildingContend.csb" },
    { "node_building_mercenary", "ui/manor/buildings/manorBuildingMercenary.csb" },
    { "node_building_support", "ui/manor/buildings/manorBuildingSupport.csb" },
    { "node_building_hegemony", "ui/manor/buildings/manorBuildingHegemony.csb" },
    { "node_building_versus", "ui/manor/buildings/manorBuildingVersus.csb" },
};

Manor::Manor() = default;

Manor::~Manor()
{
    // The observers were registered with this object's address, so they have to go before it does.
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    if (cameraNode)
        cameraNode->removeFromParent();
}

/// The root scene comes with the game manager's start, and a new one with the next.
bool Manor::createCameraNode()
{
    engine::Node* scene = GameManager::getInstance()->getRootScene();
    if (!scene)
        return false;
    // A camera node that already hangs in the current scene is kept. After a change of the root
    // scene its parent no longer matches, and a new node is made for the new scene.
    if (cameraNode && cameraNode->getParent() == scene)
        return true;
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    cameraNode = engine::Node::create();
    cameraNode->setContentSize(window);
    // The middle of the window: with 1280 by 720 the node stands at 640, 360.
    cameraNode->setPosition(window.width / 2, window.height / 2);
    scene->addChild(cameraNode, kCameraZ);
    return true;
}

// --- Loading

engine::Node* Manor::find(const std::string& name) const
{
    // Null when the layout has no such node; the log line is the only other sign. The caller
    // passes the null on or checks it, as loadNpcs() does for its groups.
    engine::Node* node = layoutRoot->findByName(name);
    if (!node)
        engine::log("Manor: no node %s", name.c_str());
    return node;
}

UiBindComponent* Manor::bindPart(const BoundNode& part) const
{
    return UiBindComponent::create(find(part.node), part.layout);
}

// Uses no state of the city, so it can run before load(), for the same set of sheets that load()
// will ask for.
void Manor::decodeAhead(const std::string& sheet)
{
    ResourceManager::decodeAhead(sheet);
    for (const char* name : kSheets)
        ResourceManager::decodeAhead(name);
}

void Manor::load(const std::string& layout, const std::string& sheet)
{
    // Without a root scene nothing has been touched yet, so a city that is already loaded stays as
    // it is.
    if (!createCameraNode())
        return;
    // A second load replaces the first. unload() also saves the camera, so placeCamera() can take
    // the new layout to where the old one was left.
    if (layoutRoot)
        unload();
    canMoveMap = true;
    // Remembered because unload() needs the name, and takes a name that is not empty as the sign
    // that the sheets are loaded.
    spriteSheet = sheet;
    ResourceManager::getInstance()->loadImage(spriteSheet, false);
    for (const char* name : kSheets)
        ResourceManager::getInstance()->loadImage(name, false);
    engine::Node* root = engine::loadLayout(layout);
    // The sheets are loaded by now, but layoutRoot stays null, so breathe() and loadNpcs() do
    // nothing. unload() still gives the sheets back, as it goes by spriteSheet.
    if (!root) {
        engine::log("Manor: no layout %s", layout.c_str());
        return;
    }
    layoutRoot = root;
    // The timeline is attached but held at frame 0, so the city shows its first frame instead of
    // playing.
    if (engine::Timeline* timeline = engine::loadTimeline(layout)) {
        root->runAction(timeline);
        timeline->gotoFrameAndPause(0);
    }
    cameraNode->addChild(root);
    cameraNode->setScale(GameOptions::GetInst()->Scale);
    mapSize = root->getContentSize();
    nodeNpcs = find("node_npcs");
    nodeTopNpc = find("node_top_npc");
    nodeBuildings = find("node_buildings");

    // Registered only once the layout stands, so no message reaches a city without nodes. unload()
    // drops them all in one call, and the next load adds them again.
    MessageCenter* bus = MessageCenter::sharedMessageCenter();
    bus->addObserver(this, &Manor::refreshTimer, kSecondTick);
    bus->addObserver(this, &Manor::refreshContentNotice, kContentTipsChanged);
    bus->addObserver(this, &Manor::onRecvBuildingAllList, kBuildingsArrived);
    bus->addObserver(this, &Manor::onRecvNewMultipleBuildingBuild, kBuildingRemoved);
    bus->addObserver(this, &Manor::onRecvNewMultipleBuildingBuild, kBuildingBuilt);
    bus->addObserver(this, &Manor::onBuildingLevelStart, kBuildingOrdered);
    bus->addObserver(this, &Manor::onRecvSolderTrainBegin, kTrainingStarted);
    bus->addObserver(this, &Manor::onRecvSolderTrainFinish, kTrainingFinished);
    bus->addObserver(this, &Manor::onLogin, kPlayerEntered);

    GameManager::getInstance()->playManorBGM();
    // Needs nodeNpcs and nodeTopNpc from above, as each person is hung into one of the two.
    loadNpcs();
    bindScenery();
    bindTouchAreas();
    placeCamera();
    user().checkClientLog();
    bindBuildings();
    constructMultipleBuildings();
    // refreshTimer() repeats this with every second tick; the call here spares the player a first
    // moment with buildings not yet up to date.
    refreshBuildings();
    refreshContentNotice();
    constructBuildingUpgradingFlag();
    constructBarrackAnims();
    // The timer hangs on the layout's root and not on the camera node, which stays for the next
    // visit.
    root->schedule([this](float) { refreshBadges(); }, kNoticeSeconds, "contentNotice");
    TaskGuideManager::getInstance()->tryRestoreGuideFromCoutnryWar();
}

void Manor::bindScenery()
{
    for (const BoundNode& bird : kBirds) {
        birds.emplace_back(bindPart(bird));
        birds.back()->playLoopAnimationWithRandStart("animation0");
    }
    for (size_t i = 0; i < soldiers.size(); ++i) {
        soldiers[i] = bindPart(kSoldierNodes[i]);
        // Hidden until a training calls for them; constructBarrackAnims() has its turn at the end
        // of load().
        soldiers[i]->hide();
    }
    healEffect = bindPart(kHealEffect);
    healEffect->hide();
    // The loop runs on while the effect is hidden, so refreshTimer() only has to show or hide it.
    healEffect->playUiAnimation("animation0", true);
    upgradeEffect = bindPart(kUpgradeEffect);
    targetHand = bindPart(kTargetHand);
    targetHand->hide();
}

void Manor::placeCamera()
{
    speed = {}; // the last visit may have ended in the middle of a move
    isFastMoving = false;
    // The zero vector stands for "nothing saved", so a camera left at exactly 0, 0 starts like a
    // first visit. The start node is looked up without find(), because a layout may lack it; then
    // the camera stays where it is.
    const engine::Vec2 saved = homeCity().savedCamera;
    if (saved != engine::Vec2())
        setFastMove(saved);
    else if (const engine::Node* start = layoutRoot->findByName("node_initCameraPos"))
        setCameraPosition(start->getPosition());
}

void Manor::bindBuildings()
{
    // Fields count from 1 in the node names as well as in their ids: build_field_1 to
    // build_field_32.
    for (int number = 1; number <= kBuildFields; ++number) {
        auto* field = UiBindComponent::make<ManorBuildField>(
            find("build_field_" + std::to_string(number)), "ui/manor/buildings/manorBuildField.csb");
        field->setFieldId(number);
        fields.emplace_back(field);
    }
    // Types count from 1 but the table from 0: type 1 takes entry 0, type 8 entry 7. The click
    // handler gets the index, while setBuildingType() gets the type.
    for (int type = 1; type <= std::ssize(kSingleBuildings); ++type) {
        const auto& [name, layout] = kSingleBuildings[type - 1];
        engine::Node* node = find(name);
        // Three types have a class of their own; the rest share ManorBuilding. A new special
        // building needs a branch here besides its table entry.
        ManorBuilding* building = type == kCollege ? UiBindComponent::make<ManorBuildingTech>(node, layout)
            : type == kHospital                    ? UiBindComponent::make<ManorBuildingHospital>(node, layout)
            : type == kFirstBarracks               ? UiBindComponent::make<ManorBuildingBarrack>(node, layout)
                                                   : UiBindComponent::make<ManorBuilding>(node, layout);
        singleBuildings.emplace_back(building);
        // The type is captured by value, since the loop variable is gone when the tap comes.
        building->setClickedEvent([this, type] { onClickedNodeBuilding(type - 1); });
        building->setBuildingType(type);
    }
    // The same scheme with a numbering of its own: static building 1 is not single building 1,
    // hence the separate list and click handler.
    for (int number = 1; number <= std::ssize(kStaticBuildings); ++number) {
        const auto& [name, layout] = kStaticBuildings[number - 1];
        auto* building = UiBindComponent::make<ManorStaticBuilding>(find(name), layout);
        staticBuildings.emplace_back(building);
        building->setClickedEvent([this, number] { onClickedNodeStaticBuilding(number - 1); });
        building->setBuildingType(number);
    }
}

/// At the end of the frame: the tap on one of them may be what ends the scene.
template <class List> static void releaseLater(List& objects)
{
    for (auto& object : objects) {
        // Slots can be empty: soldiers has a fixed size and holds nulls before the first load and
        // after an unload.
        if (!object)
            continue;
        // The object lives on until the end of the frame, and without this it could still receive
        // messages for a city that is gone.
        MessageCenter::sharedMessageCenter()->removeAllObservers(object);
        // The extra reference is handed to the autorelease pool, so clearing the slot below drops
        // the list's own reference without destroying the object at once.
        object->retain();
        object->autorelease();
        object = nullptr;
    }
}

void Manor::unload()
{
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    removeNpcs();
    birds.clear();
    healEffect = upgradeEffect = targetHand = nullptr;
    releaseLater(soldiers);
    releaseLater(fields);
    releaseLater(singleBuildings);
    releaseLater(staticBuildings);
    releaseLater(multipleBuildings);
    fields.clear();
    singleBuildings.clear();
    staticBuildings.clear();
    multipleBuildings.clear();
    nodeNpcs = nodeTopNpc = nodeBuildings = nullptr;
    // Only for a city that stood: after a failed load, or in a second unload, the position saved
    // earlier must not be overwritten.
    if (layoutRoot)
        homeCity().savedCamera = camera;
    // The camera node itself stays in the scene, where createCameraNode() finds it for the next
    // load.
    if (cameraNode)
        cameraNode->removeAllChildren();
    layoutRoot = nullptr;
    // An empty name means that the sheets were never loaded or are already given back, so calling
    // unload() twice does not unload them twice.
    if (spriteSheet.empty())
        return;
    // The exchange hands over the name and empties the member in one step, which is what the check
    // above relies on.
    ResourceManager::getInstance()->unLoadImage(std::exchange(spriteSheet, {}), false);
    for (const char* name : kSheets)
        ResourceManager::getInstance()->unLoadImage(name, false);
}

// --- Time

void Manor::breathe(float dt)
{
    if (!layoutRoot)
        return;
    // A fast move owns the camera until it arrives; updateCamera() is left out meanwhile, so the
    // two never pull at it in the same frame.
    if (isFastMoving) {
        constexpr float kNear = 4;
        constexpr float kPartOfWay = 0.2f; // each frame
        // The fixed share below is per frame, so the part that depends on dt is added first, and
        // the rest of the way is measured from there.
        camera = camera + (fastMoveTarget - camera) * missedGlide(dt);
        const engine::Vec2 way = fastMoveTarget - camera;
        // Each step covers a fifth of what is left, which alone would never arrive. From 100
        // pixels away, with no glide to make up, 80 are left after one frame, 64 after two and
        // about 3.5 after fifteen; the next frame finds that within kNear and jumps to the exact
        // target.
        isFastMoving = way.length() > kNear;
        setCameraPosition(isFastMoving ? camera + way * kPartOfWay : fastMoveTarget);
    } else {
        updateCamera(dt);
    }
    for (const auto& npc : npcs)
        npc->breathe(dt);
    showWaitingEffects();
}

void Manor::refreshTimer()
{
    for (const auto& npc : npcs)
        npc->refreshBySec();
    refreshBuildings();
    // Asked anew each second instead of waiting for a message, so the effect can lag behind the
    // healing by up to a second.
    if (BuildingUtils::getBarrackHealInfo().first == 1)
        healEffect->show();
    else
        healEffect->hide();
    // load() observes only the start and the finish of a training, so this check is what clears
    // the soldiers after any other end.
    if (BuildingUtils::getBarrackTrainInfo().first == 0) // it may have been cancelled
        destroyBarrackAnims(0);
}

/// Some of them come due with time alone.
void Manor::refreshBadges()
{
    refreshContentNotice();
    // The main panel need not be open; then only the city's own notices are refreshed.
    if (auto* mainScreen = UiManager::getInstance()->getUi<UiMainPanel>(kUiMainPanel))
        mainScreen->onRefrechNoticeContent();
}

void Manor::removeNpcs()
{
    // The member is emptied first, and the list taken out of it keeps the people alive until the
    // loop is through.
    for (const auto& npc : std::exchange(npcs, {})) {
        // The tips hang on layoutRoot and not on the person, so they would stay behind if only the
        // person were removed.
        if (engine::Node* tips = npc->getTips())
            tips->removeFromParent();
        npc->removeFromParent();
    }
}

void Manor::loadNpcs()
{
    if (!layoutRoot)
        return;
    // Makes the method repeatable: people from an earlier call would otherwise stand there twice.
    removeNpcs();
    const int count = GameOptions::GetInst()->GetInteger("GameConfig", "NumNpc", 0);
    for (int i = 1; i <= count; ++i) {
        ManorNpc* npc = ManorNpc::create();
        // The files count from 1: with NumNpc 3, npc1.ini to npc3.ini are read.
        npc->build("config/npc/npc" + std::to_string(i) + ".ini");
        npc->activate();
        // Put on the layout's root with a z of its own, apart from the group that its person walks
        // in.
        if (engine::Node* tips = npc->getTips())
            layoutRoot->addChild(tips, kNpcTipsZ);
        npcs.emplace_back(npc);
        // If the layout lacks the group, the person is still kept in npcs and updated, but is not
        // in the scene.
        if (engine::Node* group = npc->isGroupTop() ? nodeTopNpc : nodeNpcs)
            group->addChild(npc);
    }
    // Drawn once, outside the loop, after everybody is built. The draw starts at 1, so taking one
    // off allows a start without any walk.
    const int walked = HelperUtils::Random(1, kLongestWalk) - 1;
    for (const auto& npc : npcs)
        npc->fastRun(static_cast<float>(walked));
}

// --- News

void Manor::onBuildingLevelStart(const S2CCommonResult& result)
{
    constexpr int kBuiltAtOnceSound = 1160;
    constexpr int kBuildingSound = 1152;
    // An extra of 1 tells that the building was finished at once; any other value gets the sound
    // of work that begins. The upgrade flag is set up anew in both cases.
    const bool atOnce = result.extra == 1;
    playSound(atOnce ? kBuiltAtOnceSound : kBuildingSound);
    constructBuildingUpgradingFlag();
}

/// The cup of the day, once a day and player.
void Manor::onLogin()
{
    // Returns before the day is stored, so a login later on the same day, after the guide, can
    // still open the panel.
    if (NewGuideManager::sharedNewGuideManager()->isInGuide())
        return;
    // The player id is part of the key, so players who share a device each get their panel.
    const std::string key = std::to_string(player().role.playerId) + ":GAME_START_CUP_PANEL";
    const int today = TimeUtils::calcDayStartTime();
    // The start of the day is the same number all day and another one tomorrow, so comparing for
    // equality is enough.
    if (engine::settings::getInt(key) == today)
        return;
    openPanel(kUiCountryWarCupLoginPanel);
    engine::settings::setInt(key, today);
    // Written out right away, so that the panel does not come again today if the game ends
    // abruptly.
    engine::settings::flush();
}
