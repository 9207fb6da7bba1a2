/*
 * Journeys through the windows that move a player's groups over the war map: dispatch, a march's
 * details, escape, and the picker for gatherings and bandits. The fixture enters the map first;
 * its helpers change the sample server's state, open a window by taps on the map and read its
 * rows. The tests then compare what the window shows, which request was sent and what the client's
 * war record holds afterwards. A change made on the server is given time to reach the client
 * before the result is read.
 */
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarEscapePanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosPanel.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

struct DispatchJourney : WorldMapJourney {
    static constexpr int kAshford = 103, kSwanfield = 109; // the second lies between the capital and the first
    static constexpr int kVan = 1, kWolf = 2, kHawk = 3, kAsh = 6;

    DispatchJourney() { enterMap(); }

    sample::Marches& marches() { return *player().find<sample::Marches>(); }
    // The group must be in the list: what the search finds is dereferenced at once, so an unknown
    // id is no valid argument.
    static CountryEncampInfo& group(int groupId)
    {
        return *std::ranges::find(war().ownTroopGroups, groupId, &CountryEncampInfo::groupId);
    }
    // Gives 0 when no march matches, so a 0 that turns up later means that the march was not
    // there.
    template <class Test> static int findMarch(Test matches)
    {
        const auto found = std::ranges::find_if(war().marches, matches);
        return found == war().marches.end() ? 0 : found->movementId;
    }
    int marchOf(int groupId)
    {
        return findMarch([&](const MovementGroup& march) {
            return march.ownerId == player().role.playerId && march.groupId == groupId;
        });
    }
    int intruderAtCapital()
    {
        return findMarch([](const MovementGroup& march) { return march.startCity == kCapital && march.camp != 1; });
    }
    // The server moves the group first; the short wait lets its message arrive before a test reads
    // group() or opens a window.
    void encamp(int groupId, int cityId)
    {
        marches().encamp(groupId, cityId);
        wait(0.1);
    }
    void openDispatch(int cityId)
    {
        tapCity(cityId);
        tap("btn_dispatch_hero");
        wait(1);
    }
    // A failed ASSERT_TRUE returns from this helper only, and the calling test runs on.
    void openMarch(int movementId)
    {
        tapTroop(CountryWarMapTroopManager::getInstance()->getTroop(movementId), "layout_touch");
        ASSERT_TRUE(isOpen(kUiCountryWarMoveTroopInfoPanel));
    }
    void tapRow(int index) { tap(row("list_heros", index, "layout_check_box_select_whole_row")); }
    int costOfRow(int index) { return number(row("list_heros", index, "txt_xhnum")); }
    int total() { return number("cost_total,txt_xhnum"); }
};

TEST_F(DispatchJourney, GroupsAreSortedPickedAndSent)
{
    encamp(kWolf, kSwanfield);
    encamp(kAsh, group(kAsh).cityId); // cut off: never listed
    openDispatch(kAshford);
    EXPECT_EQ(text("txt_tishi_city"), "Ashford");
    ASSERT_EQ(rowCount("list_heros"), 2);
    EXPECT_EQ(text("txt_team_0"), "Wolf") << "the nearer one";
    const int near = costOfRow(0), far = costOfRow(1);
    EXPECT_LT(near, far);
    tap("btn_ok");
    EXPECT_EQ(lastTip(), gameText(1190));

    tapRow(0);
    EXPECT_EQ(total(), near);
    // A new order drops the picks: Van moves up to row 0 with his higher cost, and the total falls
    // from near to 0.
    tap("layout_check_box_fight_order");
    EXPECT_EQ(text(row("list_heros", 0, "txt_zr")), "Van");
    EXPECT_EQ(costOfRow(0), far) << "a cost goes with its group";
    EXPECT_EQ(total(), 0);
    tap("txt_team_1");
    EXPECT_TRUE(isShown(row("list_heros", 1, "img_bg_here_click")));
    tap("btn_all");
    EXPECT_EQ(total(), near + far);
    // Van, in row 0, is taken out of the full choice, which leaves Wolf's cost. Since one row is
    // free again, the button for all comes back.
    tap("check_box_0");
    EXPECT_EQ(total(), near);
    EXPECT_TRUE(isShown("btn_all"));
    tapRow(0);
    tap("btn_all_not");
    EXPECT_EQ(total(), 0);

    tapRow(1);
    tap("layout_check_box_strength_order");
    EXPECT_EQ(total(), 0) << "also when the list stays as it was";
    // Wolf is tapped before Van. The request must name them in this order of picking, not in the
    // order of the rows.
    tapRow(1);
    tapRow(0);
    const int forage = player().attributes.forage;
    tap("btn_ok");
    const auto asked = sent<RequestMarch>(139);
    EXPECT_EQ(std::vector(asked.groupIds, asked.groupIds + asked.count), (std::vector { kWolf, kVan }));
    EXPECT_FALSE(isOpen(kUiCountryWarMovePanel));
    EXPECT_EQ(player().attributes.forage, forage - near - far);
    EXPECT_EQ(war().getMovementGroupById(marchOf(kVan))->heroCount, 3);
}

