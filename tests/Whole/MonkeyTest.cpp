#include "tests/Whole/Monkey.h"
#include "engine/loop/Director.h"

namespace {

using Fate = sample::DirectServer::Fate;

/// The server is honest, but the line and the phone are not kind.
struct MonkeyTest : testing::WithParamInterface<unsigned>, Monkey {
    static constexpr int kSteps = 500;

    MonkeyTest()
        : Monkey(GetParam(), GetParam() % 8 == 7 ? Account::Newcomer : Account::Player)
    {
        server->onAnswer = [this](std::string& record) { return fateOf(record); };
    }

    Fate fateOf(const std::string& record)
    {
        if (lateFrames > 0) {
            --lateFrames;
            return Fate::IsLate;
        }
        const int luck = roll(400);
        if (luck < 3)
            note((luck == 0          ? "lost: "
                         : luck == 1 ? "twice: "
                                     : "late: ")
                + std::to_string(sample::Request(record).id()));
        lateFrames = luck == 2 ? roll(120) : 0;
        return luck == 0 ? Fate::IsLost : luck == 1 ? Fate::ComesTwice : Fate::Arrives;
    }

    void mishap()
    {
        const int choice = roll(4);
        const int seconds = 1 << roll(17);
        if (choice == 0) {
            note("the connection is cut");
            server->cutAll();
        } else if (choice == 1) {
            note("the clock jumps by " + std::to_string(seconds));
            GameTest::step(seconds);
        } else {
            note("in the background for " + std::to_string(seconds % 600));
            engine::Director::getInstance()->stopAnimation();
            GameTest::step(seconds % 600);
            engine::Director::getInstance()->startAnimation();
        }
    }

    int lateFrames = 0;
};

TEST_P(MonkeyTest, NothingCrashesOrLeaks)
{
    if (GetParam() % 2 == 0) // he would find the map by himself, but late
        goToStage(kCountryWarStage);
    for (int steps = 0; steps < kSteps && !HasFailure(); ++steps) {
        if (roll(100) == 0)
            mishap();
        gesture();
        returnToGame();
        checkLog("a step");
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::ValuesIn(Monkey::seeds(8)), testing::PrintToStringParamName());

} // namespace
