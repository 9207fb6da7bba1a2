/*
 * Plays whole stories in the windows of the home city against the sample server: upgrading,
 * building, training, healing and researching, ended by time, by props, by gold or by giving up.
 * The tests tap widgets by name, then compare the texts on the screen with the attributes that the
 * server holds. What a test changes on the server has to be sent and taken in by the client before
 * a window can show it. The last stories begin after a battle or on the world map and follow the
 * ways that lead back home.
 */
#include "Game/Data/BuildingUtils.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/SoldierPages.h"
#include "Game/Ui/BuildingPanel/UiBuildingBarrackPanel.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "sample/server/Buildings.h"
#include "sample/server/Heroes.h"
#include "sample/server/Props.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

// The prop type that the server counts down when the first row of the speed-up list is used.
constexpr int kFiveMinutes = 1041;

struct BuildingJourney : Journey {
    void visit(const std::string& building) { tap("node_building_" + building + ",layoutTouch"); }
    int levelOf(int type) { return player().find<sample::Buildings>()->levelOf(type); }
    // This is the server's record, not the client's copy. A test that writes to a field directly
    // has to send the record too, or the windows go on showing the old value.
    S2CPlayerAttribute& own() { return player().attributes; }

    // The first tap on btn_upgrade opens the upgrade window; the second presses the button of the
    // same name there and begins the work. The conditions must be met, or the second tap only
    // brings a tip.
    void beginUpgrade(const std::string& building)
    {
        visit(building);
        tap("btn_upgrade");
        tap("btn_upgrade");
    }
    // Goes through the college and its first tree to the subject in row 1, column 4. As with an
    // upgrade, the first tap on btn_research opens the page and the second begins the work.
    void beginResearch()
    {
        visit("tech");
        tap("tech_item_0,layoutTouch");
        tap("item_row_1_col_4,layoutTouch");
        tap("btn_research");
        tap("btn_research");
    }
    /// Taps the button, agrees, and expects that it cost what its label said.
    void payFor(std::string_view button, std::string_view priceLabel)
    {
        // Both are read before the tap, since the label may be gone or show another price once the
        // gold is paid.
        const int gold = own().gold, price = number(priceLabel);
        // With a price of zero the last check would pass although nothing was paid.
        EXPECT_GT(price, 0);
        tap(button);
        tap("btn_ok");
        EXPECT_EQ(own().gold, gold - price);
    }
};

TEST_F(BuildingJourney, TheTownHallsDetailsTellWhatHisPowerIsMadeOf)
{
    visit("kinghouse");
    tap("btn_preview_strength");
    ASSERT_TRUE(isOpen(kUiFightingInfoPanel));
    EXPECT_EQ(rowCount("layout_building,list_view"), 16);
}

TEST_F(BuildingJourney, TheTownHallNeedsAHigherCollegeAndPointsAtIt)
{
    visit("kinghouse");
    EXPECT_EQ(text("txt_role_name"), "Player");
    EXPECT_EQ(text("txt_role_official"), "Baron");
    EXPECT_EQ(text("txt_farm_num") + " " + text("txt_forage_produce_num"), "1 3,600/h");
    EXPECT_EQ(number("txt_role_max_deploy_num"), 5);
    // Passing the difference brings him to exactly 500 soldiers, whatever he had before.
    player().earn(kSoldierCurrency, 500 - own().soldiers);
    look();
    EXPECT_EQ(text("txt_soldier_num"), "500") << "their training has ended";
    // A wait is begun by hand, so that the next soldier arrives while an answer is still pending.
    // The number has to change, but the wait must not end with it.
    beginWait();
    player().earn(kSoldierCurrency, 1);
    step(0.1);
    EXPECT_TRUE(text("txt_soldier_num") == "501" && isWaiting()) << "that was not the awaited answer";
    endWait();
    tap("btn_preview_strength");
    EXPECT_TRUE(isOpen(kUiFightingInfoPanel));
    tap("btn_close");
    EXPECT_EQ(text("txt_level_progress"), "5/20");
    tap("btn_building_help");
    EXPECT_EQ(rowCount("list_view"), 20);
    EXPECT_EQ(text(row("list_view", 1, "txt_level_addition_1")), "Highest level of buildings +3");
    tap("btn_close");

    tap("btn_upgrade");
    EXPECT_TRUE(isShown(row("list_view", 0, "img_condition_operate_cancel")));
    // This tap is refused with the missing condition, and the window stays open so that the go
    // button in its row can be used.
    tap("btn_upgrade");
    EXPECT_EQ(lastTip(), "College must reach level 4");
    tap("btn_condition_operate_go");
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
    wait(1);
    // The go button has closed the windows and moved the city, until the college stands within 150
    // of x 667.
    EXPECT_NEAR(middleOf("node_building_tech,layoutTouch").x, 667, 150);
}

