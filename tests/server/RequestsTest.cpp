#include "Game/Protocol/HeroProcessor.h"
#include "sample/server/Feature.h"
#include "tests/server/ServerTest.h"

namespace {

/// The requests that the client's handlers send on the game connection, besides the logins (0, 1 and 174).
constexpr std::pair<int, int> kRequests[]
    = { { 4, 36 }, { 38, 78 }, { 80, 97 }, { 99, 106 }, { 109, 129 }, { 131, 173 }, { 175, 175 }, { 177, 186 },
          { 194, 196 }, { 199, 204 }, { 213, 322 }, { 324, 327 }, { 329, 330 }, { 336, 338 }, { 341, 343 },
          { 349, 374 }, { 377, 380 }, { 382, 393 }, { 398, 417 }, { 422, 422 }, { 424, 442 }, { 444, 448 } };

TEST(ServerRequestsTest, EveryRequestHasItsAnswer)
{
    for (const auto& [first, last] : kRequests)
        for (int id = first; id <= last; ++id)
            EXPECT_TRUE(sample::answeredRequests().contains(id)) << id;
}

struct ServerBrokenRecordsTest : ServerTest {
    /// Every id with records of many lengths; after each length the server must still answer.
    template <class Ask> void sendAll(int ids, int answered, Ask ask)
    {
        for (const int32_t filling : { 1, -1, 0x7fff'ffff })
            for (const size_t words : { 1, 2, 5, 20, 301 }) {
                std::vector<int32_t> record(words, filling);
                for (record[0] = 0; record[0] < ids; ++record[0])
                    Net::sharedNet()->sendPackToServer(record.data(), static_cast<unsigned>(words * sizeof(int32_t)));
                forget();
                ask();
                ASSERT_TRUE(untilPosted(answered)) << words << " words of " << filling;
            }
    }
};

TEST_F(ServerBrokenRecordsTest, TheGatewaySurvivesThem)
{
    ASSERT_TRUE(openGateway());
    sendAll(20, kZoneListArrived, [this] { login.requestLoginAccount("player", "secret"); });
}

TEST_F(ServerBrokenRecordsTest, TheGameServerSurvivesThem)
{
    ASSERT_TRUE(enterGame());
    sendAll(460, kSigninArrived, [] { PlayerProcessor::sharedPlayerProcessor()->requestSigninStep(); });
}

} // namespace
