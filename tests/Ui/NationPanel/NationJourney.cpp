/*
 * Plays the nation's panels as a player would: a test opens a page by its button, taps nodes found
 * by name, and compares the texts on screen, the client's records and the number of requests sent.
 * The sample server answers, so a tap is followed through to the record that it changes. What he
 * may do depends on his post, which a test can grant while a page is open. Some tests alter a
 * shared record behind an open question, to see what a late answer does. Steps build on one
 * another, so their order within a test matters.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"
#include "Game/Ui/NationPanel/UiNationStrategyMap.h"
#include "engine/base/Utf8.h"
#include "engine/draw/Renderer.h"
#include "engine/widget/Text.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "tests/support/Journey.h"

// Nodes are addressed by names joined with commas, from the outer node to the inner one, and the
// helpers below build such paths for the rows of a list.
class NationJourney : public Journey {
protected:
    /// From the nation's home screen.
    void enter(const char* button)
    {
        // The button is tapped just when the home screen is closed, so a test can call this again
        // for another page, as the one on the announcement does before it reads the log.
        if (!isOpen(kUiNationMainPanel))
            tap("btn_country");
        tap(button);
        wait(1); // the rows come one by one
    }
    // Works with a page open as well: the test of the targets calls it between two taps on the
    // same button, and the second tap has to meet the new post.
    void takePost(int type)
    {
        sample::givePost(player(), type);
        look("post");
    }
    // Group 0 is the row of the central seats and the groups after it are cantons, Ashford being
    // group 2. The path ends by default in the node that takes the tap, so seat(0, 5) leads to
    // "item_5,touch" in row 0.
    static std::string seat(int group, int place, const std::string& name = "touch")
    {
        return row("listview", group, "item_" + std::to_string(place) + "," + name);
    }
    // Refers to the processor's own record, so a call made after a tap reads what the slot holds
    // by then. A cityId of 0 marks a slot without a target.
    static const StrategyUnit& target(int slot) { return GuildProcessor::sharedGuildProcessor()->strategy.units[slot]; }
};

TEST_F(NationJourney, HeTakesAVacantPostAndAnotherAndResigns)
{
    enter("btn_official");
    EXPECT_EQ(rowCount("listview"), 7);
    EXPECT_EQ(text("fnt_official"), "Restored realm");
    EXPECT_EQ(text(seat(0, 0, "fnt_officer")), "King of Sunmere, Restorer");
    EXPECT_EQ(text(seat(0, 0, "txt_name")), "Wilma Oak");
    // The central seats end with item_5, the vacant one that is tapped next.
    EXPECT_FALSE(isShown(row("listview", 0, "item_6")));
    tap(seat(0, 5));
    tap("btn_sure");
    EXPECT_EQ(text("fnt_official_mine"), "General");
    EXPECT_TRUE(isShown(seat(0, 5, "img_bg_player")));

    // He is a general by now. Taking a seat in a canton has to give up the central one, which the
    // count of his entries among the officials proves below.
    tap(seat(2, 0));
    tap("btn_sure");
    EXPECT_EQ(text("fnt_official_mine"), "Ashford-Governor");
    EXPECT_EQ(text(row("listview", 2, "fnt_city")), "Ashford");
    EXPECT_EQ(text(seat(2, 0, "txt_name")), "Player");
    EXPECT_EQ(std::ranges::count(NationProcessor::sharedNationProcessor()->officials, player().role.playerId,
                  &OfficialEntry::playerId),
        1);

    // The same two taps that gave him the seat now resign it, because the seat's holder is
    // himself.
    tap(seat(2, 0));
    tap("btn_sure");
    EXPECT_EQ(player().attributes.officialType, 0);
    EXPECT_EQ(text("fnt_official_mine"), "None");
    EXPECT_FALSE(isShown(seat(2, 0, "txt_name")));
}

TEST_F(NationJourney, AChallengeForAPostLeadsToTheBattle)
{
    static constexpr int kChallengeRequest = 437;
    enter("btn_official");
    // The expected figure comes from the sample's ranking and not from a literal, so the seat and
    // the ranking are held to the same number for the same person.
    EXPECT_EQ(number(seat(0, 2, "txt_official_exploit")), sample::rankedPerson(sample::kPeople[2], 0).valueC)
        << "the ranking tells others";
    tap(seat(0, 2));
    EXPECT_TRUE(showsText("Challenge Agnes Pike for the post?"));
    // The search result is dereferenced at once, so the sample nation has to keep her in a post.
    // The reference lets the test change the client's own record.
    OfficialEntry& post = *std::ranges::find_if(nations().officials,
        [](const OfficialEntry& official) { return engine::fieldText(official.playerName) == "Agnes Pike"; });
    // The holder changes between the question and the answer, so the answer may not send a
    // challenge to somebody he was not asked about. The exchange keeps her id, which is put back
    // before the second attempt.
    const int agnes = std::exchange(post.playerId, 1); // who has beaten her while he read
    tap("btn_sure");
    EXPECT_EQ(sentCount(kChallengeRequest), 0);
    post.playerId = agnes;
    tap(seat(0, 2));
    tap("btn_sure");
    waitForStage(kBattleStage);
    // The target is read from the processor because it has to outlive the panel and reach the
    // battle stage.
    EXPECT_STREQ(NationProcessor::sharedNationProcessor()->challengeTarget.playerName, "Agnes Pike");
}

TEST_F(NationJourney, TheRulerKeepsHisThrone)
{
    takePost(kRuler);
    enter("btn_official");
    // For a player without a post the first seat would be an application and the second a
    // challenge. The ruler gets the same refusal for both, and his post stays as it was.
    for (const int general : { 5, 2 }) { // a vacant seat, and one that he would have to fight for
        // Both rounds expect the same tip, so the first one's is forgotten before the second
        // begins.
        forget();
        tap(seat(0, general));
        tap("btn_sure");
        EXPECT_EQ(lastTip(), "You cannot take this post");
        EXPECT_EQ(player().attributes.officialType, kRuler);
    }
}

TEST_F(NationJourney, ADismissalMeansThePersonAndNotThePost)
{
    static constexpr int kDismissRequest = 306;
    takePost(kRuler);
    enter("btn_official");
    // The name is read from the seat on screen, so the record found below is the one that the seat
    // shows, whoever the sample puts there.
    const std::string name = text(seat(0, 1, "txt_name"));
    OfficialEntry& post = *std::ranges::find_if(nations().officials,
        [&](const OfficialEntry& official) { return engine::fieldText(official.playerName) == name; });
    tap(seat(0, 1));
    EXPECT_TRUE(showsText("Take the post from this player?"));
    const int asked = std::exchange(post.playerId, 1); // another has it by now
    tap("btn_sure");
    EXPECT_EQ(sentCount(kDismissRequest), 0);
    post.playerId = asked;
    tap(seat(0, 1));
    tap("btn_sure");
    // One request in all: the answer given while the id was exchanged added none, and the answer
    // after it was restored added this one.
    EXPECT_EQ(sentCount(kDismissRequest), 1);
}

TEST_F(NationJourney, HisPostTellsWhatHeHasEarnedMeanwhile)
{
    takePost(kRuler);
    player().earn(kExploit, 70);
    // His exploit stands in two records, his attributes and his entry among the officials. The
    // wait gives the entry time to follow.
    wait(2);
    const auto& officials = NationProcessor::sharedNationProcessor()->officials;
    // The post has to be granted first, since without an entry of his the search would end past
    // the list and there would be nothing to compare.
    const auto* post = std::ranges::find(officials, player().role.playerId, &OfficialEntry::playerId);
    EXPECT_EQ(post->exploit, player().attributes.exploit);
}

TEST_F(NationJourney, TheOtherCountriesLeadToTheirOfficials)
{
    enter("btn_other");
    EXPECT_EQ(text("node_item_0,txt_level"), "Empire");
    EXPECT_EQ(text("node_item_6,txt_king"), "Nobody");
    // Remembered before the tap, while the page of the countries is still in front, and compared
    // with the first seat of the page that opens.
    const std::string ruler = text("node_item_0,txt_king");
    tap("node_item_0,touch");
    EXPECT_EQ(text("fnt_official"), "Empire");
    EXPECT_EQ(text(seat(0, 0, "txt_name")), ruler);
    EXPECT_FALSE(isShown("btn_help"));
    // At home a vacant seat could be applied for. In another country the tap ends in a tip,
    // whatever the seat.
    tap(seat(0, 5));
    EXPECT_EQ(lastTip(), "This player serves another country");

    // Moves the open page to the canton of a city, as the way in from the map does. Row 0 is the
    // central one, so the third canton is row 3.
    findOpenPanel<UiNationOfficialPanel>()->setOfficialCityId(604);
    look();
    EXPECT_NEAR(middleOf(row("listview", 3)).y, 309, 2) << "the third canton is at the top";
}

TEST_F(NationJourney, AnOfficialPublishesATargetAndTakesItBackAfterTheLock)
{
    enter("btn_target");
    tap("target_1,btn_set");
    EXPECT_EQ(lastTip(), "You need a post to set a target");
    tap("target_0,btn_cancel");
    EXPECT_EQ(lastTip(), "You need a post to take back a target");

    // The page stays open, and the button that gave a tip a moment ago now opens the choice of a
    // city.
    takePost(kGeneral);
    tap("target_1,btn_set");
    EXPECT_EQ(text("txt_desc"), "Rewards x1.5");
    tap("btn_tab_1");
    EXPECT_EQ(text(row("listItems", 0, "item_0,txt_city")), "Sunhall");
    tap(row("listItems", 0, "item_0,touch"));
    EXPECT_TRUE(isEnabled("btn_ok"));

    const auto* snowham = findConfig<CityConfig>(107);
    engine::Node* map = find("map");
    // Scales a place in the world to a place on the small map, then to the screen. A city at 6396,
    // 4704 would lie at 330, 243 inside the node. The cast comes first so that the product and the
    // quotient keep their fractions.
    tap(map->toWorldSpace(
        { static_cast<float>(snowham->worldPosX) * 660 / 12792, static_cast<float>(snowham->worldPosY) * 486 / 9408 }));
    EXPECT_FALSE(isEnabled("btn_ok")) << "the new order has dropped the choice";
    EXPECT_EQ(text(row("listItems", 0, "item_0,txt_city")), "Snowham");
    EXPECT_TRUE(isShown(row("listItems", 0, "item_0,img_bg_in_camera")));
    // Two rows are tapped in turn to show that the mark moves: choosing the second takes it from
    // the first, and one mark is left.
    tap(row("listItems", 0, "item_1,touch"));
    tap(row("listItems", 0, "item_0,touch"));
    EXPECT_EQ(countShown("spr_choose"), 1);
    EXPECT_EQ(countShown("node_enemy"), 1) << "the ring around the blinking city";
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "The target is set");
    EXPECT_FALSE(isOpen(kUiNationStrategyTargetSelectCityPanel));
    EXPECT_EQ(text("target_1,txt_dest"), "Snowham");
    EXPECT_EQ(text("target_1,txt_action"), "Defend");
    EXPECT_EQ(text("target_1,Text_officialname"), "General");

    // The red of the time is told by its green channel alone, which is 24 in that colour.
    const auto isRed = [this] { return find<engine::Text>("target_1,txt_time")->getTextColor().g == 24; };
    // 100 seconds are 1:40 on the clock of the target. The lock for the one who set it lasts 600,
    // so about 500 are left, which is 8:20 less the moments the taps take; hence the comparison of
    // beginnings.
    skip(100);
    EXPECT_TRUE(isRed());
    EXPECT_TRUE(text("target_1,txt_time").starts_with("00:01:4"));
    tap("target_1,btn_cancel");
    EXPECT_TRUE(lastTip().starts_with("The target can be taken back in 8:")) << lastTip();
    // Together with the 100 seconds before, this reaches the 600 of the lock, so the same button
    // now takes the target back.
    skip(500);
    EXPECT_FALSE(isRed());
    tap("target_1,btn_cancel");
    EXPECT_EQ(target(1).cityId, 0);
    EXPECT_EQ(text("target_1,txt_strategy_effect"), "No target is set");
}

TEST_F(NationJourney, TheStrategyMapOffersWhatFitsACity)
{
    takePost(kGeneral);
    // The targets are fetched before the map opens, because the test reads the city of slot 0 from
    // them further down.
    GuildProcessor::sharedGuildProcessor()->requestStrategyUnits();
    look();
    UiNationStrategyMap* map = openPanel(&UiNationStrategyMap::setUnitType, 2);
    look();
    // Counts the children of the second layer in layout_map, so the order of the layers matters
    // here. Showing the map again may not lay a second set of roads over the first.
    const auto roads = [this] { return find("layout_map")->getChildren()[1]->getChildren().size(); };
    const size_t roadCount = roads();
    map->hide();
    map->show();
    EXPECT_EQ(roads(), roadCount);

    tap("=Sunhall,layout_touch");
    // Sunhall is his own country's city, so an attack is not offered while defence is.
    EXPECT_FALSE(isEnabled("btn_strategy_0"));
    tap("btn_strategy_1");
    EXPECT_EQ(text("txt_cur_strategy_type"), "Defend: Sunhall");
    EXPECT_TRUE(isShown("txt_strategy_buff_0"));
    map->show();
    EXPECT_TRUE(isShown("=Sunhall,img_strategy_0")) << "the choice is marked still";

    // The city is looked up through slot 0 and not named, so the test follows the sample's target
    // wherever it lies.
    tap("=" + findConfig<CityConfig>(target(0).cityId)->name + ",layout_touch");
    EXPECT_FALSE(isEnabled("btn_strategy_0")) << "it is attacked already";
    EXPECT_FALSE(isEnabled("btn_strategy_1"));
    tap("btn_strategy_2");
    EXPECT_FALSE(isShown("txt_strategy_buff_0")) << "a raid has no bonus";
    tap("btn_sure");
    EXPECT_EQ(target(2).strategyType, 2);
    // Two slots may name the same city as long as they ask for different things, here an attack
    // and a raid.
    EXPECT_EQ(target(2).cityId, target(0).cityId);
}

TEST_F(NationJourney, BothMapsOfTheTargetsPaintTheLandOfAllEightCountries)
{
    // Measures each layer by itself and counts those that cover some area; a layer that draws
    // nothing yields an empty rectangle. The scale of 0.001 turns a thousand units into one, to
    // bring the land into the range that is measured.
    const auto countPainted = [](const engine::Node* land) {
        engine::Renderer renderer(false);
        const engine::Transform toClip { .a = 0.001f, .d = 0.001f };
        return std::ranges::count_if(land->getChildren(), [&](const auto& layer) {
            return renderer.measure([&] { layer->visitAlone(renderer, {}); }, toClip, { 1000, 1000 }) != engine::Rect();
        });
    };
    takePost(kGeneral);
    enter("btn_target");
    tap("target_1,btn_set");
    EXPECT_EQ(countPainted(find("layout_bound")), 8 * 2) << "each has its border and its colour";
    openPanel(&UiNationStrategyMap::setUnitType, 2);
    look();
    // On this map the land is the last child of layout_clip, and a country has one painted layer
    // instead of two.
    EXPECT_EQ(countPainted(find("layout_clip")->getChildren().back().get()), 8);
}

TEST_F(NationJourney, BoughtGoodsBearHisName)
{
    enter("btn_nation_store");
    // Turns a running number into row and item, five goods to a row: place 7 is item_2 of row 1,
    // the one that has to be hidden below.
    const auto goods = [](int place, const std::string& name) {
        return row("list_item", place / 5, "item_" + std::to_string(place % 5) + "," + name);
    };
    EXPECT_FALSE(isShown(goods(0, "txt_consume_original")));
    EXPECT_EQ(text(goods(1, "txt_consume_original")), "300");
    EXPECT_TRUE(isShown(goods(2, "img_lowest")));
    EXPECT_FALSE(isShown(row("list_item", 1, "item_2")));
    const int jade = player().attributes.jade;
    tap(goods(1, "btn_buy"));
    tap({ 1300, 20 }); // the box of what he got
    wait(1.5);
    // The reduced price is paid: 240, where the crossed node shows 300 as the original.
    EXPECT_EQ(player().attributes.jade, jade - 240);
    EXPECT_EQ(text(goods(1, "txt_buyer")), "Player");
    EXPECT_FALSE(isEnabled(goods(1, "btn_buy")));
    EXPECT_EQ(text("txt_buy_point"), "60");
    EXPECT_EQ(text("txt_buy_rate"), "1.2");

    player().earn(kJade, -jade);
    look();
    tap(goods(0, "btn_buy"));
    // Two taps on a buy button but one request: the second, made after his jade was taken away, is
    // stopped before anything is sent.
    EXPECT_EQ(sentCount(372), 1);
}

TEST_F(NationJourney, AnOfficialWritesTheAnnouncementAndReadsTheLog)
{
    // Opened directly, while he has no post: he may read the page but neither edit nor publish.
    open(kUiNationAnnouncePanel);
    EXPECT_FALSE(isEnabled("btn_publish"));
    tap("layout_edit");
    EXPECT_EQ(lastTip(), "Your post is too low to write this");
    tap("btn_close");

    takePost(1);
    enter("layout_country_announce");
    // 71 letters can be typed; the refusal comes with the attempt to publish.
    type("edit_input", std::string(71, 'a'));
    tap("btn_publish");
    EXPECT_EQ(lastTip(), "The announcement is too long");
    // Typing replaces what the field held, since the published text is this sentence without any
    // of the 71 letters.
    type("edit_input", "Hold the ford");
    tap("btn_publish");
    EXPECT_STREQ(NationProcessor::sharedNationProcessor()->announcement, "Holdtheford"); // the filter takes the blanks
    EXPECT_EQ(text("txt_country_announce"), "Holdtheford");

    enter("btn_nation_log");
    EXPECT_TRUE(text("txt_anounce").starts_with("Year 8: Aldo Ash was made a general")) << text("txt_anounce");
    // The log has to be taller than its view, or there would be nothing to scroll.
    EXPECT_GT(find("txt_anounce")->getContentSize().height, find("scrollView")->getContentSize().height);
}

TEST_F(NationJourney, DonationsRaiseATechnologyAndTheChancesComeBack)
{
    enter("btn_tech");
    EXPECT_EQ(text("txt_tech_value_progress"), "9/20");
    EXPECT_EQ(text(row("list_view", 0, "item_0,txt_point_progress")), "470/500");
    tap(row("list_view", 0, "item_0,img_bg"));
    EXPECT_FALSE(isShown("txt_donate_times_reset_tips"));
    // A copy and not a reference, because the donations change the attributes that it is compared
    // with.
    const S2CPlayerAttribute before = player().attributes;
    tap("btn_donate_1");
    tap("btn_donate_1");
    // Two donations of coins and one of gold. They lift the technology from 470 of 500 to level 2
    // and leave 8 and 9 of the ten chances.
    tap("btn_donate_2");
    EXPECT_EQ(text("txt_tech_level"), "2");
    EXPECT_EQ(text("txt_tech_effect_current_level") + text("txt_tech_effect_next_level"), "+4%+6%");
    EXPECT_EQ(text("txt_donate_num_1") + " " + text("txt_donate_num_2"), "8/10 9/10");
    EXPECT_EQ(player().attributes.coin, before.coin - 2000);
    EXPECT_EQ(player().attributes.gold, before.gold - 20);
    EXPECT_EQ(player().attributes.prestige, before.prestige + 15);
    EXPECT_EQ(player().counter(kCounterPrestigeToday), 15) << "it counted twice";
    EXPECT_TRUE(text("txt_donate_times_reset_tips").starts_with("One more donation in 29:5"));

    // 1800 seconds are the whole half hour of the countdown, and each kind gets one chance back: 8
    // becomes 9, and 9 becomes 10.
    skip(1800);
    EXPECT_EQ(text("txt_donate_num_1") + " " + text("txt_donate_num_2"), "9/10 10/10");
    forget();
    wait(3);
    EXPECT_EQ(sentCount(277), 0) << "the countdown has begun anew";

    player().setCounter(kCounterTechDonations, 0);
    look();
    tap("btn_donate_1");
    EXPECT_EQ(lastTip(), "You have no donation left");
    tap("btn_close");
    // The sum of levels was 9 and one technology has risen by one level.
    EXPECT_EQ(text("txt_tech_value_progress"), "10/20");

    // A technology at its highest level offers no donation.
    tap(row("list_view", 2, "item_1,img_bg"));
    EXPECT_TRUE(isShown("spr_tech_level_max"));
    EXPECT_FALSE(isShown("btn_donate_1"));
}

TEST_F(NationJourney, ACountdownThatHasEndedAsksOnceUntilTheListComes)
{
    enter("btn_tech");
    tap(row("list_view", 0, "item_0,img_bg"));
    // Starts the countdown, which is not shown while the chances are full.
    tap("btn_donate_1");
    forget();
    // The request that the ended countdown sends gets no answer, so the page has to wait for it
    // and not ask again with the next step.
    server->ignoreNext(sample::Door::Game, 277);
    S2CPlayerAttribute overdue = player().attributes; // as if the two clocks differed
    // Twice the 1800 seconds of a countdown, so the time is over beyond doubt. Only the copy is
    // changed; the server's own record stays right and is sent further down.
    overdue.counters[kCounterTechDonationTime] -= 3600;
    player().send(overdue);
    step(4);
    EXPECT_EQ(sentCount(277), 1);
    EXPECT_TRUE(isWaiting());

    // With the unanswered one before, this makes two. Anything above that comes from the page,
    // which is free to ask again once a list has arrived and still finds the countdown ended.
    GuildProcessor::sharedGuildProcessor()->requestGuildTechList();
    step(2);
    EXPECT_GT(sentCount(277), 2) << "a list without new counters gives it no rest";
    player().send(player().attributes);
    step(1);
    forget();
    wait(3);
    EXPECT_EQ(sentCount(277), 0);
    EXPECT_FALSE(isWaiting());
}

TEST_F(NationJourney, OfficialsRecommendTwoTechnologiesAndNoThird)
{
    // Opens the first technology of a row, turns its recommendation over and closes it again. The
    // tip is taken before the closing tap, so that it belongs to the turn.
    const auto flip = [this](int listRow) {
        tap(row("list_view", listRow, "item_0,img_bg"));
        tap("layout_item_touch");
        std::string tip = lastTip();
        tap("btn_close");
        return tip;
    };
    enter("btn_tech");
    EXPECT_EQ(flip(1), "Only an official can recommend a technology");
    takePost(kGeneral);
    EXPECT_EQ(flip(1), "");
    EXPECT_EQ(text("txt_recommend_tech_value"), "2/2");
    EXPECT_EQ(text(row("list_view", 0, "item_1,fnt_name")), "Good roads") << "the recommended come first";
    EXPECT_EQ(flip(1), "Only two technologies can be recommended");
    // The recommended now stand in row 0, so this takes one back, while the same tap on row 1
    // asked for a third.
    EXPECT_EQ(flip(0), "");
    EXPECT_EQ(text("txt_recommend_tech_value"), "1/2");
}

TEST_F(NationJourney, AGiftIsExplainedReceivedAndCleared)
{
    const auto gift = [](int place, std::string_view name) { return row("list_view", place, name); };
    enter("btn_gift");
    EXPECT_TRUE(isShown(gift(4, "spr_expired")));
    EXPECT_EQ(text(gift(4, "txt_gift_uinit")), "one load");
    EXPECT_EQ(text(gift(1, "txt_gift_uinit")), "200 pts");
    // A day less the seconds since the page opened, so the seconds are left out of the comparison.
    EXPECT_TRUE(text(gift(1, "txt_left_time")).starts_with("23:59:"));
    tap(gift(1, "img_gift_icon"));
    EXPECT_TRUE(showsText("with 200 points"));
    tap({ 300, 40 });

    // Counted before the tap, so the test holds for any number he starts with.
    const int tokens = player().held(sample::prop(1021));
    tap(gift(1, "btn_receive"));
    EXPECT_EQ(player().held(sample::prop(1021)), tokens + 3);
    tap({ 300, 40 }); // the box of what he got
    wait(1.5);
    EXPECT_TRUE(isShown(gift(1, "spr_recieved")));
    tap(gift(1, "btn_clear"));
    // Five gifts were listed, with places 0 to 4, and clearing the received one takes its row
    // away.
    EXPECT_EQ(rowCount("list_view"), 4);
}
