/*
 * Drives the convoy panels and the rules behind them in a sample game. Panel tests write group and
 * convoy records straight into the state behind convoys(), or hand a record to a card, then let
 * time pass and check which nodes show, what tip came and how many requests went out. The panels
 * read that same state, so a test that runs through several cases must set again whatever the last
 * case left. The rules for clock, yield and wording are checked by direct calls.
 */
#include "Game/Data/BuildingTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupTroopInfoPanel.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

// The id of somebody else. setGroup also takes it as the sign that the player himself is an
// ordinary member.
constexpr int kOther = 7;

/// The player of the sample, with records that the test makes up.
struct ConvoyTest : WorldMapJourney {
    int ownId() { return player().role.playerId; }
    // Place 0 stays empty, the captain stands in place 1, and the player gets place 2 only under
    // kOther. With 0 there is no group: groupId becomes 0 and all three places are empty.
    void setGroup(int captainId)
    {
        convoys().ownGroup
            = { .groupId = captainId != 0, .members = { {}, { captainId }, { captainId == kOther ? ownId() : 0 } } };
    }
    // Sets an exact count, not an addition: all that he holds is paid away first. A failed
    // ASSERT_TRUE leaves only this helper, and the calling test goes on.
    void setTokens(int propType, int count)
    {
        ASSERT_TRUE(player().pay({ sample::prop(propType, player().held(sample::prop(propType))) }));
        if (count > 0)
            player().give(sample::prop(propType, count));
        step(0.1);
    }
    void showCard(const ConvoyInfo& convoy)
    {
        openPanel(&UiConvoyGroupTroopInfoPanel::setConvoyInfo, convoy);
        step(0.5);
    }
};

// Two independent choices are crossed: the captain decides the buttons, and a convoyId other than
// 0 replaces node_convoy_select by node_list.
TEST_F(ConvoyTest, ThePanelShowsWhatHisPlaceInTheGroupAllows)
{
    const struct {
        int captain, convoyId;
        const char* shown;
    } kCases[] = {
        { 0, 0, "btn_convoy_create_team node_convoy_select" },
        { 0, 9, "btn_convoy_create_team node_list" },
        { ownId(), 0, "btn_convoy_team_dismiss btn_convoy_team_invite node_convoy_select" },
        { ownId(), 9, "btn_convoy_team_dismiss btn_convoy_team_invite node_list" },
        { kOther, 0, "btn_convoy_exit_team btn_convoy_team_invite node_convoy_select" },
        { kOther, 9, "btn_convoy_exit_team btn_convoy_team_invite node_list" },
    };
    // The panel is opened once for all cases, so each event must also hide what the case before
    // had shown.
    open(kUiConvoyGroupPanel);
    for (const auto& [captain, convoyId, shown] : kCases) {
        setGroup(captain);
        convoys().ownConvoy = { .convoyId = convoyId };
        post(kConvoyTaskArrived);
        EXPECT_EQ(shownOf({ "btn_convoy_create_team", "btn_convoy_team_dismiss", "btn_convoy_exit_team",
                      "btn_convoy_team_invite", "node_convoy_select", "node_list" }),
            shown);
        // setGroup leaves place 0 empty, so the leader's mark belongs on item 1.
        EXPECT_EQ(isShown("team_player_item_1,img_team_player_item_leader"), captain != 0); // the first who is there
    }
}

TEST_F(ConvoyTest, TheGroupIsAskedForWhenHisOwnConvoyLeavesTheMap)
{
    enterMap();
    std::vector<int> ids;
    std::ranges::transform(war().convoys, std::back_inserter(ids), &ConvoyMovement::movementId);
    // One convoy is made his own and two remain strangers'.
    ASSERT_GE(ids.size(), 3U);
    convoys().ownConvoy = { .convoyId = ids[0] };
    open(kUiConvoyGroupPanel);
    // Gives the running total since the last forget(), not the requests of this step alone.
    const auto askedAfter = [this](double seconds) {
        step(seconds);
        return sentCount(349);
    };
    // Lets the requests that come from opening the panel go out, so that forget() can drop them
    // from the count.
    askedAfter(6);
    forget();
    const auto leave = [this](int convoyId) { receive(S2CRemoved { .id = 179, .removedId = convoyId }); };
    leave(ids[1]);
    EXPECT_EQ(askedAfter(6), 0) << "a stranger's";
    // The removal and the event right after it both call for the group, yet only one request goes
    // out within two seconds. The other is held back and sent later, which makes the total 2; the
    // removal of ids[2] is a stranger's and adds none.
    leave(ids[0]);
    post(kConvoyTaskArrived);
    EXPECT_EQ(askedAfter(2), 1);
    leave(ids[2]);
    EXPECT_EQ(askedAfter(10), 2) << "once more for what came in the pause";
}

