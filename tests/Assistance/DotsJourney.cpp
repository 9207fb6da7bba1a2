/*
 * Checks that red dots go out once the awards behind them are taken, and that the nation's badge
 * returns when a new salary is due. The tests tap through the windows by node name as a player
 * would, after changing the server's record where they need a known start. They then read either
 * the badges on the screen or the flags of the dot manager.
 */
#include "Game/Assistance/RedDotManager.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "tests/support/Journey.h"

namespace {

struct DotsJourney : Journey {
    /// The answers have come, and what they opened is closed again.
    void goOn()
    {
        look();
        closeWindows();
    }
    void take(const std::string& button)
    {
        tap(button);
        tap(engine::Vec2 { 667, 20 }); // the box of what he got
    }
    const RedDotManager& dots = *RedDotManager::getInstance();
};

TEST_F(DotsJourney, TheMailBadgeGoesOutWithTheLastUnhandledMail)
{
    EXPECT_TRUE(isShown("img_mail_new_tips"));
    tap("btn_mail");
    for (const char* tab : { "btn_tab_system", "btn_tab_country", "btn_tab_battle", "btn_tab_resource" }) {
        // A tab that is not enabled is not tapped, but its pass still goes through the rows that
        // the window shows at that time.
        if (isEnabled(tab))
            tap(tab);
        if (isShown("btn_receive_all")) {
            tap("btn_receive_all");
            tapAside();
        }
        // The count is asked again before each tap, so a list that shrinks meanwhile ends the
        // loop.
        for (int index = 0; index < rowCount("listview_title"); ++index)
            tap(row("listview_title", index));
    }
    tap("btn_close");
    EXPECT_FALSE(isShown("img_mail_new_tips"));
}

TEST_F(DotsJourney, TheMarketHasNoDotForPostsToWhichNothingLeads) { EXPECT_FALSE(isShown("img_mercenary_new_tips")); }

TEST_F(DotsJourney, TheNationsBadgeFollowsTheSalaryOfALordWithNothingElseToDo)
{
    player().attributes.peerage = 1; // no posts yet
    player().attributes.counters[kCounterTechDonations + 1] = 0; // just used up
    player().attributes.counters[kCounterTechDonationTime] = player().now();
    // With an empty list no peerage task can keep the badge lit in place of the salary.
    player().sendList(268, std::vector<PeerageTaskEntry> {});
    player().send(player().attributes);
    tap("btn_country");
    tap("btn_gift");
    tap("btn_clear_all"); // an expired one counts too
    tap("btn_recieve_all");
    tapAside(); // the box of what he got
    goOn();
    // The badge must be lit here, or its going out below would prove nothing.
    EXPECT_TRUE(isShown("img_country_tips"));
    tap("btn_country");
    tap("btn_peerage");
    tap("btn_reward");
    goOn();
    EXPECT_FALSE(isShown("img_country_tips"));
    player().setCounter(kCounterPeerageSalary, 0); // a new day
    look();
    EXPECT_TRUE(isShown("img_country_tips"));
}

TEST_F(DotsJourney, TheDotsOfConvoysSeasonsAndTheStoreGoOutWithTheirAwards)
{
    // All three must be set at the start, or the checks at the end would pass without an award
    // taken.
    EXPECT_TRUE(dots.isConvoyAwardEnable() && dots.isCountryWarTaskEnable() && dots.isNationStoreTipsEnable());
    tap("btn_mission");
    tap("task_category_3");
    for (int award = 0; award < 6; ++award)
        take("btn_reward");
    goOn();
    tap("btn_country");
    tap("btn_nation_store");
    // Five goods share a row: number 6 is item_1 of row 1.
    for (int goods = 0; goods < 7; ++goods)
        take(row("list_item", goods / 5, "item_" + std::to_string(goods % 5) + ",btn_buy"));
    goOn();
    tap("btn_countrywar");
    waitUntil([this] { return isShown("btn_home"); });
    tap(isShown("btn_convoying") ? "btn_convoying" : "btn_convoy");
    tap("btn_convoy_awards");
    take(row("list_items", 0, "btn_recieve"));
    EXPECT_FALSE(dots.isConvoyAwardEnable());
    EXPECT_FALSE(dots.isCountryWarTaskEnable());
    EXPECT_FALSE(dots.isNationStoreTipsEnable());
}

}
