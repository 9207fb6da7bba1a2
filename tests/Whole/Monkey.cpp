/*
 * Plays the game with random but repeatable input: a gesture picks a widget, a point, a text or
 * the back key, sends the touches and runs a few frames. One dice, started from the seed, decides
 * it all, so an additional roll anywhere shifts whatever comes after it. Deeds go through note()
 * into lastSteps, which a failed expectation, an abort or a sanitizer's death prints together with
 * the seed. The tap counts that gesture() keeps steer chooseWidget() to what was tapped least, and
 * goHome() bends the same choice towards the ways out.
 */
#include "tests/Whole/Monkey.h"

#include "engine/input/TextInput.h"
#include "engine/loop/Director.h"
#include "host/Screen.h"

#include <csignal>
#include <cstdio>
#include <deque>
#include <numeric>

// Weak, so that a build without a sanitizer links too; the address is then null, which the
// constructor tests before it calls.
extern "C" [[gnu::weak]] void __sanitizer_set_death_callback(void (*)()); // NOLINT(bugprone-reserved-identifier)

using engine::Node;
using engine::Vec2;

static constexpr size_t kStepsKept = 25;

static unsigned runningSeed = 0;
static std::deque<std::string> lastSteps; // empty while no monkey runs

static void printLastSteps()
{
    if (lastSteps.empty())
        return;
    std::fprintf(stderr, "MONKEY=%u,1 repeats this run. Its last steps:\n", runningSeed);
    // The list is emptied before it is printed, so a sanitizer's death callback that is followed
    // by SIGABRT prints the steps just once.
    for (const std::string& step : std::exchange(lastSteps, {}))
        std::fprintf(stderr, "  %s\n", step.c_str());
}

