/*
 * Plays whole fights the way a player would, with the client running against the sample server.
 * The helpers lead from the manor through the deployment into a stage, or from the map to a camp
 * under attack, and each waits for its panel before it returns. The tests then compare what the
 * client shows with the server's records, which they also change directly to set up a situation.
 * Stage tests call enterStage() and then fight(); map tests call enterMap() before anything else.
 */
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/SkillRange.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattleWatchPanel.h"
#include "Game/Ui/DialogPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "sample/server/Fronts.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

constexpr int kCastRequest = 8, kLeaveStageRequest = 5, kInviteRequest = 153, kLeaveWatchRequest = 149;
constexpr int kRobbed = 2;

// Adds the ways into a fight to the map journey. The helpers tap what is on the screen, so each
// has to start from the place it expects.
struct FightJourney : WorldMapJourney {
    static BattleProcessor& battle() { return *BattleProcessor::sharedBattleProcessor(); }
    // Tries the ids 1 to 119 one by one and passes over those without a troop. Each visible range
    // adds one.
    static int countMarkedTroops()
    {
        int marked = 0;
        for (int id = 1; id < 120; ++id)
            if (const Troop* troop = TroopContainer::sharedTroopContainer()->searchTroopById(id))
                marked += troop->skillRange->isVisible();
        return marked;
    }
    // Starts in the manor with no window in the way and ends at the deployment, before any hero
    // has been moved.
    void enterStage()
    {
        tap("node_building_dup");
        tap("pageview_dup,#1,node_stage_1,layout_touch");
        tap("btn_fighting");
        waitForPanel(kUiBattleBeforeDeployPanel);
    }
    /// Through the talk that may stand before a stage.
    void fight()
    {
        tap("btn_fight");
        // A stage without talk skips the loop. The limit of four taps keeps a dialog that never
        // closes from hanging the test.
        for (int line = 0; line < 4 && isOpen(kUiDialogPanel); ++line)
            tap("layout_touch_dialog_panel");
        waitForPanel(kUiBattlePanel);
    }
    /// From the map.
    CountryEncampMain watchFightForCamp()
    {
        // Copied, since the list may change while the fight goes on. One camp must be in battle,
        // or the search ends at the end of the list and there is nothing to copy.
        const CountryEncampMain attacked = *std::ranges::find(war().encamps, 1, &CountryEncampMain::battleState);
        lookAt(cityAt(attacked.cityId));
        // Looked up again at every check, because the troop may appear only after the view has
        // moved to the city.
        const auto troop = [&] { return CountryWarTocampTroopManager::getInstance()->getTroop(attacked.encampId); };
        waitUntil(troop);
        tapTroop(troop(), "layout_touch");
        tap(row("list_heros", 0, "btn_receive"));
        waitForPanel(kUiBattleWatchPanel);
        return attacked;
    }
};

TEST_F(FightJourney, ATeamHasOnePowerWhereverItIsShown)
{
    sample::Player& lord = player();
    // Without a group the loop below would check nothing and still pass.
    ASSERT_FALSE(lord.find<sample::Marches>()->getGroups().empty());
    for (const CountryEncampInfo& group : lord.find<sample::Marches>()->getGroups()) {
        // The sum over the heroes, as the picker adds them up, has to match the power that the
        // server gives for the group.
        int inPicker = 0;
        for (const CountryGuardHero& hero : std::span(group.heroes, group.heroCount))
            inPicker += heroBag().getHeroEntryById(hero.heroId)->totalFighting;
        EXPECT_EQ(group.fighting, inPicker) << group.groupId;
    }

    // The global player() is the client's own record, while the one of the fixture is the player
    // on the sample server.
    const int atFirst = ::player().calculateTotalDeployHeroFighting();
    EXPECT_EQ(::player().attributes.fighting, atFirst);
    sample::Heroes& heroes = *lord.find<sample::Heroes>();
    // The hero is raised on the server, and the wait gives the news time to reach the client.
    heroes.raise(*heroes.all().find(1), 1, 0);
    wait(2);
    const int inFormation = ::player().calculateTotalDeployHeroFighting();
    // Makes sure that the power has really moved. Otherwise the comparisons after it would hold
    // with the old number too.
    EXPECT_GT(inFormation, atFirst);
    EXPECT_EQ(::player().attributes.fighting, inFormation);
    enterStage();
    EXPECT_EQ(text("fnt_fighting_self"), "Power " + std::to_string(inFormation));
}

