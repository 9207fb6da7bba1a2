#include "sample/server/Guides.h"

#include "Game/Data/GuideTables.h"
#include "sample/server/Tables.h"

namespace sample {

static constexpr int kFirstDynamicGuide = 10'000;

static constexpr Answer<Guides> kAnswers[] = {
    { 167, &Guides::sendGuide },
    { 168, &Guides::setGuide },
    { 169, &Guides::finishMainTask },
};
static const RegisterFeature<Guides> kRegistration(kAnswers);

Guides::Guides(Player& owner)
    : Feature(owner)
{
    static constexpr int kWorldMapTour = 10'020;
    static constexpr int kComplete = 100; // as a step of the guide
    static constexpr int kIdsOfGroup = 10'000;
    if (!player.isVeteran)
        return;
    guide.dynamicGuides[kWorldMapTour - kFirstDynamicGuide] = 1;
    for (const GuideConfig& row : readTable<GuideConfig>())
        if (const int group = row.id / kIdsOfGroup; group < kFirstDynamicGuide)
            guide.finishedGroup = group;
    player.attributes.counters[kCounterGuide] = kComplete;
}

void Guides::setGuide(const Request& request)
{
    const int group = request.word(1), index = group - kFirstDynamicGuide;
    if (index >= 0 && index < static_cast<int>(std::size(guide.dynamicGuides)))
        guide.dynamicGuides[index] = 1;
    else if (index < 0)
        guide.finishedGroup = group;
    player.send(guide);
}

void Guides::finishMainTask(const Request& request)
{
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
