/*
 * Plays a new account's first day almost wholly through taps on the screen, then checks that
 * nothing of it shows for the account that logs in next on the same client. The steps start in the
 * manor stage with its buildings in reach, so those that leave it come back through goHome. What
 * they achieve is mostly checked against the player's data in the sample server. At the end
 * readAround is run three times, for her, for the next account and for that account on a restarted
 * client, and the three maps are compared screen by screen.
 */
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "sample/server/Buildings.h"
#include "sample/server/Deeds.h"
#include "sample/server/Heroes.h"
#include "tests/Assistance/GuideJourney.h"
#include "tests/support/PanelWords.h"

namespace {

/// All by taps.
struct DayOfPlay : GuideJourney {
    void tapAside() { tap(engine::Vec2 { 60, 400 }); }
    // It waits for the stage, since the step that follows taps a building or a button of the manor
    // at once.
    void goHome()
    {
        tap("btn_home");
        waitForStage(kManorStage);
    }

    void raiseTheTownHall()
    {
        // The level comes from the server's data. A tap that misses leaves it unchanged, so
        // without HasFailure the loop would never end.
        while (player().find<sample::Buildings>()->levelOf(kMainHouse) < 4 && !HasFailure()) {
            tap("node_building_kinghouse,layoutTouch");
            tapText("Upgrade");
            tapText("Upgrade");
            closeWindows();
            open(kUiBuildingResourcePanel);
            EXPECT_TRUE(isOpen(kUiBuildingResourcePanel));
            // The clock passes the end of the work while the panel is open. The check before it
            // tells a panel that never opened from one that closed when the work ended.
            skip(1000);
            EXPECT_TRUE(isOpen(kUiBuildingResourcePanel)) << "she looks at a field when the work ends";
            closeWindows();
        }
        tap("node_building_school,layoutTouch");
        EXPECT_TRUE(isOpen(kUiBuildingSchoolPanel)) << "it opens with a town hall of level 3";
        closeWindows();
    }

    // The fight is left by withdrawing, so no later step depends on who would have won.
    void meetARival()
    {
        tap("node_building_arena");
        tap("opponent_2,btn_challenge");
        EXPECT_EQ(text("fnt_fighting_self"), "Power " + std::to_string(player().attributes.fighting))
            << "of the team that stands below it";
        tapText("Withdraw");
        waitForStage(kManorStage);
        closeWindows();
    }

    void drawAndRaiseAHero()
    {
        // A reference, so that size() below counts the heroes of that moment, while held keeps the
        // number from before the draw.
        const auto& heroes = player().find<sample::Heroes>()->all();
        const size_t held = heroes.size();
        tap("layout_touch_drawcard");
        tap("btn_coin_single");
        waitForPanel(kUiDrawCardResultPanel);
        tapAside(); // skips
        tapAside();
        tap("btn_close");
        EXPECT_EQ(heroes.size(), held + 1);

        tap("btn_hero");
        tap(row("listView", 0, "hero_item_0")); // the new one stands first
        tap("btn_hlvup");
        EXPECT_EQ(text("node_lv,txt_begin"), "1");
        tap(middleOf(row("list_items", 0, "txt_name")));
        tap("btn_lvlup");
        EXPECT_NE(text("node_lv,txt_begin"), "1");
        // The hero picked from the list is used up by the raise: with 5 held at first there are 6
        // after the draw and 5 again here.
        EXPECT_EQ(heroes.size(), held);
        tap("btn_close");
        tap("btn_close");
    }

    void marchAndTakeASlot()
    {
        enterMap();
        const int cityId = sample::Land::get().getFront(player().attributes.camp).enemyCity;
        sample::Cities& cities = *player().find<sample::Cities>();
        // Slot 2 is attacked unless its holderKind is 0, then slot 3. The choice is made once,
        // before the march, so that both attacks and the final check mean the same slot.
        const int slotId = cities.findSlot(cityId, 2)->holderKind != 0 ? 2 : 3;
        const auto attack = [&] {
            tap("hero_slot_" + std::to_string(slotId) + ",btn_hero");
            tap("btn_battle_enemy");
        };
        tapCity(cityId);
        attack();
        tap("btn_sure"); // she has nobody there yet
        tap("txt_team_0");
        tap("btn_ok");
        wait(1.5);
        // Without a troop under way the second attack could not lead to a fight, so the method
        // ends here. ASSERT_EQ returns from this method only, not from the test.
        ASSERT_EQ(rowCount("list_troops"), 1);
        // An hour gives the team time to arrive. The same two taps then lead to the deployment
        // instead of the question whether to send somebody.
        skip(3600);
        attack();
        tapText("Quick deploy");
        tapText("Fight");
        fightForSlot();
        EXPECT_EQ(cities.findSlot(cityId, slotId)->holderId, player().role.playerId);
        tap("btn_back");
        waitForPanel(kUiCountryWarCityPanel);
        tap("btn_close");
        goHome();
    }

