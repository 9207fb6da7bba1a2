/*
 * Turns back from one kind of battle after another, once at the deployment and once from the
 * running fight, and checks which request goes out and where the player ends up. Battles reached
 * from the manor share turnBackTwice(), which gets the way to the deployment as a function and the
 * two request numbers. The two tests that start on the map go step by step, since there a
 * cancelled battle leads back to the map.
 */
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

/// Each kind of battle is left in its own way, by its own request.
struct RetreatJourney : WorldMapJourney {
    /// Twice to the deployment: he turns back there, and then from the running battle.
    void turnBackTwice(const std::function<void()>& reachDeployment, int cancelRequest, int retreatRequest)
    {
        // The way is walked twice, so reachDeployment must work again from the manor and has to
        // renew whatever the first visit has used up.
        reachDeployment();
        waitForPanel(kUiBattleBeforeDeployPanel);
        // Clears the requests made on the way, so that just the cancelling is counted.
        forget();
        tap("btn_cancel_battle");
        EXPECT_EQ(sentCount(cancelRequest), 1);
        // A failed assertion here leaves this helper alone, and the test that called it runs on.
        ASSERT_TRUE(isInStage(kManorStage));
        closeWindows();

        reachDeployment();
        waitForPanel(kUiBattleBeforeDeployPanel);
        tap("btn_fight");
        giveUp(retreatRequest);
    }
};

TEST_F(RetreatJourney, FromTheArena)
{
    const auto challenge = [this] {
        // Runs before each of the two visits, so the second is stopped neither by spent challenges
        // nor by the pause.
        player().setCounter(kCounterArenaChallenges, 5);
        skip(3600); // the pause after a challenge
        closeWindows();
        tap("node_building_arena");
        tap("opponent_1,btn_challenge");
    };
    // 35 cancels at the deployment and 39 gives up the fight, the same number that BattleHudTest
    // expects for the arena.
    turnBackTwice(challenge, 35, 39);
    EXPECT_TRUE(isInStage(kManorStage));
}

TEST_F(RetreatJourney, FromADuelForAPost)
{
    const auto challenge = [this] {
        tap("btn_country");
        tap("btn_official");
        wait(1);
        tap(row("listview", 0, "item_2,touch"));
        tap("btn_sure");
    };
    turnBackTwice(challenge, 438, 440);
    EXPECT_TRUE(isInStage(kManorStage));
    // A duel that was given up must not bring him the post.
    EXPECT_EQ(player().attributes.officialType, 0);
}

TEST_F(RetreatJourney, FromADuelForAPostToTheNationOverTheMapWhereNoticesAppear)
{
    enterMap();
    tap("btn_country");
    tap("btn_official");
    wait(1);
    tap(row("listview", 0, "item_2,touch"));
    tap("btn_sure");
    waitForPanel(kUiBattleBeforeDeployPanel);
    tap("btn_cancel_battle");
    // Begun from the map, the cancelled duel leads back to the map and not to the manor, which is
    // why turnBackTwice() does not fit here.
    ASSERT_TRUE(isInStage(kCountryWarStage));
    EXPECT_TRUE(isOpen(kUiNationMainPanel));
    // The notices wait for a moment after the return and then open over the map with the nation
    // panel still there.
    wait(1);
    EXPECT_TRUE(isOpen(kUiBigEventPanel));
}

TEST_F(RetreatJourney, FromADuelWithAFriendWhichIsLostThen)
{
    const auto challenge = [this] {
        tap("node_building_friend");
        tap("=Tobin Hart,btn_challenge");
    };
    turnBackTwice(challenge, 25, 27);
    // Here the request does not leave the stage. The battle is counted as lost, and the result
    // panel tells him so.
    waitForPanel(kUiPvpBattleResultPanel);
    EXPECT_TRUE(showsText("Defeat"));
}

TEST_F(RetreatJourney, FromAnExpedition)
{
    const auto setOut = [this] {
        tap("node_building_expedition");
        wait(2);
        tap("stage_0,touchLayout");
        tap("btn_fighting");
        tap("btn_quick_deploy");
        tap("btn_teamCon");
    };
    turnBackTwice(setOut, 43, 44);
    EXPECT_TRUE(isInStage(kManorStage));
}

TEST_F(RetreatJourney, FromASlotAndFromTheDeploymentAgainstItsGuard)
{
    constexpr int kVan = 1;
    const int cityId = sample::Land::get().getFront(1).enemyCity;
    const sample::Cities& cities = *player().find<sample::Cities>();
    // Slot 2 if somebody holds it, otherwise slot 3, so that there is a guard to fight.
    const int slotId = cities.findSlot(cityId, 2)->holderKind != 0 ? 2 : 3;
    const int holder = cities.findSlot(cityId, slotId)->holderId;
    enterMap();
    player().find<sample::Marches>()->encamp(kVan, cityId);
    tapCity(cityId);
    tap(formatted("hero_slot_%d,btn_hero", slotId));
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    giveUp(260);
    waitForPanel(kUiCountryWarCityPanel);
    // Giving up must leave the slot with the holder it had before.
    EXPECT_EQ(cities.findSlot(cityId, slotId)->holderId, holder);

    tap(formatted("hero_slot_%d,btn_hero", slotId));
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    // This time the fight is won to its end. The next button leads to another deployment, which is
    // then cancelled with request 138.
    fightUntil(kUiCaptureBattleResultSequencePanel);
    tap("btn_next");
    tap("btn_cancel_battle");
    EXPECT_EQ(sentCount(138), 1);
    EXPECT_TRUE(isInStage(kCountryWarStage));
    EXPECT_NE(cities.findSlot(cityId, slotId)->holderId, player().role.playerId) << "a guard had stepped in";
}

} // namespace