TEST_F(BuildingJourney, AnUpgradeIsHelpedSpedUpAndFinishedWhileAnotherIsBought)
{
    const int wood = own().wood;
    beginUpgrade("barrack");
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
    EXPECT_EQ(own().wood, wood - 3600);
    wait(1);
    // Only the first four characters are compared, because the last digit runs on: 12:0 covers 720
    // to 729 seconds.
    EXPECT_EQ(text("node_building_barrack,txt_time_build").substr(0, 4), "12:0") << "810 s, less the bonus";

    visit("embassy");
    tap("btn_upgrade");
    tap("btn_upgrade");
    EXPECT_EQ(lastTip(), "All builders are busy");
    // The upgrade for gold is done at once and needs no free builder, so it succeeds where the
    // ordinary one was just refused.
    payFor("btn_upgrade_immediate", "txt_consume_quick_gold");
    EXPECT_EQ(levelOf(kEmbassy), 4);
    tap("btn_close");
    EXPECT_EQ(text("txt_level_progress"), "4/20");
    tap("btn_close");

    visit("barrack");
    tap("btn_upgrade_assist");
    tap("btn_upgrade_speedup");
    // The help asked for two taps ago is already counted here.
    EXPECT_EQ(text("txt_speedup_help_times"), "1/10");
    EXPECT_TRUE(isShown(row("listView", 2, "btn_buy_to_use")));
    // The two props take ten minutes off the twelve. What is left is short enough that
    // btn_finish_work costs nothing, which is why the gold is compared below.
    tap(row("listView", 0, "btn_prop_single"));
    tap(row("listView", 0, "btn_prop_single"));
    EXPECT_EQ(number(row("listView", 0, "txt_prop_num")), 8);
    EXPECT_EQ(player().find<sample::Props>()->count(kFiveMinutes), 8);
    const int gold = own().gold;
    tap("btn_finish_work");
    EXPECT_EQ(levelOf(kFirstBarracks), 4);
    EXPECT_EQ(own().gold, gold);
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
    visit("barrack");
    EXPECT_EQ(number("txt_train_current_number"), 2500) << "500 more, as the upgrade promised";
}

TEST_F(BuildingJourney, TheUpgradeOfTheBarracksLeadsBackToTheTraining)
{
    visit("barrack");
    tap("btn_upgrade");
    tap("btn_train_soldiers");
    EXPECT_TRUE(isShown("slider_train_number") && !isOpen(kUiBuildingsUpgradePanel));
}

TEST_F(BuildingJourney, TheSmallWindowsUpgradeTheirOwnBuildings)
{
    for (const auto& [building, type] :
        { std::pair("league", kLeagueHouse), { "trade", kTradeHouse }, { "school", kSchool } }) {
        beginUpgrade(building);
        // After 500 seconds the rest is short enough for the free button. The window stays open
        // after that tap and has to show the new level by itself.
        skip(500);
        visit(building);
        tap("btn_upgrade_free");
        EXPECT_EQ(levelOf(type), 4) << building;
        EXPECT_EQ(text("txt_level_progress"), "4/20") << building;
        tap("btn_close");
    }
    beginUpgrade("embassy");
    visit("embassy");
    skip(kHour); // it ends before his eyes
    EXPECT_EQ(text("txt_level_progress"), "4/20");
    tap("btn_close");
    visit("school");
    EXPECT_EQ(rowCount("list_deploys"), 16);
    EXPECT_EQ(text("txt_soldier_injured_num"), "120");
}

