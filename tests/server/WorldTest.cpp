#include "Game/Battle/BattleMessages.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationProcessor.h"
#include "tests/server/ServerTest.h"

namespace {

struct ServerWorldTest : ServerTest {
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    CountryWarProcessor& world = *CountryWarProcessor::sharedCountryWarProcessor();

    void SetUp() override
    {
        // A failed ASSERT in SetUp() keeps the test body from running, so the tests may rely on a
        // loaded game.
        ASSERT_TRUE(enterGame());
        // Messages of the login no longer count, but the lists it filled stay.
        forget();
    }
    /// The first three heroes, one in each row, as the team of a mission.
    void formTeam(int mission)
    {
        User& user = *User::sharedUser();
        // Adding a hero does not name the mission, so the type has to be set first. It also stays
        // set after the return.
        user.setMissionType(mission);
        // Empties the team, so that forming it again does not add to an older one.
        user.clearMission(mission);
        // Five heroes take their places: i = 0, 1, 2 go to (0, 2), (1, 2), (2, 2), and i = 3, 4 to
        // (0, 1), (1, 1). The player must own at least five, as each entry is used without a
        // check.
        for (int i = 0; i < 5; ++i)
            user.addMissionHeroIdAtPos(
                HeroProcessor::sharedHeroProcessor()->getHeroEntryByIndex(i, 0)->heroId, i % 3, 2 - i / 3);
    }
    /// From the battle's first second to its result.
    bool playToTheEnd(int finished)
    {
        // Goes one second at a time and handles messages in between, for at most 41 seconds of
        // game time. The result must not have been counted before the call, or the loop ends
        // before the battle has moved; hence the forget() before a repeated battle.
        for (int second = 0; second < 41 && posted(finished) == 0; ++second) {
            pass(1);
            Net::sharedNet()->messageLoop();
        }
        // The clocks stand still from here on; this waits in real time for a result that is still
        // on its way.
        return untilPosted(finished);
    }
};

TEST_F(ServerWorldTest, SomebodyHasTheSamePostAndGuildInEveryList)
{
    const GuildProcessor& guild = *GuildProcessor::sharedGuildProcessor();
    const NationProcessor& nation = *NationProcessor::sharedNationProcessor();
    GuildProcessor::sharedGuildProcessor()->requestMemberList(0);
    GuildProcessor::sharedGuildProcessor()->requestInfo();
    NationProcessor::sharedNationProcessor()->requestMemberList();
    // All three requests are already out, and a posted message stays counted, so the answers may
    // come in any order.
    ASSERT_TRUE(
        untilPosted(kGuildMembersArrived) && untilPosted(kGuildInfoArrived) && untilPosted(kNationMembersArrived));
    EXPECT_GT(guild.members.getCount(), 10);
    int power = 0;
    for (const MemberEntry& member : guild.members)
        power += member.fighting;
    // The guild's strength in its info must be the sum over its member list, though the two come
    // from separate requests.
    EXPECT_EQ(guild.info.fighting, power);
    for (const MemberEntry& member : guild.members) {
        // Looks the member up by player id in the nation's list. Not finding him ends the test,
        // because the entry is read right after.
        const auto same = std::ranges::find(nation.members, member.playerId, &NationMemberEntry::playerId);
        ASSERT_NE(same, nation.members.end()) << member.name;
        EXPECT_EQ(same->officialType, member.officialType) << member.name;
        EXPECT_EQ(same->guildPost, member.post) << member.name;
        EXPECT_STREQ(same->guildName, "Dawn Riders") << member.name;
    }
}

TEST_F(ServerWorldTest, TheMapHasCitiesSlotsAndMarchesThatMoveByTheClock)
{
    world.requestCityList();
    ASSERT_TRUE(untilPosted(kCityListArrived));
    EXPECT_GT(world.cities.getCount(), 300);
    const int capital = player.getCapitalCityId();
    world.requestCityInfo(capital);
    ASSERT_TRUE(untilPosted(kCityInfoArrived));
    EXPECT_GT(world.getCountryCityInfoByCityId(capital)->slotCount, 4);
    world.requestSlotInfo(capital, 1);
    ASSERT_TRUE(untilPosted(kSlotInfoArrived));
    EXPECT_EQ(world.slotInfo.holderCamp, player.role.camp);

    // Marches, resource points and bandits were not asked for here; they came with the login.
    EXPECT_GT(world.marches.getCount(), 3);
    EXPECT_FALSE(world.resourcePoints.getCount() == 0 || world.banditPoints.getCount() == 0);
    // The first hero of the first own group is followed through the march: he starts in the
    // capital and must end in the city with the next id.
    const int hero = world.ownTroopGroups.getByIndex(0)->heroes[0].heroId;
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->getHeroEntryById(hero)->cityId, capital);
    world.requestMoveToCity(capital + 1, { 1 }, 0);
    ASSERT_TRUE(untilPosted(kMarchAdded));
    // A copy of the newest march, which is the last in the list, so its duration can still be read
    // whatever later messages do to the list.
    const MovementGroup march = *(world.marches.end() - 1);
    EXPECT_EQ(march.ownerId, player.role.playerId);
    // Stops one second short: a march of 60 seconds would get 59 here, must not have ended, and
    // ends with the single second that follows.
    pass(march.duration - 1);
    EXPECT_EQ(posted(kOwnMarchEnded), 0);
    pass(1);
    ASSERT_TRUE(untilPosted(kOwnMarchEnded));
    // The hero's new city is polled, since the message about the march does not promise that his
    // entry has changed already.
    EXPECT_TRUE(
        until([&] { return HeroProcessor::sharedHeroProcessor()->getHeroEntryById(hero)->cityId == capital + 1; }));
}

