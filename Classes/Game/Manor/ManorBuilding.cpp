/*
 * Draws the state of buildings that stand once, and turns taps on their buttons into free
 * finishes, requests for help or collected produce. A refresh first hides what may be out of date,
 * then reads the building's entry anew and shows only what is running. The plain building has one
 * countdown, so one work wins; the two-works kind has a countdown for its upgrade and one for the
 * work its subclass describes, but a single pair of buttons for both. Tap handlers read the entry
 * again instead of trusting what was drawn.
 */
#include "Game/Manor/ManorBuilding.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/widget/Controls.h"
#include "engine/widget/Text.h"

#include <map>

void ManorBuilding::onInit()
{
    ManorPlace::onInit();
    bind(txtName, "txt_name");
    bind(txtTime, "txt_time");
    bind(txtLeftFreeTime, "txt_left_free_time");
    bind(barLeftTime, "bar_left_time");
    bind(nodeTask, "node_task");
    bind(nodeFreeTime, "node_freeTime");
    bindOptional(workSigns[0], "img_task_upgrading");
    // A layout may lack these signs, so their pointers can stay null and are tested before use.
    // The other parts are used without a test.
    bindOptional(workSigns[1], "img_task_trainning");
    bindOptional(workSigns[2], "img_task_reseaching");
    btnFree = bindClick("btn_operate_free", [this] { onFree(); });
    btnHelp = bindClick("btn_operate_help", [this] { onHelp(); });
    btnReceive = bindClick("btn_operate_receive", [this] { onReceive(); });
    for (engine::Node* hidden : { nodeTask, nodeFreeTime, btnFree, btnHelp, btnReceive })
        hidden->setVisible(false);
    observe({ kBuildingChanged, kWorkChanged, kTrainingSpedUp, kTrainingFinished }, &ManorBuilding::onRefresh);
}

void ManorBuilding::onShow()
{
    ManorPlace::onShow();
    updateLockStatus();
}

BuildingEntry ManorBuilding::getEntry() const { return homeCity().getBuildingEntryByType(getBuildingType(), 0); }

// Answers from the buttons as last drawn, not from the data, so it is only as fresh as the last
// refresh. The hospital's badge in the city depends on it.
bool ManorBuilding::operatable() const { return btnFree->isVisible() || btnHelp->isVisible(); }

// Gives -1 for a type that is not in the table, such as the main house.
int ManorBuilding::getFeature() const
{
    static const std::map<int, int> kFeatures
        = { { 2, kCollegeFeature }, { 5, kTradeFeature }, { 7, kHospitalFeature }, { 8, kBarracksFeature } };
    const auto found = kFeatures.find(getBuildingType());
    return found == kFeatures.end() ? -1 : found->second;
}

// Both config rows are looked up by the entry's own type and level. When one is missing, the old
// texts stay as they were, and the caller must stop at the null.
const BuildingLevelConfig* ManorBuilding::showNameAndLevel(const BuildingEntry& building)
{
    const auto* type = findConfig<BuildingTypeConfig>(building.type);
    const auto* level = findConfig<BuildingLevelConfig>(building.type, building.level);
    if (building.buildingId == -1 || !type || !level)
        return nullptr;
    txtName->setString(type->name);
    if (txtLevel)
        txtLevel->setString(formatText(kLevelFormat, building.level));
    return level;
}

// Everything optional is hidden first, because the branches below only switch things on. One
// branch runs at most: an upgrade comes before waiting produce, and that before research, as they
// would share the same bar and buttons.
void ManorBuilding::refreshUi()
{
    updateLockStatus();
    for (engine::Node* hidden : { nodeTask, nodeFreeTime, btnFree, btnHelp, btnReceive })
        hidden->setVisible(false);
    for (engine::Node* sign : workSigns)
        if (sign)
            sign->setVisible(false);
    const BuildingEntry building = getEntry();
    if (!showNameAndLevel(building))
        return;
    // The type's row can be used below without a test, since showNameAndLevel gives null when it
    // is missing.
    if (building.isUpgrading == 1)
        showUpgrade();
    else if (findConfig<BuildingTypeConfig>(building.type)->isProducer())
        btnReceive->setVisible(manorwork::hasProduceWaiting(building.workStart));
    else if (building.type == kCollege && homeCollege().isColleageStudying())
        showResearch();
}

