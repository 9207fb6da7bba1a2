/*
 * Plays the tasks of the world map one small action at a time. A check finds work and as a rule
 * keeps it in target. From then on each turn of takeStep() tries a chain of actions joined by ||,
 * where an action usually tests the step number first and moves it on when it has acted. The first
 * that reports true ends the turn, so the order in a chain matters. When none acts the tasks give
 * up, except the bandit task, which mostly waits. The way from the list of groups to the final
 * button lies in the base class.
 */
#include "Game/Assistance/Hosting/CountryHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotAllListPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarBandit.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosPanel.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/UiCaptureBattleResultPanel.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/World/CountryWarMap.h"

using hosting::press;
using hosting::tap;

static CountryWarMap& map() { return *CountryWarMap::getInstance(); }
static HostingManager& manager() { return *HostingManager::getInstance(); }

// --- The frame

bool CountryHosting::isCheckDue(float dt)
{
    static constexpr float kCheckSeconds = 0.6f;
    // Counts only the dt of the askings themselves. With dt 0.25 the next search comes on the
    // third asking: 0.35, 0.1, then below zero. The excess is dropped, and the first asking after
    // forget() is due at once.
    checkTimer -= dt;
    if (checkTimer > 0)
        return false;
    checkTimer = kCheckSeconds;
    return true;
}

bool CountryHosting::beginAt(int found)
{
    target = found;
    return beginIf(found != -1);
}

bool CountryHosting::moveToCity() { return step == 1 && fastMoveAndSelectCity(target, false, true, 0.5f) && goTo(2); }

bool CountryHosting::pressInCity(const char* button)
{
    // The open panel may belong to another city, and the button would then act on that one.
    if (step != 2 || getCityIdOfCityPanel() != target)
        return false;
    // The step moves on whether or not the press hit. In the tasks of works and damage neither
    // moveToCity() nor the panel checks act at step 3, which leads the chain to giveUp().
    press(kUiCountryWarCityPanel, button);
    return goTo(3);
}

bool CountryHosting::openDeployPanel()
{
    auto* groups = step == 4 ? findOpenPanel<UiCountryWarSelectCityHerosPanel>() : nullptr;
    const int row = groups ? groups->getRowIndexOfCity(getGatherSetOffCityId()) : -1;
    if (row < 0)
        return false;
    // Read and cleared in one go, so that the flag does not outlive this try. A row out of view
    // costs two turns: the first press fails, the list scrolls and step 4 is kept; if the second
    // press fails too, false ends it instead of more scrolling.
    const bool isSecondTry = std::exchange(hasScrolled, false);
    if (press(kUiCountryWarSelectCityHerosPanel, formatted("list_item_%d,btn_deploy", row)))
        return goTo(5);
    if (isSecondTry)
        return false;
    groups->scrollToRow(row); // only the rows in view exist
    hasScrolled = true;
    return waitFor(1);
}

bool CountryHosting::quickDeploy()
{
    // After this jump the return below is false, so the caller's chain goes on to pressAction() in
    // the same turn. quickDeploy() must therefore stand before it.
    if (step == 5 && isDeployPanelDeployed())
        step = 6;
    return step == 5 && press(kUiHeroDeployPanel, "btn_quick_deploy") && goTo(6);
}

// Leaves the step as it is: the caller has to move on or finish, or the next turn would press
// again.
bool CountryHosting::pressAction() const { return step == 6 && press(kUiHeroDeployPanel, "layout_bottom,btn_action"); }

// --- Works and damage

void CountryDevelopAwardHosting::takeStep(float)
{
    if (!enterCountryStage() && !moveToCity() && !checkOpenAwardPanel())
        giveUp();
}

bool CountryDevelopAwardHosting::checkOpenAwardPanel()
{
    if (pressInCity(isCitySelfCamp(target) ? "btn_build" : "btn_demage"))
        return true;
    // Goes on only at step 2, when the city panel does not show the target but the preview panel
    // is open.
    if (step != 2 || !isPanelOpen(kUiCountryWarCityPrivatePreviewPanel))
        return false;
    press(kUiCountryWarCityPrivatePreviewPanel, "btn_demage");
    return goTo(3);
}

void CountryDevelopHosting::takeStep(float)
{
    if (!enterCountryStage() && !moveToDevelopAwardCity() && !checkOpenDevelopPanel())
        giveUp();
}

void CountryDestroyHosting::takeStep(float)
{
    if (!enterCountryStage() && !moveToDestroyAwardCity() && !checkOpenDestroyPanel())
        giveUp();
}

// --- Gathering

bool CountryCollectHosting::checkCanCountryCollect(float dt)
{
    // isCheckDue() stands first, so that the searches behind it run only when one is due. The
    // point found here is not kept.
    return beginIf(isCheckDue(dt) && isPlayerCityHerosEncamp() && getGatherCitySetOffItemIndex() >= 0
        && getGatherablePointId() != -1);
}

