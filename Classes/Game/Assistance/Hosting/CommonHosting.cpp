/*
 * Drives the tasks of auto-play and holds the searches, taps and steps that they share. Each frame
 * onHosting adds to the run time, then does one of three things: wait while the screen is busy,
 * count the delay down, or let the derived task take a step. A step reports that it acted by
 * ending in waitFor, goTo, finish or giveUp, which set the delay, the step number and the status
 * that the next frames go by. The static helpers look nodes up afresh on the panels now open,
 * since a panel may have closed between two steps.
 */
#include "Game/Assistance/Hosting/CommonHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattlePanel.h"
#include "Game/Ui/BattlePanel/UiBattleWatchPanel.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/World/CountryWarMap.h"
#include "engine/action/Action.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

/// An answer or a stage is on its way: the screen is not yet what the next step looks for.
static bool isBusy() { return hosting::isInStage(kLoadStage) || isPanelOpen(kUiCircularLoading); }

// The branches exclude each other, so a frame waits, counts down or acts, but does only one of
// these. While the screen is busy stepDelay stands still: a 2 second pause begun just before a
// loading stage still has its 2 seconds to run after it. runTime grows in every branch, so that a
// loading overlay that never closes still ends the task after 300 seconds.
void CommonHosting::onHosting(float dt)
{
    runTime += dt;
    if (runTime > kLongestWaitSeconds && !hosting::isInStage(kBattleStage)) // a battle ends by itself
        giveUp(kStepSeconds);
    else if (isBusy())
        return;
    else if (stepDelay > 0)
        stepDelay -= dt;
    else
        takeStep(dt);
}

bool CommonHosting::beginIf(bool isReady)
{
    // A refused test leaves step and runTime alone. stepDelay and status are not touched in either
    // case, so a caller must not expect them to be reset here.
    if (isReady) {
        step = 0;
        runTime = 0;
    }
    return isReady;
}

bool CommonHosting::enterStage(bool (*jump)(), float seconds)
{
    if (step != 0)
        return false;
    // The step number moves on before the jump is tried, so the jump gets one attempt per run. If
    // it answers false, as when the task is already in the right stage, so does this method, and
    // the caller's row of steps goes on to step 1 in the same frame.
    step = 1;
    return jump() && waitFor(seconds);
}

bool CommonHosting::waitFor(float seconds)
{
    stepDelay = seconds;
    return true;
}

bool CommonHosting::goTo(int nextStep, float seconds)
{
    step = nextStep;
    return waitFor(seconds);
}

bool CommonHosting::finish(float pause)
{
    // The pause goes into the same stepDelay that the steps use, so a waitFor after finish would
    // overwrite it.
    status = kFinished;
    return waitFor(pause);
}

bool CommonHosting::giveUp(float pause)
{
    // The panels are closed first so that the next task does not find those of this one on top.
    hosting::closePanels();
    return finish(pause);
}

// --- Finding and pressing

int CommonHosting::getLastOpenedUi()
{
    const auto& opened = UiManager::getInstance()->getOpenedUis();
    // The search runs from the newest panel to the oldest. A transparent panel is passed over, so
    // a mere overlay does not hide the panel beneath it from the steps; the message box counts
    // whatever its background, because it has to be answered first.
    const auto top = std::find_if(opened.rbegin(), opened.rend(),
        [](const auto& panel) { return panel->getKindID() == kUiMessageBoxPanel || panel->bgType != kBgTransparent; });
    return top == opened.rend() ? -1 : (*top)->getKindID();
}

engine::Node* CommonHosting::findNodeByPath(engine::Node* root, std::string_view path)
{
    std::vector<std::string> names;
    HelperUtils::utils_splitString(std::string(path), ",", names);
    // With no names the root itself must not be returned, or an empty path, such as
    // getSlotButtonPath gives for an unknown city, would lead to a tap on the whole panel.
    engine::Node* node = names.empty() ? nullptr : root;
    // A name that is not found makes node null, and the remaining names leave it so.
    for (const std::string& name : names)
        node = node ? node->findByName(name) : nullptr;
    return node;
}

