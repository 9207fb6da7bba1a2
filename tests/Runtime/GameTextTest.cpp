/*
 * Checks formatted(), which fills printf-like formats with typed values and must cope with formats
 * that do not match them. The fixture counts log lines, so a test can tell a silent success from a
 * result that was merely rescued.
 */
#include "Game/Runtime/GameText.h"

#include "engine/base/Log.h"

#include <gtest/gtest.h>

struct GameTextTest : testing::Test {
    GameTextTest()
    {
        engine::setLogObserver([this](std::string_view) { ++complaints; });
    }
    // The observer holds a pointer to this fixture and must not outlive it.
    ~GameTextTest() override { engine::setLogObserver(nullptr); }
    int complaints = 0;
};

TEST_F(GameTextTest, FillsWhatFitsAsPrintfWould)
{
    // The four letters leave no room for a closing zero, and next follows directly. Reading past
    // the array would give "fullno".
    const struct {
        char name[4];
        char next[4];
    } record { { 'f', 'u', 'l', 'l' }, "no" };
    EXPECT_EQ(formatted("%s, %s and %.2s", std::string("own"), record.name, "cut"), "own, full and cu");
    EXPECT_EQ(formatted("%02d:%+d %lld %u", 7, 3, 5'000'000'000LL, size_t { 2 }), "07:+3 5000000000 2");
    EXPECT_EQ(formatted("%.1f%% of 100%", 12.34f), "12.3% of 100%");
    EXPECT_EQ(formatted("+%d%\u653b\u51fb, %d%", 5, 6), "+5%\u653b\u51fb, 6%") << "no conversion follows the sign";
    EXPECT_EQ(formatted("%d%-%d%. %s", 5, 10, "Now"), "5%-10%. Now") << "nor does one after it";
    EXPECT_EQ(formatted("%s", "%s%n"), "%s%n") << "a value is never a format";
    // One x and 1,021 y fill 1,022 bytes. The three bytes of the last character no longer fit, so
    // it is left out whole.
    EXPECT_EQ(formatted("x%s", std::string(1'021, 'y') + "\u5175").size(), 1'022U) << "cut between characters";
    EXPECT_EQ(complaints, 0);
}

TEST_F(GameTextTest, LogsWhatDoesNotFitAndShowsTheValueAsItIs)
{
    EXPECT_EQ(formatted("a %s b", 5), "a 5 b");
    EXPECT_EQ(formatted("%d %d", "text", 2), "text 2");
    EXPECT_EQ(formatted("%d", 1.5), "1.5");
    // %n stores nothing through the value; it is shown as text like the other.
    EXPECT_EQ(formatted("%n%d", 1, 2), "12");
    EXPECT_EQ(formatted("%d of %s", 1), "1 of ");
    EXPECT_EQ(formatted("%2000000000d", 1), "1");
    // Six calls, six complaints.
    EXPECT_EQ(complaints, 6);
}
