/*
 * Plays the nation screens as a user would, with the sample server answering: reading, writing,
 * gifts, members, posts, cantons and the move to another country. The start is a player without a
 * post, and enterAs gives him one before the screen opens. Most checks are made twice over, on
 * what the panels show and on what the server keeps, where player() is the server's record and
 * ::player() the client's. Server changes reach the screen only as messages, so waits stand
 * between an action and the check of its result.
 */
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/UiNationCantonOpPanel.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "sample/server/Calendar.h"
#include "sample/server/Marches.h"
#include "sample/server/Nation.h"
#include "tests/support/Journey.h"

class NationHomeJourney : public Journey {
protected:
    static constexpr int kCommonToken = 1021;

    void enterAs(int post)
    {
        // The post has to be given before the tap, so that the screen opens with the rights that
        // go with it.
        sample::givePost(player(), post);
        tap("btn_country");
    }
    void visit(const char* button)
    {
        tap(button);
        wait(1); // the rows come one by one
    }
    // Clears away what keeps him from changing country: guards, gatherers and teams in the field.
    // It needs at least one own gathering, because it takes the first without asking.
    void callAllTroopsHome()
    {
        CountryWarProcessor& world = *CountryWarProcessor::sharedCountryWarProcessor();
        for (const DefendInfo& post : world.ownDefences)
            world.requestHeroWithDrawSlot(post.cityId, post.slotId);
        // The retreat takes no argument; the gathering is named through resourceInfo, as if its
        // window were open.
        world.resourceInfo.gatherId = world.ownGatherings.begin()->gatherId;
        world.requestCountryResourceGatherRetreat();
        look("recall");
        // An hour lets the recalled troops get back before their groups are placed.
        skip(3600);
        sample::Marches& marches = *player().find<sample::Marches>();
        // The groups are set down in the capital on the server itself, which saves the marches
        // there.
        for (const CountryEncampInfo& group : marches.getGroups())
            marches.encamp(group.groupId, player().attributes.capitalCityId);
        look("troops at home");
    }
    static std::string seat(int place) { return row("listview", 0, "item_" + std::to_string(place) + ",touch"); }
    /// Of the administration: the capital is 1, and the cantons begin at 3.
    static std::string city(int place, std::string_view name) { return row("list_items", place, name); }
};

TEST_F(NationHomeJourney, WithoutAPostHeOnlyReads)
{
    tap("btn_country");
    EXPECT_EQ(picture("img_country_flag"), "nation/Nation_Country_Qi.png");
    EXPECT_EQ(text("txt_country_king"), "Wilma Oak");
    EXPECT_EQ(text("txt_country_period"), "Restored realm");
    EXPECT_EQ(text("txt_country_canton"), "1/2");
    EXPECT_EQ(text("txt_country_announce"), "The crown thanks all who fight.");
    EXPECT_TRUE(text("txt_country_message").starts_with("Tobin Hart: The seat of the north"));
    EXPECT_TRUE(showsText("Agnes Pike: All spare troops"));
    EXPECT_TRUE(isShown("img_nation_peerage_tips")) << "his salary waits";
    EXPECT_TRUE(isShown("img_tech_count_bg"));

    // Three things need a post, and each refuses with words of its own, so the tips also tell the
    // buttons apart.
    tap("layout_country_announce");
    EXPECT_EQ(lastTip(), "Your post is too low to write this");
    tap("layout_country_message");
    EXPECT_EQ(lastTip(), "You need a post to write here");
    tap("btn_nation_mail");
    EXPECT_EQ(lastTip(), "You need a post to write to the nation");

    tap("btn_prestige_help");
    EXPECT_TRUE(isOpen(kUiPrestigeInfoPanel));
    tap("btn_close");
    // Collecting the salary has to put out the mark on the home screen, which is still there
    // beneath the panel.
    tap("btn_peerage");
    tap("btn_reward");
    tapAside();
    tap("btn_close");
    EXPECT_FALSE(isShown("img_nation_peerage_tips"));
}