TEST_F(BuildingJourney, HisTeamsAreWhatRankVipLevelAndSchoolTell)
{
    // Reads the shares of rank and school from their windows and expects the VIP window to name
    // the rest of the client's total, so no share can be missing or counted twice.
    const auto expectSum = [this](int teams) {
        EXPECT_EQ(PlayerProcessor::sharedPlayerProcessor()->getTotalAttribute(kTotalHeroGroups), teams);
        visit("kinghouse");
        const int ofRank = number("txt_role_max_deploy_num");
        tap("btn_close");
        visit("school");
        EXPECT_EQ(text("txt_building_effect_title_1"), "Teams of heroes");
        const int ofSchool = number("txt_building_current_effect_1");
        tap("btn_close");
        open(kUiShopVipPrivilleagePanel);
        EXPECT_TRUE(showsText(formatted("Teams of heroes: +%d", teams - ofRank - ofSchool)));
        tap("btn_close");
    };
    expectSum(8);
    // These points raise the total from 8 to 9. The client has to take them in before the windows
    // are read again.
    player().earn(kVipPoints, 10'000);
    look();
    expectSum(9);
}

TEST_F(BuildingJourney, WhatLacksIsFetchedFromThePropsAndAnUpgradeIsGivenUp)
{
    // Leaves him exactly 1000 wood, less than the 3600 that the upgrade takes.
    player().earn(kWood, 1000 - own().wood);
    visit("league");
    tap("btn_upgrade");
    tap("btn_upgrade_immediate");
    EXPECT_EQ(lastTip(), "Wood: 3600 needed");
    tap("btn_condition_operate_add");
    // 1000 and 2600 make just the 3600 needed, so the condition is met with nothing to spare.
    player().earn(kWood, 2600);
    tap("btn_close");
    EXPECT_EQ(countShown("btn_condition_operate_add"), 0);
    tap("btn_upgrade");

    visit("league");
    tap("btn_upgrade_cancel");
    tap("btn_sure");
    wait(1);
    EXPECT_EQ(lastTip(), "") << "it is not finished";
    // The upgrade took all 3600, and giving it up returns half.
    EXPECT_EQ(own().wood, 1800);
    EXPECT_TRUE(isShown("btn_upgrade"));
}

TEST_F(BuildingJourney, AFarmIsBuiltOnAFreeFieldAndPulledDown)
{
    const char* const kField = "build_field_5,img_build_field";
    const char* const kNewFarm = "node_buildings,layoutTouch#4";
    // The global player() is the client's side, unlike the fixture's function of the same name.
    // The value is kept to see that pulling the farm down leaves the storage as it was before
    // building.
    const auto storage = [] { return ::player().stateAttribute.building[sample::kStorage - 1]; };
    const float storageBefore = storage();
    tap(kField);
    EXPECT_EQ(rowCount("listView"), 4);
    tap(row("listView", 0, "layoutTouch"));
    EXPECT_EQ(text("txt_quick_build_gold"), "Free");
    const int coins = own().coin;
    tap("btn_build");
    EXPECT_EQ(own().coin, coins - 1800);
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());

    tap(kNewFarm);
    EXPECT_TRUE(isShown("txt_building_contructing"));
    EXPECT_EQ(text("txt_level_progress"), "0/20");
    // The farm is finished within these 90 seconds, and the open window has to change by itself
    // from the building work to the yield.
    skip(90);
    EXPECT_EQ(text("txt_building_produce_per_hour"), "1200 + 96");
    // In both lines the part after the plus is 8 percent of the first: 96 of 1200 and 384 of 4800.
    EXPECT_EQ(text("txt_building_produce_total"), "4800 + 384");
    tap("btn_close");
    skip(600);
    const int forage = own().forage;
    int produce = 0, capacity = 0;
    // Counted right before the tap, because the produce grows with the clock and the sum collected
    // must match it to the unit.
    BuildingUtils::calculateResourceProducce(
        homeCity().getBuildingEntrysByType(kFirstProducer).front().buildingId, produce, capacity);
    EXPECT_GT(produce, 0);
    tap(kNewFarm); // while produce waits, a tap collects it
    EXPECT_EQ(own().forage, forage + produce) << "that of all farms, as the client has counted it";

    // Nothing waits to be collected now, so the same tap opens the window.
    tap(kNewFarm);
    tap("btn_remove");
    tap("btn_cancel");
    // Request 230 pulls the building down, and the cancelled question must not have sent it.
    EXPECT_EQ(sentCount(230), 0);
    tap("btn_remove");
    tap("btn_sure");
    EXPECT_EQ(homeCity().getBuildingEntrysByType(kFirstProducer).size(), 1U);
    EXPECT_EQ(storage(), storageBefore);
    // The field is free again, so a tap on it offers the choice of buildings as it did at the
    // start.
    tap(kField);
    EXPECT_TRUE(isOpen(kUiBuildingBuildSelectPanel));
}

