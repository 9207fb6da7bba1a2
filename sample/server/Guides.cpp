#include "sample/server/Player.h"

namespace sample {

/// How far the new-player guide and the main tasks are.
struct Guides : Feature {
    using Feature::Feature;
    void enter() override { player.send(mainTask); }

    void sendGuide(const Request&) { player.send(guide); }
    void setGuide(const Request& request);
    void finishMainTask(const Request& request);

    S2CRoleGuide guide { .finishedGroup = 100 };
    S2CMainTask mainTask { .taskId = 1, .progress = 1, .state = 1 };
};

static constexpr Answer<Guides> kAnswers[] = {
    { 167, &Guides::sendGuide },
    { 168, &Guides::setGuide },
    { 169, &Guides::finishMainTask },
};
static const RegisterFeature<Guides> kRegistration(kAnswers);

void Guides::setGuide(const Request& request)
{
    static constexpr int kFirstDynamicGuide = 10'000;
    const int group = request.word(1), index = group - kFirstDynamicGuide;
    if (index >= 0 && index < static_cast<int>(std::size(guide.dynamicGuides)))
        guide.dynamicGuides[index] = request.word(2);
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
