/*
 * Checks how incoming records reach their handlers and how their contents are copied out. Recorder
 * notes the id and length of each record it is handed, and dispatch() sends a small record through
 * the shared dispatcher. The last two tests need no dispatcher and call the copying helpers
 * directly.
 */
#include "Game/Runtime/ProtocolProcessor.h"
#include "Game/Runtime/ProtocolDispatcher.h"

#include <gtest/gtest.h>

namespace {

struct Recorder : ProtocolProcessor {
    Recorder() = default;
    void take(unsigned id, const void*, unsigned length) { calls.emplace_back(id, length); }
    void init()
    {
        // A taken id keeps its first handler, so without this step another recorder would go on
        // receiving these records.
        clear();
        registerIncoming(kIncoming);
    }
    void clear() { unregisterIncoming(kIncoming); }

    std::vector<std::pair<unsigned, unsigned>> calls;
    static constexpr Incoming<Recorder> kIncoming[] = { { 12, &Recorder::take }, { 511, &Recorder::take } };
};

void dispatch(int32_t id, unsigned length = 8)
{
    const int32_t record[] = { id, 0 };
    ProtocolDispatcher::sharedProtocolDispatcher()->dispatchMessage(reinterpret_cast<const char*>(record), length);
}

TEST(ProtocolDispatcher, KnowsTheIdsBelow512)
{
    Recorder recorder;
    recorder.init();
    // 512 and -1 lie outside the table and 13 has no handler, so these three are dropped.
    for (const int32_t id : { 12, 511, 512, -1, 13 })
        dispatch(id);
    dispatch(12, 3); // shorter than an id
    EXPECT_EQ(recorder.calls, (std::vector<std::pair<unsigned, unsigned>> { { 12, 8 }, { 511, 8 } }));
}

TEST(ProtocolDispatcher, ALargerIdIsReportedWhereItIsRegistered)
{
    Recorder recorder;
    // Only debug builds expect the death; in others the macro just runs the statement.
    EXPECT_DEBUG_DEATH(recorder.registerFunction(ProtocolDispatcher::kIds, &Recorder::take), "raise kIds");
}

TEST(ProtocolDispatcher, TheFirstRegistrationStaysUntilTheIdIsFreed)
{
    Recorder gateway, game;
    gateway.init();
    game.registerFunction(12, &Recorder::take);
    dispatch(12);
    EXPECT_EQ(gateway.calls.size(), 1U);
    game.init(); // frees its ids first, whoever holds them
    dispatch(12);
    EXPECT_EQ(game.calls.size(), 1U);
    // Clearing goes by id and not by holder, so this frees the ids that game holds and the third
    // record reaches nobody.
    gateway.clear();
    dispatch(12);
    EXPECT_EQ(game.calls.size() + gateway.calls.size(), 2U);
}

TEST(CopyEntries, KeepsTheStoreUnlessLengthAndCountAgree)
{
    struct Case {
        int32_t count;
        unsigned length;
        std::optional<int> kept;
    };
    // A record is 8 bytes plus 8 for each entry, so 2 entries need exactly 24. Four entries fit
    // their length of 40, but the store keeps 3. In the last case the count times 8 is 2^32, which
    // would wrap to 0 in 32 bits and seem to match the length 8.
    static constexpr Case kCases[] = { { 0, 8, 0 }, { 2, 24, 2 }, { 4, 40, 3 }, { 2, 23, {} }, { 2, 25, {} },
        { -1, 8, {} }, { 0, 7, {} }, { 0x2000'0000, 8, {} } };
    for (const auto& [count, length, kept] : kCases) {
        int32_t record[10] = { 66, count, 1, 2, 3, 4, 5, 6, 7, 8 };
        int64_t store[3] = { -1, -1, -1 };
        EXPECT_EQ(copyEntries<int64_t>(record, length, store), kept) << count << ' ' << length;
        // A refused record leaves the -1, and a count of 0 clears the store. Otherwise the first
        // entry is made of the ints 1 and 2, low half first.
        EXPECT_EQ(store[0], !kept ? -1 : *kept == 0 ? 0 : 0x2'0000'0001);
    }
    EXPECT_FALSE(countEntries(nullptr, 8, 1));
}

TEST(SetField, FillsTheFieldWithoutATerminator)
{
    char field[4] = { 'x', 'x', 'x', 'x' };
    setField(field, "abcdef");
    EXPECT_EQ(std::string_view(field, 4), "abcd");
    setFieldTerminated(field, "ab");
    // The old x's behind the text must be overwritten with zeros.
    EXPECT_EQ(std::string_view(field, 4), std::string_view("ab\0\0", 4));
}

} // namespace