// The list keeps the groups it was opened with. Van vanishes from the records, yet row 1 must
// still send Wolf; a lookup by position in the shortened records would miss him.
TEST_F(DispatchJourney, AGroupThatIsRemovedMeanwhileDoesNotShiftTheOthers)
{
    openDispatch(kAshford);
    war().ownTroopGroups.remove(group(kVan).encampId);
    tapRow(1);
    tap("btn_ok_0");
    EXPECT_EQ(sent<RequestMarch>(139).groupIds[0], kWolf);
    EXPECT_EQ(sent<RequestMarch>(139).mode, 1);
}

TEST_F(DispatchJourney, ATeamMarchesAwayFromARaid)
{
    sample::Life& life = player().find<sample::Cities>()->life;
    // The server's world runs only long enough for the raid to begin; then it is stilled, so that
    // nothing else changes while the windows are used.
    life = sample::Life::Lively;
    skip(sample::Marches::kSecondsToRaid);
    life = sample::Life::Still;
    closeWindows();
    ASSERT_EQ(group(kVan).fightFlag, 1);
    openDispatch(kAshford);
    tap("btn_all");
    tap("btn_ok");
    EXPECT_EQ(group(kVan).encampState, war::kMarching);
    EXPECT_EQ(group(kVan).fightFlag, 0);
}

TEST_F(DispatchJourney, AMarchIsSpedUpToItsLimitAndCalledBack)
{
    // Noted before the march is turned round, for home is where it must head afterwards.
    const int id = marchOf(kHawk), home = war().getMovementGroupById(id)->startCity;
    tap(row("listItems", 3, "touch")); // his march in the map's list of troops
    // The times are compared as text, character by character, which works while both have the same
    // number of digits.
    const std::string time = text("txt_time_des");
    wait(2);
    EXPECT_LT(text("txt_time_des"), time);
    const int coins = player().attributes.coin, forage = player().attributes.forage;
    for (const char* left : { "2/3", "1/3", "0/3" }) {
        tap("btn_speedup");
        EXPECT_EQ(text("txt_right_accel_count"), left);
    }
    // The fourth attempt is refused and costs nothing: 600 coins is the price of the three before
    // it.
    tap("btn_speedup");
    EXPECT_EQ(lastTip(), gameText(1008));
    EXPECT_EQ(player().attributes.coin, coins - 600);

    tap("btn_return");
    tap("btn_sure");
    EXPECT_FALSE(isOpen(kUiCountryWarMoveTroopInfoPanel));
    EXPECT_EQ(war().getMovementGroupById(id)->targetCity, home);
    EXPECT_EQ(player().attributes.forage, forage - 10);
}

// The question stays open past the arrival while the panel behind it closes. Its answer then comes
// too late and must send no request 140.
TEST_F(DispatchJourney, ThePanelClosesAtTheArrivalAndItsQuestionCallsNobodyBack)
{
    const int id = marchOf(kHawk);
    openMarch(id);
    tap("btn_return");
    skip(war().getMoveMentlLeftTime(id) + 2);
    wait(1.5);
    EXPECT_FALSE(isOpen(kUiCountryWarMoveTroopInfoPanel));
    tap("btn_sure");
    EXPECT_EQ(sentCount(140), 0);
    EXPECT_TRUE(isShown("btn_home"));
}