// Several reasons hold at once at the start. Each step then cures just the one that was named, so
// the next in order comes to light; moving a step would change the expected tips.
TEST_F(ConvoyTest, TheFirstReasonRefusesAConvoy)
{
    const ConvoyTaskConfig& goldCart = *findConvoyTask(4);
    // The old tip is forgotten first, so the text can only come from this call. An empty text
    // means that the convoy may start.
    const auto refusal = [&] {
        forget();
        return mayStartConvoy(goldCart) ? "" : lastTip();
    };
    setTokens(kConvoyToken, 0);
    ::player().attributes.gold = goldCart.consume - 1;
    convoys().ownConvoy.convoyId = 9;
    EXPECT_EQ(refusal(), "A convoy of yours is on the road");
    convoys().ownConvoy = {};
    EXPECT_EQ(refusal(), "Join a group first");
    setGroup(kOther);
    EXPECT_EQ(refusal(), "Only the captain can do this");
    setGroup(ownId());
    EXPECT_EQ(refusal(), "You don't have enough gold for the golden cart");
    // Gold equal to the price is enough, so the refusal moves on to the token.
    ++::player().attributes.gold;
    EXPECT_EQ(refusal(), "You need a road token");
    setTokens(kConvoyToken, 1);
    EXPECT_EQ(refusal(), "");
    findConfig<InitValueConfig>(27)->value = 13; // the second window opens an hour after now
    EXPECT_EQ(refusal(), "No convoy leaves at this hour");
}

// The captain is never named, even when an empty place comes before him, and empty places are
// passed over.
TEST_F(ConvoyTest, TheQuestionNamesWhoGoesAlongOrWhoCannot)
{
    const GroupMemberMain captain { .playerId = 1, .name = "Cap", .gold = 100, .convoyTokens = 1 };
    // 99 gold is enough for kind 1 but not for kind 4. The next two have 100 and fail for other
    // reasons: one is busy, one has no token.
    const GroupMemberMain poor { .playerId = 2, .name = "Poor", .gold = 99, .convoyTokens = 1 };
    const GroupMemberMain busy { .playerId = 3, .name = "Busy", .gold = 100, .convoyTokens = 1, .isBusy = 1 };
    const GroupMemberMain bare { .playerId = 4, .name = "Bare", .gold = 100 };
    const auto ask = [](int kind, const std::vector<GroupMemberMain>& members) {
        return convoyStartQuestion(*findConvoyTask(kind), members);
    };
    EXPECT_EQ(ask(1, { {}, captain }), "You go alone. Start the convoy?");
    EXPECT_EQ(ask(1, { captain, {}, poor }), "Poor will go with you. Start?");
    EXPECT_EQ(ask(4, { captain, poor, busy, bare }), "Poor,Busy,Bare can't go yet. Start without them?");
}

// Peerage 2 is barred and 3 is the lowest that passes, which is also the number that the tip
// names.
TEST_F(ConvoyTest, AGroupNeedsALeaderAboveTheBarredPeerage)
{
    EXPECT_TRUE(requireLeaderPeerage(3));
    EXPECT_FALSE(requireLeaderPeerage(2));
    EXPECT_EQ(lastTip(), "The captain needs peerage 3 (Banneret)");
}

// Needs no client, since the clock is worked out from the record and the given time alone.
TEST(ConvoyClockTest, StandsForAHundredSecondsOfARobberyAndGoesOnFromThere)
{
    ConvoyMovement movement { .startTime = 1000, .duration = 400, .robbedTime = 1100, .isRobbed = 1 };
    // The plain end is 1000 + 400 = 1400. From 1100 to 1200 the clock stands at 300 left; at 1201
    // it counts to the plain end again, 1400 - 1201 = 199.
    for (const auto& [now, left] : { std::pair(1099, 301), { 1100, 300 }, { 1200, 300 }, { 1201, 199 } })
        EXPECT_EQ(convoyClock(movement, now).secondsLeft(now), left) << now;
    // Standing at 1100, it has done 100 of 400 seconds.
    EXPECT_EQ(convoyClock(movement, 1200).percent(1200), 25);
    // With the robbery over, the pause has been added to the duration: the end is 1000 + 460 =
    // 1460, and 160 seconds are left at 1300.
    movement.isRobbed = 0;
    movement.pausedSeconds = 60;
    movement.duration += 60;
    EXPECT_EQ(convoyClock(movement, 1300).secondsLeft(1300), 160);
    // A record without a duration counts as complete, even before its start, so there is no
    // division by zero.
    EXPECT_EQ(convoyClock({ .startTime = 1000 }, 900).percent(900), 100);
}

