/*
 * Checks that dates in table text move by whole days, and that with moved sample tables a cup is
 * under way now.
 */
#include "host/DatedTables.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Framework/User.h"
#include "tests/support/UiTest.h"

TEST(DatedTables, MovesDatesAndNothingElse)
{
    // February 2026 has 28 days, so 11 + 18 gives March 1; "1/2" and "20260211" don't count as
    // dates.
    EXPECT_EQ(shiftDates("7,2026/2/11 10:00:00,1/2,20260211\n8,2026/12/31", 18),
        "7,2026/3/1 10:00:00,1/2,20260211\n8,2027/1/18");
    EXPECT_EQ(shiftDates("2028/3/1,", -1), "2028/2/29,");
}

using DatedSampleTest = UiTest;

TEST_F(DatedSampleTest, ACupRunsToday)
{
    const int now = User::sharedUser()->getServerTime(); // two years before the day of the files
    std::string startText, nextText;
    int start = 0, next = 0;
    AttributeUtils::calculateCountryCupTime(startText, nextText, start, next);
    EXPECT_NEAR(now - start, 9.5 * 86'400, 86'400);
    EXPECT_GT(next, now);
    EXPECT_GT(AttributeUtils::calculateContendEndTime(), 0);
}