TEST_F(DispatchJourney, ATeamThatArrivesWhileAWindowIsOpenStandsAtItsNewCity)
{
    const int campId = group(kVan).encampId;
    const auto camp = [campId] { return CountryWarTocampTroopManager::getInstance()->getTroop(campId); };
    waitUntil(camp);
    tap("btn_mail");
    // The march begins and ends behind the open window. Once that is closed, the troop has to be
    // drawn at Swanfield and not where it stood before.
    marches().setState(kVan, war::kMarching);
    look();
    encamp(kVan, kSwanfield);
    tap("btn_close");
    waitUntil(camp);
    EXPECT_EQ(camp()->getCityId(), kSwanfield);
    EXPECT_LT(camp()->getPosition().distance(cityAt(kSwanfield)), 400);
}

TEST_F(DispatchJourney, AnEnemyMarchIsPursuedFromTheCityOfAnIdleGroup)
{
    const int id = intruderAtCapital();
    openMarch(id);
    // One button only gives a tip; the other opens the formation panel with two values, the city
    // the group leaves from and the march it pursues.
    tap("btn_ying");
    EXPECT_EQ(lastTip(), gameText(303));
    tap("btn_zhui");
    const auto* formation = findOpenPanel<UiHeroDeployPanel>();
    ASSERT_TRUE(formation);
    EXPECT_EQ(formation->getCityID(), kCapital);
    EXPECT_EQ(formation->getParam(), id);
    tap("btn_team_0");
    tap("btn_teamCon");
    waitForStage(kBattleStage);
    EXPECT_EQ(User::sharedUser()->getCurrentBattleType(), kTransferBattle);
    waitUntil([] { return BattleProcessor::sharedBattleProcessor()->battleRunning; });
}

TEST_F(DispatchJourney, TheBattleOfAnotherMarchIsWatched)
{
    marches().setUnderAttack(intruderAtCapital(), true);
    wait(0.1);
    openMarch(intruderAtCapital());
    tap("btn_watchBattle");
    waitForStage(kBattleStage);
}

TEST_F(DispatchJourney, ThePlayerDefendsHisOwnMarch)
{
    marches().setUnderAttack(marchOf(kHawk), true);
    wait(0.1);
    openMarch(marchOf(kHawk));
    tap("btn_enterBattle");
    giveUp(257);
    EXPECT_TRUE(isInStage(kCountryWarStage));
}

TEST_F(DispatchJourney, ACutOffGroupEscapesForCoins)
{
    encamp(kWolf, kAshford); // far, but joined to the capital
    player().send(S2CHeroEntry { .hero = { .heroId = 9001, .state = kHeroEncamped, .cityId = 12, .supportId = -1 } });
    wait(0.1);
    EXPECT_FALSE(UiCountryWarEscapePanel::IsThereTrapedHeros()) << "he stands on the versus map";
    encamp(kAsh, group(kAsh).cityId);
    EXPECT_TRUE(UiCountryWarEscapePanel::IsThereTrapedHeros());
    tapCity(kCapital);
    tap("btn_escape_hero");
    auto* panel = findOpenPanel<UiCountryWarEscapePanel>();
    ASSERT_TRUE(panel);
    ASSERT_EQ(rowCount("list_heros"), 1);
    tapRow(0);
    // The refresh drops the pick, so the cost goes back to 0 and the button is locked until the
    // row is tapped again.
    panel->refreshHeroList(); // as on the way back from the shop
    EXPECT_EQ(text("txt_cost_value"), "0");
    EXPECT_FALSE(isEnabled("btn_ok"));
    tapRow(0);
    EXPECT_EQ(text("txt_cost_value"), "100");

    // Brings the coins to exactly 99 whatever they were, for example 5000 by earning -4901. One
    // short of the price is refused; the coin earned later makes it 100, and paying leaves 0.
    player().earn(kCoins, 99 - player().attributes.coin);
    wait(0.1);
    tap("btn_ok");
    EXPECT_EQ(lastTip(), gameText(18));
    player().earn(kCoins, 1);
    wait(0.1);
    tap("btn_ok");
    EXPECT_EQ(lastTip(), gameText(1184));
    EXPECT_EQ(player().attributes.coin, 0);
    const MovementGroup* march = war().getMovementGroupById(marchOf(kAsh));
    ASSERT_TRUE(march);
    EXPECT_EQ(march->kind, kEscapeMarch);
    skip(march->duration + 1);
    EXPECT_EQ(group(kAsh).cityId, kCapital);
}

