/*
 * Plays convoys on the world map: groups are founded, joined and left, convoys set out, are
 * robbed, defended or watched, and bring in their awards. ConvoyJourney adds helpers to
 * WorldMapJourney that press the buttons, find a moving convoy and tap it. Tests compare the
 * windows with ConvoyProcessor for his own convoy, the war data for convoys on the map, and the
 * player's tokens on the server. Robbers depend on the life set with setLife, so tests turn it to
 * Lively when a robbery is wanted and back to Still before they read numbers that must hold.
 */
#include "Game/Data/PropNumbers.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

struct ConvoyJourney : WorldMapJourney {
    static ConvoyProcessor& convoys() { return *ConvoyProcessor::shareConvoyProcessor(); }
    static CountryWarConvoyTroopManager& troops() { return *CountryWarConvoyTroopManager::getInstance(); }
    // Changes the server's cities directly; the client sees just what follows from it, such as a
    // robbery.
    void setLife(sample::Life life) { player().find<sample::Cities>()->life = life; }

    // The button on the map has another name while his convoy is under way.
    void openConvoys() { tap(isShown("btn_convoying") ? "btn_convoying" : "btn_convoy"); }
    // Needs the map open and him in no group. Slot 0 is the captain's, so the guest who follows
    // the invitation appears in slot 1.
    void foundWithGuest()
    {
        openConvoys();
        tap("btn_convoy_create_team");
        tap("btn_convoy_team_invite");
        waitUntil([this] { return isShown("team_player_item_1,node_member"); });
    }
    // The point is found once, before the first tap. The second falls on the same spot 0.4 seconds
    // later, whatever button has come to lie there meanwhile.
    void tapTwice(const std::string& button)
    {
        const engine::Vec2 point = middleOf(button);
        for (int i = 0; i < 2; ++i) {
            touchDown(point);
            up(point);
            step(0.4);
        }
    }
    // The list must hold exactly one award: the helper waits for the text of the empty list, which
    // would not appear with a second one. The last tap closes the window with the gains, which
    // would cover the next button.
    void collectOnlyAward()
    {
        tap(row("list_items", 0, "btn_recieve"));
        waitUntil([this] { return isShown("txt_empty"); });
        tap(engine::Vec2 { 20, 20 }); // what he has got
    }
    // Gives 0 when no convoy matches, so callers can wait until the result is something else.
    static int findConvoy(const std::function<bool(const ConvoyMovement&)>& matches)
    {
        const auto* found = std::ranges::find_if(war().convoys, matches);
        return found == war().convoys.end() ? 0 : found->movementId;
    }
    // The convoy must exist, since its data is used at once. Its node on the map may come later,
    // so the helper waits for it after moving the camera.
    void tapConvoy(int convoyId)
    {
        lookAt(troops().getCountryWarTroopInfo(convoyId)->getTroopPosition());
        ASSERT_TRUE(waitUntil([convoyId] { return troops().getTroop(convoyId) != nullptr; }));
        engine::Node* area = troops().getTroop(convoyId)->findByName("troopTouch");
        const bool isHeld = war().getConvoyMovementById(convoyId)->isRobbed == 1; // it will not get out of a crowd
        // Convoys that move may hide each other, so up to 90 seconds pass until a spot belongs to
        // this one alone. One that is being robbed stands still, and waiting would not help.
        for (int second = 0; second < 90 && !isHeld && !findLoneSpot(area); ++second)
            step(1);
        // Measured after the waiting, as the convoy may have moved. If no free spot was found, the
        // middle of the area is tapped.
        const engine::Rect rect = screen::areaOf(area);
        tap(findLoneSpot(area).value_or(rect.origin + engine::Vec2 { rect.size.width, rect.size.height } * 0.5f));
        ASSERT_TRUE(isOpen(kUiConvoyGroupTroopInfoPanel));
    }
};