TEST_F(ConvoyTest, TheAwardShrinksWithTheCargoAndGrowsByTheBonus)
{
    // Kind 2 at level 3: 600 and 12 by the level, 500 and 5 flat.
    const ConvoyInfo convoy { .task = 2, .level = 3, .awardPercent = 60, .bonusPercent = 25 };
    // Both parts are added before the percentages: 1100 * 0.6 * 1.25 = 825. For the second value
    // 17 * 0.75 = 12.75, and the fraction is dropped.
    EXPECT_EQ(convoyYield(convoy), (ConvoyYield { 825, 12 }));
    // An unknown kind or level gives no value at all, which differs from a yield of zeros.
    for (const auto& [task, level] : { std::pair(0, 3), { 7, 3 }, { 2, 0 } })
        EXPECT_FALSE(convoyYield({ .task = task, .level = level }));
}

TEST_F(ConvoyTest, TheCardOffersWhatFitsTheViewerAndTellsWhyHeCannotRob)
{
    enterMap();
    const int onRoad = war().convoys.begin()->movementId;
    const struct {
        int owner, camp, isRobbed;
        const char* button;
    } kViewers[] = { { kOther, 1, 0, "" }, { kOther, 2, 0, "btn_attack" }, { kOther, 1, 1, "btn_watch" },
        { ownId(), 1, 1, "btn_accept" } };
    // A convoy of camp 1 offers nothing until it is robbed; then its owner may accept and others
    // may watch. One of camp 2 can be attacked.
    for (const auto& [owner, camp, isRobbed, button] : kViewers) {
        showCard({ .convoyId = onRoad, .ownerId = owner, .camp = camp, .isRobbed = isRobbed });
        EXPECT_EQ(shownOf({ "btn_attack", "btn_accept", "btn_watch" }), button);
    }
    setGroup(kOther);
    const struct {
        int tokens, remaining, convoyId, tip;
    } kRefusals[] = { { 0, 2, 0, 1053 }, { 1, 2, 0, 772 }, { 1, 3, 0, 1047 }, { 1, 3, onRoad, 1257 } };
    // Each row cures the reason of the row before: first a token, then cargo above the guarantee
    // (3 over 2), then an id that is on the map. The last row is refused with all three in order.
    for (const auto& [tokens, remaining, convoyId, tip] : kRefusals) {
        setTokens(kRobToken, tokens);
        showCard({ .convoyId = convoyId,
            .task = 1,
            .ownerId = kOther,
            .camp = 2,
            .startTime = serverNow(),
            .duration = 100,
            .level = 1,
            .guarantee = 2,
            .remaining = remaining });
        tap("btn_attack");
        EXPECT_EQ(lastTip(), gameText(tip));
        // A refusal closes the card too, so the next row opens a new one.
        EXPECT_FALSE(isOpen(kUiConvoyGroupTroopInfoPanel));
    }
}

// The card is popped while its question is still to be answered. The yes must then send the
// request without closing whatever panel is on top by that time, here the group panel.
TEST_F(ConvoyTest, ALateYesToWatchingClosesNoOtherPanel)
{
    static constexpr int kWatchRequest = 144;
    enterMap();
    open(kUiConvoyGroupPanel);
    // A place in the queue for a contest is what brings up the question.
    ContendProcessor::sharedContendProcessor()->waiting.ownPlace = 1;
    showCard({ .convoyId = 5, .task = 1, .ownerId = kOther, .level = 1, .isRobbed = 1 });
    tap("btn_watch");
    popPanel();
    waitForPanel(kUiMessageBoxPanel);
    // Without an answer, what is seen afterwards comes from the tap alone.
    server->ignoreNext(sample::Door::Game, kWatchRequest);
    tap("btn_sure");
    EXPECT_EQ(sentCount(kWatchRequest), 1);
    EXPECT_TRUE(isOpen(kUiConvoyGroupPanel));
}

