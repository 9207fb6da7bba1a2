/*
 * Plays the country-war map as a player would and checks that lists, task pages and buttons lead
 * to the right places. The fixture enters the map before each test; a typical test then moves the
 * camera away, taps a row or button, waits, and compares the view with a position worked out from
 * config tables and war data. Other tests change the sample server's state under an open list and
 * look for the new text or row count.
 */
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Ui/CountryWarCityPanel/CityRules.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarTaskPanel/Kinds.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskPanel.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "sample/server/Fronts.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

using engine::Vec2;

namespace {

constexpr float kMarchTolerance = 150; // it walks on while the camera glides

/// Of the sample's six teams two camp at the capital; the others march, defend, gather and have fallen.
struct MapTasksJourney : WorldMapJourney {
    MapTasksJourney() { enterMap(); }

    // Matches by groupId, not by index. The result is not checked against the end, so the number
    // must be in ownTroopGroups. The reference points into the live list: call team() again after
    // a request instead of keeping it.
    static const CountryEncampInfo& team(int number)
    {
        return *std::ranges::find(war().ownTroopGroups, number, &CountryEncampInfo::groupId);
    }
    // Needs at least one own gathering, as it dereferences begin().
    static Vec2 gatheringPlace() { return *findPlace<ResourcePosConfig>(war().ownGatherings.begin()->pointId); }
    // Matches owner and team together, since a team number alone does not tell whose march it is.
    // The position is that of the walking node at the time of the call, or the origin if the march
    // has no node; the march itself must exist.
    Vec2 marchPlace(int teamNumber = 3)
    {
        const auto* march = std::ranges::find_if(war().marches, [&](const MovementGroup& each) {
            return each.ownerId == player().role.playerId && each.groupId == teamNumber;
        });
        const engine::Node* troop = CountryWarMapTroopManager::getInstance()->getTroop(march->movementId);
        return troop ? troop->getPosition() : Vec2();
    }
    // The wait gives the camera time to reach its target; right after the tap it would still be on
    // its way.
    void goBy(const std::string& button)
    {
        tap(button);
        wait(1);
    }
    /// The slot that the fourth team holds, with the team in its queue.
    void expectDefendersQueue()
    {
        ASSERT_TRUE(isOpen(kUiCountryWarCitySlotAllListPanel));
        EXPECT_TRUE(text("fnt_title").ends_with(war::slotName(team(4).cityId, 2)));
        EXPECT_EQ(text(row("list_view_guard", 0, "node_current_guard_player,txt_name")), player().role.name);
    }
    // Gives the index in war().battles, which is also the row in the battle list. Without a battle
    // of that kind the result is the size of the list, out of range for both uses.
    static int findBattle(BattleKind kind)
    {
        return static_cast<int>(
            std::ranges::find(war().battles, kind, &CountryBattleEntry::battleKind) - war().battles.begin());
    }
};

TEST_F(MapTasksJourney, AGatheringThatIsCalledBackBringsWhatItHasGathered)
{
    const GatherInfo own = *war().ownGatherings.begin();
    const auto* field = findConfig<ResourceTypeConfig>(own.resourceType);
    const AwardTriple produce { field->produceType, field->produceParam, 0 };
    // The retreat request below takes no argument, so this one comes first to settle which
    // gathering it is about.
    war().requestCountryResourceInfo(own.gatherId, 0);
    skip(100);
    const int before = player().held(produce);
    war().requestCountryResourceGatherRetreat();
    wait(1);
    skip(61);
    wait(1);
    EXPECT_EQ(war().ownGatherings.getCount(), 0);
    // The 100 skipped seconds at collectSpeed set the expected gain, with 15 seconds' worth of
    // slack for the waits around them. At a speed of 2, gains from 170 to 230 pass.
    EXPECT_NEAR(player().held(produce) - before, 100 * field->collectSpeed, 15 * field->collectSpeed);
}

} // namespace