TEST_F(NationHomeJourney, TheTasksAndTheShopsLeadBackToTheHomeScreen)
{
    tap("btn_country");
    EXPECT_TRUE(isShown("img_nation_peerage_advance_tips"));
    visit("btn_peerage_advance");
    EXPECT_EQ(text("next_peerage_portrait,fnt_peerage_name"), "Viscount");
    // The next award moves up to place 0, so the same button is tapped until none is left.
    // HasFailure ends the loop if a tap goes wrong, as the button would then stay and the loop
    // would not end.
    while (isShown("NationPeerageTaskListSingleItem_0,btn_receive") && !HasFailure())
        tap("NationPeerageTaskListSingleItem_0,btn_receive");
    tap("btn_close");
    EXPECT_FALSE(isShown("img_nation_peerage_advance_tips")) << "no award waits any more";

    visit("btn_nation_shop");
    EXPECT_TRUE(isOpen(kUiMarketPanel));
    EXPECT_TRUE(showsText("Merit token")) << "the nation's goods";
    tap("btn_close");
    visit("btn_nation_warcoin");
    EXPECT_TRUE(isOpen(kUiShopWarcoinPanel));
    tap("btn_close");
    EXPECT_EQ(text("txt_country_king"), "Wilma Oak");

    player().sendWords(12, 0); // a commoner again
    look();
    for (const char* closed : { "btn_nation_warcoin", "btn_official" }) {
        // The tip of the round before is forgotten first, or it would pass for the answer of this
        // button.
        forget();
        tap(closed);
        EXPECT_NE(lastTip(), "");
        EXPECT_TRUE(canTap(closed)) << "nothing has opened";
    }
}

TEST_F(NationHomeJourney, AsAGeneralHeWritesToBoardAndMembersAndThenResigns)
{
    tap("btn_country");
    visit("btn_official");
    // A free seat is taken by a tap and a confirmation. At the end of the test the same two taps
    // on his own seat give it up.
    tap(seat(5));
    tap("btn_sure");
    tap("btn_close");
    EXPECT_EQ(text("txt_official_mine"), "General");

    visit("layout_country_message");
    EXPECT_EQ(text(row("list_view", 0, "txt_name")), "Wilma Oak, King");
    // A general may not remove the king's letter, but he may remove his own below.
    tap(row("list_view", 0, "btn_delete"));
    EXPECT_EQ(lastTip(), "Your post is too low to remove this");
    type("txt_input", "Onward");
    visit("btn_send");
    EXPECT_EQ(lastTip(), "The message is on the board");
    EXPECT_EQ(text("txt_input"), "");
    // Three letters were there, so the new one stands at the end, in row 3, and its removal leaves
    // three again.
    EXPECT_EQ(text(row("list_view", 3, "txt_desc")), "Onward");
    tap(row("list_view", 3, "btn_delete"));
    visit("btn_sure");
    EXPECT_EQ(lastTip(), "The message is gone");
    EXPECT_EQ(rowCount("list_view"), 3);
    tap("btn_close");

    tap("btn_nation_mail");
    // The left number is what he may still send today: 3/3 before the mail and 2/3 after it. The
    // panel is opened again to see it, since sending closes it.
    EXPECT_EQ(text("txt_mail_send_info"), "3/3");
    type("edit_mail_title", "Muster");
    type("edit_mail_content", "Tonight");
    tap("btn_send");
    EXPECT_FALSE(isOpen(kUiNationMailPanel));
    tap("btn_nation_mail");
    EXPECT_EQ(text("txt_mail_send_info"), "2/3");
    tap("btn_close");

    visit("btn_official");
    tap(seat(5));
    tap("btn_sure");
    tap("btn_close");
    EXPECT_EQ(text("txt_official_mine"), "None");
}

TEST_F(NationHomeJourney, ALetterComesBackWhenItsRemovalIsRefused)
{
    enterAs(kRuler);
    visit("layout_country_message");
    // The refusal has to be laid ready before the removal is confirmed, because it replaces the
    // server's next answer to request 292.
    server->answerNext(sample::Door::Game, 292, S2CCommonResult { .requestId = 292, .result = 1 });
    tap(row("list_view", 1, "btn_delete"));
    visit("btn_sure");
    wait(1);
    // The refused letter must be back in its old row, complete with a button that works, not
    // merely counted.
    EXPECT_EQ(rowCount("list_view"), 3);
    EXPECT_EQ(text(row("list_view", 1, "txt_name")), "Tobin Hart, Chancellor");
    EXPECT_TRUE(canTap(row("list_view", 1, "btn_delete")));
}