    void claimTasksAndRise()
    {
        const int coins = player().attributes.coin;
        tap("btn_mission");
        tapText("Daily");
        tap(row("list_items_holder", 0, "layout_touch_1"));
        tap({ 667, 30 }); // what she has gained
        tap("btn_close");
        EXPECT_GT(player().attributes.coin, coins);

        // Whatever else her rank asks has journeys of its own.
        for (const sample::Deed deed : { sample::Deed::DrawHero, sample::Deed::Research, sample::Deed::Gather })
            sample::countDeed(player(), deed, 2);
        tap("btn_country");
        tap("btn_peerage_advance");
        // The path names row 0 in each turn, so it relies on the list keeping a task with
        // something to receive at the top. A failed tap ends the loop.
        while (!isEnabled("btn_reveive_all_task_award") && !HasFailure())
            tap("NationPeerageTaskListSingleItem_0,btn_receive");
        tap("btn_reveive_all_task_award");
        waitForPanel(kUiNationPeerageLevelUp);
        tapAside();
        tapAside();
        EXPECT_EQ(player().attributes.peerage, 1);
    }

    void joinAGuild()
    {
        tap("btn_guild");
        tap("layout_join");
        tap("=River Wardens,btn_join");
        waitForPanel(kUiGuildPanel);
        EXPECT_NE(player().attributes.guildId, 0);
        tap("btn_close");
    }

    void logOut()
    {
        tap("img_icon_portrait");
        tap("btn_return_login");
        waitForStage(kLoginStage);
    }

    /// A round of the main screens: what each says, by the way to it.
    std::map<std::string, std::string> readAround()
    {
        const UiManager& panels = *UiManager::getInstance();
        std::map<std::string, std::string> screens;
        // The way is both what is tapped and the key of the result, so readings of different
        // accounts can be matched. The window opened last is read, which spares a table of panel
        // kinds.
        const auto visit = [&](const char* way) {
            tap(way);
            screens[way] = wordsOf(panels.getLastOpenedUi());
            closeWindows();
        };
        closeWindows();
        tap("smallPage,bg"); // the chat
        screens["home"] = wordsOf(panels.getUi(kUiMainPanel));
        tap(engine::Vec2 { 1200, 400 });
        for (const char* way : kWindowsOfTheCity)
            visit(way);
        // The map is a stage of its own and is read last. Going home afterwards lets logOut find
        // the portrait.
        enterMap();
        screens["map"] = wordsOf(panels.getUi(kUiCountryWarMainPanel));
        visit("btn_hero_countrywar");
        goHome();
        return screens;
    }
};

TEST_F(DayOfPlay, ANewPlayerPlaysADayAndTheNextSeesNothingOfHer)
{
    followGuide(); // she builds, trains, wins a stage, claims a task and enters the world map
    goHome();
    raiseTheTownHall();
    meetARival();
    drawAndRaiseAHero();
    claimTasksAndRise();
    joinAGuild();
    marchAndTakeASlot();
    // Not const, because operator[] of a map is used on it below. A way that is missing there
    // would give an empty text.
    std::map<std::string, std::string> hers = readAround();
    logOut();

    walkIn("btn_other");
    tap("btn_other");
    walkIn();
    wait(3); // for the notices of a login
    // The cities are stilled before the reading, whose words must later match another reading
    // exactly.
    player().find<sample::Cities>()->life = sample::Life::Still;
    std::map<std::string, std::string> afterHer = readAround();

    account = Account::Player;
    restartClient();
    // The restarted client gives the measure. The first check finds words left over from her. The
    // second proves that the screen could show them at all: if both players read alike there, the
    // first would pass even with her data on it.
    for (const auto& [way, words] : readAround()) {
        EXPECT_EQ(afterHer[way], words) << way;
        if (way != "btn_mail" && way != "btn_mission") { // the sample gives all the same letters and tasks
            EXPECT_NE(hers[way], words) << way << " would not show a mix-up";
        }
    }
}

} // namespace
