#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"
#include "Game/Ui/NationPanel/UiNationStrategyMap.h"
#include "engine/widget/Text.h"
#include "sample/server/Nation.h"
#include "tests/support/Journey.h"

class NationJourney : public Journey {
protected:
    /// From the nation's home screen.
    void enter(const char*, int kind)
    {
        open(kind);
        wait(1); // the rows come one by one
    }
    void takePost(int type)
    {
        sample::givePost(player(), type);
        look("post");
    }
    static std::string seat(int group, int place, const std::string& name = "touch")
    {
        return row("listview", group, "item_" + std::to_string(place) + "," + name);
    }
    static const StrategyUnit& target(int slot) { return GuildProcessor::sharedGuildProcessor()->strategy.units[slot]; }
};

TEST_F(NationJourney, HeTakesAVacantPostAndAnotherAndResigns)
{
    enter("btn_official", kUiNationOfficialPanel);
    EXPECT_EQ(rowCount("listview"), 7);
    EXPECT_EQ(text("fnt_official"), "Restored realm");
    EXPECT_EQ(text(seat(0, 0, "fnt_officer")), "King of Sunmere, Restorer");
    EXPECT_EQ(text(seat(0, 0, "txt_name")), "Wilma Oak");
    EXPECT_FALSE(isShown(row("listview", 0, "item_6")));
    tap(seat(0, 5));
    tap("btn_sure");
    EXPECT_EQ(text("fnt_official_mine"), "General");
    EXPECT_TRUE(isShown(seat(0, 5, "img_bg_player")));

    tap(seat(2, 0));
    tap("btn_sure");
    EXPECT_EQ(text("fnt_official_mine"), "Ashford-Governor");
    EXPECT_EQ(text(row("listview", 2, "fnt_city")), "Ashford");
    EXPECT_EQ(text(seat(2, 0, "txt_name")), "Player");
    EXPECT_EQ(std::ranges::count(NationProcessor::sharedNationProcessor()->officials, player().role.playerId,
                  &OfficialEntry::playerId),
        1);

    tap(seat(2, 0));
    tap("btn_sure");
    EXPECT_EQ(player().attributes.officialType, 0);
    EXPECT_EQ(text("fnt_official_mine"), "None");
    EXPECT_FALSE(isShown(seat(2, 0, "txt_name")));
}

TEST_F(NationJourney, AChallengeForAPostLeadsToTheBattle)
{
    enter("btn_official", kUiNationOfficialPanel);
    tap(seat(0, 2));
    EXPECT_TRUE(showsText("Challenge Agnes Pike for the post?"));
    tap("btn_sure");
    waitForStage(kBattleStage);
    EXPECT_STREQ(NationProcessor::sharedNationProcessor()->challengeTarget.playerName, "Agnes Pike");
}

TEST_F(NationJourney, TheOtherCountriesLeadToTheirOfficials)
{
    enter("btn_other", kUiNationOfficialOtherPanel);
    EXPECT_EQ(text("node_item_0,txt_level"), "Empire");
    EXPECT_EQ(text("node_item_6,txt_king"), "Nobody");
    const std::string ruler = text("node_item_0,txt_king");
    tap("node_item_0,touch");
    EXPECT_EQ(text("fnt_official"), "Empire");
    EXPECT_EQ(text(seat(0, 0, "txt_name")), ruler);
    EXPECT_FALSE(isShown("btn_help"));
    tap(seat(0, 5));
    EXPECT_EQ(lastTip(), "This player serves another country");

    findOpenPanel<UiNationOfficialPanel>()->setOfficialCityId(604);
    look();
    EXPECT_NEAR(middleOf(row("listview", 3)).y, 309, 2) << "the third canton is at the top";
}

