/*
 * Owns the stages and drives the game from one update per frame. start creates the root scene, the
 * stages and the layers over them, and hooks update to the scheduler; startStage ends one stage
 * and begins the next. end undoes start, and purgeInstance goes further and also deletes the
 * player's data and the managers that update fed. Packages, scripts and tables are read once by
 * loadConfigs and again by reloadConfigs when the files have changed.
 */
#include "Game/Framework/GameManager.h"

#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Assistance/LuaScriptEngine.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/SmartHandManager.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Data/AdaptOptions.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/BattleStage.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Framework/ForgetPlayer.h"
#include "Game/Framework/ManorStage.h"
#include "Game/Framework/Renewal.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Framework/UiManager.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/ApplicationDelegate.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomComp.h"
#include "Game/Ui/Common/Drag/UiDragManager.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardHeroCell.h"
#include "Game/Ui/FollowerPanel/UiFollowerHeroItem.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/UiLoginPanel.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/World/Editors/MapEditor.h"
#include "engine/audio/Audio.h"
#include "engine/device/MessageBox.h"
#include "engine/draw/Program.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "engine/text/Font.h"
#include "engine/text/Label.h"
#include "engine/widget/TextInputs.h"

#include <algorithm>

static constexpr const char* kPatchPackage = "patch.pkg";
// The black layer at 6 lies over the blur at 5.
static constexpr int kBlurZ = 5;
static constexpr int kBlackLayerZ = 6;
static constexpr const char* kOutlineProgram = "qyl_shader_outline";

static constexpr const char* kCommonSheets[] = {
    "ui/circularLoading/circularLoading.plist",
    "ui/common/common.plist",
    "ui/common/common_ext.plist",
    "ui/commomEffect/commomEffect.plist",
    "ui/commomEffect/commomEffect2.plist",
    "ui/common/commonHero.plist",
    "ui/common/commonAward.plist",
    "ui/common/bigEvent.plist",
    "ui/chatRoom/chatRoom.plist",
    "ui/task/taskBox.plist",
    "ui/newGuidePanel/newGuidePanel.plist",
    "ui/heroOperatePanel/heroOperatePanel.plist",
    "ui/countryWar/countryWarMiniMap.plist",
    "ui/countryWar/countryWar.plist",
    "ui/countryWar/countryWarExt.plist",
    "ui/countryWar/countryWarMapDot.plist",
    "ui/countryWar/countryWarEffect.plist",
    "ui/countryWar/countryWarEffectExt.plist",
    "ui/countryWar/countryWarEffectExt_2.plist",
};

static GameManager* instance = nullptr;

/// Stages that the battle and its results lead back to.
static bool isPlace(int stage)
{
    // Other stages, such as loading and battle, are passed through and are not remembered as a way
    // back.
    return stage == kManorStage || stage == kHegemonyStage || stage == kCountryWarStage || stage == kVersusStage;
}

GameManager::GameManager() = default;
GameManager::~GameManager() = default;

GameManager* GameManager::getInstance()
{
    if (!instance)
        instance = new GameManager;
    return instance;
}

void GameManager::purgeInstance()
{
    if (!instance)
        return;
    // The screens go before the data they show, and both while the instance is still there for
    // whatever asks for it on the way.
    instance->end();
    forgetPlayer();
    MapEditor::purgeAll();
    std::exchange(instance, nullptr)->release();
    // What its update drove ends with it.
    SmartHandManager::purgeInstance();
    LuaScriptEngine::purgeInstance();
    AnimationManager::purgeInstance();
    AiAssistantManager::purgeInstance();
    SoundManager::purgeInstance();
    ResourceManager::purgeInstance();
}

