/*
 * Checks countdown texts, calendar arithmetic and the two notions of a day. Plain date texts are
 * read in the zone of the device, while the game's day follows the server's zone, eight hours
 * ahead of UTC. The later tests therefore set the server time first and then ask for days, partly
 * under changed device zones.
 */
#include "Game/Runtime/TimeUtils.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Framework/User.h"
#include "tests/support/GameTest.h"
#include "tests/support/TimeZone.h"

namespace {

TEST(TimeUtils, WritesCountdowns)
{
    // Negative times count as zero, and hours do not roll over into days: 90,061 seconds are
    // 25:01:01.
    const std::pair<int, const char*> cases[] = { { -5, "0:00" }, { 0, "0:00" }, { 59, "0:59" }, { 60, "1:00" },
        { 3'599, "59:59" }, { 3'600, "1:00:00" }, { 25 * 3'600 + 61, "25:01:01" } };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(TimeUtils::formatTime(seconds), text);
    char buffer[32];
    EXPECT_TRUE(TimeUtils::formatTime(3'661, buffer, sizeof(buffer)));
    EXPECT_STREQ(buffer, "01:01:01");
    // The text with its end needs 9 bytes, yet a size of 31 is refused where 32 is accepted.
    EXPECT_FALSE(TimeUtils::formatTime(1, buffer, 31));
    EXPECT_EQ(TimeUtils::formatTimeToDay(86'399), 0);
    EXPECT_EQ(TimeUtils::formatTimeToDay(172'800), 2);
}

TEST(TimeUtils, KnowsLeapYears)
{
    // 1900 is divisible by 100 but not by 400, so it has no leap day. A month outside 1 to 12
    // gives 0 days.
    const std::array<int, 3> cases[]
        = { { 1900, 2, 28 }, { 2000, 2, 29 }, { 2024, 2, 29 }, { 2023, 4, 30 }, { 2023, 13, 0 }, { 2023, 0, 0 } };
    for (const auto& [year, month, days] : cases)
        EXPECT_EQ(TimeUtils::getDaysOfMonth(year, month), days);
}

TEST(TimeUtils, ReadsDatesInTheDevicesZone)
{
    const int time = TimeUtils::parseTimeString("2024-3-5 4:05:06");
    // Reading and writing use the same zone, so the round trip holds wherever the test runs. The
    // output has no leading zeros.
    EXPECT_EQ(TimeUtils::fomartDateTimeString(time), "2024-3-5 4:5:6");
    EXPECT_EQ(TimeUtils::parseTimeString("2024-03-05"), 0);
    EXPECT_EQ(TimeUtils::parseTimeString(nullptr), 0);
    // 2024 has a 29 February, so the dates lie two days apart, given in seconds.
    EXPECT_EQ(TimeUtils::campareDateString("2024/3/1", "2024/2/28"), 2 * 86'400);
    EXPECT_EQ(TimeUtils::campareDateString("", ""), 1);
    EXPECT_EQ(TimeUtils::campareDateString("2024/3/1", nullptr), -1);
}

using GameDayTest = GameTest;

TEST_F(GameDayTest, IsTheServersInEveryTimeZone)
{
    static constexpr int kDay = 19'786; // the UTC day in which the game's 5 March begins
    table("countrytime.csv", "TimeID,TrigerTime\n1,2024/3/5 10:00:00\n");
    // In this notation the sign counts hours west of UTC: "AWAY+8" lies behind UTC and "GAME-8" is
    // the game's own zone.
    for (const char* zone : { "AWAY+8", "GAME-8", "EAST-12" }) {
        SCOPED_TRACE(zone);
        const TimeZone device(zone);
        // The pairs stand on both sides of two midnights: one second before the first is still the
        // 4th, and 86,400 seconds after it is the 6th.
        for (const auto& [seconds, day] : { std::pair(-1, 4), { 0, 5 }, { 86'399, 5 }, { 86'400, 6 } }) {
            const int time = 1'709'568'000 + seconds;
            User::sharedUser()->setServerTime(time);
            EXPECT_EQ(User::sharedUser()->getMonthDay(), day);
            EXPECT_EQ(TimeUtils::calcGreenTime(time), kDay + day - 5);
        }
        EXPECT_EQ(TimeUtils::parseDayString("2024/3/5"), kDay);
        // The table is loaded again in each zone, since its date text becomes seconds while
        // loading. 10:00 is 36,000 seconds after the game's midnight.
        ConfigManager::sharedConfigManager()->reload();
        EXPECT_EQ(findConfig<CountryTimeConfig>(1)->trigerSeconds, 1'709'604'000);
    }
}

TEST_F(GameDayTest, BeginsAtMidnightOfTheServersZone)
{
    static constexpr int kMidnight = 1'709'568'000; // 16:00 UTC
    User::sharedUser()->setServerTime(kMidnight);
    EXPECT_EQ(TimeUtils::calcDayElapseTime(), 0);
    EXPECT_EQ(TimeUtils::calcDayStartTime(), kMidnight);
    step(3'600);
    EXPECT_EQ(TimeUtils::calcDayElapseTime(), 3'600);
    EXPECT_EQ(TimeUtils::calcNextDayStartTime(), kMidnight + 86'400);
    TimeUtils::refreshBySecond();
    EXPECT_EQ(posted(125), 1);
}

} // namespace
