/*
 * Feeds battle records to the shared BattleProcessor and checks what it keeps: the player's side,
 * results and rewards, troops on their cells, and the ranking of a bandit battle. The processor
 * also depends on the shared User, whose battle type and teams have to be set before a record
 * arrives or a request goes out. Deployments end up in the HeroProcessor's two lists, and
 * mirrorSide decides which one is the player's. The last test needs none of this, as it uses a
 * BattleStatistics of its own.
 */
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Battle/BattleMessages.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "tests/support/ProtocolTest.h"

namespace {

struct BattleProcessorTest : ProtocolTest {
    BattleProcessor& battle = *BattleProcessor::sharedBattleProcessor();
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    User& user = *User::sharedUser();

    // Copies of hero 5 on one and the same cell. Tests then change single ones to tell them apart.
    static std::vector<DeployHeroItem> stand(int count, int row, int column)
    {
        return std::vector<DeployHeroItem>(count, DeployHeroItem { .heroId = 5, .row = row, .column = column });
    }
};

TEST_F(BattleProcessorTest, KnowsThePlayersSide)
{
    // A stage battle puts the player on side 0, a capture only if he is not protecting, and a
    // gathering only if he is the robber. A watched battle leaves the side alone, even when the
    // record says it is a stage.
    const struct {
        int kind, battleType;
        bool isProtecting, isRobber;
        int expected; // 1: as an earlier record has told
    } kCases[] = {
        { kStageBattle, kStageBattle, false, false, 0 },
        { kCaptureBattle, kCaptureBattle, false, false, 0 },
        { kCaptureBattle, kCaptureBattle, true, false, 1 },
        { kGatherBattle, kGatherBattle, false, true, 0 },
        { kGatherBattle, kGatherBattle, false, false, 1 },
        { kFriendBattle, kFriendBattle, false, false, 1 },
        { kContendBattle, kContendBattle, false, false, 1 },
        { kStageBattle, kWatchedBattle, false, false, 1 },
    };
    for (const auto& each : kCases) {
        // Starts from 1, so that a 0 can come only from the record and a 1 means it was left
        // untouched.
        battle.mirrorSide = 1;
        user.setCurrentBattleType(each.battleType);
        user.setIsCaptureProtect(each.isProtecting);
        user.setIsRobber(each.isRobber);
        receive(S2CBattleStart { .kind = each.kind });
        EXPECT_EQ(battle.mirrorSide, each.expected) << "kind " << each.kind << ", type " << each.battleType;
    }
    forget();
    // The start of an arena battle posts nothing at all.
    receive(S2CBattleStart { .kind = kArenaBattle });
    EXPECT_TRUE(allPosted().empty());
}

TEST_F(BattleProcessorTest, KeepsWhatABattleBrought)
{
    S2CBattleFinish end { .kind = kBanditBattle, .result = 1, .roleExperience = 30, .heroExperience = 20 };
    end.awards[0] = { kAwardMoney, 1, 5 };
    // More than the record can hold, so the count has to be cut to its 5 places.
    end.awardCount = 9;
    receive(end);
    EXPECT_EQ(battle.battleResult, 1);
    EXPECT_EQ(battle.reward.battleExp, 30);
    EXPECT_EQ(battle.reward.awardCount, 5);
    EXPECT_EQ(posted(kBattleFinished), 1);
    // None of these kinds may post a second finish, so the count stays at 1.
    for (const int kind : { 4, 9, 11, 12, 99 })
        receive(S2CBattleFinish { .kind = kind });
    EXPECT_EQ(posted(kBattleFinished), 1) << "these have a finish of their own";

    // Replaces the reward of the battle before, so the experience of 30 falls back to 0, and its
    // side becomes mirrorSide.
    S2CCountryBattleFinish capture { .result = 0, .side = 1, .end = kCityFell };
    capture.outcome.awards[0] = { kAwardMoney, 1, 5 };
    capture.outcome.awardCount = 1;
    receive(capture);
    EXPECT_EQ(battle.mirrorSide, 1);
    EXPECT_EQ(battle.reward.battleExp, 0);
    // Award 1 is already there and grows to 5 + 7 = 12. Award 2 takes the next place, but
    // awardCount still tells only what the battle itself brought.
    receive(S2CTreasureBoxAward { .award = { kAwardMoney, 1, 7 } });
    receive(S2CTreasureBoxAward { .award = { kAwardMoney, 2, 7 } });
    EXPECT_EQ(battle.reward.awards[0].count, 12);
    EXPECT_EQ(battle.reward.awards[1].awardId, 2);
    EXPECT_EQ(battle.reward.awardCount, 1);

    // The result goes to the CountryWarProcessor, and the 0 of the capture stays in battleResult.
    receive(S2CCountryWatcherBattleFinish { .winner = 1 });
    EXPECT_EQ(battle.battleResult, 0) << "a watched battle is not the player's";
    EXPECT_EQ(CountryWarProcessor::sharedCountryWarProcessor()->watchFinish.winner, 1);
}

TEST_F(BattleProcessorTest, PutsTroopsOnTheirCells)
{
    receiveList(24, stand(1, 2, 1));
    EXPECT_EQ(heroes.selfDeployList.getItem(2, 1)->heroId, 5);
    // An empty list still clears the cells filled by the one before.
    receiveList<DeployHeroItem>(24, {});
    EXPECT_EQ(heroes.selfDeployList.getItem(2, 1)->heroId, 0);
    receiveList<DeployHeroItem>(25, {});
    // None of the three lists so far may have posted it.
    EXPECT_EQ(posted(kBattleDeployed), 0);

    // A country battle: the side decides whose troops they are, and the first free cells take them.
    const auto sendSide = [this](int side, const std::vector<DeployHeroItem>& troops) {
        // Four numbers lead the record: its id, the kind of battle, the side and the number of
        // troops. The troops follow as raw bytes, so the order here has to match what the
        // processor reads.
        const int32_t head[] = { 216, kCaptureBattle, side, static_cast<int32_t>(troops.size()) };
        std::string record(reinterpret_cast<const char*>(head), sizeof(head));
        record.append(reinterpret_cast<const char*>(troops.data()), troops.size() * sizeof(DeployHeroItem));
        receiveBytes(record);
    };
    receive(S2CWatchLayout { .watchSide = 1 });
    EXPECT_EQ(battle.mirrorSide, 1);
    std::vector<DeployHeroItem> troops = stand(11, 0, 0);
    // Row -1 stands nowhere and uses up no cell. Troops 1 to 9 then fill the nine cells, and hero
    // 6 must find none left.
    troops[0].row = -1;
    troops[10].heroId = 6; // the tenth that stands somewhere
    sendSide(1, troops);
    for (const DeployCell& cell : heroes.selfDeployList.cells) {
        EXPECT_EQ(cell.item.heroId, 5);
        // The player is on side 1, so his troops are mirrored: row 0 becomes 2 and column 0
        // becomes 10.
        EXPECT_EQ(cell.item.row, 2);
        EXPECT_EQ(cell.item.column, 10);
    }
    // Side 0 is now the enemy. Its column 1 becomes 9 by the same mirroring.
    sendSide(0, stand(1, 1, 1));
    EXPECT_EQ(heroes.enemyDeployList.cells[0].item.column, 9);
}

TEST_F(BattleProcessorTest, RanksWhoHurtsTheBandits)
{
    std::vector<BanditDamagePlayer> players;
    // Equal damage for 25 players, with kills falling from 100 to 76. Only the first 20 are kept.
    for (int i = 0; i < 25; ++i)
        players.push_back({ .playerId = i + 1, .damage = 10, .kills = 100 - i });
    receiveList(238, players);
    EXPECT_EQ(battle.banditPlayerCount, 20);
    forget();
    // Damage of 11 against 10 lifts player 20 from last to first, and 19 slides to the end. A
    // changed order posts its own message before the damage.
    receive(S2CBanditDamagePlayerDamage { .playerId = 20, .damage = 11, .kills = 100 });
    EXPECT_EQ(battle.banditPlayers[0].playerId, 20);
    EXPECT_EQ(battle.banditPlayers[19].playerId, 19);
    EXPECT_EQ(allPosted(), (std::vector<int> { kBanditPlayersChanged, kBanditDamaged }));
    forget();
    // Player 20 already leads, so the order stays. Player 77 is not in the list and is not added,
    // so both records report only damage.
    receive(S2CBanditDamagePlayerDamage { .playerId = 20, .damage = 12, .kills = 101 });
    receive(S2CBanditDamagePlayerDamage { .playerId = 77, .kills = 500 });
    EXPECT_EQ(allPosted(), (std::vector<int> { kBanditDamaged, kBanditDamaged }));
}

TEST_F(BattleProcessorTest, SendsTheTeamOfEachBattle)
{
    for (const int mission : { 0, 2, 7, 10, 12, 15 }) {
        // The hero's id carries the mission, so the hero in a request tells whose team was sent:
        // 102 is from mission 2.
        user.setMissionType(mission);
        user.addMissionHeroIdAtPos(100 + mission, 2, 1);
    }
    const struct {
        void (BattleProcessor::*request)();
        int id, hero;
    } kDeployments[] = {
        { &BattleProcessor::requestCaptureDeployFinish, 134, 102 },
        { &BattleProcessor::requestConvoyRobDeployFinish, 181, 100 },
        { &BattleProcessor::requestBarbarianDeployFinish, 195, 102 },
        { &BattleProcessor::requestBanditDeployFinish, 271, 107 },
        { &BattleProcessor::requestMercenaryBorrowDeployFinish, 337, 112 },
        { &BattleProcessor::requestVersusContinueDeploy, 415, 115 },
    };
    for (const auto& each : kDeployments) {
        std::invoke(each.request, battle);
        const auto request = sent<RequestDeploy>(each.id);
        // A deployment is as long as its team, here with a single hero.
        EXPECT_EQ(allSent().back().size(), 20U);
        EXPECT_EQ(request.heroes[0].heroId, each.hero) << each.id;
        EXPECT_EQ(request.heroes[0].row, 2);
    }
    battle.requestBarbarianDispatchFinish(3);
    // 16 bytes and 12 for each hero: 28 with the one of mission 10. The bandits' request has a
    // fixed length with all five places, 16 + 60 = 76.
    EXPECT_EQ(allSent().back().size(), 28U);
    EXPECT_EQ(sent<RequestDispatch>(194).heroes[0].heroId, 110);
    battle.requestBanditDispatchFinish(55, 3);
    EXPECT_EQ(allSent().back().size(), 76U) << "whatever the number of heroes";
    EXPECT_EQ(sent<RequestDispatch>(270).targetId, 55);
    // Sending troops against bandits also sets the battle type, on which later records depend.
    EXPECT_EQ(user.getCurrentBattleType(), kBanditBattle);

    // The same call sends another request once the stage type is 1, so there is one of each.
    battle.requestCaptureBattleRetreat();
    user.setStageType(1);
    battle.requestCaptureBattleRetreat();
    EXPECT_EQ(sentCount(260), 1);
    EXPECT_EQ(sentCount(420), 1);
}

TEST(BattleStatistics, HasFiveHeroesOnEachSide)
{
    BattleStatistics statistics;
    // One more than a side can hold. The sixth is dropped and not put in another's place.
    for (int hero = 1; hero <= 6; ++hero)
        statistics.createItem(0, hero);
    EXPECT_EQ(statistics.getStatisticsItem(0, 6), nullptr);
    statistics.getStatisticsItem(0, 5)->startValue = 30;
    // Creating a hero who is already there must keep his values and not start him afresh.
    statistics.createItem(0, 5);
    EXPECT_EQ(statistics.getStatisticsItem(0, 5)->startValue, 30);
    EXPECT_EQ(statistics.getStatisticsItem(1, 5), nullptr);
}

} // namespace
