/*
 * Tests small helpers one by one: the entity cache, the MD5 digest, the frame timer, the mapping
 * between board cells and points, and the notice for new magic items. The board tests set the
 * shared game options that the mapping reads, and the fixture destroys them afterwards so that no
 * other test sees these values.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Runtime/ChessUtils.h"
#include "Game/Runtime/EntityCache.h"
#include "Game/Runtime/Md5.h"
#include "Game/Runtime/TimerUtil.h"
#include "Game/Runtime/TipsManager.h"
#include "tests/support/GameTest.h"

#include <cstring>

namespace {

TEST(EntityCache, MovesObjectsBetweenItsLists)
{
    struct Entity : engine::Ref { };
    Entity entity, other;
    EntityCache* cache = EntityCache::create();
    cache->addEntity(&entity);
    // The second add gives the entity a second place in the used list; freeEntity below moves just
    // one of the two.
    cache->addEntity(&entity);
    cache->freeEntity(&other); // not in use
    cache->useEntity(&other); // not free
    cache->freeEntity(&entity);
    EXPECT_EQ(cache->getUsedEntities().size(), 1U);
    EXPECT_EQ(cache->getFreeEntities().size(), 1U);
    // One reference from its creation and one for each of its two places in the lists.
    EXPECT_EQ(entity.getReferenceCount(), 3);

    cache->addBeFreeEntity(&entity);
    cache->addBeFreeEntity(&other);
    cache->transferBeFrees();
    EXPECT_EQ(cache->getUsedEntities().size(), 0U);
    EXPECT_EQ(cache->getFreeEntities().size(), 2U);
    // other had no place in the used list, so the transfer drops it and its reference; the free
    // list now holds entity twice.
    EXPECT_EQ(other.getReferenceCount(), 1);
    cache->removeAllEntities();
    EXPECT_EQ(entity.getReferenceCount(), 1);
    // Drained while the entities on the stack are still alive, so nothing in the pool can outlast
    // them.
    engine::drainAutoreleasePool();
}

TEST(Md5, GivesThePublishedDigests)
{
    const std::pair<const char*, const char*> cases[]
        = { { "", "d41d8cd98f00b204e9800998ecf8427e" }, { "message digest", "f96b697d7cb7938d525a2f31aaf161d0" } };
    for (const auto& [text, expected] : cases) {
        unsigned char digest[16];
        md5(reinterpret_cast<const unsigned char*>(text), std::strlen(text), digest);
        std::string hex;
        for (const unsigned char byte : digest) {
            // The high half of the byte comes first: 0xd4 gives "d4".
            hex += "0123456789abcdef"[byte >> 4];
            hex += "0123456789abcdef"[byte & 15];
        }
        EXPECT_EQ(hex, expected);
    }
}

TEST(Timer, CountsTheFramesOfASecond)
{
    TimerUtil::Timer timer;
    EXPECT_TRUE(timer.Passed(1000)); // never started
    int frames = -1;
    EXPECT_FALSE(timer.GetFPS(&frames));
    // The timer is running after the calls above, so 1000 has not passed yet, while 0 has.
    EXPECT_FALSE(timer.Passed(1000));
    EXPECT_TRUE(timer.Passed(0));
    // A call that returns false leaves the caller's number alone.
    EXPECT_EQ(frames, -1);
}

struct ChessUtilsTest : GameTest {
    GameOptions* options = GameOptions::GetInst();
    ChessUtilsTest()
    {
        options->chessGridWidth = 90;
        options->chessGridHeight = 120;
        options->chessBoardAnchorX = 50;
        options->chessBoardAnchorY = 40;
        options->chessBoardDegree = 0;
        options->chessBoardStretch = 0.5F;
    }
    ~ChessUtilsTest() override { options->Destroy(); }
};

TEST_F(ChessUtilsTest, PlacesTheCells)
{
    // The two corners of the board: the first index goes from 0 to 2, the second from 0 to 10.
    for (const GridPos& cell : { GridPos { 0, 0 }, GridPos { 2, 10 } }) {
        EXPECT_TRUE(ChessUtils::isValideGridPos(cell));
        EXPECT_EQ(ChessUtils::getPositionGridPos(ChessUtils::getGridPosPosition(cell)), cell);
    }
    for (const GridPos& cell : { GridPos { 3, 0 }, GridPos { 0, 11 }, GridPos { -1, 0 } })
        EXPECT_FALSE(ChessUtils::isValideGridPos(cell));
    // The first index counts upwards and the second to the right, and the point is the middle of
    // the cell: 50 + 2.5 * 90 = 275 and 40 + 1.5 * 120 = 220.
    EXPECT_EQ(ChessUtils::getGridPosPosition({ 1, 2 }), (engine::Vec2 { 275, 220 }));
}

TEST_F(ChessUtilsTest, TurnsAndSquashesTheBoard)
{
    // Along a row nothing shrinks, while straight across the rows the full stretch of 0.5 applies.
    EXPECT_FLOAT_EQ(ChessUtils::viewScale({ 1, 2 }, { 1, 7 }), 1);
    EXPECT_FLOAT_EQ(ChessUtils::viewScale({ 0, 2 }, { 2, 2 }), 0.5F);
    options->chessBoardDegree = 90;
    // The turn comes before the squash: (100, 0) from the anchor becomes (0, 100), then (0, 50),
    // which gives (50, 90).
    const engine::Vec2 turned = ChessUtils::worldToView({ 150, 40 }); // 100 to the right becomes 100 up
    EXPECT_NEAR(turned.x, 50, 0.001F);
    EXPECT_NEAR(turned.y, 90, 0.001F);
}

using TipsManagerTest = GameTest;

TEST_F(TipsManagerTest, NoticesNewMagicItems)
{
    table("propmain.csv", "Type,Genre\n1,2\n2,7\n"); // the file counts genres from 1
    TipsManager tips;
    // Type 2 has another genre and type 3 has no row in the table, so neither sets the flag.
    for (const int other : { 2, 3 }) {
        const PropEntry prop { .propType = other };
        tips.addNewMagicItem(&prop);
        EXPECT_FALSE(tips.newMagicItem);
    }
    const PropEntry magic { .propType = 1 };
    EXPECT_NE(tips.addNewMagicItem(&magic), nullptr);
    EXPECT_TRUE(tips.newMagicItem);
    tips.openMagicPropBoxPage();
    EXPECT_FALSE(tips.newMagicItem);
}

} // namespace