TEST_F(BuildingJourney, SoldiersAreTrainedForGoldAndAnOrderIsCancelled)
{
    visit("barrack");
    EXPECT_EQ(number("txt_train_current_number"), 2000);
    tap("slider_train_number"); // its middle
    tap("btn_add");
    tap("btn_minus");
    tap("btn_minus");
    // The middle of 2000 is 1000; one up and two down leave 999.
    EXPECT_EQ(number("txt_train_current_number"), 999);
    // A copy and not a reference, because the record changes with the payment.
    const S2CPlayerAttribute before = own();
    payFor("btn_train_gold", "txt_consume_gold_train");
    // Each soldier takes 3 iron, so 999 of them take 2997.
    EXPECT_EQ(own().iron, before.iron - 3 * 999);
    EXPECT_EQ(text("txt_soldiers_capacity"), std::to_string(before.soldiers + 999) + "/1000000");

    // Kept to compare with the time left once the order runs; again only the first four characters
    // count, since the seconds go on.
    const std::string time = text("txt_consume_time");
    // The order for gold was done at once. This one, with the number back at 2000, becomes a work
    // that can be sped up and cancelled.
    tap("btn_train");
    EXPECT_EQ(text("txt_trainning_desc"), "Training 2000 soldiers");
    EXPECT_EQ(text("txt_trainning_left_time").substr(0, 4), time.substr(0, 4));
    tap("btn_trainning_speedup");
    tap("=Speed-up of 5 minutes,btn_prop_single");
    EXPECT_TRUE(isOpen(kUiBuildingSpeedupPanel)) << "one prop does not end the work";
    tap("btn_close");
    tap("btn_trainning_cancel");
    tap("btn_sure");
    EXPECT_TRUE(isShown("btn_train"));
    // Only the 999 paid with gold have come; the cancelled order brings none.
    EXPECT_EQ(own().soldiers, before.soldiers + 999);
}

TEST_F(BuildingJourney, BarracksAndHospitalEachHaveTheirHelp)
{
    for (const auto& [building, words] :
        { std::pair("barrack", "A higher barracks trains more"), { "hospital", "are only wounded" } }) {
        visit(building);
        tap("btn_help");
        EXPECT_TRUE(showsText(words));
        tap("btn_close");
        // The first tap closed the help and this one closes the building's window, which would be
        // in the way of the next round.
        tap("btn_close");
    }
}