void ManorBuilding::showUpgrade()
{
    // A negative time hides the whole task group, although the bar and text are still filled.
    const int left = BuildingUtils::getBuildingUpgradeLeftTime();
    nodeTask->setVisible(left >= 0);
    barLeftTime->setPercent(BuildingUtils::getBuildingUpgradePercent());
    txtTime->setString(TimeUtils::formatTimeWithDay(left));
    if (workSigns[0])
        workSigns[0]->setVisible(true);
    manorwork::showFreeTime(nodeFreeTime, txtLeftFreeTime, left);
    manorwork::showUpgradeButton(btnFree, btnHelp, left);
}

void ManorBuilding::showResearch()
{
    const int left = homeCollege().getLeftResearchTime();
    nodeTask->setVisible(true);
    barLeftTime->setPercent(homeCollege().getLeftReseachPercent());
    txtTime->setString(TimeUtils::formatTime(left));
    if (workSigns[2])
        workSigns[2]->setVisible(true);
    // Only one of the two buttons shows. If freeSeconds() gave 300, 299 seconds left would offer
    // the free finish, while 300 would offer help, provided that it can still be asked for.
    if (left < manorwork::freeSeconds())
        btnFree->setVisible(true);
    else
        btnHelp->setVisible(manorwork::canAskForHelp(homeCollege().getColleageStudyinEntry()));
}

// The same order as in refreshUi: while an upgrade runs, the button belongs to it, even if the
// college also studies.
void ManorBuilding::onFree()
{
    const BuildingEntry building = getEntry();
    if (building.isUpgrading == 1)
        manorwork::finishUpgradeForFree(building.buildingId);
    else if (building.type == kCollege && homeCollege().isColleageStudying())
        manorwork::finishResearchForFree();
}

void ManorBuilding::onHelp()
{
    const BuildingEntry building = getEntry();
    if (building.isUpgrading == 1)
        manorwork::askForHelp(homeCity().getUpgradingEntry());
    else if (building.type == kCollege)
        manorwork::askForHelp(homeCollege().getColleageStudyinEntry());
}

// The entry is read at the tap, so nothing is collected if the building has gone or an upgrade has
// begun since the button was drawn.
void ManorBuilding::onReceive()
{
    const BuildingEntry building = getEntry();
    if (building.buildingId != -1 && building.isUpgrading == 0)
        BuildingUtils::tryCollectBuildingProduce(building.buildingId);
}

// --- Two works at once

void ManorTwoWorksBuilding::bindCountdown(Countdown& countdown, const std::string& ending)
{
    // The ending picks one of two equal sets of parts: "build" binds txt_time_build and
    // bar_left_time_build, "train" binds txt_time_train and bar_left_time_train.
    bind(countdown.time, "txt_time_" + ending);
    bind(countdown.bar, "bar_left_time_" + ending);
    bind(countdown.freeGroup, "node_freeTime_" + ending);
    bind(countdown.freeText, "txt_left_free_time_" + ending);
    countdown.freeGroup->setVisible(false);
}

void ManorTwoWorksBuilding::onInit()
{
    // ManorBuilding::onInit is passed over on purpose, for it binds the single bar and its task
    // group. Those private pointers stay null here, so ManorBuilding::refreshUi must not be called
    // on this kind either.
    ManorPlace::onInit();
    bind(txtName, "txt_name");
    bindCountdown(upgrade, "build");
    bindCountdown(work, getWorkName());
    const std::string ending = getButtonEnding();
    btnFree = bindClick("btn_operate_free" + ending, [this] { onFree(); });
    btnHelp = bindClick("btn_operate_help" + ending, [this] { onHelp(); });
    btnFree->setVisible(false);
    btnHelp->setVisible(false);
    observe(kBuildingChanged, &ManorTwoWorksBuilding::onRefresh);
    observe(kWorkChanged, &ManorTwoWorksBuilding::onRefresh);
}