void GameManager::start()
{
    netLost = false;
    rootScene = engine::Scene::create();
    VoiceChat::getInstance();
    UiManager::getInstance();
    SoundManager::getInstance()->init();
    for (int id = 0; id < kStageCount; ++id) {
        // An id for which no stage is created keeps an empty slot, and getStage returns null for
        // it.
        if (GameStage* stage = createStage(static_cast<GameStageId>(id))) {
            addStage(id, stage);
            stage->release(); // the list keeps it
        }
    }
    if (!blurNode) {
        const GameOptions* options = GameOptions::GetInst();
        if (BlurNode* blur = BlurNode::create()) {
            blurNode = blur;
            rootScene->addChild(blur, kBlurZ);
            blur->setBlurPramas(options->blurRadius, options->blurPass);
        }
        blackLayer = engine::ColorLayer::create({ 0, 0, 0, 255 });
        // Fully transparent at first, so the layer is in place without hiding anything.
        blackLayer->setOpacity(0);
        rootScene->addChild(blackLayer, kBlackLayerZ);
    }
    // The callback holds a plain pointer to this object, so end has to unschedule it before the
    // object is released.
    engine::Director::getInstance()->getScheduler()->scheduleUpdate(this, [this](float dt) { update(dt); });
    untilTick = 1;
}

static void purgeRowPools()
{
    purgeChatRows();
    FollowerHeroItemCache::purgeInstance();
    DrawCardCache::purgeInstance();
}

void GameManager::end()
{
    // The root scene marks a started game; without it there is nothing to take down, and a second
    // call returns here.
    if (!rootScene)
        return;
    engine::Director::getInstance()->getScheduler()->unscheduleUpdate(this);
    // The stage ends first because its onEnd may still use the managers purged below; an editor
    // stage, for one, clears the stack of UiManager.
    if (currentStage)
        currentStage->onEnd(); // unloads its scene
    currentStage = nullptr;
    AnimationManager::getInstance()->destroy();
    UiDragManager::purgeInstance();
    UiManager::purgeInstance();
    purgeRowPools();
    for (auto& stage : stages) {
        if (stage)
            stage->removeFromParent();
        stage = nullptr;
    }
    blurNode = nullptr;
    blackLayer = nullptr;
    rootScene->removeAllChildren();
    rootScene = nullptr;
    ConfigManager::purgeConfigManager();
    // Lets loadConfigs read everything again after the next start.
    configsLoaded = false;
    GameOptions::GetInst()->Destroy();
}

void GameManager::update(float dt)
{
    // Answers from the server are handled first, so the stage already works with them in the same
    // frame.
    Net::sharedNet()->messageLoop();
    ResourceManager::getInstance()->update(dt);
    SoundManager::getInstance()->breathe(dt);
    ChatManager::getInstance()->breathe(dt);
    if (!isInStage(kLoginStage))
        NewGuideManager::sharedNewGuideManager()->breathe(dt);
    // The calls above take no notice of the pause. Voice chat, the stage, the animations and the
    // tick stand still.
    if (paused)
        return;
    VoiceChat::getInstance()->breate(dt);
    // The extra reference keeps the stage alive through its own breathe, even if that switches to
    // another stage.
    if (const engine::RefPtr<GameStage> stage = currentStage; stage && stage->isVisible())
        stage->breathe(dt);
    AnimationManager::getInstance()->updateAllUsed(dt);
    untilTick -= dt;
    if (untilTick < 0) {
        // With 0.2 left, a frame of 2.5 seconds gives -2.3: one tick now, and -1.3 remains. The
        // next two short frames tick as well, which makes three ticks for the three seconds that
        // came due.
        untilTick += 1; // what a long frame owes comes in the next frames
        tick();
    }
}

// Runs once for each second of unpaused game time.
void GameManager::tick()
{
    arena().updatePerSec();
    renewWithTheTimes();
    TimeUtils::refreshBySecond();
    LuaScriptEngine::getInstance()->callLuaFunc(kAssistantScript, "dispatchHostEvent");
}

void GameManager::addStage(int id, GameStage* stage)
{
    // An id outside the list throws here, whereas getStage answers it with null.
    stages.at(static_cast<size_t>(id)) = stage;
    if (!rootScene || !stage)
        return;
    rootScene->addChild(stage);
    stage->onInit();
    // Hidden until startStage shows it; update passes over a stage that is not visible.
    stage->setVisible(false);
}

GameStage* GameManager::getStage(int id) const { return id >= 0 && id < kStageCount ? stages[id].get() : nullptr; }

