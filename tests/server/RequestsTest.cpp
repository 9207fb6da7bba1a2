/*
 * Checks the server's answers from three sides. The first test needs no connection and compares
 * the ids the client can send with the table of answered requests. The second enters the game,
 * sends requests one at a time and waits for the messages that the client's handlers post, which
 * shows that the answers were understood. The last two flood the gateway and the game server with
 * records of odd lengths and contents, and after each batch ask an ordinary question to see that
 * the server still replies.
 */
#include "Game/Protocol/SigninRecords.h"
#include "Game/Protocol/TradeProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "sample/server/Feature.h"
#include "tests/server/ServerTest.h"

namespace {

/// The requests that the client's handlers send on the game connection, besides the logins (0, 1 and 174).
constexpr std::pair<int, int> kRequests[] = { { 4, 36 }, { 38, 78 }, { 80, 97 }, { 99, 106 }, { 109, 129 },
    { 131, 173 }, { 175, 186 }, { 194, 196 }, { 199, 204 }, { 213, 322 }, { 324, 327 }, { 329, 330 }, { 336, 338 },
    { 341, 374 }, { 377, 380 }, { 382, 393 }, { 398, 420 }, { 422, 422 }, { 424, 442 }, { 444, 448 } };

TEST(ServerRequestsTest, EveryRequestHasItsAnswer)
{
    // Both ends of a range belong to it: { 4, 36 } covers 4 to 36 and leaves out 37, and { 422,
    // 422 } is a single id.
    for (const auto& [first, last] : kRequests)
        for (int id = first; id <= last; ++id)
            EXPECT_TRUE(sample::answeredRequests().contains(id)) << id;
}

using ServerAnswersTest = ServerTest;

/// An answer that does not fit its handler is dropped without a word; so each must be announced.
TEST_F(ServerAnswersTest, EveryListIsTakenByItsHandler)
{
    constexpr int kCity = 101, kSlot = 1, kPoint = 1, kBandits = 10'000, kGroup = 1, kPerson = 200'001;
    const struct {
        int request;
        std::vector<int> messages;
        // Rows are filled in member order, and a row that stops early leaves these two at 0. So {
        // 120, { 317 }, kCity, kSlot } sends 120 with 101 and 1 and waits for 317, while { 11, {
        // 40 } } sends 11 with two zeros.
        int first = 0;
        int second = 0;
    } kLists[] = {
        { 11, { 40 } },
        { 33, { 138, 139 } },
        { 46, { 146 } },
        { 51, { 145 } },
        { 52, { 145 } },
        { 55, { 176 } },
        { 62, { 78 } },
        { 76, { 91 } },
        { 82, { 213 } },
        { 83, { 208 } },
        { 89, { 217 } },
        { 91, { 214 } },
        { 93, { 216 } },
        { 95, { 215 } },
        { 106, { 483 } },
        { 109, { 260 } },
        { 113, { 261 } },
        { 114, { 262 } },
        { 115, { 272 } },
        { 118, { 315 } },
        { 119, { 316 }, kCity },
        { 120, { 317 }, kCity, kSlot },
        { 124, { 400 }, kCity, kSlot },
        { 129, { 398 }, kCity, kSlot },
        { 156, { 426 } },
        { 163, { 425 }, 1 },
        { 164, { 140 } },
        { 171, { 278 } },
        { 178, { 454 }, 1 }, // the first convoy on the roads
        { 179, { 460 } },
        { 185, { 468 } },
        { 203, { 198 } },
        { 213, { 431 } },
        { 217, { 488 } },
        { 218, { 489 } },
        { 220, { 491 } },
        { 224, { 495 } },
        { 246, { 36 } },
        { 249, { 471 } },
        { 251, { 472 } },
        { 252, { 473 } },
        { 261, { 351 }, kPoint },
        { 269, { 380 }, kBandits },
        { 274, { 286 } },
        { 277, { 287 } },
        { 280, { 295 } },
        { 281, { 296 } },
        { 287, { 302 } },
        { 290, { 604 } },
        { 295, { 291 } },
        { 304, { 530 } },
        { 309, { 537 } },
        { 310, { 538 } },
        { 320, { 555, 605 } },
        { 323, { 561, 562, 563 }, 1, 1 },
        { 325, { 569 } },
        { 329, { 277 } },
        { 341, { 39 } },
        { 349, { 463 } },
        { 350, { 466 } },
        { 351, { 467 }, kGroup },
        { 352, { 159, 160, 161, 162 } },
        { 354, { 158 } },
        { 362, { 173 } },
        { 365, { 582 } },
        { 366, { 545 } },
        { 369, { 584 }, kPerson },
        { 371, { 586 } },
        { 382, { 246 } },
        { 383, { 248 } },
        { 384, { 309 } },
        { 385, { 310 } },
        { 389, { 247 } },
        { 393, { 276 } },
        { 399, { 425 } },
        { 403, { 606 } },
        { 405, { 608, 609, 610, 611 } },
        { 422, { 371 }, kCity },
        { 432, { 580 } },
        { 445, { 612 } },
        { 448, { 173 } },
    };
    ASSERT_TRUE(enterGame());
    // The results go unused; what counts is that both shared objects exist before the answers of
    // the loop come in.
    TradeProcessor::sharedTradeProcessor();
    VersusProcessor::sharedVersusProcessor();
    for (const auto& [request, messages, first, second] : kLists) {
        // Several rows wait for the same message, such as 145 for requests 51 and 52; without this
        // the second would be met by the answer to the first.
        forget();
        sendWords(request, first, second);
        for (const int message : messages)
            ASSERT_TRUE(untilPosted(message)) << "request " << request << ", message " << message;
    }
}

struct ServerBrokenRecordsTest : ServerTest {
    /// Every id with records of many lengths; after each length the server must still answer.
    template <class Ask> void sendAll(int ids, int answered, Ask ask)
    {
        // Three fillings and five lengths make 15 rounds, each with every id from 0 to ids - 1.
        for (const int32_t filling : { 1, -1, 0x7fff'ffff })
            for (const size_t words : { 1, 2, 5, 20, 301 }) {
                std::vector<int32_t> record(words, filling);
                // The first word is both the loop counter and the id that is sent. With 5 words,
                // filling -1 and id 3, the record is 3, -1, -1, -1, -1, or 20 bytes; with 1 word
                // the id stands alone.
                for (record[0] = 0; record[0] < ids; ++record[0])
                    Net::sharedNet()->sendPackToServer(record.data(), static_cast<unsigned>(words * sizeof(int32_t)));
                forget();
                ask();
                // A failed ASSERT leaves this helper, not the test that called it, and the
                // remaining rounds are skipped. That form of ASSERT also requires the function to
                // return void.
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
