/*
 * Runs the home city from preload to unloading. The preload sets the map number to 0 wherever it
 * is kept, and waits for a new city list only after the versus map. The start loads the city,
 * opens its panels and overlays, lets the guide have its turn and then brings back the panels that
 * were put away, unless the guide or a caller has forbidden it.
 */
#include "Game/Framework/ManorStage.h"

#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/RollMessageNode.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/UiOnHostingPanel.h"
#include "Game/Ui/FollowerPanel/UiFollowerHeroItem.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/World/CountryManager.h"

static constexpr const char* kLayout = "ui/manor/manor.csb";
static constexpr const char* kSheet = "ui/manor/manor.plist";
static constexpr int kPanelsOfTheCity[] = { kUiMainPanel, kUiBigEventPanel, kUiGameTouchEffect, kUiTaskGuidePanel };
static constexpr int kPeerageGuideGroup = 100;
// The tags are how addOverlays sees that an overlay is already there and how removeOverlays finds
// it, so nothing else in the UI layer may use them.
static constexpr int kRollMessageTag = 4096000;
static constexpr int kRollMessageZ = 5;
static constexpr int kHostingTag = 4096001;
static constexpr int kHostingZ = 7;

void ManorStage::startPreload()
{
    Manor::decodeAhead(kSheet);
    user().setStageType(0);
    player().setStageType(0);
    countryWar().setStageType(0);
    CountryManager::getInstance()->setStageType(0);
    // A saved camp is put back once: the exchange leaves 0, which stands for nothing saved, so the
    // next preload does not touch the role's camp.
    if (const int camp = std::exchange(player().savedCamp, 0))
        player().role.camp = camp;
    // The versus map left its own cities in the list and in the graph.
    preloadReady = GameManager::getInstance()->getPrevStage() != kVersusStage;
    if (preloadReady)
        return;
    CountryManager::getInstance()->initialize();
    // Added before the request goes out, so that the answer finds its observer.
    MessageCenter::sharedMessageCenter()->addObserver(this, &ManorStage::onRecieveCityList, kCityListArrived);
    resumePreload();
}

void ManorStage::resumePreload()
{
    // Serves the first request too, as startPreload calls it with the flag still false. Once the
    // list has arrived, a reconnect sends nothing.
    if (!preloadReady)
        countryWar().requestCityList();
}

void ManorStage::onRecieveCityList() { preloadReady = true; }

void ManorStage::onStart(const void*, int, int)
{
    TaskProcessor::sharedTaskProcessor()->setRecommandTaskEnabled(true);
    Manor::getInstance()->load(kLayout, kSheet);
    for (const int kind : kPanelsOfTheCity)
        UiManager::getInstance()->openUi(kind);
    TaskGuideManager::getInstance()->tryContinueStep(0); // what the city has resumed needs the hand's panel
    addOverlays();
    if (player().roleGuide.finishedGroup == kPeerageGuideGroup) {
        if (auto* chapter = UiManager::getInstance()->openUi<UiNationPeerageChapter>(kUiNationPeerageChapter))
            chapter->refreshPanelByPeerage(-1);
    }
    // Has to run before the check of revertStack: a guide that triggers clears the flag, and the
    // old panels then stay away.
    startGuide();
    // startGuide reads this flag, so it is set only afterwards. A start that finds it unset builds
    // the guide; one that finds it set tries the triggers.
    user().setLogonTrigger(true);
    if (revertStack)
        UiManager::getInstance()->revertStack();
    // A ban on the old panels holds for one start; the next one brings them back again.
    revertStack = true;
    Manor::getInstance()->refreshFunctionState();
    FollowerHeroItemCache::getInstance();
}

void ManorStage::addOverlays()
{
    engine::Node* layer = UiManager::getInstance()->getUiLayer();
    // Looks for the tag first, so entering the city again adds no second overlay. If the creation
    // gives null, nothing is added and the next start tries again.
    const auto addOnce = [layer](int tag, int z, const auto& create) {
        if (layer->getChildByTag(tag))
            return;
        if (engine::Node* node = create())
            layer->addChild(node, z, tag);
    };
    addOnce(kRollMessageTag, kRollMessageZ, [] { return RollMessageNode::create(); });
    addOnce(kHostingTag, kHostingZ, [] { return UiOnHostingPanel::create(); });
    AiAssistantManager::getInstance();
}

void ManorStage::removeOverlays()
{
    for (const int tag : { kRollMessageTag, kHostingTag })
        if (engine::Node* overlay = UiManager::getInstance()->getUiLayer()->getChildByTag(tag))
            overlay->removeFromParent();
}

void ManorStage::startGuide()
{
    NewGuideManager* guide = NewGuideManager::sharedNewGuideManager();
    if (!user().getLogonTrigger())
        guide->build();
    else if (guide->triggerNewGuide(kGuideOnLevel, 0) || guide->triggerNewGuide(kGuideOnOpenStage, 0))
        revertStack = false;
}

void ManorStage::breathe(float dt)
{
    Manor::getInstance()->breathe(dt);
    friends().refreshPvpCoolDown();
}

void ManorStage::onEnd()
{
    Manor::getInstance()->unload();
    AnimationManager::getInstance()->destroy();
    UiManager::getInstance()->clearStack(true);
    MessageCenter::sharedMessageCenter()->dumpAllObservers();
    ResourceManager::getInstance()->cleanup();
    TaskProcessor::sharedTaskProcessor()->setRecommandTaskEnabled(false);
}

static const RegisterStage<ManorStage> kRegistration(kManorStage);
