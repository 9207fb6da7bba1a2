/*
 * Runs the window that speeds up one piece of work: training, upgrade, research, healing, a march
 * or a transfer. setSpeedupTypeWithIndex stores the kind and target, then refreshUi draws what
 * stays for the whole work, such as the props and title, and refreshTimer what changes each
 * second. Answers to speed-up requests renew the prop rows and the timer. When the work is over,
 * refreshTimer closes the window, except for marches and transfers. The finish button takes the
 * free way when the time left allows it, and otherwise asks for gold.
 */
#include "Game/Ui/BuildingPanel/UiBuildingSpeedupPanel.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/SoldierWork.h"
#include "Game/Ui/BuildingPanel/UiBuildingSpeedupListItem.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingSpeedupPanel> kRegistration(kUiBuildingSpeedupPanel);

namespace {

constexpr int kUpgradeFormat = 307;
constexpr int kMarchFormat = 407;
constexpr int kFreeInFormat = 320;
constexpr int kFreeNowText = 834;
constexpr int kSpendGoldText = 131;
constexpr int kSoldiersForGold = 0; // their requests know no free finish

constexpr int kHelpedFrame = 0, kSoldiersFrame = 5, kMarchFrame = 10;
constexpr int kAnyWorkStyle = 0, kMarchStyle = 5; // of props

/// By buildingSpeedupType.
constexpr struct {
    // Compared with the style of the props in propsOfStyle, to choose which ones are listed.
    int propStyle;
    int titleText;
    // The layout's frame for this kind; kMarchFrame also makes refreshUi widen the bar.
    int frame;
} kKinds[] = { { 3, 816, kSoldiersFrame }, { 1, 815, kHelpedFrame }, { 2, 817, kHelpedFrame },
    { 4, 818, kSoldiersFrame }, { kMarchStyle, 1007, kMarchFrame }, { kMarchStyle, 1007, kMarchFrame } };

MovementGroup* findMarch(int id) { return countryWar().getMovementGroupById(id); }

/// Those that the player has come first, and the ones made for this work before those for any.
std::vector<const PropAccelConfig*> propsOfStyle(int style)
{
    std::vector<const PropAccelConfig*> props;
    // Props for any work are listed with every style but the march's: style 3 takes those of
    // styles 3 and 0, while kMarchStyle takes only its own.
    for (const PropAccelConfig* prop : allConfigs<PropAccelConfig>())
        if (prop->style == style || (prop->style == kAnyWorkStyle && style != kMarchStyle))
            props.push_back(prop);
    // The tuple compares possession first and style second. For style 3 the order is: held of
    // style 3, held of style 0, lacking of style 3, lacking of style 0.
    sortBy(props, [](const PropAccelConfig* prop) {
        return std::tuple(descending(heldProps(prop->id) > 0), descending(prop->style));
    });
    return props;
}

/// Empty when a record lacks.
std::string describeWork(int kind, int target)
{
    if (kind == kSpeedupTraining || kind == kSpeedupHealing)
        return soldierWorkOf(kind == kSpeedupHealing ? kHospitalMode : kBarracksMode).describe();
    if (kind == kSpeedupUpgrade) {
        const BuildingEntry building = homeCity().getBuildingEntryByIdx(target);
        const auto* type = findConfig<BuildingTypeConfig>(building.type);
        return type ? formatText(kUpgradeFormat, building.level, type->name) : "";
    }
    if (kind == kSpeedupResearch) {
        const CollegeSubject subject = homeCollege().getSubjectById(target);
        const auto* config = findConfig<CollegeTreeConfig>(subject.subjectId);
        // The text names the level being researched, so a subject at level 2 is shown with 3. The
        // upgrade above passes the building's present level instead.
        return config ? formatText(kResearchFormat, subject.level + 1, config->name) : "";
    }
    // A transfer is not looked up, so it ends with an empty description and keeps only the heading
    // from kKinds.
    const MovementGroup* march = kind == kSpeedupMarch ? findMarch(target) : nullptr;
    const auto* from = march ? findConfig<CityConfig>(march->startCity) : nullptr;
    const auto* to = march ? findConfig<CityConfig>(march->targetCity) : nullptr;
    return from && to ? formatText(kMarchFormat, from->name, to->name) : "";
}

} // namespace

void UiBuildingSpeedupPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur }); }

void UiBuildingSpeedupPanel::bindMembers()
{
    bindClose();
    bindClick("btn_finish_work", [this] { onClickFinishWorkButton(); });
    bind(list, "listView");
    list->removeAllItems();
    HelperUtils::enableListViewScrollBar(list);
    bind(bar, "bar_progress");
    bind(txtTime, "txt_speedup_left_time");
    bind(txtPrice, "txt_finish_work_price");
    bind(txtHelp, "txt_speedup_help");
    bindRichText(txtFreeFinish, "txt_free_finish_desc");
    bind(nodeFree, "node_finish_work_free");
    bind(nodeForGold, "node_finish_work_immediate");
    // Whatever an earlier showing left behind is dropped. The work comes back with
    // setSpeedupTypeWithIndex, the price with the next refresh of the finish button.
    work = {};
    price = 0;
}

void UiBuildingSpeedupPanel::onShow()
{
    observe(kSecondTick, &UiBuildingSpeedupPanel::refreshTimer);
    // These answers renew every row. The two below bring the id of the prop, so only the rows of
    // that prop are renewed.
    observe({ kTrainingSpeedUpAnswered, kHealingSpedUp, kMarchSpedUp, kTransferSpedUp },
        &UiBuildingSpeedupPanel::onAccelFinished);
    observe({ kBuildingSpedUp, kResearchSpedUp }, &UiBuildingSpeedupPanel::onAccelUpgraded);
}

void UiBuildingSpeedupPanel::revertRunningData()
{
    // Only the lasting part is drawn again here; the time and the finish button follow with the
    // next kSecondTick.
    work = saved;
    refreshUi();
}

void UiBuildingSpeedupPanel::setSpeedupTypeWithIndex(int target, int kind)
{
    // Both refreshes read the work, so it is set first. refreshTimer comes last because it may
    // close the window at once when no time is left.
    work = { kind, target };
    refreshUi();
    refreshTimer();
}

// --- What stays as long as the work

void UiBuildingSpeedupPanel::refreshUi()
{
    // The widgets exist only with a root node, and a negative kind means that no work has been
    // set.
    if (!getRootNode() || work.kind < 0)
        return;
    list->removeAllItems();
    // Guards each later use of kKinds[work.kind]. As the list is emptied before this check, a kind
    // beyond the table leaves no rows of the former work.
    if (work.kind >= std::ssize(kKinds))
        return;
    if (kKinds[work.kind].frame == kMarchFrame)
        toMoveAccelFrame();
    else
        gotoFrameAndPause(kKinds[work.kind].frame);
    if (work.kind == kSpeedupHealing)
        getWidget("btn_finish_work")->setVisible(true);
    else if (work.kind == kSpeedupUpgrade)
        showHelps(homeCity().getUpgradingEntry(), BuildingUtils::getBuildingUpgradePercent());
    else if (work.kind == kSpeedupResearch && homeCollege().isColleageStudying())
        showHelps(homeCollege().getColleageStudyinEntry(), homeCollege().getLeftReseachPercent());
    listProps();
    showTitle();
}

/// A march cannot be finished at once: its bar takes the room of that button.
void UiBuildingSpeedupPanel::toMoveAccelFrame()
{
    constexpr float kGrooveWidth = 990, kBarWidth = 982;
    engine::Node* groove = getWidget("img_speedup_bar_bg");
    groove->setContentSize({ kGrooveWidth, groove->getContentSize().height });
    bar->setContentSize({ kBarWidth, bar->getContentSize().height });
    // Laid out once, after both widths have changed and before the frame is chosen.
    engine::layOut(getRootNode());
    gotoFrameAndPause(kMarchFrame);
}