TEST_F(ServerWorldTest, ACampaignBattleIsPlayedToItsEnd)
{
    DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();
    ASSERT_EQ(campaign.getStageStatus(2, 2), kStageOpen);
    // requestEnterDuplicate() takes no arguments; the stage to enter is the one set here.
    campaign.currentChapter = campaign.currentStage = 2;
    campaign.requestEnterDuplicate();
    const auto& enemies = HeroProcessor::sharedHeroProcessor()->enemyDeployList;
    // The enemies' arrival is seen from their total strength, which is above 0 once they are in
    // the list.
    ASSERT_TRUE(until([&] { return enemies.getTotalFighting() > 0; }));
    formTeam(0);
    campaign.requestDuplicateDeployFinish();
    ASSERT_TRUE(untilPosted(kBattleStarted));
    EXPECT_EQ(posted(kBattleDeployed), 1);
    ASSERT_TRUE(playToTheEnd(kBattleFinished));
    EXPECT_EQ(BattleProcessor::sharedBattleProcessor()->battleResult, 0);
    // Result 0 goes together with the next stage being open, which is how a victory shows here.
    EXPECT_EQ(campaign.getStageStatus(2, 3), kStageOpen);

    campaign.init(); // what the server remembers
    campaign.requestDuplicateData();
    EXPECT_TRUE(until([&] { return campaign.getStageStatus(2, 3) == kStageOpen; }));
}

TEST_F(ServerWorldTest, ACapturedSlotIsThePlayers)
{
    world.requestCityList();
    ASSERT_TRUE(untilPosted(kCityListArrived));
    constexpr int kEnemyCity = 202, kSlot = 2;
    world.requestCityInfo(kEnemyCity);
    world.requestSlotInfo(kEnemyCity, kSlot);
    ASSERT_TRUE(untilPosted(kSlotInfoArrived));
    formTeam(2);
    // The dispatch has to be answered with message 321 before the deployment may be finished; the
    // later rounds keep the same order.
    BattleProcessor::sharedBattleProcessor()->requestCaptureDispatchFinish(1);
    ASSERT_TRUE(untilPosted(321));
    BattleProcessor::sharedBattleProcessor()->requestCaptureDeployFinish();
    ASSERT_TRUE(untilPosted(kBattleStarted));
    ASSERT_TRUE(playToTheEnd(kCaptureFinished));
    ASSERT_TRUE(untilPosted(kSlotChanged));
    // The slot takes three battles: the one above and two here. Before each of these two the
    // player must not hold it yet, and after the last he must.
    for (int guard = 0; guard < 2; ++guard) {
        // Slots are numbered from 1 in requests but from 0 in the array, so slot 2 is slots[1].
        EXPECT_NE(world.getCountryCityInfoByCityId(kEnemyCity)->slots[kSlot - 1].holderId, player.role.playerId);
        // Each round waits for the same four messages as the one before. Left counted, they would
        // let every wait pass at once, and playToTheEnd() would return without playing.
        forget();
        BattleProcessor::sharedBattleProcessor()->requestCaptureContinueBattle();
        ASSERT_TRUE(untilPosted(321));
        BattleProcessor::sharedBattleProcessor()->requestCaptureContinueDeploy();
        ASSERT_TRUE(untilPosted(kBattleStarted));
        ASSERT_TRUE(playToTheEnd(kCaptureFinished));
        ASSERT_TRUE(untilPosted(kSlotChanged));
    }
    EXPECT_EQ(world.getCountryCityInfoByCityId(kEnemyCity)->slots[kSlot - 1].holderId, player.role.playerId);
}