engine::Node* CommonHosting::findMainUiNode(std::string_view name)
{
    const UiTemplate* screen = nullptr;
    if (hosting::isInStage(kManorStage))
        screen = findOpenPanel<UiTemplate>(kUiMainPanel);
    else if (hosting::isInStage(kCountryWarStage))
        screen = findOpenPanel<UiTemplate>(kUiCountryWarMainPanel);
    // In any other stage screen is still null, and so is the answer.
    return screen && screen->getRootNode() ? screen->getRootNode()->findByName(name) : nullptr;
}

bool CommonHosting::focusUiNode(int kind, std::string_view path, int focusType, bool click)
{
    // A panel that is open but not on top is treated as missing, because a click on it could land
    // on what covers it.
    const UiTemplate* panel = getLastOpenedUi() == kind ? UiManager::getInstance()->getUi(kind) : nullptr;
    engine::Node* node = panel ? findNodeByPath(panel->getRootNode(), path) : nullptr;
    if (!node)
        return false;
    AiAssistantManager::getInstance()->focusUiNode(node, focusType);
    if (click)
        HostingManager::getInstance()->clickLater(node, [node] { hosting::tap(node); }, 0);
    return true;
}

bool CommonHosting::focusMainUiNode(std::string_view name, int focusType, bool click, float)
{
    engine::Node* node = findMainUiNode(name);
    AiAssistantManager::getInstance()->focusUiNode(node, focusType);
    if (click)
        hosting::tap(node);
    return true;
}

bool CommonHosting::checkJumpToManorStage()
{
    // The stage test comes first, as findMainUiNode searches a different screen in each stage. In
    // any third stage nothing is pressed and the answer is false.
    return hosting::isInStage(kCountryWarStage) && hosting::tap(findMainUiNode("btn_home"));
}

bool CommonHosting::checkJumpToCountryWar()
{
    return hosting::isInStage(kManorStage) && hosting::tap(findMainUiNode("btn_countrywar"));
}

bool CommonHosting::fastMoveAndSelectCity(int cityId, bool animate, bool select, float delay)
{
    // The button is looked up when the click is due and not now, because the map moves in between.
    // A city panel that has come to the top by then stops the click. Only the id is captured, so
    // no widget has to outlive the delay.
    const auto open = [cityId] {
        if (engine::Widget* button = CountryWarMap::getInstance()->getCountryWarCityButton(cityId);
            button && !hosting::isLastOpened(kUiCountryWarCityPanel))
            HostingManager::getInstance()->simulateWidgetClickEvent(button);
    };
    CountryWarMap::getInstance()->fastMoveToCity(cityId, animate);
    if (select)
        HostingManager::getInstance()->clickLater(engine::Director::getInstance()->getRunningScene(), open, delay);
    return true;
}

engine::Widget* CommonHosting::findResPointButton(int pointId)
{
    // Two lookups are chained: the point id gives an index into the server's list, and the entry's
    // resourceId gives the object on the map. A miss in either ends in null.
    const ResourcePoint* point
        = countryWar().resourcePoints.getByIndex(countryWar().getResourcePointIndexByPointId(pointId));
    const auto* shown = point ? CountryWarMap::getInstance()->getCoutnryResPointById(point->resourceId) : nullptr;
    return shown ? shown->getTouchLWidget() : nullptr;
}

int CommonHosting::getCityIdOfCityPanel()
{
    const auto* panel = findOpenPanel<UiCountryWarCityPanel>();
    return panel ? panel->getCityID() : -1;
}

std::string CommonHosting::getSlotButtonPath(int cityId, int slot)
{
    // The index is cityType, and types 0 and 3 share node_small. A type 1 city with slot 3 gives
    // "node_big,hero_slot_3,btn_hero", a path for findNodeByPath. A new city type needs an entry
    // here, or its path stays empty.
    static constexpr const char* kNodeByCityType[] = { "node_small", "node_big", "node_middle", "node_small" };
    const auto* city = findConfig<CityConfig>(cityId);
    if (!city || city->cityType < 0 || city->cityType >= std::ssize(kNodeByCityType))
        return {};
    return formatted("%s,hero_slot_%d,btn_hero", kNodeByCityType[city->cityType], slot);
}