void ManorTwoWorksBuilding::refreshUi()
{
    // No work at all rests on frame 15, the second work alone on 5, the upgrade alone on 0, and
    // both together on 10.
    static constexpr int kFrames[2][2] = { { 15, 5 }, { 0, 10 } }; // by upgrade and second work
    updateLockStatus();
    btnFree->setVisible(false);
    btnHelp->setVisible(false);
    const BuildingEntry building = getEntry();
    const BuildingLevelConfig* level = showNameAndLevel(building);
    if (!level) {
        gotoFrameAndPause(kFrames[0][0]);
        return;
    }
    if (showsLevelPicture())
        manorwork::showLevelPicture(spBuilding, spBuildingSelect, level->icon);
    // Both calls must run before the frame is chosen, so they may not be joined in one
    // short-circuiting condition. The buttons were hidden above, and each call only adds what its
    // work needs.
    const bool isUpgrading = showUpgrade(building);
    const bool isWorking = showWork(work);
    gotoFrameAndPause(kFrames[isUpgrading][isWorking]);
}

bool ManorTwoWorksBuilding::showUpgrade(const BuildingEntry& building)
{
    if (building.isUpgrading != 1)
        return false;
    const int left = BuildingUtils::getBuildingUpgradeLeftTime();
    upgrade.bar->setPercent(BuildingUtils::getBuildingUpgradePercent());
    upgrade.time->setString(TimeUtils::formatTime(left));
    manorwork::showFreeTime(upgrade.freeGroup, upgrade.freeText, left);
    manorwork::showUpgradeButton(btnFree, btnHelp, left);
    return true;
}

// One button serves both works, so each is tested against its own time. A single tap can finish
// the upgrade and the second work together when both are short enough.
void ManorTwoWorksBuilding::onFree()
{
    const int left = BuildingUtils::getBuildingUpgradeLeftTime();
    const BuildingEntry building = getEntry();
    if (building.isUpgrading == 1 && manorwork::freeSeconds() >= left)
        manorwork::finishUpgradeForFree(building.buildingId);
    finishWorkForFree();
}

// Both works may ask on the same tap; a subclass without help for its work keeps the empty
// default.
void ManorTwoWorksBuilding::onHelp()
{
    if (getEntry().isUpgrading == 1)
        manorwork::askForHelp(homeCity().getUpgradingEntry());
    askForHelpWithWork();
}

// Only fills the countdown and leaves the shared buttons alone, so in the barrack they speak for
// the upgrade only. A negative time counts as not running, which also picks the frame without a
// second bar.
bool ManorBuildingBarrack::showWork(const Countdown& countdown)
{
    const int left = BuildingUtils::getBarrackTrainLeftTime();
    if (BuildingUtils::getBarrackTrainInfo().first != 1 || left < 0)
        return false;
    countdown.bar->setPercent(BuildingUtils::getBarrackTrainPercent());
    countdown.time->setString(TimeUtils::formatTime(left));
    return true;
}

bool ManorBuildingHospital::showWork(const Countdown& countdown)
{
    const int left = BuildingUtils::getHospitalHealLeftTime();
    if (BuildingUtils::getBarrackHealInfo().first != 1 || left < 0)
        return false;
    countdown.bar->setPercent(BuildingUtils::getHospitalHealPercent());
    countdown.time->setString(TimeUtils::formatTime(left));
    return true;
}

// Research can also use the shared buttons. It only ever shows them and never hides one, because
// the upgrade, drawn just before, may have switched it on; free and help can thus be visible at
// once, each for a different work.
bool ManorBuildingTech::showWork(const Countdown& countdown)
{
    if (!homeCollege().isColleageStudying())
        return false;
    const int left = homeCollege().getLeftResearchTime();
    countdown.bar->setPercent(homeCollege().getLeftReseachPercent());
    countdown.time->setString(TimeUtils::formatTimeWithDay(left));
    manorwork::showFreeTime(countdown.freeGroup, countdown.freeText, left);
    if (left < manorwork::freeSeconds())
        btnFree->setVisible(true);
    else if (manorwork::canAskForHelp(homeCollege().getColleageStudyinEntry()))
        btnHelp->setVisible(true);
    return true;
}

// Tested again here because the button may have been shown for the upgrade while the research
// still has long to go.
void ManorBuildingTech::finishWorkForFree()
{
    if (homeCollege().isColleageStudying() && manorwork::freeSeconds() >= homeCollege().getLeftResearchTime())
        manorwork::finishResearchForFree();
}

void ManorBuildingTech::askForHelpWithWork()
{
    if (homeCollege().isColleageStudying())
        manorwork::askForHelp(homeCollege().getColleageStudyinEntry());
}