TEST_F(ServerWorldTest, ATeamGathersWhereThePlayerLooks)
{
    const ResourcePoint point = *world.resourcePoints.getByIndex(1);
    world.requestCountryResourceInfo(point.resourceId, 0);
    ASSERT_TRUE(untilPosted(kResourceInfoArrived));
    EXPECT_EQ(world.resourceInfo.pointId, point.pointId);
    formTeam(5);
    // The request does not say which field is meant, so the info request above must come first:
    // the team goes to the field last looked at.
    world.requestCountryResourceGather(2);
    // The lookup gives a pointer, and until() takes a null one as "not yet".
    ASSERT_TRUE(until([&] { return world.ownGatherings.getById(point.resourceId); }));
    EXPECT_EQ(world.ownGatherings.getById(point.resourceId)->pointId, point.pointId);
}

TEST_F(ServerWorldTest, APlayerChangesHisGuild)
{
    GuildProcessor& guilds = *GuildProcessor::sharedGuildProcessor();
    guilds.requestLeave();
    ASSERT_TRUE(untilPosted(kPlayerGuildChanged));
    EXPECT_FALSE(guilds.isInGuild());
    guilds.requestList();
    ASSERT_TRUE(untilPosted(kGuildsArrived));
    // Leaving has already posted kPlayerGuildChanged; the wait after joining needs a fresh one.
    forget();
    guilds.requestJoin(guilds.guilds.getById(2)->guildId);
    ASSERT_TRUE(untilPosted(kPlayerGuildChanged));
    // The info is requested before the members and only the members are waited for, so the order
    // matters: the later answer vouches for the earlier.
    guilds.requestInfo();
    guilds.requestMemberList(0);
    ASSERT_TRUE(untilPosted(kGuildMembersArrived));
    EXPECT_EQ(guilds.info.guildId, 2);
    EXPECT_GT(guilds.members.getCount(), 3);
}

TEST_F(ServerWorldTest, EveryKindOfBattleIsPlayed)
{
    BattleProcessor& battles = *BattleProcessor::sharedBattleProcessor();
    DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();
    ArenaProcessor& arena = *ArenaProcessor::sharedArenaProcessor();
    ContendProcessor& contest = *ContendProcessor::sharedContendProcessor();
    FriendProcessor& friends = *FriendProcessor::sharedFriendProcessor();
    NationProcessor& nation = *NationProcessor::sharedNationProcessor();
    friends.requestFriendList();
    arena.requestRefreshOpponent();
    // The arena and the duel both pick opponent 0, so neither list may be empty when the battles
    // start.
    ASSERT_TRUE(until([&] { return friends.friends.count > 0 && arena.opponentCount > 0; }));
    campaign.specialChapterId = campaign.specialStageId = 1;
    // The robbery needs a field that somebody is gathering on, and the nation's challenge below
    // needs a post that somebody holds.
    const auto point = std::ranges::find_if(
        world.resourcePoints, [](const ResourcePoint& candidate) { return candidate.occupantId > 0; });
    const auto post
        = std::ranges::find_if(nation.officials, [](const OfficialEntry& entry) { return entry.playerId > 0; });

    // Each row is one kind of battle: meet brings the enemies into the shared list, deploy starts
    // the fight, and finished is the message that ends it, which differs between kinds.
    const struct {
        const char* name;
        std::function<void()> meet;
        std::function<void()> deploy;
        int finished;
    } kBattles[] = {
        { "arena", [&] { arena.requestChallenge(0); }, [&] { arena.requestFinishDeploy(); }, kBattleFinished },
        { "duel",
            [&] {
                friends.requestChallenge(0);
                untilPosted(kDuelAnswered);
                pass(3); // he thinks it over
            },
            [&] { friends.requestPVPDeployFinish(); }, kBattleFinished },
        { "expedition",
            [&] {
                campaign.requestOpenSpecialDuplicate();
                campaign.requestEnterSpecialDuplicate();
            },
            [&] { campaign.requestDuplicateSpecialDeployFinish(); }, kBattleFinished },
        { "convoy", [&] { battles.requestConvoyChallengeRequest(world.convoys.getByIndex(0)->movementId); },
            [&] { battles.requestConvoyRobDeployFinish(); }, kBattleFinished },
        { "gathering", [&] { battles.requestResourceGatherRobAttach(point->resourceId); },
            [&] { battles.requestResourceGatherRobAttachReady(); }, kCaptureFinished },
        { "bandits", [&] { battles.requestBanditDispatchFinish(world.banditPoints.getByIndex(0)->pointId, 1); },
            [&] { battles.requestBanditDeployFinish(); }, kBarbarianFinished },
        { "barbarians", [&] { battles.requestBarbarianDispatchFinish(1); },
            [&] { battles.requestBarbarianDeployFinish(); }, kCaptureFinished },
        { "nation", [&] { nation.requestChallenge(post->postId); }, [&] { nation.requestFinishDeploy(); },
            kBattleFinished },
        { "contest",
            [&] {
                User::sharedUser()->setMissionType(13);
                User::sharedUser()->addMissionHeroIdAtPos(101, 1, 2); // this team holds hero types
                contest.requestContendSaveDeploy(0);
                contest.requestContendChallengeWait();
                EXPECT_TRUE(untilPosted(kContendWaitChanged));
                // Waits for the player's turn at the head of the contest, for at most 9 turns of
                // 30 seconds, or 270 seconds of game time. The forget() makes each turn wait for
                // its own player list.
                for (int turns = 0; turns < 9 && contest.players.playerIds[0] != player.role.playerId; ++turns) {
                    forget();
                    pass(30);
                    EXPECT_TRUE(untilPosted(kContendPlayersArrived));
                }
                pass(10);
            },
            [&] { contest.requestContendDeployFinish(); }, kContendFinished },
        { "watched", [&] { world.requestWatcherEnterCaptureBattle(202, 2); },
            [&] { world.requestWatcherEnterBattleReady(); }, kWatchedBattleFinished },
    };
    // The teams are formed once, ahead of all the battles; the contest sets up its own under type
    // 13.
    for (const int mission : { 0, 2, 7, 10 })
        formTeam(mission);
    for (const auto& battle : kBattles) {
        SCOPED_TRACE(battle.name);
        DeployHeroList& enemies = HeroProcessor::sharedHeroProcessor()->enemyDeployList;
        // The list is shared by all the battles; the enemies of the last one would otherwise end
        // the wait after meet() at once.
        enemies.clear();
        forget();
        battle.meet();
        ASSERT_TRUE(until([&] { return enemies.getTotalFighting() > 0; }));
        battle.deploy();
        ASSERT_TRUE(until([&] { return battles.battleRunning; }));
        // EXPECT lets the next kinds of battle run even if this one does not finish, while a
        // battle that never starts ends the test.
        EXPECT_TRUE(playToTheEnd(battle.finished));
    }
}