bool CommonHosting::isDeployPanelDeployed()
{
    return isPanelOpen(kUiHeroDeployPanel) && user().getDeployCount() >= kFullTeam;
}

// --- Shared steps

bool CommonHosting::checkCloseAwardAllTipsPanel()
{
    static constexpr engine::Vec2 kBesideTheAwards { 900, 200 };
    if (!isPanelOpen(kUiMessageAwardAllPanel))
        return false;
    // The panel is left by a click at a fixed point of the screen, not by a button, so the point
    // has to stay clear of the awards if their layout changes.
    HostingManager::getInstance()->simulateClickEvent(kBesideTheAwards, HostingManager::kClickSeconds);
    return waitFor();
}

bool CommonHosting::checkOpenDeployPanelFromSlotAllListPanel()
{
    return hosting::isLastOpened(kUiCountryWarCitySlotAllListPanel)
        && hosting::tap(kUiCountryWarCitySlotAllListPanel, "btn_quarter_hornor") && waitFor(1);
}

// Presses quick deploy and then the action button of the open panel, if a full team of heroes is
// ready in all cities together. The presses are queued as an action on the panel's node, while the
// task itself merely waits.
bool CommonHosting::checkDeployHeros()
{
    if (!hosting::isLastOpened(kUiHeroDeployPanel))
        return false;
    const auto isReady = [](const HeroEntry& hero) { return hero.state == kHeroEncamped && hero.actionForce > 0; };
    if (std::ranges::count_if(heroBag().heroList, isReady) < kFullTeam) {
        hosting::closePanels();
        // The answer is false although the panels were closed, so the caller's remaining steps are
        // still tried in this frame. The delay of 1 second holds unless one of them sets another.
        stepDelay = 1;
        return false;
    }
    // The inner lambda copies only the pointer. That is enough for string literals, which exist
    // until the program ends, but a temporary string would be gone when the action runs.
    const auto tap = [](const char* name) { return engine::call([name] { hosting::tap(kUiHeroDeployPanel, name); }); };
    UiManager::getInstance()
        ->getUi(kUiHeroDeployPanel)
        ->runAction(engine::sequence(engine::delay(1), tap("btn_quick_deploy"), engine::delay(1), tap("btn_action"),
            engine::delay(1), engine::call(hosting::closePanels)));
    // The sequence taps after 1 and 2 seconds and closes the panels after 3, so a wait of 4 keeps
    // the next step from acting in the midst of it. Change the two together.
    return waitFor(4);
}

void CommonHosting::visitBuilding(int number, engine::Node* touchArea)
{
    Manor::getInstance()->fastMoveToManorStaticBuilding(number, true);
    HostingManager::getInstance()->clickLater(touchArea, [touchArea] { hosting::tap(touchArea); }, 1);
}

// True means that automatic skills were already on or have just been pressed, so a caller can move
// on in both cases. The status is read first because the button is a switch: a second press would
// turn the skills off again.
bool CommonHosting::switchAutoSkillOn()
{
    const auto* battle = hosting::findBattlePanel<UiBattlePanel>(kUiBattlePanel);
    if (!battle || isPanelOpen(kUiBattleBeforeDeployPanel)) // which covers the switch until it has gone
        return false;
    if (!battle->getAutoSkillStatus())
        hosting::tap(kUiBattlePanel, "switch_auto_skill");
    return true;
}

bool CommonHosting::inspireWatchedBattle()
{
    const auto* watch = hosting::findBattlePanel<UiBattleWatchPanel>(kUiBattleWatchPanel);
    // The tests run from left to right, so the button is pressed only while a watched battle
    // exists and can be inspired.
    return watch && watch->isInspirable() && hosting::tap(kUiBattleWatchPanel, "btn_guwu");
}

HostingNode::~HostingNode()
{
    // Balances the onEnter made in init, since no parent will call onExit for a node outside the
    // scene. The call names Node because overrides in derived classes can no longer be reached
    // from this destructor.
    if (isRunning())
        Node::onExit();
}

bool HostingNode::init()
{
    // Entering by hand marks the node as running, which a parent in the scene would otherwise do.
    // The destructor relies on it.
    onEnter();
    return true;
}
