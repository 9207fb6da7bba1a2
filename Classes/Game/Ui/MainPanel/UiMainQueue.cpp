/*
 * Shows the city's four works in a list, a row for each, and turns taps on their buttons into
 * actions. A refresh reads the state anew from the city, the college and the player, so the rows
 * keep only widgets and the second tick is enough to keep their times right. The rows must be
 * bound before the first refresh, because the show methods use them unchecked. A tap is known only
 * by its row and button number, so names, works and guides all follow the order of the rows.
 */
#include "Game/Ui/MainPanel/UiMainQueue.h"

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "Game/Ui/Screen.h"

static constexpr int kIdleText = 1001;
static constexpr int kNoWoundedText = 1003;
// The row is added to this: the healing row is 2, so its go button triggers guide 24.
static constexpr int kFirstGuide = 22; // one a row

// Training in any state but these two is shown as idle.
static constexpr int kRuns = 1;
static constexpr int kFinished = 2;

static std::string nameWithLevel(const std::string& name, int level) { return name + " Lv" + std::to_string(level); }

// The limit itself is not free: with 300 free seconds, 299 left can be ended at once and 300
// cannot.
static bool isWorkFree(int secondsLeft) { return secondsLeft < player().attributes.freeSpeedUpSeconds; }

// --- A row

void UiMainQueueRow::onInit()
{
    bind(txtType, "txt_type");
    bind(txtTime, "txt_time");
    bind(txtCount, "txt_count");
    bind(imgTime, "img_time");
    bind(imgCount, "img_count");
    bind(buttons[kGoButton], "btn_go");
    bind(buttons[kSpeedupButton], "btn_speedup");
    bind(buttons[kFreeButton], "btn_free");
}

void UiMainQueueRow::showButton(int button)
{
    for (int i = 0; i < kButtons; ++i)
        buttons[i]->setVisible(i == button);
    // Each look starts without the count, so showCount has to follow showIdle; the other way round
    // the count would vanish.
    imgCount->setVisible(false);
}

void UiMainQueueRow::showRunning(const std::string& what, int secondsLeft, bool isFree)
{
    showButton(isFree ? kFreeButton : kSpeedupButton);
    txtTime->setString(TimeUtils::formatTime(secondsLeft));
    imgTime->setVisible(true);
    if (!what.empty())
        txtType->setString(what);
}

void UiMainQueueRow::showIdle()
{
    showButton(kGoButton);
    txtType->setString(gameText(kIdleText));
    imgTime->setVisible(false);
}

void UiMainQueueRow::showCount(const std::string& count)
{
    imgCount->setVisible(true);
    txtCount->setString(count);
}

// The type text is left alone and still shows what the last showRunning or showIdle wrote.
void UiMainQueueRow::showFinished()
{
    showButton(kFreeButton);
    imgTime->setVisible(false);
}

// --- The list

void UiMainQueue::onInit()
{
    auto* list = getWidget<engine::ListView>("listview_queue");
    list->setScrollBarEnabled(false);
    // In the order of the Row enum, since the index is also the row number that a tap reports.
    static constexpr const char* kRowNames[] = { "layer_build", "layer_tech", "layer_heal", "layer_sword" };
    for (int row = 0; row < kRows; ++row) {
        bindPart(rows[row], kRowNames[row], "");
        for (int button = 0; button < UiMainQueueRow::kButtons; ++button)
            bindClick(rows[row]->buttons[button], [this, row, button] { onClickedBtn(row, button); });
        rows[row]->showIdle(); // without a hospital the soldiers' rows stay so
    }
    // The touch closes the list and still reaches what lies beneath it.
    bindClick("layout_touch_mainqueue", [this] { hide(); }, kNoSound)->setSwallowTouches(false);
    observe(kSecondTick, &UiMainQueue::onSecond);
    // Fills the rows now instead of leaving them idle until the first tick.
    refreshInfo();
}

void UiMainQueue::refreshInfo()
{
    showUpgrade();
    showResearch();
    const BuildingEntry hospital = homeCity().getBuildingEntryByType(kHospital, 0);
    if (hospital.type == -1)
        return; // soldiers come after it
    showHealing(hospital.workCount);
    showTraining();
}

void UiMainQueue::showUpgrade()
{
    const GuildWorkEntry work = homeCity().getUpgradingEntry();
    if (work.workId == -1)
        return rows[kUpgradeRow]->showIdle();
    // A type missing from the table gives an empty name, which showRunning takes as a sign to keep
    // the old text.
    const auto* building = findConfig<BuildingTypeConfig>(work.buildingType);
    const int left = BuildingUtils::getBuildingUpgradeLeftTime();
    rows[kUpgradeRow]->showRunning(
        building ? nameWithLevel(building->name, work.targetLevel) : std::string(), left, isWorkFree(left));
}

void UiMainQueue::showResearch()
{
    if (!homeCollege().isColleageStudying())
        return rows[kResearchRow]->showIdle();
    const GuildWorkEntry work = homeCollege().getColleageStudyinEntry();
    const auto* subject = findConfig<CollegeTreeConfig>(work.subjectId);
    const int left = homeCollege().getLeftResearchTime();
    rows[kResearchRow]->showRunning(
        subject ? nameWithLevel(subject->name, work.targetLevel) : std::string(), left, isWorkFree(left));
}

void UiMainQueue::showHealing(int soldiers)
{
    UiMainQueueRow* row = rows[kHealingRow];
    // The time left alone tells whether healing runs; at zero the row falls back to idle. Healing
    // is never offered as free, however short the rest.
    if (const int left = BuildingUtils::getHospitalHealLeftTime(); left > 0)
        return row->showRunning(std::to_string(soldiers), left, false);
    const int wounded = player().getInjureSoldierCount();
    row->showIdle();
    // With nobody wounded a text stands in place of a zero.
    row->showCount(wounded < 1 ? gameText(kNoWoundedText) : std::to_string(wounded));
}

void UiMainQueue::showTraining()
{
    UiMainQueueRow* row = rows[kTrainingRow];
    const int state = BuildingUtils::getBarrackTrainInfo().first;
    if (state == kRuns)
        return row->showRunning(
            std::to_string(BuildingUtils::getBarrackTrainCount()), BuildingUtils::getBarrackTrainLeftTime(), false);
    if (state == kFinished)
        return row->showFinished();
    row->showIdle();
    row->showCount(std::to_string(player().getResourceByType(kSoldiers)));
}

void UiMainQueue::onClickedBtn(int row, int button)
{
    // Indexed by row, so it must change together with the Row enum.
    static constexpr buildingSpeedupType kWorks[kRows]
        = { kSpeedupUpgrade, kSpeedupResearch, kSpeedupHealing, kSpeedupTraining };
    if (button == UiMainQueueRow::kGoButton) {
        hide();
        TaskGuideManager::getInstance()->tryTriggerGuide(kFirstGuide + row);
    } else if (button == UiMainQueueRow::kSpeedupButton) {
        openSpeedup(kWorks[row]);
    } else if (row == kUpgradeRow) {
        finishUpgradeFree();
    } else if (row == kResearchRow) {
        finishResearchFree();
    }
}