TEST_F(ServerWorldTest, WhomTheWindowOfAFieldShowsIsWhomHeMeets)
{
    const auto point = std::ranges::find_if(
        world.resourcePoints, [](const ResourcePoint& candidate) { return candidate.occupantId > 0; });
    world.requestCountryResourceInfo(point->resourceId, 0);
    // Waits for the info of this very field, not just for any info.
    ASSERT_TRUE(until([&] { return world.resourceInfo.gatherId == point->resourceId; }));
    const DeployHeroList& enemies = HeroProcessor::sharedHeroProcessor()->enemyDeployList;
    BattleProcessor::sharedBattleProcessor()->requestResourceGatherRobAttach(point->resourceId);
    ASSERT_TRUE(until([&] { return enemies.getTotalFighting() > 0; }));
    EXPECT_EQ(enemies.getTotalFighting(), world.resourceInfo.fighting);
    std::vector<std::pair<int, int>> shown, met;
    for (const CountrySlotHero& hero : std::span(world.resourceInfo.heroes, world.resourceInfo.heroCount))
        shown.emplace_back(hero.heroType, hero.level);
    // Cells without a hero are skipped, so met holds just the heroes who stand on the field.
    for (const DeployCell& cell : enemies.cells)
        if (cell.item.heroId > 0)
            met.emplace_back(cell.item.heroType, cell.item.level);
    // The window and the battlefield may list the heroes in different order. (3, 10), (5, 12)
    // matches (5, 12), (3, 10), but a missing, extra or repeated hero does not.
    EXPECT_TRUE(std::ranges::is_permutation(shown, met));
}

TEST_F(ServerWorldTest, TheNationHasMembersOfficialsAndAStore)
{
    NationProcessor& nation = *NationProcessor::sharedNationProcessor();
    nation.requestMemberList();
    nation.requestNationStoreData();
    nation.requestPeerageCount();
    // Counts are kept until forget(), so an answer that comes while another is awaited is not
    // lost.
    for (const int message : { kNationMembersArrived, kNationStoreArrived, kPeerageCountsArrived })
        EXPECT_TRUE(untilPosted(message)) << message;
    EXPECT_GT(nation.members.getCount(), 0);
    // The officials were not requested in this test; they are already there from the login.
    EXPECT_GT(nation.officials.getCount(), 8);
    EXPECT_EQ(nation.getNationEntryByCamp(3)->camp, 3);
    EXPECT_GT(nation.peerageTasks.getCount(), 0);
}

} // namespace
