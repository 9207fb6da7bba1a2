/*
 * Starts battle and map stages directly through the game manager and looks at the requests they
 * send and at the state they leave in User and the processors. The battle tests set the kind of
 * battle and its flags before the stage starts, because the start decides on the request. The map
 * tests call the preload steps by hand, with the answer of the server fed in between.
 */
#include "Game/Framework/CountryWarStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "tests/support/UiTest.h"

namespace {

struct StageTest : UiTest {
    GameManager& game = *GameManager::getInstance();
    User& user = *User::sharedUser();

    // Forgets the earlier messages first, so that the result holds just what this start sends, in
    // order.
    std::vector<int> requestsOf(int stage)
    {
        forget();
        game.startStage(stage);
        return sentIds();
    }
};

using BattleStageTest = StageTest;

// One row for each kind of battle or flag, with the requests expected at the start. An empty list
// means that the stage must send nothing.
TEST_F(BattleStageTest, TellsTheServerWhichBattleItIsReadyFor)
{
    const struct {
        const char* name;
        BattleKind kind;
        std::function<void(User&)> setUp;
        std::vector<int> requests;
    } kCases[] = {
        { "campaign", kStageBattle, {}, {} },
        { "capture", kCaptureBattle, {}, { 134 } },
        { "defence comes first", kCaptureBattle,
            [](User& user) {
                user.setIsCaptureProtect(true);
                user.setIsCaptureConsecBattle(true);
            },
            { 259 } },
        { "next capture", kCaptureBattle, [](User& user) { user.setIsCaptureConsecBattle(true); }, {} },
        { "robber", kGatherBattle, [](User& user) { user.setIsRobber(true); }, { 265 } },
        { "robbed", kGatherBattle, [](User& user) { user.setIsRobber(false); }, { 267 } },
        { "watcher", kWatchedBattle, [](User& user) { user.setWatcherType(6); }, { 148 } },
        { "unknown watcher", kWatchedBattle, [](User& user) { user.setWatcherType(7); }, {} },
        { "mercenaries", kMercenaryBattle, {}, { 337 } },
    };
    for (const auto& each : kCases) {
        // Leaves the battle of the row before, so that the next start enters the stage anew. The
        // two capture flags are cleared after that, or they would reach into rows that do not set
        // them.
        game.startStage(kLoadStage);
        user.setCurrentBattleType(each.kind);
        user.setIsCaptureProtect(false);
        user.setIsCaptureConsecBattle(false);
        if (each.setUp)
            each.setUp(user);
        EXPECT_EQ(requestsOf(kBattleStage), each.requests) << each.name;
        // The count covers the start and this first update together.
        game.update(0.01f);
        EXPECT_EQ(posted(130), 1) << each.name;
    }
}

// A defence that arrives during a battle becomes the active one when the stage is left, while the
// robber flag is cleared.
TEST_F(BattleStageTest, LeavesAWaitingDefenceForTheNextBattle)
{
    game.startStage(kBattleStage);
    user.setIsCaptureWaitingProtect(true);
    user.setIsRobber(true);
    game.startStage(kLoadStage);
    EXPECT_TRUE(user.getIsCaptureProtect());
    EXPECT_FALSE(user.getIsRobber());
}

using MapStageTest = StageTest;

// The stage is not ready before the cities arrive. Until then resumePreload repeats the request,
// which raises the count to 2; afterwards it sends nothing more.
TEST_F(MapStageTest, WaitsForTheCities)
{
    GameStage& map = *game.getStage(kCountryWarStage);
    map.startPreload();
    EXPECT_EQ(sentCount(118), 1);
    EXPECT_FALSE(map.preloadUpdate(0));
    map.resumePreload();
    EXPECT_EQ(sentCount(118), 2);
    receive(117, { 0, 0 });
    EXPECT_TRUE(map.preloadUpdate(0));
    map.resumePreload();
    EXPECT_EQ(sentCount(118), 2);
}

// The same preload runs twice, and the place that was left decides. After the world map the camp
// stays 3; after the home city it becomes the camp of the versus map, and the 3 is kept in
// savedCamp.
TEST_F(MapStageTest, GivesThePlayerACampOfTheVersusMap)
{
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    VersusProcessor::sharedVersusProcessor()->info.ownCamp = kVersusFirstCamp;
    player.role.camp = 3;
    game.startStage(kCountryWarStage);
    // The load stage stands between the two places, as in a real change of stage.
    game.startStage(kLoadStage);
    game.getStage(kVersusStage)->startPreload();
    EXPECT_EQ(player.role.camp, 3) << "it comes from the world map";
    game.startStage(kManorStage);
    game.startStage(kLoadStage);
    game.getStage(kVersusStage)->startPreload();
    EXPECT_EQ(player.role.camp, kVersusFirstCamp);
    EXPECT_EQ(player.savedCamp, 3);
    EXPECT_EQ(CountryWarProcessor::sharedCountryWarProcessor()->stageType, 1);
}

} // namespace