TEST_F(FightJourney, SkillsAreCastByHandAndThenByTheServer)
{
    enterStage();
    fight();
    std::vector<int> ownCasters;
    // The record comes for the casts of both sides, and side 0 is the player's own.
    whenPosted(kSkillCast, [&](const S2CSkillCast& record) {
        if (record.side == 0)
            ownCasters.push_back(record.heroId);
    });
    waitUntil([&] { return isShown("hero_5,effect"); }); // the archers
    const engine::Vec2 card = middleOf("hero_5");
    touchDown(card);
    look("holding");
    // While the card is held, the troops in range are marked. They must all be cleared once the
    // cast has come back.
    EXPECT_GT(countMarkedTroops(), 1);
    // Read before the finger is lifted, as the release is what pays for the skill.
    const int morale = battle().morale;
    up(card);
    waitUntil([&] { return !ownCasters.empty(); });
    // Morale counts quarters, so more than three whole points must be gone, even with what has
    // been gained during the wait.
    EXPECT_LT(battle().morale, morale - 12);
    EXPECT_EQ(countMarkedTroops(), 0);
    waitUntil([&] { return posted(kSkillNameShown) > 0; });

    tap("switch_auto_skill");
    waitUntil([&] { return ownCasters.size() > 1; });
    // A second skill of his own has been cast, yet the client has still asked just once: with the
    // switch on, the server casts by itself.
    EXPECT_EQ(sentCount(kCastRequest), 1);
}

TEST_F(FightJourney, OnlyWhoFightsKeepsTheNewPlacesOfHisHeroes)
{
    // A copy of the formation as it was, to compare with after the move.
    const DTOHeroMission atFirst = user().getMission(0);
    enterStage();
    drag("selfDeploy_5", "selfDeploy_6");
    // Shows that the drag has changed something, without which the check after turning back would
    // prove nothing.
    EXPECT_FALSE(user().isMissionEqual(0, atFirst));
    tap("btn_cancel_battle");
    waitForStage(kManorStage);
    EXPECT_TRUE(user().isMissionEqual(0, atFirst));

    closeWindows();
    enterStage();
    drag("selfDeploy_5", "selfDeploy_6");
    const DTOHeroMission moved = user().getMission(0);
    fight();
    EXPECT_TRUE(user().isMissionEqual(0, moved));
    // After the restart the client has to get the formation from the server, so this shows that
    // the new places were kept there too.
    restartClient();
    EXPECT_TRUE(user().isMissionEqual(0, moved));
}

TEST_F(FightJourney, AStageShowsWhoRestrainsWhomAndCanBeGivenUp)
{
    enterStage();
    // The move brings a hero opposite one he restrains, or who restrains him, which shows the
    // effect.
    drag("selfDeploy_5", "selfDeploy_6");
    EXPECT_GT(countShown("node_restainEffect"), 0);
    fight();
    waitUntil([&] { return showsText("Hold the line!"); });
    tap("btn_retreat");
    // The first question is declined. The count of one request below shows that declining has sent
    // nothing.
    tap("btn_cancel");
    EXPECT_TRUE(isOpen(kUiBattlePanel));
    tap("btn_retreat");
    tap("btn_sure");
    EXPECT_EQ(sentCount(kLeaveStageRequest), 1);
    EXPECT_TRUE(isInStage(kManorStage));
}

TEST_F(FightJourney, AWatcherCheersSupportsInvitesPicksABoxAndLeaves)
{
    enterMap();
    const CountryEncampMain attacked = watchFightForCamp();
    ASSERT_TRUE(isOpen(kUiBattleWatchPanel)) << "the tap has missed the camp";
    auto& panel = *findOpenPanel<UiBattleWatchPanel>();
    EXPECT_EQ(text("txt_otherName"), TextValue(attacked.ownerName).toString());
    // On the enemy's side the watcher sits in item_4, and item_0 stays empty.
    EXPECT_TRUE(isShown("enemyWatchList,item_4") && !isShown("enemyWatchList,item_0"));

    tap("btn_guwu");
    EXPECT_EQ(text("selfWatchList,item_0,txt_inspire_addition"), "5%");
    EXPECT_EQ(text("selfWatchList,txt_attack_add"), "+5%");
    // A cheer is followed by a pause, and so is the support below. The wait near the end lasts
    // until both are over.
    EXPECT_FALSE(panel.isInspirable());

    const int soldiers = player().attributes.soldiers;
    tap("btn_send_soldiers");
    EXPECT_EQ(text("support_award_node,txt_value"), "10");
    EXPECT_LT(player().attributes.soldiers, soldiers);
    EXPECT_TRUE(showsText("sends soldiers"));
    // During the pause a cover lies over the button and answers the tap with a tip.
    tap("layout_cool_down");
    EXPECT_EQ(lastTip(), gameText(1364));
    EXPECT_FALSE(isShown("selfWatchList,item_4"));
    tap("btn_watch_invite");
    EXPECT_EQ(sentCount(kInviteRequest), 1);
    EXPECT_TRUE(isShown("selfWatchList,item_4")) << "a countryman has followed";

    // Taken before the box appears, so the difference holds the full 400 whichever step books
    // them.
    const int coins = player().attributes.coin;
    waitUntil([&] { return posted(kTreasureBoxAwarded) > 0; });
    EXPECT_EQ(text("node_award,txt_name"), "Coins");
    tap(middleOf("img_box"));
    EXPECT_EQ(player().attributes.coin, coins + 400);
    EXPECT_EQ(countShown("img_box"), 0);

    waitUntil([&] { return panel.isInspirable() && panel.isSupportable(); });
    tap("btn_retreat");
    EXPECT_EQ(sentCount(kLeaveWatchRequest), 1);
    EXPECT_TRUE(isInStage(kCountryWarStage));
}