TEST_F(ConvoyJourney, HeLooksAtAGroupJoinsItAndLeavesIt)
{
    enterMap();
    openConvoys();
    EXPECT_EQ(text("fnt_city_name"), "Sunhall");
    tap("btn_convoy_team_list");
    // Row 1 is a full group, row 0 one with three members and room for him.
    tap(row("list_items", 1, "btn_op"));
    EXPECT_EQ(lastTip(), "The group is full");

    tap(row("list_items", 0, "txt_member_count"));
    EXPECT_EQ(rowCount("list_members"), 3);
    EXPECT_EQ(text(row("list_members", 0, "txt_name")), "Wilma Oak");
    // He is no captain, so the rows of others offer him no button. After joining he is the fourth,
    // row 3, and the button in his own row lets him leave: the count is back at 3.
    EXPECT_FALSE(isShown(row("list_members", 0, "btn_op")));
    tap("btn_join");
    EXPECT_EQ(lastTip(), "You are in the group");
    EXPECT_FALSE(isShown("btn_join"));
    tap(row("list_members", 3, "btn_op"));
    EXPECT_FALSE(isOpen(kUiConvoyGroupMemberListPanel));
    EXPECT_EQ(text(row("list_items", 0, "txt_member_count")), "3/5");

    tap(row("list_items", 2, "btn_op")); // his own group goes to the top
    EXPECT_EQ(text(row("list_items", 0, "txt_name")), "Agnes Pike");
    EXPECT_EQ(text(row("list_items", 0, "txt_btn_op")), "Leave");
    tap("btn_close");
    // As an ordinary member he can send nobody away and start no convoy, though the choices can
    // still be tapped.
    EXPECT_EQ(countShown("btn_kick_out"), 0);
    tap("convoy_select_0");
    EXPECT_EQ(lastTip(), "Only the captain can do this");
    tap("btn_convoy_exit_team");
    tap("btn_sure");
    EXPECT_TRUE(isShown("btn_convoy_create_team"));
}

TEST_F(ConvoyJourney, ASecondTapOnJoinDoesNotLeaveTheGroup)
{
    enterMap();
    openConvoys();
    tap("btn_convoy_team_list");
    tapTwice(row("list_items", 0, "btn_op")); // "Leave" lies there after the first
    EXPECT_EQ(text(row("list_items", 0, "txt_btn_op")), "Leave");
    // After a second the button listens again, so this tap does leave the group.
    wait(1);
    tap(row("list_items", 0, "btn_op"));
    EXPECT_EQ(text(row("list_items", 0, "txt_btn_op")), "Join");
}

TEST_F(ConvoyJourney, ASecondTapSendsNoSecondMemberAway)
{
    enterMap();
    foundWithGuest();
    // The invitation is locked for a while after use, so the second guest can be asked only when
    // the button is enabled again.
    waitUntil([this] { return isEnabled("btn_convoy_team_invite"); }, 10);
    tap("btn_convoy_team_invite");
    waitUntil([this] { return isShown("team_player_item_2,node_member"); });
    tap("btn_convoy_team_list");
    tap(row("list_items", 0, "txt_member_count"));
    tapTwice(row("list_members", 1, "btn_op"));
    // Of three members one was sent away. Had the second tap counted, the other guest, who moved
    // up into row 1, would be gone too and only one would be left.
    EXPECT_EQ(rowCount("list_members"), 2);
}

TEST_F(ConvoyJourney, HeFoundsAGroupAndSendsAwayWhoFollowedHisInvitation)
{
    enterMap();
    foundWithGuest();
    // The share of 115% is shown with one guest and disappears again with him.
    EXPECT_EQ(text("tex_award"), "115%");
    EXPECT_FALSE(isEnabled("btn_convoy_team_invite"));
    const std::string guest = text("team_player_item_1,txt_name");
    tap("team_player_item_1,btn_kick_out");
    EXPECT_TRUE(showsText("Send " + guest + " away"));
    tap("btn_sure");
    EXPECT_FALSE(isShown("team_player_item_1,node_member") || isShown("tex_award"));
    EXPECT_EQ(countShown("btn_kick_out"), 0);

    waitUntil([this] { return isEnabled("btn_convoy_team_invite"); }, 10);
    tap("btn_convoy_team_invite");
    tap("btn_convoy_team_list");
    // The list stays open while the guest joins, so its count has to change from outside, without
    // being opened anew.
    waitUntil([this] { return text(row("list_items", 0, "txt_member_count")) == "2/5"; });
    tap("btn_create");
    EXPECT_EQ(lastTip(), "You lead a group already");
    tap(row("list_items", 0, "txt_member_count"));
    tap(row("list_members", 1, "btn_op"));
    EXPECT_EQ(rowCount("list_members"), 1);
    // Leaves time after the tap before, because a second one that follows too quickly is ignored.
    // In the captain's own row the button disbands the whole group, and the three others remain.
    wait(1);
    tap(row("list_members", 0, "btn_op"));
    EXPECT_EQ(lastTip(), "You have disbanded the group");
    EXPECT_EQ(rowCount("list_items"), 3);
}

