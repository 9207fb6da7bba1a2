/*
 * Opens windows on sample data, then moves the server's clock over a midnight, a week or a season,
 * or cuts the connection, and checks what the windows show without being opened anew. Most tests
 * go through openSample and then sleepUntil, which jumps and leaves the client time to ask again.
 * What a window shows is compared with fixed texts, with its own state before, or with a freshly
 * opened one. The window must be open before the clock moves, or it would simply load the new
 * data.
 */
#include "Game/Data/AttributeUtils.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/VersusTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/QuestionPanel/Kinds.h"
#include "Game/Ui/RankingPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "sample/openings/Opening.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"
#include "tests/support/PanelWords.h"

namespace {

/// Windows that stand open while the day, the season or the war's state changes.
struct MidnightJourney : WorldMapJourney {
    // It takes the openings of this kind whose name matches and opens nothing if there is none.
    // The stage comes first, then the preparation, so that the window finds its data when it
    // opens.
    void openSample(int kind, std::string_view name = "")
    {
        for (const sample::Opening& opening : sample::openingsOf(kind)) {
            if (opening.name != name)
                continue;
            if (!isInStage(opening.stage))
                goToStage(opening.stage);
            closeWindows();
            if (opening.prepare)
                opening.prepare();
            look("prepared");
            opening.open ? opening.open() : static_cast<void>(UiManager::getInstance()->openUi(kind));
            look("opened");
        }
    }
    static constexpr double kRenewed = 9; // seconds until the windows have asked
    // The panel it waits for has the button btn_sure, with which the tests reconnect.
    void loseTheLine()
    {
        server->cutAll();
        waitForPanel(kUiLoseConnectPanel);
    }
    // The clock jumps to the given time and then runs on for kRenewed seconds. At an hour before
    // midnight it skips 3600 seconds, and the checks that follow see the windows 9 seconds into
    // the new day.
    void sleepUntil(int time)
    {
        skip(time - serverNow());
        wait(kRenewed);
    }
    // The next midnight is worked out at each call, so every turn of a loop passes one of its own.
    void passMidnight() { sleepUntil(TimeUtils::calcNextDayStartTime()); }
};

TEST_F(MidnightJourney, TheCountsOfTheDayBeginAnewInOpenWindows)
{
    // The counter is set to 1 in each case, but the labels tell it differently: 2/3 is what is
    // left of three mails, 1/500000 is what has been traded, and 40 is the price after one reset,
    // which falls back to 20.
    static constexpr struct {
        int kind;
        const char* name;
        int counter;
        const char *label, *spent, *fresh;
    } kWindows[] = {
        { kUiNationMailPanel, "", kCounterNationMails, "txt_mail_send_info", "2/3", "3/3" },
        { kUiExpeditionPanel, "", kCounterExpeditionAttempts, "txt_today_times", "1/2", "2/2" },
        { kUiTradeHallPanel, "", kCounterTraded, "txt_trade_wood", "1/500000", "0/500000" },
        { kUiMessageVipBuyBoxPanel, "arena", kCounterArenaResets, "txt_consume", "40", "20" },
    };
    for (const auto& [kind, name, counter, label, spent, fresh] : kWindows) {
        SCOPED_TRACE(label);
        player().setCounter(counter, 1);
        openSample(kind, name);
        EXPECT_EQ(text(label), spent);
        // A half-written letter must survive the renewal of the count beside it.
        if (kind == kUiNationMailPanel)
            type("edit_mail_title", "To arms");
        passMidnight();
        EXPECT_EQ(text(label), fresh);
        EXPECT_TRUE(kind != kUiNationMailPanel || text("edit_mail_title") == "To arms");
    }
}

TEST_F(MidnightJourney, TheAwardsOfTheWeekCanBeTakenAnew)
{
    // This counter marks the first award as taken, which is what the tick shows.
    player().setCounter(findConfig<DungeonRankConfig>(0)->counter2, 1);
    openSample(kUiVersusRankPanel);
    static constexpr const char* kTick = "awardItem_0,Sprite_ok_3";
    EXPECT_TRUE(isShown(kTick));
    // Seven days cross the start of a week exactly once, whatever day it is now.
    sleepUntil(serverNow() + 7 * kDay);
    EXPECT_FALSE(isShown(kTick));
}

TEST_F(MidnightJourney, AWindowThatLostItsLineCountsAnewOnceItIsBack)
{
    player().setCounter(kCounterTraded, 1);
    openSample(kUiTradeHallPanel);
    loseTheLine();
    // Midnight passes while the line is down, so the window cannot learn of the new day until it
    // is back.
    passMidnight();
    EXPECT_FALSE(isWaiting()) << "nobody would answer";
    tap("btn_sure");
    wait(kRenewed);
    EXPECT_EQ(text("txt_trade_wood"), "0/500000");
}

TEST_F(MidnightJourney, AWindowThatLostItsLineShowsTheMoneyOfNow)
{
    static constexpr std::pair<int, const char*> kWindows[] = { { kUiResourcePropPanel, "" },
        { kUiBuildingBarrackTrainPanel, "" }, { kUiCountryWarCityManageForagePanel, "In" } };
    for (const auto& [kind, name] : kWindows) {
        SCOPED_TRACE(kind);
        // The same pause precedes each reading, or texts from the middle of the rolling would be
        // compared.
        const auto read = [this, kind = kind] {
            wait(2); // its money rolls
            return wordsOf(UiManager::getInstance()->getUi(kind));
        };
        openSample(kind, name);
        const std::string before = read();
        loseTheLine();
        // Given while the line is down, so the client can learn of it only by asking again after
        // the reconnection.
        player().give({ { 1, kGold, 777 }, { 1, kCoins, 77'777 }, { 1, kWood, 7777 }, { 2, kForage, 777 } });
        tap("btn_sure");
        const std::string shown = read();
        // The first check shows that the window has changed at all, the second that it now says
        // the same as one opened afresh.
        EXPECT_NE(shown, before);
        openSample(kind, name);
        EXPECT_EQ(shown, read());
    }
}

TEST_F(MidnightJourney, WhatThePlayerHasChosenStays)
{
    // The choice is what is tapped, the proof is the widget that shows it. Rows without a choice
    // are checked just as they open.
    static constexpr struct {
        int kind;
        const char *name, *choice, *proof;
    } kChoices[] = {
        { kUiFriendPanel, "", "btn_add_friends", "btn_add_friends" },
        { kUiRankingPanel, "", "btn_kind_person_5", "btn_kind_person_5" },
        { kUiShopVipPrivilleagePanel, "", "layout_click_next", "fnt_title_cur_vip_0" },
        { kUiTaskPanel, "exchange", "", "btn_buy" },
        { kUiQuestionPanel, "", "btn_sel_2", "btn_submit" },
        { kUiNationPeerageRankingLookupPanel, "", "", "txt_rank" },
        { kUiHeroDeployPanel, "Campaign", "btn_quick_deploy", "txt_team_fighting" },
        { kUiCountryWarMovePanel, "", "btn_all", "txt_selected_hero_count" },
        { kUiCountryWarAwardPanel, "", "layout_tab_1", "layout_tab_1,txt_select" },
        { kUiMagicItemOperatePanel, "", "page_hero,btn_gong", "page_hero,btn_gong" },
        { kUiMagicItemOperatePanel, "props", "item_3", "node_introduce,txt_name" },
        { kUiNationManualPanel, "", "btn_manual#1", "btn_manual#1" },
        { kUiNationOfficialOtherPanel, "", "node_item_0", "fnt_official" },
        { kUiNationPeeragePortraitSetPanel, "", "item_1", "btn_confirm" },
        { kUiTradeRecordSelectPanel, "", "btn_trade_record", "btn_trade_record" },
    };
    for (const auto& [kind, name, choice, proof] : kChoices) {
        SCOPED_TRACE(proof);
        openSample(kind, name);
        if (*choice)
            tap(choice);
        ASSERT_TRUE(isShown(proof));
        // Both the enabled state and the text are kept, as a choice may show in either.
        const std::pair chosen(isEnabled(proof), text(proof));
        passMidnight();
        EXPECT_TRUE(isShown(proof));
        EXPECT_EQ(std::pair(isEnabled(proof), text(proof)), chosen);
        if (kind == kUiHeroDeployPanel) // its team is read anew after a lost line
            continue;
        // The same choice then has to survive a reconnection too, on top of the midnight before.
        loseTheLine();
        tap("btn_sure");
        EXPECT_TRUE(isShown(proof));
        EXPECT_EQ(std::pair(isEnabled(proof), text(proof)), chosen) << "after a reconnection";
    }
}

TEST_F(MidnightJourney, ARestOfTheWarCoversTheOpenCity)
{
    enterMap();
    tapCity(kCapital);
    static constexpr const char* kCover = "Sprite_Protect_Cover_big";
    EXPECT_FALSE(isShown(kCover));
    // Two hours into the new day the rest is in force, and the city's window, open since before,
    // has to show the cover.
    sleepUntil(TimeUtils::calcNextDayStartTime() + 2 * kHour);
    EXPECT_TRUE(isShown(kCover));
}

TEST_F(MidnightJourney, TheNextSeasonChangesTheNumberOverTheCity)
{
    const int season = number("fnt_titel_season");
    std::string startText, nextText;
    int start = 0, next = 0;
    // It fills both texts and both times, of which only next is used here.
    AttributeUtils::calculateCountryCupTime(startText, nextText, start, next);
    sleepUntil(next + kMinute); // the server tells the season with its clock
    EXPECT_EQ(number("fnt_titel_season"), season + 1);
}

TEST_F(MidnightJourney, TheWarShopCountsDownToTheSeasonAfterTheNextOne)
{
    std::string startText, nextText;
    int start = 0, next = 0;
    AttributeUtils::calculateCountryCupTime(startText, nextText, start, next);
    // The number of rows serves as the id of the last one, which holds as long as the ids run from
    // 1 without gaps. The row is changed in place, so the shop reads the new values.
    auto* end = findConfig<CountryTimeConfig>(allConfigs<CountryTimeConfig>().size());
    // With season 5 on the screen this becomes 7: when 6 has begun, the shop has to count down to
    // 7.
    end->cupNo = number("fnt_titel_season") + 2; // the sample's own table ends there
    end->roundNo = 0;
    open(kUiShopWarcoinPanel);
    sleepUntil(next + kMinute);
    // The expected text is worked out from the server's time at this moment, because the countdown
    // has gone on during the wait.
    EXPECT_EQ(text("txt_time"), TimeUtils::formatTimeWithDay(end->trigerSeconds - serverNow()));
}

} // namespace
