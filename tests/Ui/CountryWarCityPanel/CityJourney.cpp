/*
 * Plays the city windows of the country war through simulated taps and checks what they show
 * against the sample server's state. The fixture enters the war map before a test body runs; a
 * test then arranges cities, groups or posts on the server, taps through the windows and compares
 * texts, rows, counts of sent messages and server data. Time passes by short waits for replies and
 * animations and by long skips for marches, fights and gathering. The other persons hold still
 * unless a test makes them lively, so a test that needs their attacks has to switch them on
 * itself.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/CityRules.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/QuarterPages.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityEncampPreviewPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivatePreviewPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryManager.h"
#include "sample/server/Fronts.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "sample/server/Nation.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

// The four ids in the next line are group ids for group(), encamp() and capture(). The tests lean
// on the starting position: kVan is free to be sent out, while kOak already holds slot 2 of the
// city where it stands.
struct CityJourney : WorldMapJourney {
    static constexpr int kVan = 1, kHawk = 3, kOak = 4, kAsh = 6;
    static constexpr int kSwanfield = 109;

    CityJourney() { enterMap(); }

    sample::Cities& cities() { return *player().find<sample::Cities>(); }
    sample::Marches& marches() { return *player().find<sample::Marches>(); }
    // Returns a copy, a snapshot of the moment, which is why tests call it again after each step
    // instead of keeping the result. The id must belong to an existing group, since the found
    // position is read without a check for the end.
    CountryEncampInfo group(int groupId)
    {
        return *std::ranges::find(marches().getGroups(), groupId, &CountryEncampInfo::groupId);
    }
    // The path names the slot first and the button inside it second, so slot 3 gives
    // "hero_slot_3,btn_hero". The city's window must be open.
    void tapSlot(int slotId) { tap(formatted("hero_slot_%d,btn_hero", slotId)); }
    // Prefers slot 2 when somebody holds it and otherwise answers 3 without looking at that slot's
    // holder. Both are vice slots, which matters to tests that tap the borrow button.
    int heldViceSlot(int cityId) { return cities().findSlot(cityId, 2)->holderKind != 0 ? 2 : 3; }
    // Takes the first city in the client's list whose warState is 1. At least one such city must
    // exist, because the result is used without a check.
    int besiegedCity()
    {
        return std::find_if(war().cities.begin(), war().cities.end(), [](const CountryCity& city) {
            return city.warState == 1;
        })->cityId;
    }
    static size_t countArrows()
    {
        return findOpenPanel<UiCountryWarCityPanel>()->getRootNode()->findByName("node_arrows")->getChildren().size();
    }
    // The post is kept twice, by the server's player and by the client's PlayerProcessor. Both are
    // set together so that what the window allows and what the server accepts agree; a test that
    // wants them to differ changes one of them afterwards.
    void takePost(int post)
    {
        player().attributes.officialType = PlayerProcessor::sharedPlayerProcessor()->attributes.officialType = post;
    }
    /// With his first team, which camps there.
    void sendGuard(int cityId, int slotId)
    {
        // The team is put into the city on the server before the window opens, so that it can be
        // chosen as btn_team_0. The wait lets the server's answer arrive before the windows are
        // closed, and the closing leaves the map free for the next tapCity.
        marches().encamp(kVan, cityId);
        tapCity(cityId);
        tapSlot(slotId);
        tap("btn_guard_self");
        tap("btn_team_0");
        tap("btn_teamCon");
        wait(1);
        closeWindows();
    }
    // The enemy's deployment belongs to the running fight, so tests call this before they add up
    // its power.
    void waitForBattle()
    {
        waitUntil([] { return BattleProcessor::sharedBattleProcessor()->battleRunning; });
    }
    // A resource has its own id and also the id of the point on which it lies. The map is tapped
    // by the point, so the id is translated through the client's resource list; the resource must
    // still be there.
    void openPoint(int resourceId)
    {
        tapPlace(*findPlace<ResourcePosConfig>(war().getResourcePoint(resourceId)->pointId));
        EXPECT_TRUE(isOpen(kUiCountryWarResourceCollectionPanel));
    }
    /// The others go about their business for so long.
    void live(int seconds)
    {
        // Life goes back to Still straight after the skip, so later waits and skips in the test
        // bring no new attacks or marches of others. Tests that need the bustle to continue set
        // life themselves and leave it so.
        cities().life = sample::Life::Lively;
        skip(seconds);
        cities().life = sample::Life::Still;
    }
    // Sends the first team in the list. The default button is for a free field; "btn_attack" sends
    // the same team against foreign gatherers. A second call while the first team is away takes
    // the next one, as that has moved up to list_item_0.
    void sendGatherers(int resourceId, const char* button = "btn_collection")
    {
        openPoint(resourceId);
        tap(button);
        tap("list_item_0,btn_deploy");
        tap("btn_teamCon");
        closeWindows();
    }
    void openAttackedSlot() // which his team holds
    {
        tapCity(group(kOak).cityId);
        tapSlot(2);
        // The state changes on the server while the slot's window is already open, so the window
        // has to follow the change. The short wait gives it time to do so before a test looks for
        // the defence button.
        cities().setSlotState(group(kOak).cityId, 2, kSlotFighting);
        wait(0.1);
    }
};

TEST_F(CityJourney, TheCapitalShowsHisGroupsAndTheNextCityNothingOfIt)
{
    marches().encamp(kAsh, kCapital);
    // A fallen group with an hour to go is what fills list_troops1 here, and its remaining time is
    // the text that is read twice below.
    marches().setState(kAsh, war::kFallen, 3600);
    tapCity(kCapital);
    EXPECT_EQ(text("fnt_title"), "Sunhall");
    EXPECT_TRUE(isShown("fnt_camp_relation_self"));
    EXPECT_TRUE(text("txt_officer").ends_with("Wilma Oak"));
    // A slot shows either its hero button or the empty layout, so the two counts must add up to
    // the nine slots whatever the share of held ones.
    EXPECT_EQ(countShown("btn_hero") + countShown("layout_none"), 9);
    ASSERT_EQ(rowCount("list_troops1"), 1);
    const std::string time = text("list_troops1,txt_troop_time");
    wait(2);
    // The times are compared as text. That orders them rightly as long as both have the same
    // width, as "59:57" sorts before "59:59".
    EXPECT_LT(text("list_troops1,txt_troop_time"), time);
    // The same button opens the note and closes it again, hence the expected pair of true and then
    // false.
    for (const bool isNoteShown : { true, false }) {
        tap("btn_view_award_star");
        EXPECT_EQ(isShown("img_bg_city_award"), isNoteShown);
    }

    tap("btn_view_encamp");
    // Both sums are noted before the first tap. Row 0 is kVan: its mode costs 30 forage, and
    // cancelling brings groupMode back to 0. Row 2 is the fallen group: 50 gold ends its state,
    // which the empty list_troops1 confirms after the window is closed.
    const int forage = player().attributes.forage, gold = player().attributes.gold;
    tap(row("list_view_encamp_hero", 0, "btn_kb"));
    EXPECT_EQ(player().attributes.forage, forage - 30);
    EXPECT_TRUE(isShown(row("list_view_encamp_hero", 0, "txt_timer")));
    wait(2);
    tap(row("list_view_encamp_hero", 0, "btn_kb_qx"));
    EXPECT_EQ(group(kVan).groupMode, 0);
    tap(row("list_view_encamp_hero", 2, "btn_fh"));
    EXPECT_EQ(player().attributes.gold, gold - 50);
    tap("btn_close");
    EXPECT_EQ(rowCount("list_troops1"), 0);

    // The group falls again in the capital, so that the empty list in the next city proves the
    // filter by city. Without this the list would be empty simply because nobody was fallen.
    marches().setState(kAsh, war::kFallen, 3600);
    tap("btn_close");
    tapCity(kSwanfield);
    EXPECT_EQ(text("fnt_title"), "Swanfield");
    EXPECT_EQ(rowCount("list_troops1"), 0);
    EXPECT_FALSE(isShown("btn_escape_hero"));
}

TEST_F(CityJourney, AModeEndsAfterItsHour)
{
    tapCity(kCapital);
    tap("btn_view_encamp");
    tap(row("list_view_encamp_hero", 0, "btn_ys"));
    EXPECT_FALSE(isShown(row("list_view_encamp_hero", 0, "btn_ys")));
    // The mode lasts 3600 seconds; one second more carries the test past its end, and the button
    // that was hidden must return without the window being opened anew.
    skip(3601);
    EXPECT_TRUE(isShown(row("list_view_encamp_hero", 0, "btn_ys")));
}

TEST_F(CityJourney, TheCityLeadsToItsOfficialsTheStrategyAndTheBook)
{
    tapCity(kCapital);
    // Two different buttons lead to the same window of officials. Each window is closed before the
    // next tap, so that the city's buttons are reachable again.
    const std::pair<const char*, int> ways[] = { { "btn_lord", kUiNationOfficialPanel },
        { "layout_city_official", kUiNationOfficialPanel }, { "layout_country_strategy", kUiNationStrategyPanel } };
    for (const auto& [button, kind] : ways) {
        tap(button);
        EXPECT_TRUE(isOpen(kind)) << button;
        tap("btn_close");
    }
    tap("btn_view_encamp");
    tap("btn_help");
    ASSERT_TRUE(isOpen(kUiGameBookPanel));
    EXPECT_TRUE(showsText("Taking a city")) << "the camp's help was an empty book";
}

TEST_F(CityJourney, ASlotsButtonsGoByItsSideStateAndHolder)
{
    tapCity(kCapital);
    tapSlot(3);
    const int own = player().role.playerId, other = own + 1;
    // Camp 1 is his own side, 2 the enemy's and 0 nobody's. A row changes as little as possible
    // against its neighbours: the last two held enemy slots differ in isVice alone, and with it
    // goes the borrow button.
    const struct {
        int camp, state, holder, isVice;
        const char* buttons;
    } cases[] = {
        { 1, kSlotHeld, own, 1, "withdraw_self guard_self " },
        { 1, kSlotFighting, own, 1, "withdraw_self guard_self accept_battle_self " },
        { 1, kSlotPreparing, own, 1, "guard_self watch_self " },
        { 1, kSlotFighting, other, 1, "guard_self watch_self " },
        { 1, kSlotHeld, other, 1, "guard_self " },
        { 0, kSlotEmpty, 0, 1, "guard_self " },
        { 2, kSlotHeld, other, 1, "battle_enemy battle_borrow " },
        { 2, kSlotHeld, other, 0, "battle_enemy " },
        { 2, kSlotPreparing, other, 1, "watch_enemy " },
    };
    for (const auto& each : cases) {
        // A copy is altered, so the client's own slot data stays as the server sent it and each
        // case starts from the same values. The one open window is bound again for each row, which
        // also shows that no button of the former case is left over.
        S2CCountrySlotInfo slot = war().slotInfo;
        slot.holderCamp = each.camp;
        slot.slotState = each.state;
        slot.holderId = each.holder;
        slot.isVice = each.isVice;
        findOpenPanel<UiCountryWarCitySlotPanel>()->bindData(slot);
        look();
        std::string shown;
        // The names are joined in this fixed order, each with a space behind it, so the expected
        // strings in the table must keep the same order and the final space. An own slot in a
        // fight gives "withdraw_self guard_self accept_battle_self ".
        for (const std::string name : { "withdraw_self", "guard_self", "accept_battle_self", "watch_self",
                 "battle_enemy", "battle_borrow", "watch_enemy" })
            shown += isShown("btn_" + name) ? name + " " : "";
        EXPECT_EQ(shown, each.buttons) << "case " << &each - cases;
    }
}

TEST_F(CityJourney, InThePreparationHeroesAreHiredOnlyForThePracticeCity)
{
    const int cityId = sample::Land::get().getFront(1).enemyCity;
    // State 2 is the preparation. The city comes from a front and is not the practice city, so the
    // tap must end in a tip, with the slot's window still open and no hired heroes offered.
    player().send(S2CCountryWarState { .state = 2 });
    tapCity(cityId);
    tapSlot(heldViceSlot(cityId));
    tap("btn_battle_borrow");
    EXPECT_EQ(lastTip(), gameText(1422));
    EXPECT_TRUE(isOpen(kUiCountryWarCitySlotPanel));
}

TEST_F(CityJourney, EachPreviewHasItsOrderOfGroups)
{
    war().ownTroopGroups.clear();
    // The states go in out of order and each encampId is the state plus one, so neither the order
    // of insertion nor the ids could produce the expected lists by chance.
    for (const int state : { 6, 0, 1, 4, 3, 5, 2 })
        war().ownTroopGroups.append({ .encampId = state + 1, .cityId = kCapital, .encampState = state });
    const auto states = [](const GroupOrder& order) {
        std::vector<int> listed;
        // The item's index counts in ownTroopGroups, not in the listed order, so the group has to
        // be looked up there.
        for (const auto& item : listGroupsIn(kCapital, order))
            listed.push_back(war().ownTroopGroups.getByIndex(item.index)->encampState);
        return listed;
    };
    // Seven groups go in and five come out: states 1 and 5 appear in neither preview. The two
    // windows show the same five in different orders, the first from 2 and the second from 0.
    EXPECT_EQ(states(UiCountryWarCityPrivatePreviewPanel::kOrder), (std::vector { 2, 3, 4, 0, 6 }));
    EXPECT_EQ(states(UiCountryWarCityEncampPreviewPanel::kOrder), (std::vector { 0, 6, 4, 3, 2 }));
}

TEST_F(CityJourney, HeMarchesToAnEnemyCityAndTakesASlot)
{
    const sample::Land::Front& front = sample::Land::get().getFront(1);
    marches().encamp(kVan, front.ownCity);
    tapCity(front.enemyCity);
    // The slot is chosen once and kept, since heldViceSlot looks at the present holder and could
    // answer differently later in the test.
    const int slotId = heldViceSlot(front.enemyCity);
    tapSlot(slotId);
    tap("btn_battle_borrow");
    EXPECT_TRUE(isOpen(kUiCountryWarMercenaryBorrowPanel));
    tap("btn_close");
    tapSlot(slotId);
    tap("btn_battle_enemy");
    tap("btn_sure"); // he has nobody there yet
    EXPECT_TRUE(isOpen(kUiCountryWarMovePanel));
    tap("txt_team_0");
    tap("btn_ok");
    wait(1.5);
    ASSERT_EQ(rowCount("list_troops"), 1);
    // The price of one hurry is worked out from the first payment. With 100 coins and 90 after the
    // first tap, the second tap at once must leave 90, and the one a second later must leave 80.
    const int coins = player().attributes.coin;
    const std::string time = text("list_troops,txt_troop_time");
    tap("btn_transfer");
    const int coinsLeft = player().attributes.coin;
    EXPECT_LT(coinsLeft, coins);
    tap("btn_transfer"); // at once
    EXPECT_EQ(player().attributes.coin, coinsLeft) << "a double tap pays twice";
    wait(1);
    tap("btn_transfer");
    EXPECT_EQ(player().attributes.coin, coinsLeft - (coins - coinsLeft));
    wait(1.5);
    EXPECT_LT(text("list_troops,txt_troop_time"), time);
    // Skips the whole remaining march as the server knows it after the two payments, so the row of
    // the marching team must then be gone.
    skip(group(kVan).stateDuration);
    wait(1.5);
    EXPECT_EQ(rowCount("list_troops"), 0);

    tapSlot(slotId);
    // The price is read from the window before the fight starts and then checked against what the
    // server has really taken from the troops he holds.
    const int price = number("tex_res"), forage = player().held({ kAwardTroops, 0, 0 });
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    EXPECT_EQ(player().held({ kAwardTroops, 0, 0 }), forage - price);
    const int warCoins = player().attributes.warCoin;
    fightForSlot();
    // Three opponents at 75 each make 225 war coins. The amount before the fight is noted after
    // the deployment, so that its price cannot disturb the difference.
    EXPECT_EQ(player().attributes.warCoin, warCoins + 3 * 75) << "for two guards and the garrison of a target";
    EXPECT_EQ(cities().findSlot(front.enemyCity, slotId)->holderId, player().role.playerId);
    EXPECT_EQ(group(kVan).encampState, war::kGarrisoned);
    tap("btn_back");
    waitForPanel(kUiCountryWarCityPanel);
    wait(1);
    EXPECT_EQ(text(formatted("hero_slot_%d,txt_name", slotId)), TextValue(player().role.name).toString());
}

TEST_F(CityJourney, APlaceIsHeldWithThePowerThatItTells)
{
    const int cityId = sample::Land::get().getFront(1).enemyCity;
    marches().encamp(kHawk, cityId); // one strong hero
    tapCity(cityId);
    tapSlot(heldViceSlot(cityId));
    const int told = number("fnt_fighting");
    EXPECT_GT(told, 0);
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    waitForBattle();
    int met = 0;
    // The power told by the slot's window must be the sum over the cells of the enemy's deployment
    // that the client received for the fight, so the number shown beforehand and the real
    // opponents cannot drift apart.
    for (const DeployCell& place : HeroProcessor::sharedHeroProcessor()->enemyDeployList.cells)
        met += place.item.fighting;
    EXPECT_EQ(met, told);
}

TEST_F(CityJourney, HeGuardsASlotAndRecallsTheGuard)
{
    tapCity(kCapital);
    tapSlot(3);
    EXPECT_EQ(text("txt_guard_queue_count_progress"), "2/9");
    tap("btn_guard_self");
    tap("btn_team_0");
    tap("btn_teamCon");
    wait(1);
    ASSERT_TRUE(isOpen(kUiCountryWarCitySlotAllListPanel));
    // The queue had two guards, and his makes it three of nine. His own tab lists just the one
    // that he sent.
    EXPECT_EQ(text("txt_garrasion_queue_progress"), "3/9");
    EXPECT_EQ(rowCount("list_view_guard"), 1);
    tap("btn_guard");
    EXPECT_TRUE(lastTip().starts_with("Wait"));
    tap("btn_tab_all");
    // The five rows are the holder, the three guards now in the queue and one station.
    EXPECT_EQ(rowCount("list_items"), 5);
    tap("btn_tab_my_garrasion");
    const auto* queue = UiManager::getInstance()->getUi(kUiCountryWarCitySlotAllListPanel);
    // The click is dispatched on the button itself with the slot's notice right behind it, so the
    // list is rebuilt while the recalled row is still on its way out. One sent request and an
    // empty list afterwards show that the rebuild neither lost nor repeated the recall.
    queue->getRootNode()->find<engine::Widget>("btn_recall")->dispatchWigetClickEvent();
    post(kSlotChanged, nullptr); // rebuilds the list while the row leaves
    wait(1);
    EXPECT_EQ(sentCount(126), 1);
    EXPECT_EQ(rowCount("list_view_guard"), 0);
    EXPECT_EQ(text("txt_garrasion_queue_progress"), "2/9");
    EXPECT_EQ(group(kVan).encampState, war::kEncamped);
}

TEST_F(CityJourney, AGuardSentFromHisTroopsAppearsThere)
{
    tapCity(kCapital);
    tapSlot(3);
    // A list of hired heroes that arrives unasked must not open a window of its own or push away
    // the slot's window.
    player().sendList(282, std::vector<MercenaryHero> { { .key = 7001, .heroType = 101 } }); // nobody has asked for it
    look();
    EXPECT_TRUE(isOpen(kUiCountryWarCitySlotPanel));
    tap("btn_view_guard_queue");
    tap("btn_tab_my_garrasion");
    EXPECT_EQ(rowCount("list_view_guard"), 0);
    tap("btn_guard");
    tap("btn_team_0");
    tap("btn_teamCon");
    wait(1);
    // The new guard has to appear in the tab that was open all the while; nothing is closed or
    // opened again between the two counts.
    EXPECT_EQ(rowCount("list_view_guard"), 1);
}

TEST_F(CityJourney, OnlyAPostAsHighAsTheOwnersRevokesAGuard)
{
    tapCity(kCapital);
    tapSlot(3);
    tap("btn_view_guard_queue");
    // Posts 0 and 1 are stopped in the client with a tip. The count of requests at the end of the
    // test is 2, which leaves no room for one sent from this loop.
    for (const int post : { 0, 1 }) {
        takePost(post);
        tap(row("list_items", 1, "btn_revoke"));
        EXPECT_EQ(lastTip(), "Your post is lower than that of a Judge");
    }
    takePost(2);
    // Just the server's copy of the post is lowered, so the client still lets the request through
    // and the server refuses it. The list must then be back at four rows, and the second try with
    // the post restored brings it to three.
    player().attributes.officialType = 0; // he has lost it meanwhile: the row must come back
    tap(row("list_items", 1, "btn_revoke"));
    tap("btn_sure");
    wait(1.5);
    EXPECT_EQ(rowCount("list_items"), 4);
    takePost(2);
    tap(row("list_items", 1, "btn_revoke"));
    tap("btn_sure");
    wait(1.5);
    EXPECT_EQ(sentCount(127), 2);
    EXPECT_EQ(rowCount("list_items"), 3);
}

TEST_F(CityJourney, AnOfficialSendsAStationAndTheGarrisonAway)
{
    // Without a fade the row leaves at once, so a request that hung on the end of the animation
    // would show up here as missing.
    GameOptions::GetInst()->listViewRemoveItemFadeTime = 0; // the requests must go out all the same
    tapCity(kCapital);
    tapSlot(3);
    const std::string holder = TextValue(cities().findSlot(kCapital, 3)->holderName).toString();
    takePost(1);
    tap("btn_view_guard_queue");
    wait(1);
    EXPECT_EQ(text(row("list_items", 0, "node_player,txt_name")), holder);
    EXPECT_TRUE(isShown(row("list_items", 0, "node_player,txt_name")));
    EXPECT_FALSE(isShown(row("list_items", 0, "node_player,txt_name_enemy"))) << "the city is his country's";
    // Post 1 is not enough for the station in row 3, where the button is hidden; with post 2 the
    // same row can be revoked after the window has had a second to follow.
    EXPECT_FALSE(isShown(row("list_items", 3, "btn_revoke"))) << "a station's owner must be outranked";
    takePost(2);
    wait(1);
    tap(row("list_items", 3, "btn_revoke"));
    tap("btn_sure");
    wait(1);
    EXPECT_EQ(sentCount(128), 1);
    EXPECT_EQ(text("txt_quarter_queue_progress"), "0/20");

    const std::string firstGuard = text(row("list_items", 1, "node_player,txt_name"));
    takePost(kRuler);
    tap(row("list_items", 0, "btn_revoke"));
    // The owner changes while the question is still open, so the confirmation concerns somebody
    // who is no longer there and no request may go out. The old owner is put back afterwards, and
    // the same taps then send exactly one.
    const int owner = std::exchange(countryWar().wholeDefense.garrison.ownerId, 1); // another has come meanwhile
    tap("btn_sure");
    wait(1);
    EXPECT_EQ(sentCount(123), 0);
    countryWar().wholeDefense.garrison.ownerId = owner;
    tap(row("list_items", 0, "btn_revoke"));
    tap("btn_sure");
    wait(1);
    EXPECT_EQ(sentCount(123), 1);
    // Of the four rows the station and the holder have gone, so the two guards remain and the
    // first of them moves up to row 0.
    EXPECT_EQ(rowCount("list_items"), 2);
    EXPECT_EQ(text(row("list_items", 0, "node_player,txt_name")), firstGuard);
}

TEST_F(CityJourney, ArrowsPointAtTheMainSlotAndHeWatchesAFight)
{
    const int cityId = besiegedCity();
    tapCity(cityId);
    // Each slot but the main one has an arrow, so nine slots would give eight. The unsigned 1u
    // keeps the comparison with the size of the list of children free of mixed signs.
    EXPECT_EQ(countArrows(), war().getCountryCityInfoByCityId(cityId)->slotCount - 1u);
    tapSlot(2);
    EXPECT_FALSE(isShown("btn_battle_enemy"));
    const int told = number("fnt_fighting");
    tap("btn_watch_enemy");
    waitForBattle();
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->enemyDeployList.getTotalFighting(), told);
}

TEST_F(CityJourney, HeWaitsForTheBattleOfASlotThatPrepares)
{
    tapCity(besiegedCity());
    tapSlot(3);
    const std::string place = text("fnt_title");
    tap("btn_watch_enemy");
    EXPECT_TRUE(isOpen(kUiWatchBattleWaitPanel));
    // Ten seconds carry the waiting window past the preparation, so the fight begins by itself and
    // can be watched to its end.
    skip(10);
    fightUntil(kUiWatchBattleResultPanel);
    tap("btn_continue");
    tap("btn_back");
    waitForPanel(kUiCountryWarCitySlotPanel);
    EXPECT_EQ(text("fnt_title"), place) << "the window came back empty";
    tap("btn_view_guard_queue");
    EXPECT_TRUE(isOpen(kUiCountryWarCitySlotAllListPanel));
}

TEST_F(CityJourney, ASlotThatChangesHandsShowsItsNewHoldersPowerAndGuards)
{
    const int cityId = sample::Land::get().getFront(1).enemyCity, slotId = heldViceSlot(cityId);
    tapCity(cityId);
    tapSlot(slotId);
    // Only the part before the slash is compared, as the limit of the queue is not the point. The
    // capture takes place under the open window, which must change from two guards to none and
    // show the power of kVan.
    ASSERT_TRUE(text("txt_guard_queue_count_progress").starts_with("2/"));
    cities().capture(cityId, slotId, kVan);
    wait(1);
    EXPECT_EQ(number("fnt_fighting"), group(kVan).fighting);
    EXPECT_TRUE(text("txt_guard_queue_count_progress").starts_with("0/"));
}

TEST_F(CityJourney, HeWithdrawsFromHisSlot)
{
    tapCity(group(kOak).cityId);
    tapSlot(2);
    EXPECT_FALSE(isShown("btn_accept_battle_self"));
    tap("btn_withdraw_self");
    EXPECT_EQ(group(kOak).encampState, war::kEncamped);
    EXPECT_FALSE(isShown("btn_withdraw_self"));
    EXPECT_TRUE(isShown("txt_camp_relation_none"));
}

TEST_F(CityJourney, ThePracticeCityHasItsGarrisonAgainWhenHeLeavesAndEachDay)
{
    const int cityId = CountryManager::getInstance()->getMyPracticeCityID();
    // Opens the city and the slot afresh each time, so the answer comes from current data. It
    // leaves the slot's window open, and the withdrawal further down taps in that very window.
    const auto isOpenToAttack = [&](int slotId) {
        closeWindows();
        tapCity(cityId);
        tapSlot(slotId);
        return isShown("btn_battle_enemy");
    };
    ASSERT_TRUE(isOpenToAttack(2));
    const CountrySlot& gate = *cities().findSlot(cityId, 2);
    EXPECT_EQ(sample::findPerson(gate.holderId)->camp, sample::kWildfolk);
    for (const CountryGuardInfo& guard : cities().queueOf(cityId, gate).guards)
        EXPECT_EQ(sample::findPerson(guard.ownerId)->camp, sample::kWildfolk) << guard.ownerName;
    marches().encamp(kVan, cityId);
    cities().capture(cityId, 2, kVan);
    ASSERT_FALSE(isOpenToAttack(2));
    tap("btn_withdraw_self");
    EXPECT_TRUE(isOpenToAttack(2));
    // Without a group the slot is held by hired heroes, so there is no team whose withdrawal could
    // bring the garrison back. The change of day has to do it.
    cities().capture(cityId, 4); // with hired heroes, whom nobody calls back
    skip(kDay);
    EXPECT_TRUE(isOpenToAttack(4));
}

TEST_F(CityJourney, HisOwnGuardStepsInBehindHim)
{
    const int cityId = group(kOak).cityId;
    sendGuard(cityId, 2);
    EXPECT_EQ(group(kVan).encampState, war::kDefending);
    tapCity(cityId);
    tapSlot(2);
    EXPECT_EQ(text("txt_guard_queue_count_progress"), "1/4");
    tap("btn_withdraw_self");
    EXPECT_EQ(group(kOak).encampState, war::kEncamped);
    // The guard moves up from the queue into the slot, so its state goes from kDefending to
    // kGarrisoned and the queue from 1/4 to 0/4. The window then has to tell his power instead of
    // that of kOak.
    EXPECT_EQ(group(kVan).encampState, war::kGarrisoned) << "he waited behind a place that was nobody's";
    EXPECT_EQ(text("txt_guard_queue_count_progress"), "0/4");
    EXPECT_EQ(number("fnt_fighting"), group(kVan).fighting);
    // The client keeps one defence for both roles: the guard's entry is changed and not joined by
    // a second one.
    ASSERT_EQ(war().ownDefences.getCount(), 1);
    EXPECT_EQ(war().ownDefences.begin()->state, 0);
}

TEST_F(CityJourney, APlaceThatHiredHeroesTookGetsItsGarrison)
{
    const int cityId = group(kOak).cityId;
    // A capture without a group puts hired heroes into the slot. A team sent as a guard then
    // becomes the garrison itself, while behind another team it would wait as a defender.
    cities().capture(cityId, 3);
    sendGuard(cityId, 3);
    EXPECT_EQ(group(kVan).encampState, war::kGarrisoned) << "he waited behind nobody";
}

TEST_F(CityJourney, HeDefendsHisSlot)
{
    openAttackedSlot();
    // Nobody may leave a slot during a fight, so this tap must end in a tip and the team must
    // still be there to accept the battle.
    tap("btn_withdraw_self");
    EXPECT_EQ(lastTip(), gameText(349));
    tap("btn_accept_battle_self");
    fightUntil(kUiCaptureBattleResultSequencePanel);
    const auto isTaken = [](const DeployCell& cell) { return cell.item.heroId > 0; };
    // Counts the occupied cells, those with a heroId above zero. The number must be that of the
    // holding group, which shows that the defence is fought by that team and not by an earlier
    // choice.
    EXPECT_EQ(std::ranges::count_if(heroBag().selfDeployList.cells, isTaken), group(kOak).heroCount)
        << "who holds the slot defends it";
    EXPECT_FALSE(isShown("btn_next")) << "nobody is left to fight on against";
    tap("btn_back");
    EXPECT_EQ(cities().findSlot(group(kOak).cityId, 2)->holderId, player().role.playerId);
}

TEST_F(CityJourney, AfterARefusedDefenceAnAttackIsAnAttack)
{
    openAttackedSlot();
    // The next answer to request 258 is replaced by a refusal, so the client has begun a defence
    // that never takes place.
    server->answerNext(sample::Door::Game, 258, S2CCommonResult { .requestId = 258, .result = 1 });
    tap("btn_accept_battle_self");
    closeWindows();
    const int cityId = sample::Land::get().getFront(1).enemyCity;
    player().find<sample::Marches>()->encamp(kVan, cityId);
    tapCity(cityId);
    tapSlot(cities().findSlot(cityId, 2)->holderKind != 0 ? 2 : 3);
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    waitForBattle();
    // The fight in the other city must go out once as 134 and not at all as 259. If the client
    // still believed in the refused defence, the two counts would be exchanged.
    EXPECT_EQ(std::pair(sentCount(134), sentCount(259)), std::pair(1, 0));
}

TEST_F(CityJourney, HisHeroesTellTheSameAfterALoginAndTheirGroupsAfterALevel)
{
    const auto tasks = [this] {
        std::vector<std::array<int, 4>> all;
        for (const CountryEncampInfo& group : marches().getGroups()) {
            // Four values of each group's first hero are kept, in the order of the groups. They
            // come from the client's bag, so the comparison after the restart shows whether the
            // login data alone rebuilds what the running client had learned step by step.
            const HeroEntry& hero = *heroBag().getHeroEntryById(group.heroes[0].heroId);
            all.push_back({ hero.state, hero.slotIndex, hero.groupValue, hero.soldiers });
        }
        return all;
    };
    sample::Heroes& heroes = *player().find<sample::Heroes>();
    heroes.raise(*heroes.all().find(group(kVan).heroes[0].heroId), 3, 0);
    look();
    const auto before = tasks();
    // Raising the hero raises what he can lead, and the copy of him inside the group has to
    // follow, not just the hero himself.
    EXPECT_EQ(group(kVan).heroes[0].soldiers, heroes.all().find(group(kVan).heroes[0].heroId)->armyCapacity);
    restartClient();
    EXPECT_EQ(tasks(), before);
}

TEST_F(CityJourney, HeGathersAndCallsThePartyBack)
{
    const int id = war().resourcePoints.begin()->resourceId;
    sendGatherers(id);
    // After 70 seconds the party has reached the field and gathers, so two more seconds must lower
    // the time left and change the amount.
    skip(70);
    openPoint(id);
    const std::string time = text("txt_bar_resource_collected_time"), amount = text("txt_bar_resource_collected_count");
    wait(2);
    EXPECT_LT(text("txt_bar_resource_collected_time"), time);
    EXPECT_NE(text("txt_bar_resource_collected_count"), amount);
    EXPECT_EQ(text("txt_role_fighting"), std::to_string(group(kVan).fighting));
    tap("btn_withdraw");
    EXPECT_EQ(sentCount(263), 1);
    EXPECT_FALSE(isOpen(kUiCountryWarResourceCollectionPanel));

    // The first party still counts while it walks home. The second brings the number to one more,
    // and after 61 seconds the first has arrived and the number is back where it was, with the
    // field occupied by the second.
    const auto tasks = war().ownGatherings.getCount();
    sendGatherers(id); // others, while the first are on their way home
    EXPECT_EQ(war().ownGatherings.getCount(), tasks + 1);
    skip(61);
    EXPECT_EQ(war().ownGatherings.getCount(), tasks);
    EXPECT_EQ(group(kVan).encampState, war::kEncamped);
    EXPECT_EQ(war().getResourcePoint(id)->occupantId, player().role.playerId);
}

TEST_F(CityJourney, AResourceShowsTheHeadOfWhoGathersThereNow)
{
    const ResourcePoint point = *war().resourcePoints.begin();
    // A returning party of another player lies at the same point and comes first in the list. A
    // search by the point alone would show its leader, so the head must be chosen by who gathers
    // there now.
    war().gatherMarches.append({ .movementId = 1,
        .phase = kGatherReturning,
        .pointId = point.pointId,
        .ownerId = player().role.playerId + 1, // has just left
        .leaderHeroType = group(kOak).heroes[0].heroConfigId });
    sendGatherers(point.resourceId);
    const auto* head = map().getCoutnryResPointById(point.resourceId)->find<engine::ImageView>("img_city_hero");
    EXPECT_EQ(head->getPictureName(), findConfig<HeroConfig>(group(kVan).heroes[0].heroConfigId)->circleHead);
}

TEST_F(CityJourney, APartyThatIsCalledBackOnItsWayBringsNothing)
{
    const int id = war().resourcePoints.begin()->resourceId;
    sendGatherers(id);
    openPoint(id);
    tap("btn_withdraw");
    // The party was called back before it arrived; 61 seconds are enough for the way home, and the
    // mail must tell of no goods and show no award.
    skip(61);
    closeWindows();
    tap("btn_mail");
    tap("btn_tab_resource");
    EXPECT_EQ(text("txt_mail_detail"), "Your troop has brought nothing home.");
    EXPECT_FALSE(isShown("mail_gather_page,layer_award"));
}

TEST_F(CityJourney, AFieldWhoseTimeIsOverWaitsForHisGatherers)
{
    // A field lasts 7200 seconds, so the party leaves 60 seconds before the end. After 70 more the
    // clock stands at 7210 and the field must still be there for him; it goes once his gathering
    // is over.
    live(7140);
    const int id = war().resourcePoints.begin()->resourceId;
    sendGatherers(id);
    live(70);
    live(1);
    EXPECT_TRUE(war().getResourcePoint(id));
    live(600);
    live(1);
    EXPECT_FALSE(war().getResourcePoint(id));
}

TEST_F(CityJourney, TheWindowOfAFieldThatHasGoneCloses)
{
    openPoint(war().resourcePoints.begin()->resourceId);
    tap("btn_collection");
    // One second past the field's life, with the list of teams lying over its window. That window
    // can close only after the list has been put away.
    live(7201);
    tap("btn_close");
    wait(1);
    EXPECT_FALSE(isOpen(kUiCountryWarResourceCollectionPanel)) << "it went while the teams lay over it";
}

TEST_F(CityJourney, HeFightsForeignGatherersWithTheTeamThatHeChose)
{
    // The opponent must be from another camp and weaker than kVan, so that the fight can be won.
    // The null check comes first because an occupant need not be a known person, for instance at a
    // free field.
    const int id = std::ranges::find_if(war().resourcePoints, [this](const ResourcePoint& point) {
        const sample::Person* holder = sample::findPerson(point.occupantId);
        return holder && holder->camp != player().role.camp && holder->fighting < group(kVan).fighting;
    })->resourceId;
    int loot = 0;
    const auto attack = [&] {
        sendGatherers(id, "btn_attack");
        openPoint(id);
        // The loot is read just before the fight is accepted and grows with time, which is why the
        // award is compared with a tolerance.
        loot = number("txt_can_rob_resource_count");
        tap("btn_accept");
    };
    attack();
    giveUp(268);
    EXPECT_EQ(war().getResourcePoint(id)->pointState, kGathering) << "it was fought over for ever";

    closeWindows();
    attack();
    fightUntil(kUiCaptureBattleResultPanel);
    const auto isTaken = [](const DeployCell& cell) { return cell.item.heroId > 0; };
    EXPECT_EQ(std::ranges::count_if(heroBag().selfDeployList.cells, isTaken), group(kVan).heroCount);
    EXPECT_NEAR(number("award_0,txt_num"), loot, 14) << "two seconds may have passed since he read it";
    tap("btn_back");
    waitForPanel(kUiCountryWarMainPanel);
    openPoint(id);
    // The beaten gatherers have left, so the field must offer gathering again and not an attack.
    EXPECT_TRUE(isShown("btn_collection"));
}

TEST_F(CityJourney, GatherersWhomHeAttacksStayUntilTheFightAndGatherOnWhenHeBreaksItOff)
{
    live(30); // parties set out
    live(61); // and arrive
    // Looks for a party that has already arrived, so the phase matters as much as the camp. Its
    // point then leads to the resource id, which the window needs.
    const auto party = std::ranges::find_if(war().gatherMarches,
        [this](const GatherMarching& march) { return march.phase == kGathering && march.camp != player().role.camp; });
    const int id = std::ranges::find(war().resourcePoints, party->pointId, &ResourcePoint::pointId)->resourceId;
    sendGatherers(id, "btn_attack");
    attackBandits(); // first
    fightUntil(kUiCaptureBattleResultPanel);
    tap("btn_back");
    waitForControls();
    live(60);
    openPoint(id);
    tap("btn_accept");
    giveUp(268);
    live(10);
    openPoint(id);
    // The attack button can be there only while foreign gatherers hold the field, so it shows that
    // they outlasted his absence and gathered on after the broken-off fight.
    EXPECT_TRUE(isShown("btn_attack"));
}

TEST_F(CityJourney, HisSlotAndHisGatheringAreAttackedAndHeDefendsTheGathering)
{
    // Long enough for both attacks: the place is attacked within 901 seconds and the gathering
    // within another 301, together 1202.
    live(1300);
    EXPECT_EQ(cities().findSlot(group(kOak).cityId, 2)->slotState, kSlotFighting);
    closeWindows();
    openPoint(war().ownGatherings.begin()->gatherId);
    tap("btn_accept");
    giveUp(268);
    EXPECT_EQ(war().ownGatherings.begin()->state, kGatherReturning) << "he has left them to the robbers";
}

TEST_F(CityJourney, TheCardOfAnAttackLeadsToTheDefence)
{
    // The seconds count from the end of the former round. Giving up a place is sent as 260 and
    // giving up a gathering as 268, so the second value also shows that the card led to the right
    // fight.
    for (const auto& [seconds, leaving] : { std::pair(901, 260), { 301, 268 } }) { // his place, and then his gathering
        live(seconds);
        EXPECT_TRUE(showsText("under attack by"));
        tap("btn_confirm");
        giveUp(leaving);
        closeWindows();
    }
}

TEST_F(CityJourney, WhoComesFromHomeReadsWhatIsUnderAttack)
{
    tap("btn_home");
    waitForStage(kManorStage);
    // Life is set directly and stays lively, since the attacks have to be still going on when he
    // comes back to the map. Both cards are awaited one after the other.
    cities().life = sample::Life::Lively;
    skip(1300);
    enterMap();
    for (const std::string& what : { nameOfRow<CityConfig>(group(kOak).cityId), std::string("Your gathering") })
        EXPECT_TRUE(waitUntil([&] { return showsText(what + " is under attack by"); })) << what;
}

TEST_F(CityJourney, WhoFightsElsewhereWhenHisPlaceIsAttackedReadsOfItAfterwards)
{
    // These seconds pass in stillness, so nothing attacks him yet. Life begins once the fight with
    // the bandits is under way, and the attacks therefore fall into a time when no card can be
    // shown on the map.
    skip(1300);
    closeWindows();
    attackBandits();
    cities().life = sample::Life::Lively;
    fightUntil(kUiCaptureBattleResultPanel);
    wait(25); // he studies the result
    tap("btn_back");
    for (const std::string& what : { nameOfRow<CityConfig>(group(kOak).cityId), std::string("Your gathering") })
        EXPECT_TRUE(waitUntil([&] { return showsText(what + " is under attack by"); })) << what;
}

TEST_F(CityJourney, WhoDefendsHisPlaceWhenHeComesFromHomeReadsOfHisGatheringAfterwards)
{
    tap("btn_home");
    waitForStage(kManorStage);
    cities().life = sample::Life::Lively;
    skip(1300);
    enterMap();
    waitUntil([this] { return showsText("is under attack by"); });
    tap("btn_confirm");
    // The first card is used up by this defence. The one for the gathering must be kept meanwhile
    // and appear after he has left the result.
    fightUntil(kUiCaptureBattleResultSequencePanel);
    tap("btn_back");
    EXPECT_TRUE(waitUntil([this] { return showsText("Your gathering is under attack by"); }));
}

TEST_F(CityJourney, WhoGivesUpADefenceLosesThePlaceAndWithTheMainOneTheCity)
{
    openAttackedSlot();
    tap("btn_accept_battle_self");
    giveUp(260);
    EXPECT_EQ(group(kOak).encampState, war::kEncamped) << "it was fought over for ever";
    tapSlot(2);
    EXPECT_TRUE(isShown("txt_camp_relation_enemy") && isShown("btn_battle_enemy")) << "who has won it holds it";
    closeWindows();

    const int cityId = sample::Land::get().getFront(1).enemyCity;
    marches().encamp(kVan, cityId);
    // Slot 1 is the main one: with it the whole city counts as his own, and when he gives up its
    // defence the city's mark has to go as well.
    cities().capture(cityId, 1, kVan);
    cities().setSlotState(cityId, 1, kSlotFighting);
    tapCity(cityId);
    EXPECT_TRUE(isShown("fnt_camp_relation_self"));
    tapSlot(1);
    forget();
    tap("btn_accept_battle_self");
    giveUp(260);
    EXPECT_FALSE(isShown("fnt_camp_relation_self"));
}

TEST_F(CityJourney, ATapOnAHeroOpensHisSlotButDraggingTheListDoesNot)
{
    tapCity(group(kOak).cityId);
    tap("btn_view_encamp");
    // The drag begins on the item itself, so it could be mistaken for a tap. No request 120 may go
    // out; the plain tap afterwards opens the slot's list directly, without the slot's own window.
    drag("item_0,bg", { 0, 80 });
    EXPECT_EQ(sentCount(120), 0);
    wait(1);
    tap("item_0,bg");
    ASSERT_TRUE(isOpen(kUiCountryWarCitySlotAllListPanel));
    EXPECT_FALSE(isOpen(kUiCountryWarCitySlotPanel));
    EXPECT_EQ(text("fnt_sequence_num"), "First");
}

TEST_F(CityJourney, TheGuidesHandStaysInTheCityOfItsTask)
{
    User::sharedUser()->activeCountryWarTaskFight(kSwanfield);
    tapCity(kSwanfield);
    EXPECT_TRUE(isShown("newGuideHand"));
    tap("btn_close");
    // Opening another city ends the task: the hand is hidden there and fightTask is no longer
    // active.
    tapCity(kCapital);
    EXPECT_FALSE(isShown("newGuideHand"));
    EXPECT_FALSE(User::sharedUser()->fightTask.isActive);
}

TEST_F(CityJourney, HeAttacksBandits)
{
    // One token is given before the count is taken, so at least one is there to be spent and the
    // difference of one is well defined.
    player().give(sample::prop(1008));
    const int tokens = player().held(sample::prop(1008));
    tapPlace(*findPlace<BanditPosConfig>(war().banditPoints.begin()->pointId));
    tap("btn_attack");
    tap("list_item_0,layout_lookup");
    EXPECT_EQ(text("fnt_title"), "Sunhall");
    tap("btn_close");
    tap("list_item_0,btn_deploy");
    tapText("Fight");
    EXPECT_EQ(sentCount(270), 1);
    EXPECT_EQ(player().held(sample::prop(1008)), tokens - 1);
}

TEST_F(CityJourney, WhoComesTooLateForBanditsKeepsHisToken)
{
    player().give(sample::prop(1008));
    const int tokens = player().held(sample::prop(1008));
    tapPlace(*findPlace<BanditPosConfig>(war().banditPoints.begin()->pointId));
    tap("btn_attack");
    tap("list_item_0,btn_deploy");
    // The bandits' time runs out while he still arranges his heroes. The fight is then refused
    // with a tip, the window closes and the token stays with him.
    live(7201);
    tapText("Fight");
    EXPECT_EQ(lastTip(), gameText(385));
    EXPECT_EQ(player().held(sample::prop(1008)), tokens);
    EXPECT_FALSE(isOpen(kUiHeroDeployPanel));
}

TEST_F(CityJourney, ThePageOfStationsIsEmptyAndLeadsToTheFormation)
{
    player().give(sample::prop(1002));
    tapCity(kCapital);
    tapSlot(3);
    // The page is built on its own and bound to the slot data that tapSlot has fetched. The
    // reference keeps it alive, as it hangs in no window.
    const engine::RefPtr page = makeComponent<UiCountryWarCitySlotQuarterOperatePage>();
    page->bindData(war().slotInfo);
    endWait();
    EXPECT_TRUE(page->findByName("node_blank_page")->isVisible());
    // With no stations there is no item to collect from, so the answer is null, and an item that
    // was never bound is not receivable either.
    EXPECT_EQ(page->getReceivableListItemButton(), nullptr);
    EXPECT_FALSE(makeComponent<UiCountryWarCityQuarterOperateListItem>()->isReceivable());
    makeComponent<UiCountryWarCityQuarterListItem>();
    makeComponent<UiCountryWarCitySlotQuarterListPage>();
    page->onClickQuarter();
    EXPECT_TRUE(isOpen(kUiHeroDeployPanel));
}

TEST_F(CityJourney, TheFrontStandsStillWhereHeHoldsAPlaceOrWaitsBehindOne)
{
    const sample::Land::Front& front = sample::Land::get().getFront(1);
    const int cityId = front.enemyCity, slotId = heldViceSlot(cityId), guardedSlot = heldViceSlot(front.ownCity);
    sendGuard(front.ownCity, guardedSlot);
    tapCity(kCapital);
    closeWindows();
    cities().capture(cityId, slotId, kOak);
    cities().life = sample::Life::Lively;
    // Each turn is one second longer than a fight, so a fight that had begun would be over within
    // its turn. Twelve of them give the front ample chance to move if his presence did not hold
    // it.
    for (int turn = 0; turn < 12; ++turn)
        skip(sample::Fronts::kSecondsOfFight + 1);
    EXPECT_EQ(cities().findSlot(cityId, slotId)->holderId, player().role.playerId)
        << "his team was left at a place that was nobody's";
    const sample::Cities::Queue& queue
        = cities().queueOf(front.ownCity, *cities().findSlot(front.ownCity, guardedSlot));
    // Exactly one entry: the guard has neither been dropped from the queue nor been entered twice.
    EXPECT_EQ(std::ranges::count(queue.guards, kVan, &CountryGuardInfo::guardId), 1);
}

TEST_F(CityJourney, WhoLosesADefenceLeavesThePlace)
{
    const int fieldId = war().ownGatherings.begin()->gatherId;
    openPoint(fieldId);
    const auto* field = findConfig<ResourceTypeConfig>(war().ownGatherings.begin()->resourceType);
    // Speed times duration must stay within what the field yields; a speed of 2 over 100 seconds
    // would need at least 200.
    EXPECT_LE(war().resourceInfo.runDuration * field->collectSpeed, field->produceCount) << "the field runs empty";
    closeWindows();
    live(1300);
    closeWindows();
    // The soldiers are taken from both the player's stock and his heroes, after the attacks have
    // begun, so that the defences that follow are lost for certain.
    player().attributes.soldiers = 0;
    for (HeroEntry& hero : player().find<sample::Heroes>()->all())
        hero.soldiers = 0;

    const int cityId = group(kOak).cityId;
    tapCity(cityId);
    tapSlot(2);
    tap("btn_accept_battle_self");
    fightUntil(kUiCaptureBattleResultSequencePanel);
    EXPECT_TRUE(isShown("node_lose_info"));
    EXPECT_EQ(text("txt_station_queue_count_progress"), "0/5");
    EXPECT_NE(cities().findSlot(cityId, 2)->holderId, player().role.playerId);
    EXPECT_EQ(group(kOak).encampState, war::kEncamped);
    tap("btn_back");
    waitForPanel(kUiCountryWarCityPanel);
    closeWindows();

    openPoint(fieldId);
    tap("btn_accept");
    fightUntil(kUiCaptureBattleResultPanel);
    EXPECT_EQ(war().ownGatherings.begin()->state, kGatherReturning);
    tap("btn_back");
    waitForPanel(kUiCountryWarMainPanel);
    skip(61);
    EXPECT_TRUE(war().ownGatherings.getCount() == 0);

    tap("btn_mail"); // what he has lost, and what came home
    tap("btn_tab_battle");
    // The newest report comes first: the gathering was lost after the place, so its report is
    // opened at once and that of the place lies in row 1.
    EXPECT_EQ(text("txt_detail_title"), "Defence of gatherers: ");
    EXPECT_EQ(text("txt_title_result"), "Lost");
    EXPECT_TRUE(isShown("img_garrision") && isShown("hero_0") && isShown("hero_enemy_0") && !isShown("layer_award"));
    look();
    tap(row("listview_title", 1));
    EXPECT_EQ(text("txt_detail_title"), "Defence of a place: ");
    tap("btn_tab_resource");
    EXPECT_EQ(text("txt_mail_title"), "The gatherers are back");
    look();
}

TEST_F(CityJourney, AFriendsChallengeClosesTheWindowsThatWouldComeBackEmpty)
{
    tapCity(group(kOak).cityId);
    tapSlot(2);
    open(kUiFriendPanel);
    tap("=Maren Low,btn_gift_send");
    waitForPanel(kUiFriendChallengePanel);
    tap("btn_accept");
    fightUntil(kUiPvpBattleResultPanel);
    tap("button_close");
    EXPECT_TRUE(isInStage(kCountryWarStage));
    // Both windows were open when the challenge was accepted. He returns to the war stage, where
    // neither may be rebuilt, since the data they showed is gone.
    EXPECT_FALSE(isOpen(kUiCountryWarCitySlotPanel) || isOpen(kUiFriendPanel));
}

} // namespace