TEST_F(NationHomeJourney, HeReceivesAllGiftsAndClearsThem)
{
    tap("btn_country");
    EXPECT_TRUE(isShown("img_gift_count_bg"));
    visit("btn_gift");
    tap("btn_tips");
    EXPECT_TRUE(isShown("img_tips"));
    tap("btn_tips");
    EXPECT_FALSE(isShown("img_tips"));
    tap("btn_tips");
    // A tap beside the tips closes them as well as a second tap on the button does.
    tap({ 200, 250 });
    EXPECT_FALSE(isShown("img_tips"));

    const int tokens = player().held(sample::prop(kCommonToken));
    EXPECT_EQ(text("txt_guild_gift_count"), "4/300") << "the expired one does not wait";
    visit("btn_recieve_all");
    // The four waiting gifts bring four tokens in all, counted on the server.
    EXPECT_EQ(player().held(sample::prop(kCommonToken)), tokens + 4);
    EXPECT_EQ(text("txt_guild_gift_count"), "0/300");
    // The received things are shown first and have to be tapped away before the button can be
    // reached again.
    tapAside();
    tap("btn_recieve_all");
    EXPECT_EQ(lastTip(), "There is no gift to receive");
    tap("btn_clear_all");
    // Clearing removes the received gifts too, so the list is empty and there is nothing left to
    // press for.
    EXPECT_TRUE(isShown("node_blank_page"));
    EXPECT_FALSE(isEnabled("btn_recieve_all"));
    tap("btn_close");
    EXPECT_FALSE(isShown("img_gift_count_bg"));
}

TEST_F(NationHomeJourney, AMemberShowsHisTeamButOnlyTheRulerLocksHim)
{
    tap("btn_country");
    visit("btn_nation_member");
    EXPECT_EQ(text(row("list_view", 0, "txt_name")), "Wilma Oak");
    EXPECT_EQ(text(row("list_view", 1, "txt_official")), "Chancellor");
    tap(row("list_view", 1, "btn_lock"));
    EXPECT_EQ(lastTip(), "Only the ruler can lock and unlock members");
    tap(row("list_view", 1, "txt_name"));
    EXPECT_TRUE(isOpen(kUiTargetPlayerCroupPanel));
    EXPECT_EQ(text("txt_name"), "Tobin Hart");
    EXPECT_EQ(text("txt_official"), "Chancellor") << "the post that the list names";
}

TEST_F(NationHomeJourney, TheRulerLocksAMemberAndLetsHimInAgain)
{
    enterAs(kRuler);
    visit("btn_nation_member");
    // What a lock costs stands before the stroke and what he holds after it, so one lock turns
    // 1/10 into 1/9.
    EXPECT_EQ(text(row("list_view", 0, "txt_prop_count")), "1/10");
    tap(row("list_view", 2, "btn_lock"));
    tap("btn_sure");
    EXPECT_EQ(lastTip(), "The player is locked out");
    EXPECT_EQ(player().held(sample::prop(kLockTicket)), 9);
    EXPECT_EQ(text(row("list_view", 0, "txt_prop_count")), "1/9");
    tap(row("list_view", 2, "btn_open"));
    EXPECT_EQ(lastTip(), "The player can come back");
    // He is already free again, so the second attempt is refused by the server and ends in the
    // other tip.
    tap(row("list_view", 2, "btn_open"));
    EXPECT_EQ(lastTip(), "The player could not be let in again");
}

TEST_F(NationHomeJourney, TheRulerReplacesHisChancellor)
{
    enterAs(kRuler);
    visit("btn_official");
    // The seat is taken, so the first tap and its confirmation dismiss the chancellor. Only the
    // second tap opens the choice of a successor.
    tap(seat(1));
    tap("btn_sure");
    tap(seat(1));
    wait(1);
    EXPECT_FALSE(isEnabled("btn_appoint"));
    tap(row("listItems", 0));
    // Only one candidate can be chosen: row 2 takes the mark away from row 0, which leaves one in
    // all.
    tap(row("listItems", 2));
    EXPECT_EQ(countShown("img_sel"), 1);
    EXPECT_EQ(text(row("listItems", 2, "txt_lord")), "General");
    tap("btn_appoint");
    EXPECT_EQ(lastTip(), "The post is filled");
    EXPECT_FALSE(isOpen(kUiNationOfficialAppointPanel));
    // The seats are loaded again after the appointment. Seat 1 must then name the general from row
    // 2.
    wait(1);
    EXPECT_EQ(text(row("listview", 0, "item_1,txt_name")), "Agnes Pike");
}