TEST_F(DispatchJourney, AGroupIsPickedForAGathering)
{
    encamp(kWolf, kSwanfield);
    tapPlace(*findPlace<ResourcePosConfig>(war().resourcePoints.begin()->pointId));
    tap("btn_collection");
    auto* picker = findOpenPanel<UiCountryWarSelectCityHerosPanel>();
    ASSERT_TRUE(picker);
    wait(1);
    ASSERT_EQ(rowCount("list_citys"), 2);
    EXPECT_EQ(picker->getRowIndexOfCity(kSwanfield), 1);
    EXPECT_EQ(picker->getRowIndexOfCity(kAshford), -1);
    EXPECT_EQ(text("list_item_1,fnt_city_name"), "Swanfield");
    tap("list_item_0,layout_lookup");
    EXPECT_TRUE(isOpen(kUiCountryWarGatherBanditCityHerosPanel));
    tap("btn_close");

    // One exhausted hero among Van's is enough to refuse the whole group.
    group(kVan).heroes[2].actionForce = 0;
    tap("list_item_0,btn_deploy");
    EXPECT_EQ(lastTip(), gameText(491));
    tap("list_item_1,btn_deploy");
    const auto* formation = findOpenPanel<UiHeroDeployPanel>();
    ASSERT_TRUE(formation);
    EXPECT_EQ(formation->getGroupId(), kWolf);
    EXPECT_EQ(formation->getCityID(), kSwanfield);
    encamp(kWolf, kCapital); // meanwhile
    // When the formation closes, the picker reads the group's city anew; a name kept from the
    // first drawing would still be Swanfield.
    tap("btn_close");
    EXPECT_EQ(text("list_item_1,fnt_city_name"), "Sunhall");
}

TEST_F(DispatchJourney, ARowOutOfViewGetsItsNameOnceItIsScrolledTo)
{
    // Ten groups join the two that are listed anyway, in cities 107 to 116, so the last of twelve
    // rows has index 11.
    for (int groupId = 7; groupId <= 16; ++groupId)
        war().ownTroopGroups.append({ .encampId = groupId, .groupId = groupId, .cityId = 100 + groupId });
    war().banditInfo.cityId = kCapital;
    auto* picker = openPanel(&UiCountryWarSelectCityHerosPanel::setPanelType, 1);
    wait(1);
    const int last = picker->getRowIndexOfCity(116);
    ASSERT_EQ(last, 11);
    EXPECT_EQ(countShown("list_item_11"), 0);
    picker->scrollToRow(last);
    EXPECT_EQ(countShown("list_item_11"), 1);
}

TEST_F(DispatchJourney, AGroupIsPickedAgainstBanditsThatItHasNotFought)
{
    player().give(sample::prop(1008));
    const int bandits = war().banditPoints.begin()->banditId;
    tapPlace(*findPlace<BanditPosConfig>(war().banditPoints.begin()->pointId));
    // One hero of Van's counts as having fought these bandits, and that rules out his group but
    // not Wolf's.
    war().banditHeroIds = { group(kVan).heroes[1].heroId };
    tap("btn_attack");
    auto* picker = findOpenPanel<UiCountryWarSelectCityHerosPanel>();
    ASSERT_TRUE(picker);
    wait(1);
    tap("list_item_0,btn_deploy");
    EXPECT_EQ(lastTip(), gameText(1391));

    war().stageType = 1; // on the versus map only the groups in the bandits' city count
    war().banditInfo.cityId = kAshford;
    picker->refreshUi();
    EXPECT_EQ(rowCount("list_citys"), 0);
    EXPECT_EQ(text("txt_none"), gameText(1406));
    EXPECT_TRUE(isShown("btn_dispatch_hero"));
    war().stageType = 0;
    picker->refreshUi();

    tap("list_item_1,btn_deploy");
    const auto* formation = findOpenPanel<UiHeroDeployPanel>();
    ASSERT_TRUE(formation);
    EXPECT_EQ(formation->getParam(), bandits);
    EXPECT_EQ(formation->getBattleType(), kBanditBattle);
}

} // namespace