static void reportAndDie(int signal)
{
    printLastSteps();
    // The default comes back first: raised again, the signal then ends the process instead of
    // returning here.
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

Monkey::Monkey(unsigned seed, Account who)
    : WorldMapJourney(who)
    , dice(seed)
{
    player().find<sample::Cities>()->life = sample::Life::Lively;
    runningSeed = seed;
    server->onSilence = nullptr; // he also asks for what makes no sense
    std::signal(SIGABRT, reportAndDie);
    if (__sanitizer_set_death_callback)
        __sanitizer_set_death_callback(printLastSteps);
}

Monkey::~Monkey()
{
    server->onAnswer = nullptr;
    if (HasFailure())
        printLastSteps();
    lastSteps.clear();
    std::signal(SIGABRT, SIG_DFL);
}

std::vector<unsigned> Monkey::seeds(unsigned usualCount)
{
    unsigned first = 0, count = usualCount;
    // What sscanf cannot read keeps its value: MONKEY=40 gives usualCount seeds from 40 on,
    // MONKEY=40,2 gives 40 and 41.
    if (const char* asked = std::getenv("MONKEY"))
        std::sscanf(asked, "%u,%u", &first, &count); // NOLINT(cert-err34-c)
    std::vector<unsigned> all(count);
    std::iota(all.begin(), all.end(), first);
    return all;
}

void Monkey::note(const std::string& deed)
{
    if (lastSteps.size() == kStepsKept)
        lastSteps.pop_front();
    lastSteps.push_back(deed);
}

Vec2 Monkey::anyPoint()
{
    const engine::Size window = screen::windowArea().size;
    return { static_cast<float>(roll(static_cast<int>(window.width))),
        static_cast<float>(roll(static_cast<int>(window.height))) };
}

static std::string kindOf(const Node* widget)
{
    const UiTemplate* panel = screen::panelOf(widget);
    return (panel ? panel->getCSBFile() + ": " : "") + screen::describe(widget);
}

static bool leadsOut(const Node* widget)
{
    static constexpr const char* kWays[]
        = { "close", "back", "cancel", "home", "retreat", "exit", "leave", "sure", "ok" };
    const std::string& name = widget->getName();
    return std::ranges::any_of(kWays, [&name](const char* way) { return name.find(way) != name.npos; });
}

/// Of a few that a finger reaches, the one that he has tapped least: so he gets further than chance would take him.
Node* Monkey::chooseWidget()
{
    static constexpr size_t kMostTries = 60;
    static constexpr int kDetour = 3; // taps on a way out before he tries something else
    const size_t compared = isGoingHome ? kMostTries : 3;
    std::vector<Node*> heard;
    const std::vector<screen::Shown> scene = screen::listShown(engine::Director::getInstance()->getRunningScene());
    for (const screen::Shown& shown : scene)
        if (screen::isHeard(shown.node) && screen::intersect(shown.area, screen::windowArea()).size.width > 0)
            heard.push_back(shown.node);
    std::vector<Node*> reached;
    for (size_t tries = 0; !heard.empty() && tries < kMostTries && reached.size() < compared; ++tries) {
        // What is drawn last lies in front, and is likeliest to be free.
        const int front = std::max(1, static_cast<int>(heard.size()) >> roll(4));
        // With 40 widgets left, front is 40, 20, 10 or 5, and the pick falls among that many at
        // the end of the list.
        const auto place = heard.end() - 1 - roll(front);
        if (screen::reach(*place, scene).obstacle.empty())
            reached.push_back(*place);
        heard.erase(place);
    }
    // On the way home, a way out tapped twice (2) still beats an untapped widget that is none (0 +
    // 3); after four taps it loses. On a tie, the one reached first wins.
    const auto least = std::ranges::min_element(reached, {},
        [this](const Node* one) { return taps[kindOf(one)] + (isGoingHome && !leadsOut(one) ? kDetour : 0); });
    return least == reached.end() ? nullptr : *least;
}

void Monkey::dragAbout(int fingers)
{
    note(fingers == 1 ? "a drag" : "two fingers");
    std::vector<Vec2> points;
    for (int finger = 0; finger < fingers; ++finger)
        touchDown(points.emplace_back(anyPoint()), finger);
    step(roll(3) * 0.15);
    // A fifth of the way to another point, taken at most five times, so the first finger gets just
    // there at the furthest. The second goes the opposite way at half the pace.
    const Vec2 way = (anyPoint() - points[0]) * 0.2f;
    for (int move = roll(6); move > 0; --move, step())
        for (int finger = 0; finger < fingers; ++finger)
            moveTo(points[finger] = points[finger] + way * (finger == 0 ? 1.f : -0.5f), finger);
    for (int finger = 0; finger < fingers; ++finger)
        up(points[finger], finger);
}

void Monkey::typeAnything()
{
    static constexpr const char* kTexts[]
        = { "7", "99999999999", "Larks", "-1", "%s%n%d", "<color=1,2>x</", "天地😀", " \n " };
    const char* typed = kTexts[roll(std::size(kTexts))];
    note(std::string("typing ") + typed);
    engine::getTextInputTarget()->insertText(typed);
    engine::setTextInputTarget(nullptr);
}

void Monkey::gesture()
{
    // A field that waits for text comes before all this. Otherwise 0-2 is the back key, 3-4 two
    // fingers, 5-12 one finger, 13-17 a tap anywhere and 18-99 a widget.
    const int choice = roll(100);
    if (engine::getTextInputTarget()) {
        typeAnything();
    } else if (choice < 3) {
        note("the back key");
        pressBack();
    } else if (choice < 13) {
        dragAbout(choice < 5 ? 2 : 1);
    } else {
        Node* widget = choice < 18 ? nullptr : chooseWidget();
        const Vec2 point = widget ? screen::reach(widget).point : anyPoint();
        note(widget ? kindOf(widget) : "a tap anywhere");
        // note() has just put the deed last, so for a widget this is the same kindOf() text under
        // which chooseWidget() looks up its taps.
        ++taps[lastSteps.back()];
        for (int times = roll(12) == 0 ? 2 : 1; times > 0; --times) { // a double tap, within one frame
            touchDown(point);
            up(point);
        }
    }
    // He is hasty, or waits a moment. Long frames make that cheap.
    for (int frames = roll(4) == 0 ? 1 : 3 + roll(6); frames > 0; --frames)
        runFrame(0.08);
}

void Monkey::returnToGame()
{
    if (!isInStage(kLoginStage))
        return;
    note("the way in");
    // No fates are dealt to the answers of the login, and no dice are rolled for them; the handler
    // is back before the next gesture.
    const auto troubles = std::exchange(server->onAnswer, nullptr);
    walkIn();
    server->onAnswer = troubles;
}

void Monkey::goHome()
{
    static constexpr int kMostGestures = 200; // he needs 5, rarely 20
    const auto isHome = [this] { return isInStage(kManorStage) && canTap("img_icon_portrait"); };
    isGoingHome = true;
    // Counts from the walk before would set the ways out that he used often behind the others.
    taps.clear();
    int gestures = 0;
    for (; gestures < kMostGestures && !isHome(); ++gestures) {
        gesture();
        returnToGame();
    }
    isGoingHome = false;
    EXPECT_LT(gestures, kMostGestures) << "he finds no way home";
}