TEST_F(ConvoyJourney, RobbersWaitUntilHeIsBackFromHisFight)
{
    enterMap();
    openConvoys();
    tap("btn_convoy_create_team");
    tap("convoy_select_2");
    tap("btn_sure");
    closeWindows();
    // Robbers may come from here on, but he goes straight into a fight. The long stay at its
    // result shows that they hold back until the map is on the screen.
    setLife(sample::Life::Lively);
    attackBandits();
    fightUntil(kUiCaptureBattleResultPanel);
    wait(25); // he studies the result
    tap("btn_back");
    waitForControls();
    EXPECT_EQ(convoys().ownConvoy.isRobbed, 0) << "the notice would be lost";
    waitUntil([] { return convoys().ownConvoy.isRobbed == 1; });
    EXPECT_TRUE(showsText("under attack by"));
}

TEST_F(ConvoyJourney, HisConvoyIsRobbedAndDefendedAndBringsItsAward)
{
    enterMap();
    foundWithGuest();
    tap("btn_convoy_awards");
    // An award is waiting from the beginning. It is fetched first, so that later the list holds
    // nothing but that of the new convoy.
    collectOnlyAward();
    tap("btn_close");
    EXPECT_FALSE(isShown("img_convoy_award_tips"));

    const int tokens = player().held(sample::prop(kConvoyToken));
    tap("convoy_select_2");
    EXPECT_TRUE(showsText(text("team_player_item_1,txt_name") + " will go with you"));
    tap("btn_sure");
    const int id = convoys().ownConvoy.convoyId;
    EXPECT_EQ(text("txt_convoy_ticket_count"), std::to_string(tokens - 1));
    EXPECT_TRUE(isShown("node_player_1") && isShown("team_player_item_1,txt_leader_time"));
    // Kept for later: the time must go down, and the card on the map must promise the same award
    // as this list. The times are compared as text, which orders them rightly as long as they are
    // equally long.
    const std::string time = text("listview_item,txt_time"), promised = text("txt_award_type_value_0");
    wait(2);
    EXPECT_LT(text("listview_item,txt_time"), time);
    // Moves the view to a far corner, so that the button has to bring it back to the convoy.
    map().setCameraPosition({ map().getWorldSize().width, 0 });
    tap("btn_go");
    wait(1);
    EXPECT_TRUE(looksAt(troops().getCountryWarTroopInfo(id)->getTroopPosition(), 100));

    setLife(sample::Life::Lively);
    waitUntil([] { return convoys().ownConvoy.isRobbed == 1; });
    EXPECT_TRUE(showsText("under attack by"));
    tapConvoy(id);
    EXPECT_EQ(text("txt_award_0"), promised) << "its window and the list tell the same";
    // The name is needed three times more: in the list of robberies, in the mail and after the
    // fight, when the card is gone.
    const std::string robber = text("txt_rob");
    tap("btn_accept");
    waitForPanel(kUiBattlePanel);
    wait(4);
    fightUntil(kUiPvpBattleResultPanel);
    EXPECT_TRUE(showsText("Victory"));
    tap("button_close");
    waitForControls();

    skip(60); // the second robbers find nobody who defends it
    EXPECT_EQ(convoys().ownConvoy.isRobbed, 1);
    skip(30);
    // No more robbers may come, or the counts and the rest of the award would change before the
    // convoy arrives. So far one robbery was beaten off and one succeeded, hence 4 of 5.
    setLife(sample::Life::Still);
    openConvoys();
    EXPECT_EQ(text("txt_rob_count"), "4/5");
    const std::string left = text("txt_award_type_value_0");
    tap("btn_rob");
    EXPECT_EQ(text(row("list_items", 0, "node_player_0,txt_name")), robber);
    EXPECT_TRUE(isShown(row("list_items", 0, "img_rob_fail")) && isShown(row("list_items", 1, "img_rob_success")));
    tap("btn_close");

    skip(100);
    EXPECT_TRUE(isShown("img_convoy_award_tips") && isShown("convoy_select_0"));
    tap("btn_convoy_awards");
    EXPECT_EQ(text(row("list_items", 0, "txt_award_type_value_0")), left);
    // The expected sum is worked out before collecting, while awards[0] is still in the list.
    const int coins = player().attributes.coin + convoys().awards[0].amount;
    collectOnlyAward();
    EXPECT_EQ(player().attributes.coin, coins);

    closeWindows();
    tap("btn_mail");
    tap("btn_tab_battle");
    EXPECT_EQ(text("txt_detail_title"), "Defence of the convoy: ");
    EXPECT_EQ(text("txt_player_name"), player().role.name);
    EXPECT_EQ(text("txt_enemy_name"), robber);
    EXPECT_EQ(text("txt_injure_soldier_count"), "0") << "his heroes have lost nobody";
}