TEST_F(FightJourney, AfterTheFightForACampAWatcherIsOfferedNoOther)
{
    enterMap();
    sample::Fronts& fronts = *player().find<sample::Fronts>();
    const int ownerId = std::ranges::find(war().encamps, 1, &CountryEncampMain::battleState)->ownerId;
    // The running battle is closed and another opened for the same owner, so watchFightForCamp()
    // still finds a camp in battle.
    fronts.closeBattle(kEncampBattle, ownerId);
    fronts.openBattle(kEncampBattle, ownerId, fronts.besieger(), *sample::findPerson(ownerId)); // who is stronger
    watchFightForCamp();
    // Watches to the end, as the offer to go on would stand on the result panel.
    fightUntil(kUiWatchBattleResultPanel);
    EXPECT_TRUE(isShown("node_win_times_left"));
    EXPECT_FALSE(isShown("btn_continue"));
}

TEST_F(FightJourney, TheOwnCountrysDefenceIsSeenTurnedRound)
{
    enterMap();
    const auto robbed = std::ranges::find(war().resourcePoints, kRobbed, &ResourcePoint::pointState);
    // The name is copied at once, since the record of the point may change when the robbery is
    // over.
    const std::string gatherer = robbed->occupantName;
    tapPlace(*findPlace<ResourcePosConfig>(robbed->pointId));
    tap("btn_watch");
    waitForPanel(kUiBattleWatchPanel);
    EXPECT_EQ(text("txt_selfName"), gatherer);
    // A negative scale turns the arrow round: the attack comes from the other side of the screen.
    EXPECT_LT(find("img_arrow_attack")->getScaleX(), 0);
    EXPECT_FALSE(isShown("btn_watch_invite") || isShown("btn_send_soldiers"));
    waitUntil([&] { return rowCount("list_reports") == 2; });
    EXPECT_TRUE(isShown(row("list_reports", 0, "img_enmy")) && isShown(row("list_reports", 1, "img_self")));
    const Troop* defender = TroopContainer::sharedTroopContainer()->searchTroopById(103);
    ASSERT_TRUE(defender);
    // The defender must be side 0 and stand in the left half, so the board itself is turned and
    // not just the names.
    EXPECT_TRUE(defender->side == 0 && defender->gridPos.column < 5);
    wait(10);
    tap("btn_retreat");
    waitForControls();
}

TEST_F(FightJourney, ABanditBattleRanksItsHuntersAndTheirCountries)
{
    enterMap();
    // The attack costs a raid token, so he is given one on the server first.
    player().give(sample::prop(kRaidToken));
    tapPlace(*findPlace<BanditPosConfig>(war().banditPoints.begin()->pointId));
    tap("btn_attack");
    tap("list_item_0,btn_deploy");
    tapText("Fight");
    waitForPanel(kUiBattlePanel);
    // Long enough for the last of the four hunters to have done damage, which the row with index 3
    // then shows.
    wait(12);
    EXPECT_EQ(text("node_battle_actor_list,txt_count"), "4");
    EXPECT_NE(text(row("list_view_actors", 3, "txt_damage")), "0");
    EXPECT_EQ(picture("rank_item_0,img_rank_camp"), g_CommonCampFlagsSmall[player().role.camp]);
    // Three countries have a rank, so a fourth row must stay hidden.
    EXPECT_TRUE(isShown("rank_item_2") && !isShown("rank_item_3"));
    tap("btn_retreat");
    // This retreat asks no question and does not leave the stage by itself; the result panel comes
    // first.
    waitForPanel(kUiCaptureBattleResultPanel);
    tap("btn_back");
    waitForPanel(kUiCountryWarMainPanel);
    tap("btn_mail");
    tap("btn_tab_battle");
    EXPECT_EQ(text("txt_title_result"), "Lost");
    EXPECT_EQ(text("txt_enemy_official"), " ") << "they are of no country";
    look();
}

} // namespace
