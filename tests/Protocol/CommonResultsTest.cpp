/*
 * Record 17 answers many kinds of request with one layout: request id, result, value and extra.
 * The tests send such answers and check three effects: which posts go out, which tips are shown,
 * and what changes in the guide and the hero groups. The pair of request and result picks the
 * effect, and for some requests value and extra choose further.
 */
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "tests/support/ProtocolTest.h"

namespace {

struct CommonResultsTest : ProtocolTest {
    // Posts and lines of the answer before are dropped first, so what a test reads afterwards
    // belongs to this answer alone.
    void answer(int requestId, int result, int value = 0, int extra = 0)
    {
        forget();
        lines.clear();
        receive(17, { requestId, result, value, extra });
    }
};

struct Case {
    // Words left out of a case are zero, so { 12, 0 } is sent as 12, 0, 0, 0.
    std::array<int32_t, 4> words; // request, result, value, extra
    // Compared as a whole, so the order counts too: 65 with result 3 must post 81 before 78.
    std::vector<int> posts;
    std::vector<std::string> tips;
};

TEST_F(CommonResultsTest, SaysHowARequestWent)
{
    const Case cases[] = {
        { { 12, 0 }, { 44 }, { "tip 468" } },
        { { 12, 1 }, {}, {} },
        { { 21, 1 }, {}, { "tip 1330" } },
        { { 21, 2 }, {}, {} },
        { { 60, 1 }, { 485 }, { "tip 231" } },
        { { 60, 2 }, { 485 }, { "tip 230" } },
        { { 65, 3 }, { 81, 78 }, {} },
        { { 81, 0 }, { 53 }, {} },
        { { 81, 1 }, {}, {} }, // the marks stay
        { { 112, 0, 77 }, { 266, 267 }, {} },
        { { 112, 0, 0 }, { 266 }, {} }, // the player's own packet
        { { 122, 1 }, { 325 }, { "tip 349" } },
        { { 126, 5 }, { 402 }, { "tip 1201" } }, // a refusal does not read as a success
        { { 142, 5 }, {}, { "tip 1043" } },
        { { 133, 12 }, { 321 }, { "tip 1237" } },
        { { 133, 9 }, { 321 }, {} },
        { { 181, 1 }, {}, {} },
        { { 228, 0, 0, 0 }, { 504 }, { "tip 1015" } },
        { { 228, 0, 1, 0 }, { 504 }, { "tip 803" } },
        { { 228, 0, 1, 1 }, { 504 }, { "tip 829" } },
        { { 228, 9 }, {}, { "tip 809" } },
        { { 235, 0, 0 }, { 509, 510 }, { "tip 840" } },
        { { 235, 0, 31 }, { 509, 510 }, { "prop used 31" } },
        { { 237, 0, 5 }, {}, {} },
        { { 250, 0, 0, 1 }, {}, { "tip 968" } },
        { { 250, 1, 0, 1 }, {}, { "tip 1117" } },
        { { 273, 0 }, {}, { "tip 241" } },
        { { 273, 1 }, {}, {} },
        { { 276, 0 }, {}, { "tip 242" } },
        { { 276, 1 }, {}, {} },
        { { 300, 2 }, { 525 }, {} },
        { { 338, 1 }, { 475 }, { "tip 617" } },
        { { 390, 10 }, {}, { "tip 228" } },
        { { 9, 0 }, {}, {} },
        { { 430, 0 }, {}, {} },
    };
    for (const Case& expected : cases) {
        answer(expected.words[0], expected.words[1], expected.words[2], expected.words[3]);
        // Value and extra are not in the name: the three cases of 228 with result 0 all report as
        // 228:0.
        const std::string name = std::to_string(expected.words[0]) + ":" + std::to_string(expected.words[1]);
        EXPECT_EQ(allPosted(), expected.posts) << name;
        EXPECT_EQ(lines, expected.tips) << name;
    }
}

TEST_F(CommonResultsTest, IgnoresABrokenRecord)
{
    // Three words where four are needed: request 12 with result 0 would post 44 if the missing
    // word were taken as zero.
    receive(17, { 12, 0, 0 });
    EXPECT_TRUE(allPosted().empty());
}

TEST_F(CommonResultsTest, HandsOverWhatTheObserversRead)
{
    // Starting sent at -1 shows that the observer ran, since the value expected for 398 is 0.
    int value = 0, sent = -1;
    whenPosted(79, [&value](const void* data) { value = *static_cast<const int*>(data); });
    whenPosted(485, [&sent](const void* data) { sent = *static_cast<const int*>(data); });
    answer(63, 0, 4711);
    answer(398, 1);
    EXPECT_EQ(value, 4711);
    EXPECT_EQ(sent, 0);
}

TEST_F(CommonResultsTest, StartsTheGuideWithTheWork)
{
    NewGuideManager& guide = *NewGuideManager::sharedNewGuideManager();
    guide.isTraining = guide.isHealing = false;
    answer(234, 0, 0, 0);
    answer(238, 0, 1);
    EXPECT_TRUE(guide.isTraining);
    EXPECT_FALSE(guide.isHealing); // healed at once, for gold
    answer(238, 0, 0);
    EXPECT_TRUE(guide.isHealing);
}

TEST_F(CommonResultsTest, KeepsASavedGroupOnceTheServerAgrees)
{
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    // The edited group waits beside the list. Result 1 leaves slot 2 empty; result 0 puts the
    // group there, the index being editGroupSlot and not groupId 3.
    heroes.editGroupSlot = 2;
    heroes.editGroup = { .groupId = 3, .heroIds = { 5, 6, 7 }, .count = 3 };
    answer(317, 1);
    EXPECT_EQ(heroes.heroGroupList.groups[2].groupId, 0);
    answer(317, 0);
    EXPECT_EQ(heroes.heroGroupList.groups[2].heroIds[1], 6);
    EXPECT_EQ(posted(kHeroGroupSaved), 1);
}

} // namespace
