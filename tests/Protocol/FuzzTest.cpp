#include "Game/Protocol/IntegrationProcessor.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/TradeProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Runtime/ProtocolDispatcher.h"
#include "tests/support/ProtocolTest.h"

#include <memory>

namespace {

/// A record is outside input: whatever its length and its counts say, nobody reads or writes beyond it.
struct FuzzTest : ProtocolTest {
    /// To every handler, in memory of exactly its size, so that the address sanitizer sees every byte too many.
    static void dispatch(int ids, size_t length, int32_t filling)
    {
        const std::unique_ptr<char[]> record(new char[length]);
        for (size_t i = 0; i < length; i += sizeof(filling))
            std::memcpy(&record[i], &filling, std::min(sizeof(filling), length - i));
        for (int32_t id = 0; id < ids; ++id) {
            std::memcpy(&record[0], &id, sizeof(id));
            ProtocolDispatcher::sharedProtocolDispatcher()->dispatchMessage(
                record.get(), static_cast<unsigned>(length));
        }
    }
    static void dispatchAll(int ids)
    {
        for (const int32_t filling : { 0, 1, 3, -1, INT32_MAX, INT32_MIN })
            for (size_t length = 4; length < 1400; ++length)
                dispatch(ids, length, filling);
        // Counted records: every size of a head and of an entry, with few and with too many entries.
        for (const size_t head : { 8, 12, 16, 20, 24, 28, 44 })
            for (size_t entry = 1; entry <= 300; entry += entry < 12 ? 1 : 4)
                for (const int32_t count : { 2, 450 })
                    dispatch(ids, head + static_cast<size_t>(count) * entry, count);
        // Heads and entries that only one record has.
        static constexpr std::pair<size_t, size_t> kLayouts[] = { { 8, 380 }, { 8, 556 }, { 8, 820 }, { 8, 1192 },
            { 36, 4 }, { 80, 140 }, { 120, 92 }, { 124, 68 }, { 176, 4 }, { 176, 228 } };
        for (const auto& [head, entry] : kLayouts)
            for (const int32_t count : { 0, 1, 12, 52 })
                dispatch(ids, head + static_cast<size_t>(count) * entry, count);
        for (const size_t length : { 1604, 1776, 2572, 3624, 4820, 8 + 2 * 2120, 8 + 2 * 5192 })
            for (const int32_t filling : { 0, 2, -1 })
                dispatch(ids, length, filling);
    }
};

TEST_F(FuzzTest, SurvivesEveryRecordOfTheGame)
{
    IntegrationProcessor::sharedIntegrationProcessor();
    TradeProcessor::sharedTradeProcessor();
    VersusProcessor::sharedVersusProcessor();
    dispatchAll(ProtocolDispatcher::kIds);
    EXPECT_FALSE(allPosted().empty());
}

TEST_F(FuzzTest, SurvivesEveryRecordOfTheGateway)
{
    PlayerProcessor::sharedPlayerProcessor()->clear();
    LoginProcessor::sharedLoginProcessor()->init();
    dispatchAll(15);
    EXPECT_FALSE(allPosted().empty());
}

} // namespace