TEST_F(NationHomeJourney, TheRulerOpensACantonRaisesTheNationAndGivesACantonUp)
{
    enterAs(kRuler);
    tap("btn_nation");
    EXPECT_EQ(text(city(1, "txt_city")), "Sunhall");
    EXPECT_EQ(text(city(3, "txt_city")), "Northfield");
    EXPECT_TRUE(isShown(city(3, "node_captain")));
    EXPECT_TRUE(isShown(city(4, "node_no_captain")));
    // The rise is refused while one canton of two is open. Opening Ashford makes it 2/2, which
    // meets the condition and also reaches the limit of this level, so a third canton has to wait
    // for the rise.
    tap("btn_levelup");
    EXPECT_EQ(lastTip(), "The nation needs more cantons");
    tap(city(8, "btn_canton_open"));
    EXPECT_EQ(lastTip(), "The city must be developed to level 5 first");
    // The level comes from the server while the panel is open, and the row has to follow without
    // being opened again.
    player().send(S2CCountryCityLevel { .cityId = 107, .level = 5 });
    wait(0.1);
    EXPECT_EQ(text(city(8, "txt_open_consume")), "5/5");

    tap(city(4, "btn_canton_open"));
    tap("btn_sure");
    EXPECT_EQ(lastTip(), "Ashford is a canton now");
    EXPECT_EQ(text("txt_canton_next"), "2/2");
    EXPECT_TRUE(isShown("txt_canton_next,img_check"));
    tap(city(5, "btn_canton_open"));
    EXPECT_EQ(lastTip(), "The nation has as many cantons as its level allows");
    tap("btn_levelup");
    EXPECT_EQ(lastTip(), "The nation has risen: Duchy");
    EXPECT_EQ(text("fnt_official_next"), "Kingdom");
    EXPECT_EQ(text("txt_evolution_down"), "5") << "a duchy's loss, not that of the next level";

    tap(city(3, "btn_canton_cancel"));
    EXPECT_TRUE(showsText("The nation loses 120 development"));
    tap("btn_sure");
    // Two cantons less Northfield leave one, and the limit of a duchy is four.
    EXPECT_EQ(text("txt_local_count"), "1/4");
    EXPECT_TRUE(isShown(city(3, "btn_canton_open")));

    visit(city(4, "btn_official").c_str());
    EXPECT_TRUE(canTap(row("listview", 2, "item_0,touch")));
    tap("btn_close");
    tap("btn_close");
    EXPECT_EQ(text("txt_country_period"), "Duchy");
    EXPECT_EQ(text("txt_country_canton"), "1/4");
    // The new client knows nothing of the old one, so the count of 1 shows that the server has
    // kept both the opening and the giving up.
    restartClient();
    EXPECT_EQ(NationProcessor::sharedNationProcessor()->getCantonCount(1), 1);
}

