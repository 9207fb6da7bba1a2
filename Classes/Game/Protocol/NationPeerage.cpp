/*
 * Handles the peerage side of NationProcessor: it asks for counts, players and tasks, stores the
 * answers and posts a message once a list has been replaced. Whether a task is done is worked out
 * from two sources joined by the task id: the server's entry gives state and progress, the config
 * table gives the type, target and limits. isPeerageTaskFinished() chooses the check by task type,
 * and most checks measure the player's present buildings, heroes, items or standing.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/Post.h"

#include <tuple>

// --- Requests ---

void NationProcessor::requestPeerageCount() { sendWords(309, 0); }

void NationProcessor::requestPeeragePlayer(int peerage) { sendWords(310, peerage); }

void NationProcessor::requestPeerageSalaryReceive() { sendWords(311, 0); }

void NationProcessor::requestPeerageChangePortrait(int portraitId) { sendWords(312, portraitId); }

void NationProcessor::requestPeerageTaskFinish(int taskId) { sendWords(313, taskId); }

void NationProcessor::requestPeerageLevelUp() { sendWords(314, 0); }

// --- Answers ---

void NationProcessor::processNationPeerageCountResponse(unsigned, const void* record, unsigned length)
{
    if (peerageCounts.replace(record, length, kLooseList))
        post(kPeerageCountsArrived);
}

void NationProcessor::processNationPeeragePlayerResponse(unsigned, const void* record, unsigned length)
{
    if (!peeragePlayers.replace(record, length, kLooseList))
        return;
    peeragePlayers.sort([](const PeeragePlayerEntry& a, const PeeragePlayerEntry& b) {
        // Comparing with > puts the strongest first, and vipLevel decides only between equal
        // fighting: 500 with level 2 comes before 500 with level 1, and both before 400 with level
        // 9.
        return std::tie(a.fighting, a.vipLevel) > std::tie(b.fighting, b.vipLevel);
    });
    post(kPeeragePlayersArrived);
}

void NationProcessor::processNationPeeragePortraitChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readHead<S2CPlayerValue>(record, length)) {
        // Stored before the post, so listeners find the new portrait in the role. The message
        // itself carries a null record.
        player().role.portraitId = arrived->value;
        post(kPlayerPortraitChanged, nullptr);
    }
}

void NationProcessor::processNationPeerageTaskList(unsigned, const void* record, unsigned length)
{
    if (peerageTasks.replace(record, length, kLooseList))
        post(kPeerageTasksArrived);
}

// --- Lookups ---

std::vector<const PeerageTaskConfig*> NationProcessor::getPeerageTasks(int peerage) const
{
    std::vector<const PeerageTaskConfig*> found;
    for (const PeerageTaskConfig* task : allConfigs<PeerageTaskConfig>())
        if (task->peerage == peerage)
            found.push_back(task);
    return found;
}

std::vector<const PeeragePortraitConfig*> NationProcessor::getPeeragePortraits() const
{
    static constexpr int kHidden = 100;
    std::vector<const PeeragePortraitConfig*> found;
    for (const PeeragePortraitConfig* portrait : allConfigs<PeeragePortraitConfig>())
        if (portrait->id != kHidden)
            found.push_back(portrait);
    return found;
}

int NationProcessor::getPeerageTaskProgress() const
{
    // An empty list must not reach the division below, so it counts as 0 percent.
    const int count = peerageTasks.getCount();
    const auto completed = std::count_if(
        peerageTasks.begin(), peerageTasks.end(), [](const PeerageTaskEntry& task) { return task.state == 1; });
    // Adding count - 1 rounds the percentage up: 1 of 3 tasks gives (100 + 2) / 3 = 34, and none
    // gives (0 + 2) / 3 = 0.
    return count == 0 ? 0 : (100 * static_cast<int>(completed) + count - 1) / count;
}

// --- Conditions of tasks ---

template <class Test> static int checkTask(int taskId, Test isMet)
{
    // A task id that the table does not know counts as open, and isMet is then not called, so the
    // tests may use the config without a check.
    const auto* task = findConfig<PeerageTaskConfig>(taskId);
    return task && isMet(*task) ? kPeerageTaskMet : kPeerageTaskOpen;
}

int NationProcessor::checkTaskFinishBuildingUp(int taskId) const
{
    return checkTask(taskId, [](const PeerageTaskConfig& task) {
        const int level = homeCity().getMaxLevelBuildingEntry(task.target).level;
        // A negative level counts as 0, so a task that asks for level 0 is met even then.
        return std::max(level, 0) >= task.param1;
    });
}

int NationProcessor::checkTaskFinishHeroGrade(int taskId) const
{
    return checkTask(taskId,
        [](const PeerageTaskConfig& task) { return heroBag().getHeroCountByGrade(task.param1, true) >= task.param2; });
}

int NationProcessor::checkTaskFinishHeroCount(int taskId) const
{
    return checkTask(taskId, [](const PeerageTaskConfig& task) {
        // The star is passed one lower than the table has it: a param1 of 5 asks for the count at
        // 4. param2 is the number of heroes needed.
        return heroBag().getHeroCountByStar(task.param1 - 1, true) >= task.param2;
    });
}

int NationProcessor::checkTaskFinishItemGrade(int taskId) const
{
    return checkTask(taskId,
        [](const PeerageTaskConfig& task) { return itemBag().getItemCountByGrade(task.param1, true) >= task.param2; });
}

int NationProcessor::checkTaskFinishDuplicatePass(int taskId) const
{
    return checkTask(
        taskId, [](const PeerageTaskConfig& task) { return campaign().isDuplicatePassed(task.param1, task.param2); });
}

int NationProcessor::checkTaskFinishPrestige(int taskId) const
{
    return checkTask(taskId,
        [](const PeerageTaskConfig& task) { return player().getEconomyByType(kAwardMoney, kPrestige) >= task.param1; });
}

// Gives one of three results: completed when the server has recorded it, met when the goal is
// reached but not yet recorded, and open otherwise, also for a task that is not in the server's
// list.
int NationProcessor::isPeerageTaskFinished(int taskId) const
{
    const PeerageTaskEntry* entry = peerageTasks.getById(taskId);
    const auto* config = findConfig<PeerageTaskConfig>(taskId);
    // A completed entry needs no config, but an unfinished one does. After this check and the
    // next, config cannot be null in the switch.
    if (!entry || (!config && entry->state != 1))
        return kPeerageTaskOpen;
    if (entry->state == 1)
        return kPeerageTaskCompleted;
    // The types listed here are measured afresh on each call, so they can turn to met without a
    // new task list from the server.
    switch (config->taskType) {
    case 0:
        return checkTaskFinishBuildingUp(taskId);
    case 2:
        return checkTaskFinishHeroGrade(taskId);
    case 3:
        return checkTaskFinishItemGrade(taskId);
    case 8:
        return checkTaskFinishDuplicatePass(taskId);
    case 24:
        // Official types are compared by rank number, so a higher post than the target also meets
        // the task.
        return checkTask(
            taskId, [](const PeerageTaskConfig& task) { return player().attributes.officialType >= task.target; });
    case 25:
        return checkTaskFinishPrestige(taskId);
    default:
        // Other types rely on the progress in the server's entry: with a param1 of 5, a progress
        // of 4 leaves the task open.
        return checkTask(taskId, [entry](const PeerageTaskConfig& task) { return entry->progress >= task.param1; });
    }
}