TEST_F(ConvoyTest, WhoWaitsForAContestIsAskedBeforeHeRobsOrDefends)
{
    static constexpr int kRobRequest = 180, kDefendRequest = 182;
    enterMap();
    const int onRoad = war().convoys.begin()->movementId;
    lookAt(CountryWarConvoyTroopManager::getInstance()->getCountryWarTroopInfo(onRoad)->getTroopPosition());
    setGroup(ownId());
    ContendProcessor::sharedContendProcessor()->waiting.ownPlace = 1;
    const struct {
        const char* button;
        int owner, isRobbed, request;
    } kCases[] = { { "btn_attack", kOther, 0, kRobRequest }, { "btn_accept", ownId(), 1, kDefendRequest } };
    for (const auto& [button, owner, isRobbed, request] : kCases) {
        showCard({ .convoyId = onRoad,
            .task = 1,
            .ownerId = owner,
            .camp = 2,
            .level = 1,
            .remaining = 5,
            .isRobbed = isRobbed });
        tap(button);
        waitForPanel(kUiMessageBoxPanel);
        // Nothing may go out before he has said yes.
        EXPECT_EQ(sentCount(request), 0);
        server->ignoreNext(sample::Door::Game, request);
        tap("btn_sure");
        EXPECT_EQ(sentCount(request), 1);
        // The server ignored the request, so the wait for its answer must be ended by hand before
        // the next case.
        endWait();
    }
}

TEST_F(ConvoyTest, ARefusedJoinClosesTheMembersAndAsksForTheGroupsAgain)
{
    static constexpr int kGroupListRequest = 350, kRefusedText = 1266;
    enterMap();
    open(kUiConvoyGroupListPanel);
    tap(row("list_items", 0, "txt_member_count"));
    // Opening the list may have asked already, so only the difference counts.
    const int asked = sentCount(kGroupListRequest);
    server->answerNext(
        sample::Door::Game, kJoinGroupRequest, S2CCommonResult { .requestId = kJoinGroupRequest, .result = 1 });
    tap("btn_join");
    EXPECT_EQ(lastTip(), gameText(kRefusedText));
    EXPECT_FALSE(isOpen(kUiConvoyGroupMemberListPanel) || isWaiting());
    EXPECT_EQ(sentCount(kGroupListRequest), asked + 1);

    // An answer that comes without a request must not leave the client waiting.
    player().send(S2CCommonResult { .requestId = kCreateGroupRequest, .result = 1 });
    step(0.1);
    EXPECT_FALSE(isWaiting()) << "nothing is asked for";
}

TEST_F(ConvoyTest, TheRunningRowStandsWhileRobbedAndThenClaimsByTheOwner)
{
    // Mirrors the layout of the message, so that sent() can read the claimed id back.
    struct RequestAward {
        int32_t id = 186, awardId = 0;
    };
    open(kUiConvoyGroupPanel);
    // Three seconds are left at the start, and five pass before the caller looks: an undisturbed
    // convoy has arrived by then.
    const auto showEndingSoon = [this](int isRobbed) {
        convoys().ownConvoy = { .convoyId = 9999,
            .task = 1,
            .ownerId = ownId(),
            .startTime = serverNow() - 97,
            .duration = 100,
            .level = 1,
            .isRobbed = isRobbed };
        post(kConvoyTaskArrived);
        wait(5);
    };
    // While robbed, the row still reads 0:03 after those five seconds and offers no award.
    showEndingSoon(1);
    EXPECT_EQ(shownOf({ "btn_go", "btn_get" }), "btn_go");
    EXPECT_EQ(text("listview_item,txt_time"), "0:03");
    showEndingSoon(0);
    EXPECT_EQ(shownOf({ "btn_go", "btn_get" }), "btn_get");
    tap("btn_get");
    // The claim carries the id of the owner, not the convoyId 9999.
    EXPECT_EQ(sent<RequestAward>().awardId, ownId());
}

// The new record fills almost nothing, so whatever the row does not clear itself would stay from
// the record before.
TEST_F(ConvoyTest, ARecycledAwardRowShowsNothingOfItsLastUse)
{
    open(kUiConvoyGroupAwardListPanel);
    EXPECT_TRUE(isShown("node_player_0,img_self_icon") && isShown("node_player_1"));
    receiveList<ConvoyAwardDto>(175, { { .isRobbery = 1, .robbers = { { kOther, "Other" } } } });
    EXPECT_EQ(
        shownOf({ "node_player_0,img_self_icon", "node_player_1", "btn_rob", "txt_rob_count", "img_troop_type" }), "");
    // The joined text is empty only if both are.
    EXPECT_EQ(text("txt_info") + text("txt_award_type_value_0"), "");
}

} // namespace