GameStage* GameManager::startStage(int id, const void* data, int a, int b)
{
    post(kStageSwitchBegins);
    GameStage* next = getStage(id);
    // Without a stage for this id the current one simply goes on.
    if (!next)
        return nullptr;
    if (currentStage) {
        // The old stage lets go of the shared managers before the new one takes them up in
        // onStart.
        currentStage->onEnd();
        currentStage->setVisible(false);
        // From the home city through loading into a battle, this still names the home city, so the
        // battle knows where to return.
        if (isPlace(currentStageId))
            previousStageId = currentStageId;
    }
    if (id != kLoginStage)
        loadCommonResource();
    // Set before onStart, so that isInStage and getStage already answer for the new stage while it
    // starts.
    currentStage = next;
    currentStageId = id;
    next->setVisible(true);
    next->onStart(data, a, b);
    // A connection lost during loading is told here, once a stage that can show the panel has
    // begun.
    if (netLost && (isPlace(id) || id == kBattleStage))
        UiManager::getInstance()->openUi(kUiLoseConnectPanel);
    return next;
}

void GameManager::setPause(bool value)
{
    if (paused == value)
        return;
    paused = value;
    // A time scale of 0 stops everything that hangs on the scheduler, not just this class.
    engine::Director::getInstance()->getScheduler()->setTimeScale(paused ? 0 : 1);
}

void GameManager::NetLoseConnected()
{
    if (isInStage(kLoginStage)) {
        // The login panel deals with the loss itself, and netLost stays as it was.
        if (auto* login = UiManager::getInstance()->getUi<UiLoginPanel>(kUiLoginPanel))
            login->onGameConnectionLost();
        return;
    }
    netLost = true;
    // While loading, the flag alone is set; startStage opens the panel afterwards.
    if (!isInStage(kLoadStage))
        UiManager::getInstance()->openUi(kUiLoseConnectPanel);
}

// The cast holds because start puts nothing but a BlurNode there. Before start and after end the
// result is null.
BlurNode* GameManager::getBlurNode() const { return static_cast<BlurNode*>(blurNode.get()); }

/// The resource packages that the options list, oldest first.
static std::vector<std::string> listedPackages()
{
    const GameOptions* options = GameOptions::GetInst();
    std::vector<std::string> packages;
    const int count = options->GetInteger("DBFile", "DBFileNum", 0);
    // The keys count from 1: with DBFileNum 2 they are DBFilePath1 and DBFilePath2. An empty path
    // is skipped.
    for (int i = 1; i <= count; ++i) {
        if (std::string path = options->GetString("DBFile", "DBFilePath" + std::to_string(i), ""); !path.empty())
            packages.push_back(std::move(path));
    }
    return packages;
}

bool GameManager::openPackages()
{
    engine::textures::keepShown(); // while its files can still be read: the GL context may have gone meanwhile
    const std::vector<std::string> packages = listedPackages();
    // All are closed before the first is opened, so that no package of the old set stays open
    // among the new ones.
    for (const std::string& path : packages)
        DBFileSystem::getInstance()->closeDB(path);
    for (const std::string& path : packages) {
        // Without its patch the game still reaches the login, where the player can have it repaired.
        if (ApplicationDelegate::openPackage(path) || path == kPatchPackage)
            continue;
        // The text itself may come from a package that is not open, hence the fixed sentence for
        // an empty one.
        const std::string text = gameText(kPackageErrorText);
        engine::showNativeBox(text.empty() ? "A resource package cannot be opened: " + path : text, "Warn");
        // The first failure ends the loop: the packages after it stay closed, and both callers
        // give up.
        return false;
    }
    return true;
}

static void loadScripts()
{
    LuaScriptEngine* scripts = LuaScriptEngine::getInstance();
    // The patch comes second, after the files it may replace, and the scripts are loaded when both
    // are unpacked.
    scripts->unpackLuaFilesToWritablePath("data1.pkg");
    scripts->unpackLuaFilesToWritablePath(kPatchPackage);
    scripts->reloadAll();
}