void UiBuildingSpeedupPanel::showHelps(const GuildWorkEntry& entry, float percent)
{
    if (!exists(entry))
        return;
    bar->setPercent(percent);
    setText(
        getWidget<engine::Text>("txt_speedup_help_times"), formatted("%d/%d", entry.helpsReceived, entry.helpsAllowed));
}

void UiBuildingSpeedupPanel::listProps()
{
    using Row = UiBuildingSpeedupListItem;
    const std::vector<const PropAccelConfig*> props = propsOfStyle(kKinds[work.kind].propStyle);
    fillList<Row>(list, static_cast<int>(props.size()), [&](Row* row, int index) {
        // Healing goes by no target, but the row refuses a negative one in getWorkId, so 0 is
        // passed to keep its buttons working. The kind is shifted by kFirstPropKind, which getWork
        // takes off again: 6 + 2 is stored as 8 and read back as 2.
        row->setSpeedupType(work.kind == kSpeedupHealing ? 0 : work.target, Row::kFirstPropKind + work.kind);
        row->updatePropInfo(props[index]);
    });
}

void UiBuildingSpeedupPanel::showTitle()
{
    const std::string description = describeWork(work.kind, work.target);
    if (!description.empty())
        setText(getWidget<engine::Text>("txt_speedup_title"), description);
    // A research without its record keeps both titles as they were, while the other kinds still
    // get their heading.
    if (!description.empty() || work.kind != kSpeedupResearch)
        setText(getWidget<engine::BitmapText>("fnt_title"), gameText(kKinds[work.kind].titleText));
}

// --- What goes with the clock

void UiBuildingSpeedupPanel::onAccelFinished()
{
    for (int index = 0; index < list->getItemCount(); ++index)
        rowAt<UiBuildingSpeedupListItem>(list, index)->refreshItem();
    refreshTimer();
}

void UiBuildingSpeedupPanel::onAccelUpgraded(const int& propId)
{
    // The loop does not stop at the first match, so each row with this prop shows the new number.
    for (int index = 0; index < list->getItemCount(); ++index)
        if (auto* row = rowAt<UiBuildingSpeedupListItem>(list, index); row->getPropId() == propId)
            row->refreshItem();
    refreshTimer();
}

/// After a battle its result, the only way home, lies below the building's window.
static void leaveFinishedWork()
{
    if (GameManager::getInstance()->isInStage(kBattleStage))
        popPanel();
    else
        BuildingUtils::clearAllBuildingsUi();
}

void UiBuildingSpeedupPanel::refreshTimer()
{
    if (!getRootNode())
        return;
    // Has to come before the branches below, since they may close the window and the buttons
    // belong to it.
    refreshFinishWorkButtons();
    if (work.kind == kSpeedupTraining || work.kind == kSpeedupMarch || work.kind == kSpeedupTransfer)
        txtHelp->setVisible(false);
    // For healing, training and upgrades a time left of 0 or less counts as the end and leaves the
    // window; otherwise the bar and the time are renewed.
    const auto showOrClose
        = [this](float percent, int left) { left > 0 ? showProgress(percent, left) : leaveFinishedWork(); };
    // Stands before the check of the target, because the hospital's progress is read without one
    // and a negative target is allowed here.
    if (work.kind == kSpeedupHealing) {
        showOrClose(BuildingUtils::getHospitalHealPercent(), BuildingUtils::getHospitalHealLeftTime());
    } else if (work.target < 0) {
        return;
    } else if (work.kind == kSpeedupTraining) {
        showOrClose(BuildingUtils::getBarrackTrainPercent(), BuildingUtils::getBarrackTrainInfo().second);
    } else if (work.kind == kSpeedupUpgrade) {
        // An entry that is no longer upgrading is given 0 seconds, so the window closes whatever
        // the helper for the time left returns.
        const bool isRunning = homeCity().getBuildingEntryByIdx(work.target).isUpgrading == 1;
        showOrClose(
            BuildingUtils::getBuildingUpgradePercent(), isRunning ? BuildingUtils::getBuildingUpgradeLeftTime() : 0);
    } else if (work.kind == kSpeedupResearch && exists(homeCollege().getSubjectById(work.target))) {
        // Research ends by the college's state and not by the seconds: at 0 seconds the window
        // stays until the college reports that nothing is being studied.
        if (homeCollege().isColleageStudying())
            showProgress(homeCollege().getLeftReseachPercent(), homeCollege().getLeftResearchTime());
        else
            popPanel(); // the tree below shows the new level
    } else if (work.kind == kSpeedupMarch) {
        // A march does not close the window from here: at its end the time stays at 0, and once
        // its record is gone the last values remain.
        showMarchProgress();
    }
}