TEST_F(NationHomeJourney, HeLeavesForAnotherCountry)
{
    tap("btn_country");
    tap("btn_change_camp");
    EXPECT_FALSE(isEnabled("btn_confirm"));
    EXPECT_EQ(text("talkAnimation,txt_name"), "Alden Marsh");
    // Areas count from 0 and camps from 1, so area 1 is camp 2. Area 3 is tapped first because it
    // is full, which has to be reported before his guards are.
    tap("btn_area_3");
    tap("btn_confirm");
    EXPECT_EQ(lastTip(), "This country is full");
    tap("btn_area_1");
    EXPECT_EQ(text("txt_cur_camp_name"), "Thornvale");
    // Leaders speak in turn. After the wait both the name and the words must have changed.
    const std::string speech = text("txt_talk");
    wait(4.2);
    EXPECT_EQ(text("talkAnimation,txt_name"), "Brannoc Thorn");
    EXPECT_NE(text("txt_talk"), speech);
    tap("btn_confirm");
    EXPECT_EQ(lastTip(), "Call back your guards first");

    callAllTroopsHome();
    // These three have to be read before the move, as the change replaces or reduces them.
    const int target = GuildProcessor::sharedGuildProcessor()->strategy.units[0].cityId;
    const int gold = player().attributes.gold;
    // With the colons this is the client's player, whose production includes what the nation adds.
    // The gold above comes from the server.
    const float produce = ::player().getTotalAttribute(kTotalForageProduction);
    tap("btn_confirm");
    EXPECT_EQ(lastTip(), "You serve another country now");
    EXPECT_EQ(player().attributes.gold, gold - 500);
    EXPECT_EQ(player().held(sample::prop(kPassage)), 9);
    EXPECT_EQ(picture("img_country_flag"), "nation/Nation_Country_Chu.png");
    EXPECT_EQ(text("txt_country_king"), "Ruben Clay");
    EXPECT_EQ(text("txt_country_announce"), "Welcome to Thornvale. Stand together!");
    EXPECT_TRUE(isShown("txt_country_message_blank"));
    EXPECT_EQ(::player().getTotalAttribute(kTotalForageProduction), produce + 2) << "of a duchy";
    EXPECT_FALSE(GuildProcessor::sharedGuildProcessor()->isInGuild());
    EXPECT_NE(GuildProcessor::sharedGuildProcessor()->strategy.units[0].cityId, target) << "of the old country";
    tap("btn_close");
    goToStage(kCountryWarStage);
    const int capital = sample::Land::get().getCapital(2);
    int teams = 0;
    // Each comparison counts as 0 or 1. A team counts only if it is his, flies the new flag of
    // camp 2 and stands in that camp's capital, so one that stayed behind is missed in the sum.
    for (const CountryEncampMain& camp : CountryWarProcessor::sharedCountryWarProcessor()->encamps)
        teams += camp.ownerId == player().role.playerId && camp.camp == 2 && camp.cityId == capital;
    EXPECT_EQ(teams, 6) << "they stood there under the old flag";
}

TEST_F(NationHomeJourney, InATruceHeNeedsNoPassage)
{
    callAllTroopsHome();
    // Looks for a truce in steps of eight hours and gives up after 40 days, which is 120 steps, so
    // that a calendar without one can't hang the test.
    for (int hours = 0; !sample::isTruce(player()) && hours < 24 * 40; hours += 8)
        skip(8 * kHour);
    // All passes are spent first. If the change asked for one even now, it would fail.
    EXPECT_TRUE(player().pay({ sample::prop(kPassage, player().held(sample::prop(kPassage))) }));
    closeWindows();
    tap("btn_country");
    tap("btn_change_camp");
    tap("btn_area_1");
    tap("btn_confirm");
    EXPECT_EQ(player().role.camp, 2);
}

TEST_F(NationHomeJourney, TheWorldMapLeadsThereToo)
{
    goToStage(kCountryWarStage);
    tap("btn_country");
    EXPECT_EQ(text("txt_country_king"), "Wilma Oak");
    // Closing has to lead back to the map, where the button can be tapped again.
    tap("btn_close");
    EXPECT_TRUE(canTap("btn_country"));
}

TEST_F(NationHomeJourney, TheListOfCantonsAndTheManualOpenByTheirKinds)
{
    auto* cantons = open<UiNationCantonOpPanel>(kUiNationCantonOpPanel);
    // One panel serves both kinds, and setType fills it anew. Here rows count from 0, without the
    // headings that shift them in the administration.
    cantons->setType(UiNationCantonOpPanel::kClosedCantons);
    wait(1);
    EXPECT_EQ(rowCount("list_items"), 5);
    EXPECT_EQ(text(city(0, "node_central_city_0,txt_city")), "Swanfield");
    const std::string heldFor = text(city(0, "txt_capture_time"));
    // Two hours pass with the panel open, and the time since the capture has to move with them.
    skip(7200);
    EXPECT_NE(text(city(0, "txt_capture_time")), heldFor);
    cantons->setType(UiNationCantonOpPanel::kOpenCantons);
    wait(1);
    EXPECT_EQ(rowCount("list_items"), 1);
    EXPECT_EQ(text(city(0, "txt_city")), "Northfield");
    tap("btn_close");

    open(kUiNationManualPanel);
    EXPECT_TRUE(showsText("A nation is all the lords"));
    tap(row("list_left", 1, "btn_manual"));
    EXPECT_EQ(rowCount("list_content"), 4);
    EXPECT_FALSE(showsText("A nation is all the lords"));
    // The chosen chapter's button is disabled to mark it, and the one before must be released
    // again.
    EXPECT_FALSE(isEnabled(row("list_left", 1, "btn_manual")));
    EXPECT_TRUE(isEnabled(row("list_left", 0, "btn_manual")));
}
