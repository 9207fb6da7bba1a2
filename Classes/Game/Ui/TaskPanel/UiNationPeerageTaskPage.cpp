/*
 * Shows the tasks of the player's current rank, the ladder of ranks, and what the next rise
 * awards. onInit binds the widgets, registers for messages, asks for the task progress and draws
 * at once from what is known. The answer and each later rise run refreshUi, which redraws all
 * parts from the player's rank. The rise button only sends a request; the page follows when
 * kPeerageRaised comes in.
 */
#include "Game/Ui/TaskPanel/UiNationPeerageTaskPage.h"

#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/NationPanel/UiNationPeeragePortraitItem.h"
#include "Game/Ui/NationPanel/UiNationPeerageRankingItem.h"
#include "Game/Ui/NationPanel/UiNationPeerageTaskListItem.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"

static constexpr int kHighestRankFrame = 5;
static constexpr int kTasksInRow = 2;

static int ownRank() { return player().attributes.peerage; }

/// Those that can be finished come first, the finished ones last.
static std::vector<const PeerageTaskConfig*> listTasksInOrder()
{
    std::vector<const PeerageTaskConfig*> tasks = nations().getPeerageTasks(ownRank());
    sortBy(tasks, [](const PeerageTaskConfig* task) {
        const int state = nations().isPeerageTaskFinished(task->id);
        // A met task gives (false, false), an open one (false, true) and a finished one (true,
        // false); within each group the config's ranking decides.
        return std::tuple(state > kPeerageTaskMet, state < kPeerageTaskMet, task->ranking);
    });
    return tasks;
}

static void askToRise()
{
    // Tested before beginWait, so a refusal leaves no wait running.
    if (heroBag().isHeroFull()) // a rank may bring heroes
        return showMessageWarn(kHeroesFullText);
    beginWait();
    nations().requestPeerageLevelUp();
}

void UiNationPeerageTaskPage::onInit()
{
    bindClick(btnRise, "btn_reveive_all_task_award", askToRise);
    bindList(ladder, "listItems", [](UiNationPeerageAdvanceRankingItem* row, int) { row->refresh(); });
    bind(listTasks, "list_tasks");
    ladder->getListView()->setScrollBarEnabled(false);
    listTasks->setScrollBarEnabled(false);
    bind(imgTaskInfo, "img_bg_task_info");
    bind(nodeMaxLevel, "node_max_level");
    bindParts(upAwards, "up_award_%d");
    bindPart(currentBadge, "current_peerage_portrait");
    bindPart(nextBadge, "next_peerage_portrait");

    // Both handlers are registered before the request goes out, so that its answer is not missed.
    observeAnswer(kPeerageTasksArrived, &UiNationPeerageTaskPage::refreshUi);
    observe(kPeerageRaised, &UiNationPeerageTaskPage::onPeerageRaised);
    nations().requestPeerageCount();
    refreshUi();
    // Must follow refreshUi, which gives the ladder its rows.
    UiNationPeerageRankingItem::jumpToOwnRank(ladder->getListView());
}

void UiNationPeerageTaskPage::onPeerageRaised()
{
    engine::settings::setBool("SCHOOLPANEL_TIPS", true);
    engine::settings::setBool("PEERAGEPORTRAIT_TIPS", true);
    // Written out at once, so the two flags outlast a game that ends soon after.
    engine::settings::flush();
    refreshUi();
}

void UiNationPeerageTaskPage::refreshUi()
{
    const int ranks = allConfigs<PeerageConfig>().size();
    // Ranks count from 0, so the highest is one less than their number: of 20 ranks, rank 19 shows
    // frame 5.
    gotoFrameAndPause(ranks == ownRank() + 1 ? kHighestRankFrame : 0);
    ladder->setCount(ranks);
    currentBadge->loadByPeerageLevel(ownRank());
    nextBadge->loadByPeerageLevel(ownRank() + 1);
    refreshPeerageTasks();
    refreshUpAwards();
}

void UiNationPeerageTaskPage::refreshPeerageTasks()
{
    const std::vector<const PeerageTaskConfig*> tasks = listTasksInOrder();
    const int count = static_cast<int>(tasks.size());
    // The number of rows is rounded up: 5 tasks take 3 rows, and the last row hides its second
    // cell.
    fillList<UiNationPeerageTaskListItem>(
        listTasks, (count + kTasksInRow - 1) / kTasksInRow, [&](UiNationPeerageTaskListItem* row, int index) {
            for (int column = 0, place = index * kTasksInRow; column < kTasksInRow; ++column, ++place) {
                UiNationPeerageTaskListSingleItem* cell = row->getSingleItem(column);
                // Set for both cases, since a cell hidden in one fill may be needed in the next.
                cell->setVisible(place < count);
                if (place >= count)
                    continue;
                // The name follows the place in the sorted list and not the task, so number 0 is
                // whichever task currently comes first.
                cell->getBoundNode()->setName(formatted("NationPeerageTaskListSingleItem_%d", place)); // for the guide
                cell->refreshUi(tasks[place]->id);
            }
        });
    btnRise->setEnabled(nations().getPeerageTaskProgress() >= 100);
    // A rank without tasks is taken as the highest one, and the other node replaces the task info.
    imgTaskInfo->setVisible(count > 0);
    nodeMaxLevel->setVisible(count == 0);
}

void UiNationPeerageTaskPage::refreshUpAwards()
{
    // A rank may have no row here; the cells then get an empty list.
    const auto* row = findConfig<PeerageUpAwardConfig>(ownRank());
    showAwards(upAwards, row ? awardsOf(row->awardType, row->awardParam, row->awardCount) : std::vector<AwardTriple>());
}