void UiBuildingSpeedupPanel::showProgress(float percent, int secondsLeft)
{
    bar->setPercent(percent);
    setText(txtTime, TimeUtils::formatTime(secondsLeft));
}

void UiBuildingSpeedupPanel::showMarchProgress()
{
    const MovementGroup* march = findMarch(work.target);
    if (!march)
        return;
    const auto elapsed = static_cast<float>(serverNow() - march->startTime);
    // The bar shows the share of time gone: 150 of 600 seconds give 25 percent. A duration of 0
    // gives 0 instead of a division by zero, and a negative time left is shown as 0.
    showProgress(march->duration ? elapsed * 100 / static_cast<float>(march->duration) : 0,
        std::max(0, countryWar().getMoveMentlLeftTime(work.target)));
}

// --- Finishing at once

void UiBuildingSpeedupPanel::refreshFinishWorkButtons()
{
    // Marches and transfers match no branch, as they cannot be finished at once.
    if (work.kind == kSpeedupTraining)
        refreshTrainFinishWorkButton();
    else if (work.kind == kSpeedupUpgrade)
        refreshUpgradeFinishWorkButton();
    else if (work.kind == kSpeedupResearch)
        refreshColleageFinishWorkButton();
    else if (work.kind == kSpeedupHealing)
        refreshHealingFinishWorkButton();
}

void UiBuildingSpeedupPanel::refreshTrainFinishWorkButton()
{
    showPrice(BuildingUtils::calculateTrainQuickGold(BuildingUtils::getBarrackTrainInfo().second));
}

void UiBuildingSpeedupPanel::refreshUpgradeFinishWorkButton()
{
    // Goes by the city's running upgrade and not by work.target, as does the first check in
    // finishUpgradeWork.
    showFinishOf(homeCity().getUpgradingEntry(), BuildingUtils::getBuildingUpgradeLeftTime());
}

void UiBuildingSpeedupPanel::refreshColleageFinishWorkButton()
{
    showFinishOf(homeCollege().getColleageStudyinEntry(), homeCollege().getLeftResearchTime());
}

void UiBuildingSpeedupPanel::refreshHealingFinishWorkButton()
{
    showPrice(BuildingUtils::calculateHealQuickGold(BuildingUtils::getHospitalHealLeftTime()));
}

void UiBuildingSpeedupPanel::showFinishOf(const GuildWorkEntry& entry, int secondsLeft)
{
    // Both offers are hidden first, so neither is left when the work has no entry. Past the check
    // below exactly one of them is shown again.
    setAllVisible({ nodeFree, nodeForGold }, false);
    if (!exists(entry))
        return;
    if (BuildingUtils::isWorkFree(secondsLeft)) {
        nodeFree->setVisible(true);
        txtFreeFinish->setText(gameText(kFreeNowText));
        return;
    }
    const int free = manorwork::freeSeconds();
    showPrice(BuildingUtils::calculateBuildingLeveQuickGold(secondsLeft)); // a running research is priced alike
    // Tells how long it takes until finishing becomes free, and how long the free span is: with
    // 900 seconds left and 300 free, the first time is 600 seconds.
    txtFreeFinish->setText(
        formatText(kFreeInFormat, TimeUtils::formatTime(secondsLeft - free), TimeUtils::formatTime(free)));
}

