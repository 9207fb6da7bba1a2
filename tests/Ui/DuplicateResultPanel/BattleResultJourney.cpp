#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarMap.h"
#include "sample/server/Cities.h"
#include "tests/Ui/DuplicateResultPanel/BattleJourney.h"

namespace {

constexpr int kForeignCity = 202, kSlot = 2;

struct BattleResultJourney : BattleJourney {
    void goToMap()
    {
        player().find<sample::Cities>()->life = sample::Life::Still;
        goToStage(kCountryWarStage);
        wait(3); // the opening flight
    }
    void lookAtSlot()
    {
        goToMap();
        war().requestCityInfo(kForeignCity);
        war().requestSlotDefenseList(kForeignCity, kSlot);
        step(0.1);
    }
    static CountryWarProcessor& war() { return *CountryWarProcessor::sharedCountryWarProcessor(); }
    static void lineUpForMission(int mission)
    {
        User::sharedUser()->flushMission(mission, User::sharedUser()->getMission(0));
    }
};

TEST_F(BattleResultJourney, AnArenaFightAndAContestLeadHome)
{
    ArenaProcessor::sharedArenaProcessor()->requestRefreshOpponent();
    step(0.1);
    ArenaProcessor::sharedArenaProcessor()->requestChallenge(0);
    fightUntil(kUiPvpBattleResultPanel);
    EXPECT_TRUE(showsText("Victory") && isShown("shine_effect"));
    EXPECT_LT(find<engine::LoadingBar>("node_hero_0,loading_exp")->getPercent(), 100);
    tap("button_close");
    EXPECT_TRUE(isInStage(kManorStage));

    lineUpForMission(13);
    ContendProcessor::sharedContendProcessor()->requestContendChallengeWait();
    fightUntil(kUiContendBattleResultPanel);
    EXPECT_EQ(text("player_contend_item_1,txt_name"), "Ilse Brook");
    tap("btn_back");
    EXPECT_TRUE(isInStage(kManorStage));
}

TEST_F(BattleResultJourney, BanditsCanBeAttackedAgainWhileTheirPointStands)
{
    goToMap();
    const auto whole = std::ranges::find_if(
        war().banditPoints, [](const BanditPoint& point) { return point.life == point.maxLife; });
    const int bandits = whole->banditId;
    const auto attack = [&] {
        war().requestCountryBanditInfo(bandits);
        lastBattle().requestBanditDispatchFinish(bandits, 1);
        fightUntil(kUiCaptureBattleResultPanel);
    };
    attack();
    EXPECT_NE(text("fnt_enemy_deploy_num"), "0");
    EXPECT_TRUE(isShown("award_0"));
    tap("btn_Again");
    EXPECT_TRUE(isOpen(kUiCountryWarSelectCityHerosPanel));
    tap("btn_close");
    tap("btn_back");
    EXPECT_TRUE(isInStage(kCountryWarStage));

    attack();
    tap("btn_Again");
    EXPECT_EQ(lastTip(), gameText(385));
}

TEST_F(BattleResultJourney, CapturesASlotGoesOnOnceAndRetreatsToWhereHeWas)
{
    lookAtSlot();
    const engine::Vec2 place { 5000, 4000 };
    CountryWarMap::getInstance()->setCameraPosition(place);
    lineUpForMission(2);
    lastBattle().requestCaptureDispatchFinish(1);
    fightUntil(kUiCaptureBattleResultSequencePanel);
    EXPECT_TRUE(text("txt_guard_queue_count_progress").starts_with("2/"));
    EXPECT_TRUE(isShown("txt_timer"));

    tap("btn_next");
    fightUntil(kUiCaptureBattleResultSequencePanel);
    EXPECT_EQ(text("fnt_win_times"), formatText(408, 2));
    EXPECT_TRUE(isShown("img_enemy_withdraw"));
    tap("btn_retreat");
    EXPECT_EQ(sentCount(137), 1);
    EXPECT_TRUE(isInStage(kCountryWarStage));
    EXPECT_EQ(CountryWarMap::getInstance()->getCameraPosition(), place);
}

TEST_F(BattleResultJourney, AWatcherStaysForTheAttackersNextBattle)
{
    lookAtSlot();
    war().requestWatcherEnterCaptureBattle(kForeignCity, kSlot);
    fightUntil(kUiWatchBattleResultPanel);
    EXPECT_EQ(text("txt_right_name"), "Maren Low");
    EXPECT_TRUE(isShown("node_win_times_left") && isShown("node_city_info"));
    tap("btn_continue");
    EXPECT_EQ(text("txt_right_name"), "Ruben Clay");
    const std::string countdown = text("txt_count_down");
    skip(10);
    EXPECT_NE(text("txt_count_down"), countdown);
    skip(20);

    fightUntil(kUiWatchBattleResultPanel);
    EXPECT_EQ(text("txt_right_name"), "Ruben Clay");
    EXPECT_TRUE(isShown("node_win_times_right"));
    EXPECT_FALSE(isShown("btn_continue"));
    tap("btn_back");
    EXPECT_TRUE(isInStage(kCountryWarStage));
}

/// The player has left the mailbox open: is it there again?
TEST_F(BattleResultJourney, EachResultRestoresWhatItsBattleAsks)
{
    constexpr struct {
        int from;
        BattleKind type;
        int panel;
        const char* button;
        bool isRestored;
    } kCases[] = {
        { kManorStage, kArenaBattle, kUiPvpBattleResultPanel, "button_close", true },
        { kManorStage, kFriendBattle, kUiPvpBattleResultPanel, "button_close", false },
        { kManorStage, kContendBattle, kUiContendBattleResultPanel, "btn_back", true },
        { kCountryWarStage, kFriendBattle, kUiPvpBattleResultPanel, "button_close", true },
        { kCountryWarStage, kNationBattle, kUiPvpBattleResultPanel, "button_close", true },
        { kCountryWarStage, kConvoyBattle, kUiPvpBattleResultPanel, "button_close", false },
        { kCountryWarStage, kMercenaryBattle, kUiCaptureBattleResultPanel, "btn_back", true },
        { kCountryWarStage, kGatherBattle, kUiCaptureBattleResultPanel, "btn_back", false },
        { kCountryWarStage, kCaptureBattle, kUiCaptureBattleResultSequencePanel, "btn_back", true },
        { kCountryWarStage, kWatchedBattle, kUiWatchBattleResultPanel, "btn_back", false },
        { kCountryWarStage, kWatchedBattle, kUiWatchBattleWaitPanel, "btn_back", true },
        { kVersusStage, kVersusBattle, kUiCaptureBattleResultSequencePanel, "btn_back", true },
        { kVersusStage, kBanditBattle, kUiCaptureBattleResultPanel, "btn_back", false },
    };
    for (const auto& [from, type, panel, button, isRestored] : kCases) {
        SCOPED_TRACE(formatted("type %d, panel %d", type, panel));
        if (!isInStage(from))
            goToStage(from);
        openPanel(kUiMailPanel);
        User::sharedUser()->setCurrentBattleType(kStageBattle);
        goToStage(kBattleStage);
        User::sharedUser()->setCurrentBattleType(type);
        openPanel(panel);
        tap(button);
        EXPECT_TRUE(isInStage(from));
        EXPECT_EQ(isOpen(kUiMailPanel), isRestored);
    }
}

} // namespace