void CountryCollectHosting::takeStep(float)
{
    if (!(enterCountryStage(3) || moveResourcePoint() || openResourcePanel() || openTroopsPanel() || openDeployPanel()
            || quickDeploy() || startCollect()))
        giveUp();
}

bool CountryCollectHosting::moveResourcePoint()
{
    if (step != 1)
        return false;
    // Asked afresh, since the point may have gone while the stage was entered; -1 ends in
    // giveUp().
    target = getGatherablePointId();
    if (target == -1)
        return false;
    map().fastMoveToResPoint(target, false);
    return goTo(2);
}

bool CountryCollectHosting::openResourcePanel()
{
    engine::Widget* button = step == 2 ? findResPointButton(target) : nullptr;
    if (!button)
        return false;
    manager().simulateWidgetClickEvent(button);
    return goTo(3);
}

bool CountryCollectHosting::openTroopsPanel()
{
    return step == 3 && press(kUiCountryWarResourceCollectionPanel, "btn_collection") && goTo(4);
}

// --- Bandits

bool CountryBanditHosting::checkCanCountryBandit(float dt)
{
    return isCheckDue(dt) && isPlayerCityHerosEncamp() && beginAt(countryWar().getAttackableBanditPointIdNearCapital());
}

void CountryBanditHosting::takeStep(float)
{
    if (enterCountryStage())
        return;
    // Until the attack is pressed at step 3, the bandits must still be the ones found. With target
    // 12, an answer of 15 or -1 finishes the task, and a later check can begin at 15.
    if (step <= 3 && countryWar().getAttackableBanditPointIdNearCapital() != target) {
        finish(0);
        return;
    }
    // At the other steps no action is no failure: the screen or the battle's end is still to come,
    // and the next turn tries again.
    const bool hasActed = checkMoveToBandit() || checkOpenBanditPanel() || openTroopsPanel() || openDeployPanel()
        || quickDeploy() || startBattle() || checkAutoSkill() || checkBattleFinish();
    if (!hasActed && (step == 4 || step == 5)) { // the attack or the group was refused, and would be again
        manager().closeHosting(kHostingBandit);
        giveUp(kStepSeconds);
    }
}

bool CountryBanditHosting::checkMoveToBandit()
{
    if (step != 1)
        return false;
    map().fastMoveToBandit(target);
    return goTo(2);
}

bool CountryBanditHosting::checkOpenBanditPanel()
{
    const UiCountryWarBandit* bandits = step == 2 ? map().getCoutnryBanditPointById(target) : nullptr;
    if (!bandits)
        return false;
    manager().simulateWidgetClickEvent(bandits->getRootNode()->find<engine::Widget>("layout_touch"));
    return goTo(3);
}

bool CountryBanditHosting::openTroopsPanel()
{
    // tap() needs the panel open but not on top, unlike press().
    return step == 3 && tap(kUiCountryWarCityBanditTroopInfoPanel, "btn_attack") && goTo(4);
}

bool CountryBanditHosting::checkBattleFinish()
{
    if (step != 8 || !hosting::findBattlePanel(kUiCaptureBattleResultPanel))
        return false;
    if (UiCaptureBattleResultPanel::getBattleResult() != 0)
        manager().closeHosting(kHostingBandit);
    tap(kUiCaptureBattleResultPanel, "btn_back");
    return finish();
}

// --- Quarters

/// Presses the close button of whichever is on top.
static bool closeCityPanel()
{
    // One panel a call. With three open, step 7 of the quartering takes three turns; the fourth
    // finds none and reaches giveUp(), the normal end of that task.
    return press(kUiCountryWarCitySlotAllListPanel, "btn_close") || press(kUiCountryWarCitySlotPanel, "btn_close")
        || press(kUiCountryWarCityPanel, "btn_close");
}

void CountryQuarterHosting::takeStep(float)
{
    const bool hasActed = enterCountryStage() || moveToCity()
        || (step == 2 && getCityIdOfCityPanel() == target
            && tap(kUiCountryWarCityPanel, getSlotButtonPath(target, slot)) && goTo(3))
        || (step == 3 && tap(kUiCountryWarCitySlotPanel, "btn_station_self") && goTo(4))
        || (step == 4 && checkOpenDeployPanelFromSlotAllListPanel() && goTo(5)) || quickDeploy()
        || (pressAction() && goTo(7)) || (step == 7 && closeCityPanel() && waitFor());
    if (!hasActed)
        giveUp();
}

void CountryQuarterAwardHosting::takeStep(float)
{
    // May be null, which step 1 tests before use. Closing a panel also sets step 3, so that the
    // actions of steps 1 and 2 no longer match.
    const auto* quarters = findOpenPanel<UiCountryWarCitySlotAllListPanel>();
    const bool hasActed = enterCountryStage()
        || (step == 1 && quarters && tap(quarters->getReceiveQuarterBtn()) && goTo(2))
        || (step == 2 && tap(kUiMessageBoxPanel, "btn_sure") && goTo(3)) || checkCloseAwardAllTipsPanel()
        || (closeCityPanel() && goTo(3));
    if (!hasActed)
        giveUp();
}