TEST_F(BuildingJourney, AnUpgradeTakesSeveralPropsAndATrainingABoughtOne)
{
    // One prop of five minutes leaves about seven of the twelve, still more than 300 seconds; a
    // second leaves about two, which is free.
    player().attributes.freeSpeedUpSeconds = 300;
    player().send(player().attributes);
    beginUpgrade("barrack");
    tap("btn_queue_build_assist");
    tap("btn_queue_building");
    tap(row("listView", 0, "btn_prop_multi"));
    tap("btn_increase"); // it proposes only those that are used to the full
    tap("btn_ok");
    EXPECT_EQ(number(row("listView", 0, "txt_prop_num")), 8) << "two reach the free minutes";
    EXPECT_TRUE(isShown("node_finish_work_free"));
    tap("btn_close");

    const int soldiers = own().soldiers;
    visit("barrack");
    tap("btn_train");
    tap("btn_trainning_speedup");
    // The third row offers a prop that he does not hold, so one tap buys and uses it. The price is
    // read from the same row.
    payFor(row("listView", 2, "btn_buy_to_use"), row("listView", 2, "txt_buy_to_use_gold_count"));
    EXPECT_EQ(own().soldiers, soldiers + 2000) << "the order took less than the hour";
}

TEST_F(BuildingJourney, TheWoundedAreHealed)
{
    const S2CPlayerAttribute before = own();
    visit("hospital");
    EXPECT_EQ(text("fnt_title") + " " + text("txt_soldiers_capacity"), "Hospital 120/2000");
    // The middle of 120 wounded is 60. These are healed by an order, and the other 60 remain for
    // the healing with gold further down.
    tap("slider_train_number");
    tap("btn_train");
    tap("btn_trainning_speedup");
    payFor("btn_finish_work", "txt_finish_work_price");
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());

    visit("hospital");
    EXPECT_EQ(number("txt_train_current_number"), 60);
    payFor("btn_train_gold", "txt_consume_gold_train");
    EXPECT_EQ(text("txt_soldiers_capacity"), "0/2000");
    EXPECT_EQ(own().soldiers, before.soldiers + 120);
    // One stone for each of the 120, whether healed by an order or for gold.
    EXPECT_EQ(own().stone, before.stone - 120);
    // No wounded are left, so the chosen number is 0 and the order is refused.
    tap("btn_train");
    EXPECT_EQ(lastTip(), "Choose how many soldiers");
}

TEST_F(BuildingJourney, ASubjectIsResearchedAndSpedUp)
{
    const std::string kSwordDrill = "item_row_1_col_4";
    const auto openTree = [this] {
        visit("tech");
        tap("colleagePage,listView,list_item_0,tech_item_0,layoutTouch");
    };
    openTree();
    // Begins with a subject that is still locked, to see its refusal and where its go button
    // leads.
    tap("layout_ui,scrollView,item_row_3_col_4,layoutTouch");
    EXPECT_TRUE(isShown("techItem,img_icon_mask"));
    tap("btn_research");
    tap("btn_research");
    EXPECT_EQ(lastTip(), "Spear drill must reach level 1");
    tap("btn_condition_operate_go");

    tap(kSwordDrill + ",layoutTouch");
    EXPECT_EQ(text("txt_effect_add"), "Force of warriors +2%");
    tap("btn_tech_help");
    EXPECT_EQ(rowCount("list_view"), 10);
    tap("btn_close");
    tap("btn_research");
    // Read between two taps on buttons of the same name: the first only opened the page, the
    // second pays.
    const int coins = own().coin;
    tap("btn_research");
    EXPECT_EQ(own().coin, coins - 4500);
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());

    openTree();
    EXPECT_TRUE(isShown(kSwordDrill + ",anim_researching"));
    tap(kSwordDrill + ",btn_operate"); // help
    tap("item_row_2_col_2,layoutTouch");
    tap("btn_research");
    tap("btn_research");
    EXPECT_EQ(lastTip(), "Another subject is being researched");
    tap("btn_research_immediate"); // short enough to be free
    // The immediate way works although another subject is being researched, just as a building
    // bought with gold does not wait for the builders.
    EXPECT_EQ(text("txt_tech_tree_item_progress"), "1/10");
    tap("btn_condition_operate_researching_speedup");
    // The window opened from this subject's condition row belongs to the running subject, not to
    // the one whose page he came from.
    EXPECT_EQ(text("txt_speedup_title"), "Level 3: Sword drill");
    payFor("btn_finish_work", "txt_finish_work_price");
    EXPECT_FALSE(isOpen(kUiBuildingSpeedupPanel));
    tap("btn_close");
    EXPECT_EQ(text(kSwordDrill + ",txt_progress"), "3/10");
    EXPECT_FALSE(isShown(kSwordDrill + ",anim_researching"));
}