TEST_F(MapTasksJourney, TheTroopListTakesHimToEachOfHisForces)
{
    const std::string places[] = { "Sunhall", "Sunhall", findConfig<CityConfig>(team(4).cityId)->name };
    // Row 0 is the capital's own; teams 1 and 2 share row 1, team 4 has row 2, team 3 row 3, team
    // 5 row 4 and team 6 row 5.
    ASSERT_EQ(rowCount("listItems"), 6);
    EXPECT_EQ(countShown("img_soldier_status"), 0);
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(text(row("listItems", i, "txt_city")), places[i]);
    EXPECT_EQ(text(row("listItems", 1, "txt_count")), "5") << "two teams in one city are one row";
    EXPECT_EQ(std::ranges::count(war().ownTroopGroups, kCapital, &CountryEncampInfo::cityId), 2)
        << "as the city counts";

    // Moves the camera off first, since looksAt would also pass if the target had been in view all
    // along.
    lookAway();
    goBy("capital_item");
    EXPECT_TRUE(looksAt(cityAt(kCapital)));
    goBy(row("listItems", 3, "touch"));
    EXPECT_TRUE(looksAt(marchPlace(), kMarchTolerance));
    ASSERT_TRUE(isOpen(kUiCountryWarMoveTroopInfoPanel));
    EXPECT_EQ(text("fnt_move_city_1"), findConfig<CityConfig>(team(3).targetCityId)->name);
    tap("btn_close");
    lookAway();
    goBy(row("listItems", 2, "touch"));
    EXPECT_TRUE(looksAt(cityAt(team(4).cityId)));
    lookAway();
    goBy(row("listItems", 4, "touch"));
    EXPECT_TRUE(looksAt(gatheringPlace()));
    tap("listTroops,layout_touch");
    tap(row("listItems", 5, "touch"));
    EXPECT_EQ(text(row("list_items", 0, "fnt_id")), "6");
}

TEST_F(MapTasksJourney, ThePagesOfTeamsTakeHimToTheirPlaces)
{
    // btn_defending has to come last, because the slot panel that its row opens is checked after
    // the loop.
    const struct {
        const char *button, *tip, *team;
        Vec2 place;
    } pages[] = { { "btn_gathering", "txt_gather_tips", "5", gatheringPlace() },
        { "btn_tocamping", "txt_tocamp_tips", "1", cityAt(kCapital) },
        { "btn_defending", "txt_defend_tips", "4", cityAt(team(4).cityId) } };
    for (const auto& page : pages) {
        lookAway();
        // Read before the tap, from the label beside the button. The page must then hold as many
        // rows as the number before the slash says: one row needs a text starting with "1/".
        const std::string count = text(page.tip);
        tap(page.button);
        EXPECT_TRUE(count.starts_with(std::to_string(rowCount("list_items")) + "/")) << count;
        EXPECT_EQ(text(row("list_items", 0, "fnt_id")), page.team);
        goBy(row("list_items", 0, "btn_forward"));
        EXPECT_FALSE(isOpen(kUiCountryWarMainTaskPanel));
        EXPECT_TRUE(looksAt(page.place)) << page.button;
    }
    expectDefendersQueue();
}

TEST_F(MapTasksJourney, AnIdleButtonExplainsItsTask)
{
    // Emptying the lists turns the buttons idle, where they go by other names: btn_gather for
    // btn_gathering, btn_defend for btn_defending. The wait lets the panel notice.
    war().ownGatherings.clear();
    war().ownDefences.clear();
    wait(1);
    for (const char* idle : { "btn_gather", "btn_defend" }) {
        tap(idle);
        EXPECT_TRUE(isOpen(kUiCountryWarHelpPanel)) << idle;
        tap("btn_close");
    }
}

TEST_F(MapTasksJourney, GatherersOnTheirWayAreFoundAfterAVisitAtHome)
{
    war().requestCountryResourceInfo(war().ownGatherings.begin()->gatherId, 0);
    wait(1);
    closeWindows();
    war().requestCountryResourceGatherRetreat();
    wait(1);
    // No time is skipped here, so the gatherers are still walking back and their entry is still in
    // ownGatherings when gatheringPlace() reads it.
    tap("btn_home");
    enterMap();
    lookAway();
    goBy(row("listItems", 4, "touch"));
    EXPECT_TRUE(looksAt(gatheringPlace()));
    lookAway();
    tap("btn_gathering");
    goBy(row("list_items", 0, "btn_forward"));
    EXPECT_TRUE(looksAt(gatheringPlace()));
}

TEST_F(MapTasksJourney, HeCallsHisOwnTroopsBackWithoutALookAtTheirCity)
{
    tap("btn_defending");
    goBy(row("list_items", 0, "btn_forward"));
    expectDefendersQueue();
    tap("btn_tab_all");
    EXPECT_TRUE(isShown(row("list_items", 0, "node_player,txt_name"))) << "he had the enemies' colour";
    tap(row("list_items", 0, "btn_revoke"));
    wait(1.5);
    EXPECT_EQ(team(4).encampState, war::kEncamped) << lastTip();
}