void GameManager::loadConfigs()
{
    if (configsLoaded)
        return;
    post(kConfigLoadingBegins);
    // configsLoaded stays false on failure, so the next call tries again from the beginning.
    if (!openPackages())
        return;
    DBFileSystem::getInstance()->setEnable(true);
    loadScripts();
    // The options have named the packages; now that these are open, they are read again, since a
    // package may bring newer ones.
    GameOptions::GetInst()->Reload();
    // What the logo has read came from the first package alone.
    ResourceManager::getInstance()->reloadImages();
    engine::Font::reload();
    loadCommonResource();
    ConfigManager::sharedConfigManager()->init();
    TextRegexManager::sharedTextRegexManager()->load();
    // The program is kept by its name, so a second load after end does not build it again.
    if (!engine::programs::get(kOutlineProgram))
        engine::programs::add(
            kOutlineProgram, engine::programs::plainVertexText, engine::files::read("shader/outline.fsh"));
    configsLoaded = true;
}

void GameManager::reloadConfigs()
{
    // What the game has read, or made for the last player, is of the old files. First, so that only the login is shown.
    purgeRowPools();
    UiManager::getInstance()->dropKeptLayouts();
    ManorStage::removeOverlays();
    engine::audio::uncacheAll();
    // The common sheets go here and come back in loadCommonResource below, read from the new
    // packages.
    ResourceManager::getInstance()->unloadAllPersistedImage();
    if (!openPackages())
        return;
    loadScripts();
    // What the file layer remembers is of the old packages; it goes before options, pictures and
    // fonts are read.
    engine::files::purgeCache();
    GameOptions::GetInst()->Reload();
    AdaptOptions::GetInst()->Reload();
    ResourceManager::getInstance()->reloadImages();
    engine::Font::reload();
    loadCommonResource();
    // Needs the options reloaded above, as the list of font files is taken from them.
    reloadFntFiles();
    ConfigManager::sharedConfigManager()->reload();
}

void GameManager::loadCommonResource()
{
    // Runs at each switch to a stage other than the login, and whenever the packages have been
    // read.
    for (const char* sheet : kCommonSheets)
        ResourceManager::getInstance()->loadPersistedImage(sheet);
}

void GameManager::unloadCommonResource() { ResourceManager::getInstance()->unloadAllPersistedImage(); }

void GameManager::reloadFntFiles()
{
    for (const std::string& file : GameOptions::GetInst()->FntFiles)
        engine::BitmapLabel::reload(file);
}

template <size_t N> static int pickRandom(const int (&sounds)[N])
{
    // Random includes both ends: for 3 sounds it gives 1 to 3, which become the indexes 0 to 2.
    return sounds[HelperUtils::Random(1, static_cast<int>(N)) - 1];
}

void GameManager::playManorBGM()
{
    static constexpr int kMusic[] = { 1053, 1054, 1055 };
    SoundManager::getInstance()->playBGM(pickRandom(kMusic), true);
}

// In stages that are not places, such as a battle or the login, the music is left as it is.
void GameManager::playPlaceBGM()
{
    if (isInStage(kManorStage))
        playManorBGM();
    else if (isPlace(currentStageId))
        playCountryBGM();
}

void GameManager::playerBattleBGM()
{
    static constexpr int kMusic[] = { 1026, 1050, 1049, 1051 };
    SoundManager::getInstance()->playBGM(pickRandom(kMusic), true);
}

void GameManager::playCountryBGM()
{
    static constexpr int kMusic[] = { 1037, 1039, 1045, 1046, 1052 }; // from the fifth state on
    const int any = pickRandom(kMusic);
    const int state = player().getCountryWarState();
    // The states are tested in order: those before the second battle share 1056, the second and
    // the last battle have a piece each, and the rest take the random one.
    SoundManager::getInstance()->playBGM(state < kWarSecondBattle ? 1056
            : state == kWarSecondBattle                           ? 1057
            : state == kWarLastBattle                             ? 1058
                                                                  : any,
        true);
}

void GameManager::shake()
{
    if (isInStage(kManorStage)) {
        // The home city shakes through Manor and a battle through its battlefield, if it has one
        // yet. Elsewhere nothing happens.
        Manor::getInstance()->shake();
    } else if (auto* stage = dynamic_cast<BattleStage*>(currentStage); stage && stage->getBattlefield()) {
        stage->getBattlefield()->shake();
    }
}

void GameManager::enableTextFieldAutoFit(engine::TextField* field)
{
    if (!field)
        return;
    field->addEventListener([](engine::TextField*, engine::TextField::Event) { });
    field->setCursorEnabled(true);
}