TEST_F(BuildingJourney, AResearchIsGivenUpInTheCollege)
{
    const int coins = own().coin;
    beginResearch();

    visit("tech");
    EXPECT_EQ(text("txt_research_desc"), "Level 3: Sword drill");
    EXPECT_TRUE(isShown("tech_item_0,anim_researching") && !isShown("tech_item_1,anim_researching"));
    tap("btn_research_cancel");
    tap("btn_sure");
    wait(1);
    EXPECT_EQ(lastTip(), "The research is given up");
    // Half of the 4500 coins comes back, so he is down by 2250.
    EXPECT_EQ(own().coin, coins - 4500 / 2);
    EXPECT_FALSE(isShown("layout_research_speedup") || isShown("tech_item_0,anim_researching"));
}

TEST_F(BuildingJourney, AResearchThatEndsUnderItsWindowShowsTheNextLevel)
{
    beginResearch();
    visit("tech");
    tap("tech_item_0,layoutTouch");
    tap("item_row_1_col_4,layoutTouch");
    EXPECT_EQ(text("txt_effect_current_level"), "Force of warriors +4%");
    // The research ends within these 1080 seconds while its page is open. Each level adds 2
    // percent, so the text must go from the 4 of level 2 to the 6 of level 3 without a new visit.
    skip(1080);
    EXPECT_EQ(text("txt_effect_current_level"), "Force of warriors +6%");
}

TEST_F(BuildingJourney, WhatArrivesFromOutsideCountsInAnOpenWindow)
{
    player().earn(kWood, 1000 - own().wood);
    visit("barrack");
    EXPECT_EQ(text("res_consume_wood,txt_right"), "1,000");
    player().earn(kWood, 1600);
    look();
    EXPECT_EQ(text("res_consume_wood,txt_right"), "2,600");
    tap("btn_upgrade");
    // 2600 and 1000 make exactly the 3600 needed. The upgrade window was opened before they came
    // and must count them all the same.
    player().earn(kWood, 1000);
    look();
    tap("btn_upgrade"); // it takes 3600
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
}

TEST_F(BuildingJourney, AHealingThatEndsEmptiesTheHospitalInEveryWindow)
{
    visit("hospital");
    tap("btn_train");
    skip(kHour);
    EXPECT_EQ(text("txt_soldiers_capacity") + " " + text("txt_train_current_number"), "0/2000 0");
    tap("btn_close");
    for (const bool isInSchool : { false, true }) {
        // The round before has healed everyone, so the wounded are put back on the server and sent
        // to the client.
        own().injuredSoldiers = 120;
        player().send(own());
        visit("hospital");
        tap("btn_train");
        tap("btn_close");
        // The same healing is watched from two other windows, that of the teams first and then
        // that of the school.
        isInSchool ? visit("school") : tap("btn_deploy");
        EXPECT_EQ(text("txt_soldier_injured_num"), "120");
        skip(kHour);
        EXPECT_EQ(text("txt_soldier_injured_num"), "0");
        EXPECT_EQ(countShown("btn_cure"), 0);
        tap("btn_close");
    }
}

