/*
 * Plays in the player's place: first the way in, then a queue of tasks that lead to a stage and a
 * panel. The constructor fills the queue, and step runs at most one task per call, once the game
 * has been idle for that task's pause. A failure set anywhere, even in the constructor, makes the
 * next step answer false.
 */
#include "host/Errand.h"

#include "Game/Framework/GameManager.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "host/Options.h"

#include <algorithm>

static constexpr float kLongestSeconds = 120; // of the way in, and of all that follows
static constexpr float kNoticeSeconds = 1.5f; // what greets the player has opened by then
static constexpr float kAnswerSeconds = 0.5f;

Errand::Errand(const Options& options)
    : wayIn(!options.openKind && !options.stage)
{
    if (!options.openKind && !options.stage)
        return;
    // A fresh stand-in has forgotten the last guest: he would begin anew, with the guide over the goal.
    wayIn.takesLastAccount = !options.gateway.empty();
    const auto closeWindows = [] { UiManager::getInstance()->closeNormalPanels(); };
    tasks.push_back({ kNoticeSeconds, closeWindows });
    if (!options.openKind) {
        tasks.push_back({ 0, [this, stage = *options.stage] { goTo(stage); } });
        return;
    }
    const std::vector<sample::Opening> openings = sample::openingsOf(*options.openKind);
    // Without a name the first opening is taken. A kind without openings ends at the failure below
    // in either case.
    const auto found = options.openingName.empty()
        ? openings.begin()
        : std::ranges::find(openings, options.openingName, &sample::Opening::name);
    if (found == openings.end()) {
        failure = "panel " + std::to_string(*options.openKind) + " has no opening " + options.openingName;
        return;
    }
    // A stage from the command line goes before the opening's own. kManorStage needs no trip, as
    // goTo would load nothing for it.
    if (const int stage = options.stage.value_or(found->stage); stage != kManorStage) {
        tasks.push_back({ 0, [this, stage] { goTo(stage); } });
        tasks.push_back({ kAnswerSeconds, closeWindows });
    }
    if (found->prepare)
        tasks.push_back({ 0, found->prepare });
    // The opening is copied into the task, since the list dies with the constructor.
    tasks.push_back({ kAnswerSeconds, [this, opening = *found] { open(opening); } });
}

void Errand::goTo(int stage)
{
    GameManager* game = GameManager::getInstance();
    if (!game->getStage(stage) || stage == kLoadStage)
        failure = "there is no stage " + std::to_string(stage) + " to go to";
    else if (stage != kManorStage)
        game->loadStage(stage, kManorStage);
}

void Errand::open(const sample::Opening& opening)
{
    if (opening.open)
        opening.open();
    else if (!openPanel(opening.kind))
        failure = "there is no panel " + std::to_string(opening.kind);
}

bool Errand::step(float seconds)
{
    if (!failure.empty())
        return false;
    spent += seconds;
    if (isOnWayIn) {
        isOnWayIn = wayIn.step(seconds);
        // The answer is still true when the way has failed; the check at the top ends the errand
        // at the next call.
        if (wayIn.hasGivenUp() || spent > kLongestSeconds)
            failure = "the way to the home city ends at: " + wayIn.getScreen();
        return true;
    }
    const bool isBusy = isPanelOpen(kUiCircularLoading) || GameManager::getInstance()->isInStage(kLoadStage);
    // Only unbroken idle time counts. If loading starts 0.3 s into a pause of 0.5 s, the full 0.5
    // s begin again afterwards.
    paused = isBusy ? 0 : paused + seconds;
    if (spent > 2 * kLongestSeconds)
        failure = "the game waits for an answer that does not come";
    // While the game is busy the errand goes on even with an empty queue, so that the last task's
    // loading is finished before the end.
    if (isBusy || tasks.empty() || paused < tasks.front().pause)
        return isBusy || !tasks.empty();
    tasks.front().run();
    tasks.pop_front();
    paused = 0;
    return true;
}
