/*
 * Checks the hero processor from the bag it keeps to the requests it sends. Records fill and
 * change the bag, the processor computes and announces, and the tests read the entries, posts,
 * tips and sent bytes. Sorting works on lists of bag indexes, not on the bag itself, so the
 * fixture turns indexes into hero ids for comparison. Some answers also depend on state held
 * elsewhere: the teams in User and the troop groups in CountryWarProcessor.
 */
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/HeroMessages.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "tests/support/ProtocolTest.h"

namespace {

// Gives the tests five hero types and one family tag. Type 4 differs by its breed and by Appear 0,
// and type 11 belongs to the family of type 1 through Origin. A test that needs further tables
// adds them itself.
struct HeroProcessorTest : ProtocolTest {
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();

    HeroProcessorTest()
    {
        // Degree, star, genre and kind count from 1 in the file.
        table("hero.csv",
            "Type,Camp,Degree,Star,Breed,Origin,Vip,Soul,Appear\n"
            "1,1,1,1,0,0,0,10,1\n"
            "2,1,3,2,0,0,0,10,1\n"
            "3,2,6,3,0,0,2,10,1\n"
            "4,2,6,3,1,0,1,10,0\n"
            "11,1,2,1,0,1,0,10,1\n"); // of the family of 1
        // The tag names types 2 and 1 but not 3, so a hero of type 3 can't become a follower.
        table("herofollower.csv", "TagID,TagName,Member1,Member2\n1,Brothers,2,1\n");
    }
    // Forgets the posts caused by the list, so that a test counts just what its own steps
    // announce.
    void receiveHeroes(const std::vector<HeroEntry>& list)
    {
        receiveList(36, list);
        forget();
    }
    // Starts with the indexes in descending order, so a sort that does nothing shows up as the bag
    // reversed. The loop then overwrites each index with the id of its hero.
    std::vector<int> sorted(int order)
    {
        std::vector<int> indexes;
        for (int i = heroes.getHeroCount(); i-- > 0;)
            indexes.push_back(i);
        heroes.sortHero(indexes, order);
        for (int& index : indexes)
            index = heroes.getHeroEntryByIndex(index)->heroId;
        return indexes;
    }
};

TEST_F(HeroProcessorTest, ComputesWhatTheServerLeavesOpen)
{
    receiveList<HeroEntry>(36,
        { { .heroId = 5,
              .heroType = 1,
              .grade = 2,
              .base = { 1, 2, 3 },
              .visitors = { 10, 20, 30 },
              .isFollower = 1,
              .totalFighting = 9999 },
            { .heroId = 6, .heroType = 11, .grade = 3 }, { .heroId = 7, .heroType = 3, .isFollower = 1 } });
    // The sum of base and visitors, 1 + 2 + 3 + 10 + 20 + 30; the 9999 from the record is not
    // kept.
    EXPECT_EQ(heroes.getHeroEntryById(5)->totalFighting, 66);
    EXPECT_EQ(heroes.getHeroEntryById(5)->isFollower, 0); // 6 is the better one of the family
    EXPECT_EQ(heroes.getHeroEntryById(6)->isFollower, 1);
    EXPECT_EQ(heroes.getHeroEntryById(7)->isFollower, 0); // no tag names the family
    EXPECT_TRUE(heroes.isFollowerHero(6));

    // Removing the better hero makes hero 5 the follower again, so the choice is made anew after a
    // removal.
    receive(39, { 6 });
    EXPECT_EQ(heroes.getHeroCount(), 2);
    EXPECT_EQ(heroes.getHeroEntryById(6), nullptr);
    EXPECT_EQ(heroes.getHeroEntryById(5)->isFollower, 1);
}

TEST_F(HeroProcessorTest, KeepsTheBagWhenAnEmptyListArrives)
{
    receiveHeroes({ { .heroId = 5, .heroType = 1 } });
    // An empty list neither clears the bag nor announces anything.
    receiveList<HeroEntry>(36, {});
    EXPECT_EQ(heroes.getHeroCount(), 1);
    EXPECT_EQ(posted(kHeroesChanged), 0);
    // The bag holds 400 heroes. Five of the list are dropped, and a single hero arriving at a full
    // bag is neither stored nor announced.
    receiveList(36, std::vector<HeroEntry>(405, HeroEntry { .heroId = 1 }));
    EXPECT_EQ(heroes.getHeroCount(), 400);
    receive(S2CHeroEntry { .hero = { .heroId = 2 } });
    EXPECT_EQ(heroes.getHeroCount(), 400);
    EXPECT_EQ(posted(kHeroAdded), 0);
}

TEST_F(HeroProcessorTest, AnnouncesALevelWhileTheOldOneIsStored)
{
    receiveHeroes({ { .heroId = 5, .heroType = 1, .level = 3 } });
    // Runs in the middle of the update: the announcement carries level 4 while the bag still says
    // 3. Storing the entry first would leave listeners no old level to compare with.
    whenPosted(kHeroLevelUp, [this](const HeroEntry& data) {
        EXPECT_EQ(data.level, 4);
        EXPECT_EQ(heroes.getHeroEntryById(5)->level, 3);
    });
    receive(S2CHeroEntry { .id = 38, .hero = { .heroId = 5, .heroType = 1, .level = 4 } });
    // The same level again is a plain change, without kHeroLevelUp.
    receive(S2CHeroEntry { .id = 38, .hero = { .heroId = 5, .heroType = 1, .level = 4 } });
    receive(S2CHeroEntry { .id = 38, .hero = { .heroId = 6, .heroType = 1, .level = 9 } }); // not held
    EXPECT_EQ(allPosted(), (std::vector<int> { kHeroLevelUp, kHeroChanged, kHeroChanged }));
}

TEST_F(HeroProcessorTest, SortsByTenOrders)
{
    // Hero 5 has by far the highest base value but a type without a row, so it ends last in every
    // valid order checked below.
    receiveHeroes({
        { .heroId = 1, .heroType = 1, .grade = 1, .level = 9, .base = { 900 } },
        { .heroId = 2, .heroType = 2, .grade = 5, .level = 1, .base = { 50 }, .isNew = 1 },
        { .heroId = 3, .heroType = 3, .grade = 2, .level = 5, .base = { 70 }, .isLocked = 1 },
        { .heroId = 4, .heroType = 4, .grade = 2, .level = 5, .base = { 60 }, .state = kHeroEncamped },
        { .heroId = 5, .heroType = 99, .base = { 5000 } }, // the table lacks it
    });
    // The group numbers run against fighting strength: hero 1 with 900 is in group 5, hero 2 with
    // 50 in group 2. Order 0 puts group 2 first, so the number decides.
    CountryWarProcessor::sharedCountryWarProcessor()->ownTroopGroups.append(
        { .encampId = 1, .groupId = 5, .heroCount = 1, .heroes = { { .heroId = 1 } } });
    CountryWarProcessor::sharedCountryWarProcessor()->ownTroopGroups.append(
        { .encampId = 2, .groupId = 2, .heroCount = 1, .heroes = { { .heroId = 2 } } });

    EXPECT_EQ(sorted(0), (std::vector { 2, 1, 3, 4, 5 })); // groups 2 and 5, then the locked one
    EXPECT_EQ(sorted(1), (std::vector { 4, 2, 1, 3, 5 })); // breed 1, ungrouped before grouped, the locked one late
    EXPECT_EQ(sorted(3), (std::vector { 1, 2, 3, 4, 5 })); // usable, locked, on the world map
    EXPECT_EQ(sorted(4), (std::vector { 2, 1, 3, 4, 5 }));
    EXPECT_EQ(sorted(5), (std::vector { 2, 1, 4, 3, 5 })); // encamped before free
    EXPECT_EQ(sorted(8), (std::vector { 4, 3, 2, 1, 5 }));
    EXPECT_EQ(sorted(9), (std::vector { 2, 1, 3, 4, 5 }));
    // Comes back exactly as sorted() handed it in: indexes 4 to 0, which are heroes 5 to 1.
    EXPECT_EQ(sorted(10), (std::vector { 5, 4, 3, 2, 1 })); // no such order
}

TEST_F(HeroProcessorTest, SaysWhyAHeroIsNoMaterial)
{
    receiveHeroes(
        { { .heroId = 1, .isLocked = 1 }, { .heroId = 2, .state = kHeroMoving }, { .heroId = 3 }, { .heroId = 4 } });
    // Hero 1 is both locked and in a team, hero 3 only in a team.
    User::sharedUser()->flushMission(0, { .heroIds = { 1, 3 }, .count = 2 });
    // By id: 0 and 5 are not held and count as no obstacle, 1 is locked, 2 is moving, 3 is in a
    // team and 4 is free. For hero 1 the lock is reported before the team.
    const int expected[] = { 0, 1, 2, 3, 0, 0 };
    for (int id = 0; id < 6; ++id)
        EXPECT_EQ(heroes.checkInvalidType(id, true), expected[id]) << id;
    EXPECT_TRUE(shown("tip 733"));
    EXPECT_TRUE(heroes.canUseAsCost(4));
    EXPECT_FALSE(heroes.canUseAsCost(3));
}

TEST_F(HeroProcessorTest, ListsTheHeroesOfACity)
{
    std::vector<HeroEntry> list;
    // Odd ids are encamped, even ones gathering; both states count as being in the city. Hero 900
    // is moving and does not.
    for (int id = 1; id <= 350; ++id)
        list.push_back({ .heroId = id, .state = id % 2 ? kHeroEncamped : kHeroGathering, .cityId = 9 });
    list.push_back({ .heroId = 900, .base = { 5 }, .state = kHeroMoving, .cityId = 9 });
    receiveHeroes(list);
    auto found = std::make_unique<S2CAllHeroList>();
    heroes.getInCityHeroListByCityId(9, *found);
    // The answer record has room for 300 heroes and takes them in bag order, so its last one is
    // hero 300. The plain count is not limited and gives 350.
    EXPECT_EQ(found->count, 300);
    EXPECT_EQ(found->heroes[299].heroId, 300);
    EXPECT_EQ(heroes.getInCityHeroCountByCityId(9), 350);
    EXPECT_EQ(heroes.getCountryWarHeroCountByCityIdAndState(9, kAnyHeroState), 351);
    // The strongest hero is looked for in whatever state: the moving hero 900 wins with 5 against
    // 0. A city without heroes gives -1.
    EXPECT_EQ(heroes.getCountryWarMostPowerHeroByCityId(9), 900);
    EXPECT_EQ(heroes.getCountryWarMostPowerHeroByCityId(8), -1);
    std::vector<int> untouched { 4 };
    // City 0 leaves the caller's list as it was, without clearing it.
    heroes.getInCityHeroIndexListByCityId(0, untouched);
    EXPECT_EQ(untouched, std::vector { 4 });
}

TEST_F(HeroProcessorTest, KnowsWhenAHeroCanAdvance)
{
    // The row goes by the hero's degree. From grade 7 on: a hero of degree 1 and grade 2, and a copy.
    table("heromaterial.csv", "Degree,Base7,Self7\n3,1*2*1,1\n");
    const HeroEntry hero { .heroId = 1, .heroType = 2, .grade = 7 };
    const HeroEntry material { .heroId = 2, .heroType = 1, .grade = 2 },
        copy { .heroId = 3, .heroType = 2, .grade = 1 };
    // Each call replaces the bag and asks about hero 1, so the cases don't build on one another.
    const auto canAdvanceAmong = [this](const std::vector<HeroEntry>& list) {
        receiveHeroes(list);
        return heroes.isHeroAdvancable(1);
    };
    EXPECT_TRUE(canAdvanceAmong({ hero, material, copy }));
    EXPECT_FALSE(canAdvanceAmong({ hero, material })) << "he is no copy of himself";
    // The grade must match exactly: a better hero of grade 3 does not pass for the required grade
    // 2.
    EXPECT_FALSE(canAdvanceAmong({ hero, { .heroId = 2, .heroType = 1, .grade = 3 }, copy }));
    HeroEntry locked = material;
    locked.isLocked = 1;
    EXPECT_FALSE(canAdvanceAmong({ hero, locked, copy }));
    // Material and copy are there, but hero 1 himself is not.
    EXPECT_FALSE(canAdvanceAmong({ material, copy }));
}

TEST_F(HeroProcessorTest, CompletesSouls)
{
    int completed = 0;
    whenPosted(kSoulsChanged, [&completed](const void* data) { completed = *static_cast<const int*>(data); });
    receiveList<SoulEntry>(
        79, { { .soulId = 4, .heroType = 1, .count = 8 }, { .soulId = 5, .heroType = 3, .count = 9 } });
    // The table asks for 10 souls: 9 announce -1, the tenth announces the id of the soul entry.
    receive(S2CSoulEntry { .id = 81, .soul = { .soulId = 4, .heroType = 1, .count = 9 } });
    EXPECT_EQ(completed, -1);
    receive(S2CSoulEntry { .id = 81, .soul = { .soulId = 4, .heroType = 1, .count = 10 } });
    EXPECT_EQ(completed, 4);
    // Starts the wrong way round, so that the sort has to move something.
    std::vector<int> order { 1, 0 };
    heroes.sortSoulBag(order);
    EXPECT_EQ(order, (std::vector { 0, 1 })); // the complete one first
}

TEST_F(HeroProcessorTest, LinksTheTypesThatOpenNext)
{
    // Rows 1 and 2 link types 1 and 3 in both directions, and no row links 3 with 2 directly.
    table("herolink.csv", "LinkId,HeroType1,HeroType2\n1,1,3\n2,3,1\n3,4,3\n4,2,1\n");
    S2CHeroOpenList open { .heroTypes = { 1, 2 }, .count = 2 };
    receive(open);
    EXPECT_EQ(heroes.openHeroTypes, (std::vector { 2, 1 })); // the higher star first
    // Type 1 leads to 3 and type 2 to 1. As 1 is already open, only 3 is left.
    EXPECT_EQ(heroes.linkedHeroTypes, std::vector { 3 });
    // Type 1 is listed twice, once for each of its rows. Type 2 can be reached only by way of type
    // 1.
    EXPECT_EQ(heroes.getHeroLinkList(3), (std::vector { 1, 1, 4, 3, 2 }));
    // Types 3 and 4 are both of camp 2, but 4, with Breed 1 and Appear 0, is left out.
    EXPECT_EQ(heroes.getHeroCampList(2), std::vector { 3 });
}

TEST_F(HeroProcessorTest, SaysWhyADrawFailed)
{
    receive(S2CDrawCardSingle { .result = 2 });
    EXPECT_TRUE(shown("tip 976"));
    receive(104, { 1, 0 });
    // Holds for both records: the failed single draw showed its tip but posted nothing either.
    EXPECT_TRUE(allPosted().empty());
}

TEST_F(HeroProcessorTest, SendsTeamsAsLongAsTheyAre)
{
    User::sharedUser()->flushMission(3, { .heroIds = { 8, 9 }, .rows = { 0, 1 }, .columns = { 2, 2 }, .count = 2 });
    heroes.requestSaveDeployResult(3, -1);
    // Record number, mission 3, the -1 from the call and the count, then id, row and column for
    // each hero. Unused places of the team are not sent, so two heroes make ten numbers.
    const auto expected = std::to_array<int32_t>({ 10, 3, -1, 2, 8, 0, 2, 9, 1, 2 });
    EXPECT_EQ(allSent().back(), std::string(reinterpret_cast<const char*>(expected.data()), sizeof(expected)));
    heroes.requestHeroGroupChangeName(7, "a name of more than thirty-two bytes");
    // This name may fill its field to the last byte with no zero behind it, so it has to be read
    // with its length.
    EXPECT_EQ(std::string(sent<RequestHeroGroupName>().name, 32), "a name of more than thirty-two b");
    const LevelOfferingsList none {};
    // Without any offering no request leaves at all.
    heroes.requestUpgradeHero(5, &none);
    EXPECT_EQ(sentCount(12), 0);
}

TEST_F(HeroProcessorTest, PutsTroopsOnTheirCells)
{
    const DeployHeroItem inFront { .heroId = 1, .fighting = 30, .row = 1, .column = 9 };
    // Column 3 is not a cell for the enemy. The hero is not stored there, and his 40 does not
    // enter the total.
    const DeployHeroItem nowhere { .heroId = 2, .fighting = 40, .row = 1, .column = 3 };
    heroes.setEnemyDeployHero(&inFront);
    heroes.setEnemyDeployHero(&nowhere);
    EXPECT_EQ(heroes.getEnemyDeployHeroItem(1, 9)->heroId, 1);
    EXPECT_EQ(heroes.getEnemyDeployHeroItem(1, 3), nullptr);
    EXPECT_EQ(heroes.enemyDeployList.getTotalFighting(), 30);
}

} // namespace