TEST_F(ConvoyJourney, ATapOnACartInACityOpensNoCity)
{
    enterMap();
    convoys().requestConvoyGroupDispatch(0);
    // The dispatch was sent without the windows; its answer has to arrive before the convoy's
    // number can be read.
    wait(1);
    const int id = convoys().ownConvoy.convoyId;
    // The convoy has just set out and still stands in its city, so cart and city lie under the
    // same finger. The cart must take the tap alone.
    lookAt(troops().getCountryWarTroopInfo(id)->getTroopPosition());
    tap(troops().getTroop(id)->findByName("troopTouch"));
    EXPECT_EQ(sentCount(119), 1) << "the city has felt it too";
    EXPECT_TRUE(isOpen(kUiConvoyGroupTroopInfoPanel) && !isOpen(kUiCountryWarCityPanel));
}

TEST_F(ConvoyJourney, ACardFollowsTheRobberyAndClosesWithTheArrival)
{
    enterMap();
    convoys().requestConvoyGroupDispatch(0);
    wait(1);
    const int id = convoys().ownConvoy.convoyId;
    tapConvoy(id);
    setLife(sample::Life::Lively);
    ASSERT_TRUE(waitUntil([this] { return isShown("btn_accept"); }));
    EXPECT_EQ(text("txt_convoy_state"), "Being robbed");
    EXPECT_EQ(text("txt_rob"), TextValue(convoys().ownConvoy.robberName).toString());
    tap("layout_rob_list");
    // The robbery ends while the list covers the card. When the list closes, the card beneath must
    // no longer offer the defence and must count what was lost.
    skip(30); // meanwhile they have gone
    setLife(sample::Life::Still);
    tap("btn_close");
    EXPECT_FALSE(isShown("btn_accept"));
    player().sendEntry(173, ConvoyInfo {}); // the answer when a convoy has arrived
    wait(0.5);
    EXPECT_EQ(text("txt_remain"), "4/5");

    tap("btn_close");
    // He has closed the card before this answer comes. A late answer must not open it again, and
    // neither may the one with an empty convoy.
    countryWar().requestConvoyInfoDetail(id); // as the card did, whose answer comes only now
    player().sendEntry(173, ConvoyInfo {}); // and one that names no convoy
    wait(1);
    EXPECT_FALSE(isOpen(kUiConvoyGroupTroopInfoPanel));

    tapConvoy(id);
    // Skips what is left of the journey and two seconds more: with a start at 100, a duration of
    // 300 and the time at 250, that is 152.
    skip(convoys().ownConvoy.startTime + convoys().ownConvoy.duration - serverNow() + 2);
    EXPECT_FALSE(isOpen(kUiConvoyGroupTroopInfoPanel)) << "it offers what can't be done any more";
}