void UiBuildingSpeedupPanel::showPrice(int gold)
{
    // Kept as well as shown, because payToFinish checks the player's gold against it. The second
    // tick renews it, so the check uses the sum last seen on the button.
    price = gold;
    setText(txtPrice, price);
    nodeForGold->setVisible(true);
    // Matters for training and healing, which call showPrice directly and never show the free
    // offer.
    nodeFree->setVisible(false);
}

void UiBuildingSpeedupPanel::onClickFinishWorkButton()
{
    if (work.kind == kSpeedupTraining)
        finishTrainWork();
    else if (work.kind == kSpeedupUpgrade)
        finishUpgradeWork();
    else if (work.kind == kSpeedupResearch)
        finishColleageWork();
    else if (work.kind == kSpeedupHealing)
        finishHealingWork();
}

void UiBuildingSpeedupPanel::payToFinish(int noGoldText, std::function<void()> request) const
{
    // The question comes up only when the gold suffices, and the request runs only after the
    // player agrees. None of the requests passed in carries the price; here it serves the check
    // alone.
    if (requireGold(price, noGoldText))
        confirmGold(kSpendGoldText, std::move(request));
}

void UiBuildingSpeedupPanel::finishTrainWork()
{
    constexpr int kTooLittleGoldText = 827;
    // Captures nothing, since the request names neither a building nor a sum.
    payToFinish(kTooLittleGoldText, [] {
        beginWait();
        homeCity().requestBarrackAccelerate(kSoldiersForGold, kNoProp, 1);
    });
}

void UiBuildingSpeedupPanel::finishUpgradeWork()
{
    constexpr int kTooLittleGoldText = 808;
    const GuildWorkEntry upgrade = homeCity().getUpgradingEntry();
    if (!exists(upgrade))
        return;
    // The time is read again at the click, because the free span may have begun since the last
    // tick. In that case no gold is asked for.
    if (BuildingUtils::isWorkFree(BuildingUtils::getBuildingUpgradeLeftTime()))
        return manorwork::finishUpgradeForFree(upgrade.buildingId);
    // The entry is copied before the question is put, so the request keeps to this building even
    // if the window turns to other work meanwhile. An entry that does not exist sends nothing and
    // starts no wait.
    payToFinish(kTooLittleGoldText, [building = homeCity().getBuildingEntryByIdx(work.target)] {
        if (!exists(building))
            return;
        beginWait();
        homeCity().requestBuildingUpgradeAccelerate(building.buildingId, kFinishForGold, kNoProp, 1);
    });
}

void UiBuildingSpeedupPanel::finishColleageWork()
{
    constexpr int kTooLittleGoldText = 826;
    if (!exists(homeCollege().getColleageStudyinEntry()))
        return;
    // As with an upgrade, the free way is tried first at the click, and the gold question follows
    // only when it is not open yet.
    if (BuildingUtils::isWorkFree(homeCollege().getLeftResearchTime()))
        return manorwork::finishResearchForFree();
    payToFinish(kTooLittleGoldText, [] {
        if (!exists(homeCollege().getColleageStudyinEntry())) // it has ended under the question
            return;
        beginWait();
        homeCollege().requestResearchSubjectAccel(kFinishForGold, kNoProp, 1);
    });
}

void UiBuildingSpeedupPanel::finishHealingWork()
{
    constexpr int kTooLittleGoldText = 825;
    // Only the answer to whether a target was set is copied, so the callback does not reach back
    // into the window. With a negative target the confirmed question sends no request.
    payToFinish(kTooLittleGoldText, [hasTarget = work.target >= 0] {
        if (!hasTarget)
            return;
        beginWait();
        HospitalProcessor::sharedHospitalProcessor()->requestHealAccel(kSoldiersForGold, kNoProp, 1);
    });
}