TEST_F(BuildingJourney, TheWindowForOneOrderStaysForGoldAndClosesWhenTheWorkBegins)
{
    // Opened directly and not through a building, so the test has to set the mode itself.
    open<UiBuildingBarrackTrainPanel>(kUiBuildingBarrackTrainPanel)->setUiType(kBarracksMode);
    payFor("btn_train_gold", "txt_consume_gold_train");
    EXPECT_EQ(number("txt_soldier_count"), own().soldiers);
    tap("btn_train");
    EXPECT_FALSE(isOpen(kUiBuildingBarrackTrainPanel));
}

TEST_F(BuildingJourney, AfterADefeatTheCollegeThatIsTooLowLeadsHome)
{
    // A table with a single row is enough: its entry, tapped below, leads from the defeat to the
    // college.
    table("failJump.csv", "TypeID,Category,Icon,Title\n1,6,fail_research.png,Learn more\n");
    tap("node_building_arena");
    tap("opponent_1,btn_challenge");
    ASSERT_TRUE(isInStage(kBattleStage));
    // Opened by hand, so the battle need not really be lost.
    open(kUiDuplicateResultFailPanel);
    tapText("Learn more");
    tap("tech_item_0,layoutTouch");
    tap("item_row_1_col_4,layoutTouch");
    tap("btn_research");
    payFor("btn_research_immediate", "txt_consume_quick_gold");
    // The level just bought leaves the next one asking for a higher college. The go button then
    // has to leave the battle stage first and show the college in the city after that.
    tap("btn_condition_operate_go");
    waitForStage(kManorStage);
    wait(2);
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
    EXPECT_NEAR(middleOf("node_building_tech,layoutTouch").x, 667, 150);
}

TEST_F(BuildingJourney, AfterADefeatAFinishedUpgradeLeavesTheWayHome)
{
    table("failJump.csv", "TypeID,Category,Icon,Title\n1,6,fail_research.png,Learn more\n");
    // Begun before the battle, so that the college window opened after the defeat has a running
    // upgrade to finish.
    beginUpgrade("tech");
    tap("node_building_arena");
    tap("opponent_1,btn_challenge");
    ASSERT_TRUE(isInStage(kBattleStage));
    open(kUiDuplicateResultFailPanel);
    tapText("Learn more");
    tap("btn_upgrade_assist");
    tap("btn_upgrade_speedup");
    payFor("btn_finish_work", "txt_finish_work_price");
    wait(1);
    EXPECT_TRUE(isOpen(kUiBuildingColleagePanel));
    // The upgrade has ended and the window is still there; closing it must lead home as if nothing
    // had happened in between.
    tap("btn_close");
    EXPECT_TRUE(isInStage(kManorStage));
}

using HospitalJourney = WorldMapJourney;

TEST_F(HospitalJourney, TheTeamsOnTheWorldMapLeadToItAndAHealingIsGivenUp)
{
    enterMap();
    tap("btn_deploy");
    tap("btn_cure");
    tap("btn_train");
    EXPECT_EQ(text("txt_trainning_desc"), "Healing 120 soldiers");
    tap("btn_trainning_cancel");
    tap("btn_sure");
    EXPECT_EQ(lastTip(), gameText(kHealingCancelledText));
    // The cancelled order leaves all 120 wounded, so they can be healed for gold next.
    EXPECT_EQ(text("txt_train_current_number"), "120");

    tap("btn_train_gold");
    tap("btn_ok");
    tap("btn_close");
    EXPECT_EQ(text("txt_soldier_injured_num"), "0");
}

TEST_F(HospitalJourney, OnTheWorldMapWhatItLacksLeadsHome)
{
    // Makes each hospital level ask for level 20 of the town hall, which he has not reached. The
    // upgrade then lacks something and offers a go button.
    for (BuildingLevelConfig* level : allConfigs<BuildingLevelConfig>())
        if (level->type == kHospital)
            level->previousLevel = 20;
    enterMap();
    tap("btn_deploy");
    tap("btn_cure");
    tap("btn_upgrade");
    tap("btn_condition_operate_go");
    waitForStage(kManorStage);
    wait(2);
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
    EXPECT_NEAR(middleOf("node_building_kinghouse,layoutTouch").x, 667, 150);
}

} // namespace
