/*
 * Turns the server's state numbers into phases and texts, and a score into a place on a ladder.
 */
#include "Game/Ui/VersusPanel/VersusRules.h"

#include "Game/Data/Figure.h"
#include "Game/Runtime/GameText.h"

#include <algorithm>
#include <cmath>

// Indexed by VersusState, so the order must match. Matching and preparing share phase 2, closed
// and resting phase 0.
static constexpr struct {
    int phase;
    int text;
} kStates[] = { { 0, 279 }, { 1, 1578 }, { 2, 1579 }, { 2, 281 }, { 3, 282 }, { 4, 284 }, { 0, 283 } };

static bool isKnown(int state) { return state >= 0 && state < std::ssize(kStates); }

int versusPhaseOf(int state) { return isKnown(state) ? kStates[state].phase : 0; }

std::string versusStateText(int state) { return isKnown(state) ? gameText(kStates[state].text) : ""; }

int versusJoinLimit()
{
    static constexpr int kJoinLimit = 104; // a constant of the game
    return Figure::getInstance()->getInitValue(kJoinLimit);
}

int ladderPercent(std::vector<int> rungs, int score)
{
    std::ranges::sort(rungs);
    if (rungs.size() < 2 || score <= rungs.front())
        return 0;
    if (score >= rungs.back())
        return 100;
    // The returns above leave a score with a rung on each side, so neither iterator leaves the
    // list and the divisor is above 0. Rungs 0, 100, 300 and score 200 give 0.5 between, 1.5
    // climbed, 75 percent.
    const auto above = std::ranges::upper_bound(rungs, score), below = above - 1;
    const double between = (static_cast<double>(score) - *below) / (static_cast<double>(*above) - *below);
    const double climbed = static_cast<double>(below - rungs.begin()) + between;
    return static_cast<int>(std::lround(climbed * 100 / static_cast<double>(rungs.size() - 1)));
}