TEST_F(NationJourney, AnOfficialPublishesATargetAndTakesItBackAfterTheLock)
{
    enter("btn_target", kUiNationStrategyPanel);
    tap("target_1,btn_set");
    EXPECT_EQ(lastTip(), "You need a post to set a target");
    tap("target_0,btn_cancel");
    EXPECT_EQ(lastTip(), "You need a post to take back a target");

    takePost(sample::kGeneralPost);
    tap("target_1,btn_set");
    EXPECT_EQ(text("txt_desc"), "Rewards x1.5");
    tap("btn_tab_1");
    EXPECT_EQ(text(row("listItems", 0, "item_0,txt_city")), "Sunhall");
    tap(row("listItems", 0, "item_0,touch"));
    EXPECT_TRUE(isEnabled("btn_ok"));

    const auto* snowham = findConfig<CityConfig>(107);
    engine::Node* map = find("map");
    tap(map->convertToWorldSpace(
        { static_cast<float>(snowham->worldPosX) * 660 / 12792, static_cast<float>(snowham->worldPosY) * 486 / 9408 }));
    EXPECT_FALSE(isEnabled("btn_ok")) << "the new order has dropped the choice";
    EXPECT_EQ(text(row("listItems", 0, "item_0,txt_city")), "Snowham");
    EXPECT_TRUE(isShown(row("listItems", 0, "item_0,img_bg_in_camera")));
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

    const auto isRed = [this] { return find<engine::Text>("target_1,txt_time")->getTextColor().g == 24; };
    skip(100);
    EXPECT_TRUE(isRed());
    EXPECT_TRUE(text("target_1,txt_time").starts_with("00:01:4"));
    tap("target_1,btn_cancel");
    EXPECT_TRUE(lastTip().starts_with("The target can be taken back in 8:")) << lastTip();
    skip(500);
    EXPECT_FALSE(isRed());
    tap("target_1,btn_cancel");
    EXPECT_EQ(target(1).cityId, 0);
    EXPECT_EQ(text("target_1,txt_strategy_effect"), "No target is set");
}

TEST_F(NationJourney, TheStrategyMapOffersWhatFitsACity)
{
    takePost(sample::kGeneralPost);
    GuildProcessor::sharedGuildProcessor()->requestStrategyUnits();
    look();
    UiNationStrategyMap* map = openPanel(&UiNationStrategyMap::setUnitType, 2);
    look();
    const auto roads = [this] { return find("layout_map")->getChildren()[1]->getChildren().size(); };
    const size_t roadCount = roads();
    map->hide();
    map->show();
    EXPECT_EQ(roads(), roadCount);

    tap("=Sunhall,layout_touch");
    EXPECT_FALSE(isEnabled("btn_strategy_0"));
    tap("btn_strategy_1");
    EXPECT_EQ(text("txt_cur_strategy_type"), "Defend: Sunhall");
    EXPECT_TRUE(isShown("txt_strategy_buff_0"));

    tap("=" + findConfig<CityConfig>(target(0).cityId)->name + ",layout_touch");
    EXPECT_FALSE(isEnabled("btn_strategy_0")) << "it is attacked already";
    EXPECT_FALSE(isEnabled("btn_strategy_1"));
    tap("btn_strategy_2");
    EXPECT_FALSE(isShown("txt_strategy_buff_0")) << "a raid has no bonus";
    tap("btn_sure");
    EXPECT_EQ(target(2).strategyType, 2);
    EXPECT_EQ(target(2).cityId, target(0).cityId);
}

TEST_F(NationJourney, BoughtGoodsBearHisName)
{
    enter("btn_nation_store", kUiNationStorePanel);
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
    EXPECT_EQ(player().attributes.jade, jade - 240);
    EXPECT_EQ(text(goods(1, "txt_buyer")), "Player");
    EXPECT_FALSE(isEnabled(goods(1, "btn_buy")));
    EXPECT_EQ(text("txt_buy_point"), "60");
    EXPECT_EQ(text("txt_buy_rate"), "1.2");

    player().earn(17, -jade);
    look();
    tap(goods(0, "btn_buy"));
    EXPECT_EQ(sentCount(372), 1);
}