TEST_F(MapTasksJourney, TheBattleListLeadsToEachKindOfBattle)
{
    // targetId means something else for each kind: a city, a resource point, a bandit point, or an
    // encampment whose cityId gives the city. Each kind therefore needs its own way to a position.
    const auto targetOf = [](BattleKind kind) { return war().battles.getByIndex(findBattle(kind))->targetId; };
    const std::pair<BattleKind, Vec2> battles[] = { { kCaptureBattle, cityAt(targetOf(kCaptureBattle)) },
        { kGatherBattle, *findPlace<ResourcePosConfig>(war().getResourcePoint(targetOf(kGatherBattle))->pointId) },
        { kBanditBattle, *findPlace<BanditPosConfig>(war().banditPoints.getById(targetOf(kBanditBattle))->pointId) },
        { kEncampBattle, cityAt(war().encamps.getById(targetOf(kEncampBattle))->cityId) } };
    EXPECT_EQ(text("txt_battle_tips"), "3/4");
    for (const auto& [kind, place] : battles) {
        lookAway();
        tap("btn_battleing");
        goBy(row("list_items", findBattle(kind), kind == kBanditBattle ? "btn_forward3" : "btn_forward2"));
        EXPECT_TRUE(looksAt(place)) << kind;
    }
}

TEST_F(MapTasksJourney, ABattleThatHasEndedMeanwhileLeavesTheListAtATap)
{
    tap("btn_battleing");
    const CountryBattleEntry first = *war().battles.begin();
    // Closed on the sample server while the list stays open. The tap on the outdated row must
    // answer with a tip, and four rows become three.
    player().find<sample::Fronts>()->closeBattle(static_cast<BattleKind>(first.battleKind), first.targetId);
    tap(row("list_items", 0, "btn_forward2"));
    EXPECT_NE(lastTip(), "");
    EXPECT_TRUE(isOpen(kUiCountryWarMainTaskPanel));
    EXPECT_EQ(rowCount("list_items"), 3);

    const CountryBattleEntry second = *war().battles.begin();
    player().find<sample::Fronts>()->closeBattle(static_cast<BattleKind>(second.battleKind), second.targetId);
    // Just over a second with no tap: the open list drops the second battle by itself.
    wait(1.1);
    EXPECT_EQ(rowCount("list_items"), 2) << "or within a second";
}

TEST_F(MapTasksJourney, OpenListsTellWhatTheTeamsDoInACityThatChangesHands)
{
    const std::pair<const char*, std::string> lists[] = { { "btn_hero_countrywar", row("list_heros", 0, "txt_status") },
        { "btn_tocamping", row("list_items", 0, "Text_45") } };
    // camp is 2 in the first pass and 1 in the second, so the capital changes hands each time; the
    // same camp twice could leave the status text as it was.
    for (int camp = 2; const auto& [way, status] : lists) {
        tap(way);
        const std::string before = text(status);
        player().find<sample::Cities>()->handOver(kCapital, sample::commonerOf(camp--, 0));
        look();
        EXPECT_NE(text(status), before) << way;
        closeWindows();
    }
}

TEST_F(MapTasksJourney, TheConvoysPageCountsDownAndLeadsToIt)
{
    auto* panel = open<UiCountryWarMainTaskPanel>(kUiCountryWarMainTaskPanel);
    panel->refreshUi(kConvoyTasks);
    look();
    EXPECT_TRUE(isShown("txt_blank_desc_convoy"));
    ConvoyProcessor::shareConvoyProcessor()->requestConvoyGroupDispatch(0);
    wait(2);
    panel->refreshUi(kGatherTasks); // its rows must not come back on the next page
    look();
    panel->refreshUi(kConvoyTasks);
    look();
    EXPECT_FALSE(isShown("node_blank_page"));
    EXPECT_TRUE(isShown(row("list_items", 0, "node_convoy_hero_4")));
    const std::string time = text(row("list_items", 0, "txt_time"));
    wait(2);
    // Compares strings, which orders times correctly only while both have the same number of
    // digits, as "00:59" and "01:01" do.
    EXPECT_LT(text(row("list_items", 0, "txt_time")), time);

    map().setCameraPosition({ map().getWorldSize().width, 0 });
    goBy(row("list_items", 0, "btn_forward"));
    EXPECT_TRUE(map().getViewRect().containsPoint(cityAt(kCapital)));
    EXPECT_TRUE(isShown("txt_convoy_tips"));
    EXPECT_EQ(rowCount("listItems"), 7);
}

