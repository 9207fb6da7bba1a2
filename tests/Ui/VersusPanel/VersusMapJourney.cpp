/*
 * Plays the war on the versus map and checks that it stays apart from the war of the countries.
 * The fixture enters the map, and its helpers build on one another: a march to the neighbouring
 * city, then a battle for its outpost, which ends at the window with the result. From there a test
 * goes on to the next guard, retreats, withdraws or leaves the map. Most checks compare the
 * client's windows with the cities, groups and battles of the sample server, often once more after
 * the return to the world.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusRecords.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "sample/server/Marches.h"
#include "sample/server/Nation.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

/// The war on the versus map, from the first keep to the city next to it.
struct VersusMapJourney : WorldMapJourney {
    // kHighwall is a city and kOutpost a slot within a city, so their equal values have nothing to
    // do with each other.
    static constexpr int kKeep = 1, kHighwall = 2, kOutpost = 2, kFreeSlot = 3;

    VersusMapJourney() { enterVersusMap(); }

    sample::Cities& cities() { return *player().find<sample::Cities>(); }
    // Returns a copy of his first group, so it has to be called again after each step that may
    // have changed it.
    CountryEncampInfo van() { return player().find<sample::Marches>()->getGroups().front(); }
    void tapSlot(int slotId) { tap(formatted("hero_slot_%d,btn_hero", slotId)); }

    /// The city's panel stays open.
    void marchToHighwall()
    {
        tapCity(kHighwall);
        tap("btn_dispatch_hero");
        tap("txt_team_0");
        tap("btn_ok");
        wait(1.5);
        EXPECT_EQ(rowCount("list_troops"), 1);
        skip(van().stateDuration);
        ASSERT_EQ(van().cityId, kHighwall);
    }
    // Needs the panel of a city to be open, but no group of his own there, since the heroes are
    // borrowed.
    void fightWithHiredHeroes()
    {
        tapSlot(kOutpost);
        tap("btn_battle_borrow");
        wait(1);
        tap(row("list_heros", 0, "layout_check_box_select_whole_row"));
        tap("btn_ok");
        tapText("Fight");
    }
    // Ends with the result window open and the first defender beaten. The slot is not his yet,
    // because a guard steps in, so the caller still has to go on or retreat.
    void winTheOutpost()
    {
        marchToHighwall();
        tapSlot(kOutpost);
        tap("btn_battle_enemy");
        tapText("Quick deploy");
        tapText("Fight");
        fightUntil(kUiCaptureBattleResultSequencePanel);
    }
};

// The outpost has a holder and two guards, so three victories are needed. He wins two in a row,
// retreats, and comes back for the third.
TEST_F(VersusMapJourney, HeTakesAnOutpostGoesOnOnceAndFindsTheWorldAsHeLeftIt)
{
    tapCity(kKeep);
    EXPECT_EQ(text("fnt_title"), "Iron keep");
    EXPECT_TRUE(isShown("fnt_camp_relation_self"));
    tap("btn_view_encamp");
    EXPECT_EQ(rowCount("list_view_encamp_hero"), 6) << "also those that are busy or have fallen in the world";
    EXPECT_GT(heroBag().getCountryWarHeroCountByCountryState(kHeroEncamped), 0) << "they are this map's";
    closeWindows();

    winTheOutpost();
    // The numbers are those of the requests: 412 has gone out by the end of the first battle, 414
    // goes on to the next defender, 415 reports that battle and 416 retreats.
    EXPECT_EQ(sentCount(412), 1);
    tap("btn_next");
    EXPECT_EQ(sentCount(414), 1);
    EXPECT_EQ(user().getDeployCount(), 3) << "his team stands on the board";
    EXPECT_EQ(text("txt_title_enemy"), TextValue(cities().findSlot(kHighwall, kOutpost)->holderName).toString());
    EXPECT_NE(cities().findSlot(kHighwall, kOutpost)->holderCamp, kVersusFirstCamp) << "a guard has stepped in";
    fightUntil(kUiCaptureBattleResultSequencePanel);
    EXPECT_EQ(sentCount(415), 1);
    EXPECT_EQ((sent<std::array<int32_t, 11>>(415)[1]), 3);
    EXPECT_EQ(text("fnt_win_times"), formatText(408, 2));
    tap("btn_retreat");
    // Retreating gives up the chain of battles but not what was won: one guard is left, and a
    // single further victory takes the slot.
    EXPECT_EQ(sentCount(416), 1);
    ASSERT_TRUE(isInStage(kVersusStage));
    waitForPanel(kUiCountryWarCityPanel);
    EXPECT_NE(cities().findSlot(kHighwall, kOutpost)->holderCamp, kVersusFirstCamp) << "one guard was left";

    tapSlot(kOutpost);
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    fightUntil(kUiCaptureBattleResultSequencePanel);
    tap("btn_back");
    ASSERT_TRUE(isInStage(kVersusStage));
    waitForPanel(kUiCountryWarCityPanel);
    wait(1);
    EXPECT_EQ(text("hero_slot_2,txt_name"), TextValue(player().role.name).toString());
    EXPECT_EQ(van().encampState, war::kGarrisoned);

    EXPECT_EQ(text("txt_officer"), "Nobody") << "the world's officials have no post here";
    tap("btn_close");
    // Each victory counts 10 points.
    EXPECT_EQ(text("txt_score_hegemony"), "30") << "for three victories";
    tap("btn_home_Versus");
    // Heroes whose supportId is -1 belong to the versus map, and none may be left in the bag at
    // home.
    EXPECT_EQ(std::ranges::count(heroBag().heroList, -1, &HeroEntry::supportId), 0);
    enterMap();
    // In the world his group stands where it stood before. The group garrisoned in the city of the
    // other map must not show up here, nor among the defences.
    EXPECT_EQ(std::pair(van().cityId, van().encampState), std::pair(kCapital, int { war::kEncamped }));
    EXPECT_EQ(war().ownDefences.getCount(), 1);
    EXPECT_NE(war().ownDefences.begin()->cityId, kHighwall);
}

// The client draws the camps a little later than the server moves them, so both places are waited
// for and not read at once.
TEST_F(VersusMapJourney, ATeamIsSeenWhereItCampsAndAgainWhereItHasGone)
{
    const auto isSeenAt = [this](int cityId) {
        const auto* camp = CountryWarTocampTroopManager::getInstance()->getTroop(van().encampId);
        // The troop may not exist yet, in which case the check says no and the waiting goes on.
        return camp && camp->getCityId() == cityId;
    };
    EXPECT_TRUE(waitUntil([&] { return isSeenAt(kKeep); }));
    marchToHighwall();
    closeWindows();
    EXPECT_TRUE(waitUntil([&] { return isSeenAt(kHighwall); }));
}

// The truce stops fights in the world. On this map he must still be able to hire heroes and to
// attack.
TEST_F(VersusMapJourney, TheCountriesTruceDoesNotReachIt)
{
    player().send(S2CCountryWarState { .state = kWarTruce });
    marchToHighwall();
    tapSlot(kOutpost);
    tap("btn_battle_borrow");
    EXPECT_TRUE(isOpen(kUiCountryWarMercenaryBorrowPanel));
    tap("btn_close");
    tapSlot(kOutpost);
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    waitForStage(kBattleStage);
}

TEST_F(VersusMapJourney, ItsCitiesHaveNoOfficials)
{
    tapCity(kKeep);
    tap("btn_lord");
    EXPECT_EQ(lastTip(), "No country holds this city");
    EXPECT_FALSE(isOpen(kUiNationOfficialPanel));
}

// After the versus map the client has to draw the world's borders again, or the window for the
// nation's targets would find no outline of his country.
TEST_F(VersusMapJourney, TheTargetsMapShowsTheWorldsBordersAfterIt)
{
    tap("btn_home_Versus");
    // Given the post of general, he may set a target.
    sample::givePost(player(), kGeneral);
    tap("btn_country");
    tap("btn_target");
    tap("target_1,btn_set");
    EXPECT_FALSE(outlinesOfCamp(player().role.camp).empty());
}

// The cities of the world are set to lively, but they live while he is on their map, not while he
// reads about them at home. Entering the map wakes them.
TEST_F(VersusMapJourney, TheWorldRestsWhileHeReadsTheTargetsAtHomeAfterIt)
{
    cities().life = sample::Life::Lively;
    tap("btn_home_Versus");
    tap("btn_country");
    tap("btn_target");
    EXPECT_FALSE(cities().isAlive());
    closeWindows();
    enterMap();
    EXPECT_TRUE(cities().isAlive());
}

// Lets the first match run out while he is at home. The next one must start with his group at the
// keep and without the points he won before.
TEST_F(VersusMapJourney, ANewMatchBeginsAnew)
{
    winTheOutpost();
    tap("btn_retreat");
    waitForPanel(kUiCountryWarCityPanel);
    tap("btn_close");
    tap("btn_home_Versus");
    waitForStage(kManorStage);
    skip(91); // the result
    skip(11); // the rest after it
    enterVersusMap();
    EXPECT_EQ(van().cityId, kKeep);
    EXPECT_EQ(text("txt_score_hegemony"), "0");
}

// The windows shared with the world must speak of the versus camps here, of which the overview
// lists three. The ranking still shows the flag of his own country.
TEST_F(VersusMapJourney, ItsWindowsTellOfItsCampsAndTheRankingOfHisCountry)
{
    EXPECT_EQ(war().convoys.getCount(), 0) << "they would lie in a corner of the small map";
    EXPECT_FALSE(isShown("btn_soldierLine")) << "the nation's targets lie in the world";
    tap("layout_touch_middle_map");
    EXPECT_TRUE(isShown("img_country_2") && !isShown("img_country_3"));
    // Joined into one string, the three counts are checked by a single comparison.
    EXPECT_EQ(text("txt_country_num_0") + text("txt_country_num_1") + text("txt_country_num_2"), "2311");
    EXPECT_EQ(picture("img_country_0"), "common/TY_Flag_Zhong.png");
    tap("btn_close");
    tap("btn_rank");
    EXPECT_EQ(picture("img_player_camp_self"), "common/TY_Flag_Qi.png");
}

// The client goes away in the middle of a battle and starts anew. His group in the world must
// still camp at the capital, untouched by that battle.
TEST_F(VersusMapJourney, ABattleThatHisClientLeavesDoesNotReachTheWorld)
{
    winTheOutpost();
    tap("btn_next");
    fightUntil(kUiCaptureBattleResultSequencePanel);
    tap("btn_next"); // against the last guard
    startFight();
    restartClient();
    EXPECT_EQ(std::pair(van().cityId, van().encampState), std::pair(kCapital, int { war::kEncamped }));
}

// After a victory he is asked to deploy against the next guard. Cancelling there is told to the
// server, and his group goes back to camping.
TEST_F(VersusMapJourney, HeWithdrawsFromTheNextDeployment)
{
    winTheOutpost();
    tap("btn_next");
    tap("btn_cancel_battle");
    EXPECT_EQ(sentCount(417), 1);
    EXPECT_TRUE(isInStage(kVersusStage));
    EXPECT_EQ(van().encampState, war::kEncamped);
}

TEST_F(VersusMapJourney, WhoGivesUpABattleOfHiredHeroesStaysOnThisMap)
{
    tapCity(kHighwall);
    fightWithHiredHeroes();
    giveUp(420);
    EXPECT_TRUE(isInStage(kVersusStage));
    EXPECT_TRUE(isOpen(kUiCountryWarCityPanel));
}

// He is on the versus map when the duel begins, and its end takes him home. His camp must then be
// that of his country again, not the side he had in the match.
TEST_F(VersusMapJourney, AFriendWhoLeavesADuelLeavesHimAtHomeInHisOwnCountry)
{
    constexpr int kTobin = 200'002;
    friends().requestFriendList();
    look();
    friends().requestChallenge(friends().getFriendItemIndexById(kTobin));
    startFight();
    player().find<sample::Battles>()->giveUp(false);
    player().sendWords(51);
    waitForStage(kManorStage);
    // The global player() is what the client believes, the fixture's player() what the server
    // holds.
    EXPECT_EQ(::player().role.camp, player().role.camp);
}

// Garrisons the free slot, waits until it is attacked, is refused once, then defends it and gives
// up.
TEST_F(VersusMapJourney, TheSlotThatHeGuardsIsAttackedAndHeDefendsItAndGivesUp)
{
    marchToHighwall();
    tap("hero_slot_3,layout_none");
    tap("btn_guard_self");
    tap("btn_team_0");
    tap("btn_teamCon");
    EXPECT_EQ(cities().findSlot(kHighwall, kFreeSlot)->holderCamp, kVersusFirstCamp);
    closeWindows();

    cities().life = sample::Life::Lively;
    // Gives the now lively players time to move up before he starts a battle of his own.
    skip(105);
    tapCity(kHighwall);
    fightWithHiredHeroes();
    wait(10);
    const auto isAttacked = [this] { return cities().findSlot(kHighwall, kFreeSlot)->slotState == kSlotFighting; };
    // His slot must be spared while he fights elsewhere and could not answer. Once he has given
    // up, an attack has to come within 15 seconds.
    EXPECT_FALSE(isAttacked()) << "he is fighting";
    giveUp(420);
    EXPECT_TRUE(waitUntil(isAttacked, 15)) << "who fights on must not be spared";
    forget();
    tapSlot(kFreeSlot);
    // Prepares a refusal for the next request to defend. The client must take him back to the
    // city, where he can try again.
    server->answerNext(sample::Door::Game, 419, S2CCommonResult { .requestId = 419, .result = 1 });
    tap("btn_accept_battle_self");
    ASSERT_TRUE(isInStage(kVersusStage)) << "refused, he is back where he was";
    waitForPanel(kUiCountryWarCityPanel);
    forget();
    tapSlot(kFreeSlot);
    tap("btn_accept_battle_self");
    waitForPanel(kUiBattlePanel);
    // In a versus battle the flags are those of the two sides.
    EXPECT_EQ(picture("flag_self"), g_CommonCampFlagsSmall[kVersusFirstCamp]) << "it was his country's";
    EXPECT_EQ(picture("flag_other"), g_CommonCampFlagsSmall[kVersusSecondCamp]);
    // Nobody may watch for both sides, so each of his own watchers must be missing from the
    // others.
    for (const WatcherRole& own : std::span(war().ownWatchers.roles, war().ownWatchers.roleCount))
        EXPECT_EQ(std::ranges::count(war().otherWatchers.roles, own.playerId, &WatcherRole::playerId), 0) << own.name;
    giveUp(420);
    EXPECT_EQ(sentCount(418) + sentCount(419), 2);
    EXPECT_EQ(player().find<sample::Battles>()->getKind(), kVersusBattle);
    EXPECT_TRUE(isInStage(kVersusStage));
}

} // namespace
