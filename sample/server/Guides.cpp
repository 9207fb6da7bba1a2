/*
 * Keeps the player's progress through the guide and a chain of main tasks, changes it on request
 * and sends the new state back.
 */
#include "sample/server/Guides.h"

#include "Game/Assistance/GuideKinds.h"
#include "Game/Data/GuideTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "sample/server/Tables.h"

namespace sample {

static constexpr Answer<Guides> kAnswers[] = {
    { 167, &Guides::sendGuide },
    { 168, &Guides::setGuide },
    { 169, &Guides::finishMainTask },
};
static const RegisterFeature<Guides> kRegistration(kAnswers);

Guides::Guides(Player& owner)
    : Feature(owner)
{
    if (!player.isVeteran)
        return;
    // A veteran starts with the guide behind him: the one-off flags are set, and the finished
    // group becomes that of the last table row below the one-off groups.
    std::ranges::fill(guide.dynamicGuides, 1);
    for (const GuideConfig& row : readTable<GuideConfig>())
        if (row.groupID < kFirstOneOffGroup)
            guide.finishedGroup = row.groupID;
    player.attributes.counters[kCounterGuide] = kGuideComplete;
}

void Guides::setGuide(const Request& request)
{
    // Groups from kFirstOneOffGroup on are flags by index, lower ones a running progress. A group
    // past the flags changes nothing, yet the guide is sent.
    const int group = request.word(1), index = group - kFirstOneOffGroup;
    if (index >= 0 && index < static_cast<int>(std::size(guide.dynamicGuides))) {
        guide.dynamicGuides[index] = 1;
    } else if (index < 0) {
        guide.finishedGroup = group;
        player.setCounter(kCounterGuide, request.word(2));
    }
    player.send(guide);
}

void Guides::finishMainTask(const Request& request)
{
    // Computed before the task moves on: task 3 pays 3000.
    const AwardTriple award { 1, 2, 1000 * mainTask.taskId };
    const bool isDone = request.word(1) == mainTask.taskId && mainTask.state == 1;
    player.send(S2CMainTaskAward { .taskId = request.word(1), .result = isDone ? 0 : 1, .award = award });
    if (!isDone)
        return;
    player.give(award);
    mainTask = { .taskId = mainTask.taskId + 1 };
    player.send(mainTask);
}

} // namespace sample