TEST_F(ConvoyJourney, OneThatArrivesUnderTheFingerHasNoCard)
{
    enterMap();
    const int id = war().convoys.begin()->movementId;
    lookAt(troops().getCountryWarTroopInfo(id)->getTroopPosition());
    server->answerNext(sample::Door::Game, 178, S2CConvoy { .id = 173 }); // it names no convoy
    // The point is taken before the touch, and raw touches are used, since no card is expected to
    // open.
    const engine::Vec2 point = screen::reach(troops().getTroop(id)->findByName("troopTouch")).point;
    touchDown(point);
    up(point);
    step(0.5);
    EXPECT_EQ(sentCount(178), 1);
    // The loading circle has to go even though the answer gives nothing to show.
    EXPECT_FALSE(isWaiting() || isOpen(kUiConvoyGroupTroopInfoPanel));
}

TEST_F(ConvoyJourney, HisGroupIsMarkedOnTheMapAfterALogin)
{
    enterMap();
    openConvoys();
    tap("btn_convoy_create_team");
    // The new client knows nothing of the group, so the mark can come only from what the server
    // tells it after the login.
    restartClient();
    enterMap();
    EXPECT_TRUE(isShown("img_self_grouping"));
}

TEST_F(ConvoyJourney, AsACaptainHeRobsAForeignConvoy)
{
    enterMap();
    const int prey = war().convoys.begin()->movementId;
    tapConvoy(prey);
    EXPECT_EQ(text("txt_remain"), "5/5");
    const std::string owner = text("convoy_player_0,txt_name");
    tap("layout_rob_list");
    EXPECT_TRUE(isShown("txt_empty"));
    tap("btn_close");
    tap("btn_attack");
    // Agreeing leads to the window where a group is founded; the attack itself has to be started
    // anew afterwards.
    tap("btn_sure"); // he has no group yet
    tap("btn_convoy_create_team");
    closeWindows();

    const int tokens = player().held(sample::prop(kRobToken));
    tapConvoy(prey);
    tap("btn_attack");
    // Marked as robbed before the fight is over, so that the convoy stands still meanwhile.
    EXPECT_EQ(war().getConvoyMovementById(prey)->isRobbed, 1);
    fightUntil(kUiPvpBattleResultPanel);
    tap("button_close");
    waitForControls();
    EXPECT_EQ(player().held(sample::prop(kRobToken)), tokens - 1);
    // The victory costs the convoy one of its five members and him one token, and the award names
    // its owner.
    EXPECT_EQ(war().getConvoyMovementById(prey)->memberCount, 4);
    openConvoys();
    tap("btn_convoy_awards");
    EXPECT_TRUE(isShown(row("list_items", 0, "img_type_rob")));
    EXPECT_EQ(text(row("list_items", 0, "txt_rob_name_0")), owner);
}

TEST_F(ConvoyJourney, HeWatchesOthersRobAConvoy)
{
    // Set before he enters, so that robberies between others can begin while he looks on.
    setLife(sample::Life::Lively);
    enterMap();
    const auto isRobbed = [](const ConvoyMovement& convoy) { return convoy.isRobbed == 1; };
    waitUntil([&] { return findConvoy(isRobbed) != 0; });
    tapConvoy(findConvoy(isRobbed));
    EXPECT_EQ(text("txt_convoy_state"), "Being robbed");
    const std::string robber = text("txt_rob");
    tap("btn_watch");
    waitForPanel(kUiBattleWatchPanel);
    EXPECT_TRUE(showsText(robber));
    fightUntil(kUiWatchBattleResultPanel);
    tap("btn_back");
    EXPECT_TRUE(isInStage(kCountryWarStage));
}

TEST_F(ConvoyJourney, HeGivesARobberyUpAndTheConvoyGoesOnWithItsLoad)
{
    enterMap();
    openConvoys();
    tap("btn_convoy_create_team");
    closeWindows();
    const int prey = war().convoys.begin()->movementId;
    tapConvoy(prey);
    tap("btn_attack");
    giveUp(184);
    waitForControls();
    // The convoy is free again, and with 5 members it has lost nothing, unlike after the won
    // robbery, which leaves 4.
    EXPECT_EQ(war().getConvoyMovementById(prey)->isRobbed, 0);
    EXPECT_EQ(war().getConvoyMovementById(prey)->memberCount, 5);
}

} // namespace