TEST_F(MapTasksJourney, TheFallenTeamIsRevivedForGold)
{
    // Leaves 49 gold, one short of the price of 50: the first tap sends nothing, and after one
    // more gold the second brings the stock to 0.
    ASSERT_TRUE(player().pay({ sample::gold(player().attributes.gold - 49) }));
    EXPECT_EQ(team(6).heroes[0].soldiers, 0);
    tap("btn_resurrecting");
    tap(row("list_items", 0, "btn_forward"));
    EXPECT_NE(lastTip(), "");
    EXPECT_EQ(sentCount(424), 0);
    player().give(sample::gold(1));
    look();
    tap(row("list_items", 0, "btn_forward"));
    EXPECT_EQ(player().attributes.gold, 0);
    EXPECT_TRUE(isShown("txt_blank_desc_revive"));
    wait(2);
    EXPECT_EQ(team(6).heroes[0].soldiers, team(6).heroes[0].maxSoldiers) << "from the barracks";
    tap("btn_close");
    EXPECT_EQ(text(row("listItems", 3, "txt_city")), findConfig<CityConfig>(team(6).cityId)->name)
        << "the troop list has it in its city again";
    tap("btn_resurrect");
    EXPECT_FALSE(isOpen(kUiCountryWarMainTaskPanel));
}

// --- The list of teams

TEST_F(MapTasksJourney, ATeamsModeIsSwitchedOnAndOff)
{
    // The two modes cost 40 forage together, and the count is still 40 lower after the second has
    // been cancelled.
    const int forage = player().held(sample::forage(0));
    tap("btn_hero_countrywar");
    EXPECT_EQ(text("txt_num_all"), "6");
    tap("btn_encamp");
    ASSERT_EQ(rowCount("list_heros"), 2);
    const std::string working = text(row("list_heros", 1, "txt_status"));
    tap(row("list_heros", 1, "btn_kb"));
    EXPECT_EQ(team(2).groupMode, 1);
    EXPECT_NE(text(row("list_heros", 1, "txt_status")), working);
    tap(row("list_heros", 1, "btn_ys"));
    EXPECT_EQ(team(2).groupMode, 2);
    wait(2);
    tap(row("list_heros", 1, "btn_ys_qx"));
    EXPECT_EQ(text(row("list_heros", 1, "txt_status")), working);
    EXPECT_EQ(player().held(sample::forage(0)), forage - 30 - 10);
}

TEST_F(MapTasksJourney, ARevivedTeamLeavesItsPageWhichOpensAgainNextTime)
{
    tap("btn_hero_countrywar");
    tap("btn_revive");
    const std::string time = text(row("list_heros", 0, "txt_timer"));
    wait(2);
    EXPECT_LT(text(row("list_heros", 0, "txt_timer")), time);
    tap(row("list_heros", 0, "btn_fh"));
    EXPECT_EQ(rowCount("list_heros"), 0);
    EXPECT_EQ(text("txt_num_encamp"), "3");
    tap("btn_close");
    // btn_revive is not tapped again: the panel comes back on the page it was closed on, now with
    // the text for an empty page.
    tap("btn_hero_countrywar");
    EXPECT_TRUE(showsText("No hero is reviving"));
}

TEST_F(MapTasksJourney, ATeamsBarLeadsToIt)
{
    // Sends team 1 off as well, so that two teams march. The unfiltered list is in team order,
    // which makes the row the team's number less one.
    war().requestMoveToCity(103, { 1 }, 0);
    wait(1);
    for (const int marching : { 1, 3 }) {
        lookAway();
        tap("btn_hero_countrywar");
        goBy(row("list_heros", marching - 1, "layout_action_bg"));
        EXPECT_TRUE(looksAt(marchPlace(marching), kMarchTolerance)) << marching;
    }
    lookAway();
    tap("btn_hero_countrywar");
    tap("btn_defeat");
    goBy(row("list_heros", 0, "layout_action_bg"));
    EXPECT_TRUE(looksAt(cityAt(team(4).cityId)));
    expectDefendersQueue();
}
