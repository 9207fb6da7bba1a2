/*
 * Cuts the connection at awkward moments of the game, changes something on the server meanwhile,
 * and checks what the player sees after the reconnect. Most journeys go through cut() and
 * comeBack(), with the change between them, so the client can learn of it only from the data that
 * it gets afterwards. Where many texts are involved, the words of a window are compared with those
 * of the same window opened anew, and no list of expected words is needed. Answers can also be
 * dropped singly, which leaves the server ahead of the client.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/NationPanel/UiNationPeerageRankingLookupPanel.h"
#include "Game/Ui/NationPanel/UiNationStrategyTargetSelectCityPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"
#include "tests/support/PanelWords.h"

namespace {

constexpr int kArenaRequest = 32, kCitiesRequest = 118, kRankRequest = 310;

/// The line is cut under the player, and comes back some minutes later.
struct LoseConnectJourney : WorldMapJourney {
    void cut()
    {
        server->cutAll();
        // The client finds out by itself that the line is gone; a test goes on only when the box
        // is there.
        waitForPanel(kUiLoseConnectPanel);
    }
    void comeBack()
    {
        tap("btn_sure");
        // A box that still stands means that the try has failed.
        EXPECT_FALSE(isOpen(kUiLoseConnectPanel));
    }
    std::string readWindow()
    {
        wait(2); // its money rolls, and its rows come one by one
        closeTips();
        return wordsOf(UiManager::getInstance()->getLastOpenedUi());
    }
};

TEST_F(LoseConnectJourney, EachWindowShowsWhatTheServerHolds)
{
    for (const char* way : kWindowsOfTheCity) {
        SCOPED_TRACE(way);
        tap(way);
        cut();
        // Given while the line is cut, in several kinds, because the windows show different
        // things. Each entry is a kind, an id and a count.
        player().give({ { 1, kGold, 777 }, { 1, kCoins, 77'777 }, { 3, 1001, 1 }, { 5, 1, 1 }, { 7, 1004, 7 } });
        comeBack();
        const std::string shown = readWindow();
        closeWindows();
        tap(way);
        // Words that differ belong to something that the open window didn't bring up to date after
        // the reconnect.
        EXPECT_EQ(shown, readWindow());
        closeWindows();
    }
}

TEST_F(LoseConnectJourney, TheTeamThatIsBeingEditedIsStillTheSavedOne)
{
    const DTOHeroMission team = user().getMission(0);
    // With an empty team the comparison at the end would prove little.
    ASSERT_GT(team.count, 0);
    tap("btn_hero");
    tap("btn_deploy");
    ASSERT_TRUE(isOpen(kUiHeroDeployPanel));
    cut();
    comeBack();
    tap("btn_close");
    // Closing asks a question when the edited team differs from the saved one, so a reconnect that
    // loses or mixes up the edited team would show here.
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel)) << "nothing has changed";
    EXPECT_TRUE(user().isMissionEqual(0, team));
}

TEST_F(LoseConnectJourney, ATryWithoutAnAnswerLeavesNoConnectionOpen)
{
    cut();
    // Leaves the first try without the answer it needs. The eight seconds let it run out, and
    // comeBack() then taps for a second one.
    server->ignoreNext(sample::Door::Game, 174);
    tap("btn_sure");
    wait(8);
    comeBack();
    EXPECT_TRUE(logged("Net::close")) << "after ten such tries none would be left for the login";
}

TEST_F(LoseConnectJourney, AQuestionFromBeforeTheCutStandsNoLonger)
{
    QuickSDKManager::getInstance(); // hears the back key
    openPanel(kUiFriendChallengePanel);
    showMessageConsumeEconomyBoxWithText("Change the portrait?", 1, kGold, 5, {});
    confirmGold("End the pause?", [] { });
    confirm("Sell the hero?", [] { });
    cut();
    // The back key and the cancel button come while the box of the lost connection is on top. They
    // must not bring back or leave open any of the four windows from before.
    pressBack();
    tap("btn_cancel");
    for (const int kind : { kUiFriendChallengePanel, kUiMessageConsumeEconomyBoxPanel, kUiMessageBoxConsumeGoldPanel,
             kUiMessageBoxPanel })
        EXPECT_FALSE(isOpen(kind)) << kind;
    // Taps the button of that box, so it must have outlived the back key.
    comeBack();
}

TEST_F(LoseConnectJourney, WhoeverIsChoosingGoesOnWithHisChoice)
{
    // Asks for the bag at each call, as the reconnect fetches the data anew.
    const auto countLocked = [] { return std::ranges::count(heroBag().heroList, 1, &HeroEntry::isLocked); };
    const auto before = countLocked();
    tap("btn_hero");
    tap("btn_lock");
    tap("list_heros,=Eirik Frost");
    cut();
    comeBack();
    tap("list_heros,=Sunna Vale");
    tap("btn_ok");
    // One hero was picked before the cut and one after it. A gain of only one would mean that the
    // first choice was lost.
    EXPECT_EQ(countLocked(), before + 2);
    closeWindows();

    tap("btn_equip");
    tap("btn_isell");
    const int offered = rowCount("list_items");
    cut();
    comeBack();
    // The list is filled again from the new data and has to pass through the same filter, or it
    // would grow.
    EXPECT_EQ(rowCount("list_items"), offered) << "what is locked or worn is not for sale";
    tap("checkBoxQuickSell");
    const int held = itemBag().items.getCount();
    tap("btn_ok");
    EXPECT_LT(itemBag().items.getCount(), held);
}

TEST_F(LoseConnectJourney, TheWorldMapShowsWhoHoldsTheCitiesNow)
{
    enterMap();
    const int cityId = sample::Land::get().getFront(player().role.camp).enemyCity;
    // Lets the others march, so that there are troops on the map to count later.
    player().find<sample::Cities>()->life = sample::Life::Lively;
    wait(20);
    // Counts the pieces of which the first border on the map is drawn. A city that changes hands
    // moves the border, and with it their number.
    const auto dashes
        = [] { return map().getRootNode()->findByName("map_border")->getChildren().front()->countChildren(); };
    const int before = dashes();
    cut();
    // The new holder is of the player's own camp, so an enemy city at the front becomes a friendly
    // one.
    player().find<sample::Cities>()->handOver(cityId, sample::commonerOf(player().role.camp, 2));
    skip(300);
    comeBack();
    EXPECT_EQ(CountryManager::getInstance()->getCityById(cityId)->camp, player().role.camp);
    EXPECT_NE(dashes(), before);
    // A march that has arrived may still be in the list but has no troop on the map. One that
    // starts at 1000 and takes 60 counts at 1059 and no longer at 1060.
    const auto isWalking = [](const MovementGroup& march) { return march.startTime + march.duration > serverNow(); };
    EXPECT_GT(war().marches.getCount(), 0);
    EXPECT_EQ(
        CountryWarMapTroopManager::getInstance()->getTroopCount(), std::ranges::count_if(war().marches, isWalking));
    EXPECT_TRUE(map().isStartAnimationOver() && isShown("btn_home")) << "it flies nowhere";
}

TEST_F(LoseConnectJourney, TheCityThatIsOpenShowsItsNewHolder)
{
    enterMap();
    const int cityId = sample::Land::get().getFront(player().role.camp).enemyCity;
    // The window is open before the city changes hands, so it has to change under the player's
    // eyes.
    tapCity(cityId);
    cut();
    player().find<sample::Cities>()->handOver(cityId, sample::commonerOf(player().role.camp, 2));
    comeBack();
    const std::string shown = readWindow();
    tap("btn_close");
    tapCity(cityId);
    // Opened anew, the window is built from the present data and serves as the measure.
    EXPECT_EQ(shown, readWindow());
}

TEST_F(LoseConnectJourney, TheFormationGoesWithTheCityThatItWasFor)
{
    enterMap();
    const sample::Land::Front& front = sample::Land::get().getFront(player().role.camp);
    player().find<sample::Marches>()->encamp(1, front.enemyCity);
    tapCity(front.enemyCity);
    tap("hero_slot_2,btn_hero");
    tap("btn_battle_enemy");
    ASSERT_TRUE(isOpen(kUiHeroDeployPanel));
    cut();
    comeBack();
    wait(1);
    // The formation was opened from the window of the city, for an attack on it. Both go with the
    // reconnect, and nothing may be left that covers the map's own buttons.
    EXPECT_FALSE(isOpen(kUiHeroDeployPanel) || isOpen(kUiCountryWarCityPanel));
    EXPECT_TRUE(canTap("btn_home"));
}

TEST_F(LoseConnectJourney, TheMainScreensShowWhatAFreshClientShows)
{
    const auto read = [this](int panel) {
        wait(2);
        // Asks for the panel by its kind, because a main screen isn't necessarily the window that
        // was opened last.
        return wordsOf(UiManager::getInstance()->getUi(panel));
    };
    cut();
    player().give({ { 1, kGold, 777 }, { 1, kCoins, 77'777 }, { 2, 0, 3000 } });
    skip(300);
    comeBack();
    const std::string home = read(kUiMainPanel);
    enterMap();
    cut();
    // A second cut, now on the map, with a gain of its own: the two main screens are checked
    // separately.
    player().give({ 1, 13, 70 }); // exploits
    skip(300);
    comeBack();
    const std::string map = read(kUiCountryWarMainPanel);

    // The words were copied into strings before, as the panels don't outlast their client. What
    // the new one reads from the same server is the measure.
    restartClient();
    // Keeps the cities from changing between the two readings.
    player().find<sample::Cities>()->life = sample::Life::Still;
    EXPECT_EQ(home, read(kUiMainPanel));
    enterMap();
    EXPECT_EQ(map, read(kUiCountryWarMainPanel));
}

/// Both may begin on the world map, and end at home: a duel for a post, and a campaign that a hero's book has led to.
TEST_F(LoseConnectJourney, HomeShowsTheCampaignAgainButNoWindowOfTheMap)
{
    for (const auto& [battle, isRestored] : { std::pair(kNationBattle, false), std::pair(kStageBattle, true) }) {
        enterMap();
        openPanel(kUiMailPanel);
        // No real battle is begun, so its type is set by hand. The way back depends on it: of the
        // two, only the campaign brings the mail window back at home.
        user().setCurrentBattleType(battle);
        goToStage(kBattleStage);
        cut();
        comeBack();
        waitForStage(kManorStage);
        EXPECT_EQ(isOpen(kUiMailPanel), isRestored) << battle;
        closeWindows();
    }
}

TEST_F(LoseConnectJourney, TheVersusMapKeepsItsOwnPoints)
{
    enterVersusMap();
    ASSERT_EQ(war().resourcePoints.getCount(), 0);
    cut();
    comeBack();
    EXPECT_TRUE(isInStage(kVersusStage));
    // The points of the world map must not come in with the data of the reconnect; this map had
    // none before the cut.
    EXPECT_EQ(war().resourcePoints.getCount() + war().banditPoints.getCount(), 0);
    EXPECT_EQ(war().cities.begin()->cityId, 1);
}

TEST_F(LoseConnectJourney, ASwitchOnItsWayDoesNotTakeTheBoxAway)
{
    server->cutAll();
    step(0.1);
    EXPECT_TRUE(isOpen(kUiLoseConnectPanel));
    // The change of stage runs while the box is open. If it closed the box, the tap on btn_sure
    // below would find no button and the player no way back.
    GameManager::getInstance()->loadStage(kCountryWarStage); // as a tap did before the cut
    step(5);
    tap("btn_sure");
    waitForStage(kCountryWarStage);
    waitForControls();
}

TEST_F(LoseConnectJourney, WhatWaitsUnseenForItsAnswerAsksAnew)
{
    const struct {
        int request;
        std::function<void()> open;
        const char* shown;
    } kPanels[] = {
        { kArenaRequest, [this] { tap("node_building_arena"); }, "fnt_self_rank" },
        { kRankRequest, [] { openPanel(&UiNationPeerageRankingLookupPanel::lookUp, 4); }, "txt_totalcount" },
        { kCitiesRequest, [] { openPanel(&UiNationStrategyTargetSelectCityPanel::setUnitType, 1); }, "btn_tab_0" },
    };
    for (const auto& [request, open, shown] : kPanels) {
        SCOPED_TRACE(shown);
        // Ordered before the window opens, because opening it sends the request.
        server->cutAtNext(sample::Door::Game, request);
        open();
        waitForPanel(kUiLoseConnectPanel);
        // The window exists already but has nothing to show without its answer.
        EXPECT_FALSE(isShown(shown));
        comeBack();
        // Nobody has opened it again, so it must have sent its request anew after the reconnect.
        EXPECT_TRUE(isShown(shown));
        UiTemplate* panel = UiManager::getInstance()->getLastOpenedUi();
        panel->hide(); // as under another window
        panel->show();
        look();
        // Hiding and showing must not put it back into the state of waiting for an answer.
        EXPECT_TRUE(isShown(shown));
        closeWindows();
    }
}

TEST_F(LoseConnectJourney, ASweepWhoseAnswerWasLostIsOver)
{
    tap("node_building_dup");
    tap("btn_left");
    tap("pageview_dup,#0,node_stage_2,layout_touch");
    // The server carries out the sweep, but its answer is dropped. The function is removed right
    // after the tap, or the answers to the reconnect would be lost too.
    server->onAnswer = [](std::string&) { return sample::DirectServer::Fate::IsLost; };
    tap("btn_sweep");
    server->onAnswer = nullptr;
    EXPECT_TRUE(isOpen(kUiDuplicateSweepPanel));
    cut();
    comeBack();
    // The answer that would have ended the sweep doesn't come any more, so the reconnect has to
    // close its window.
    EXPECT_FALSE(isOpen(kUiDuplicateSweepPanel));
    // Both texts follow the server, where the sweep has counted: its tokens are spent and none of
    // the ten battles is left.
    EXPECT_EQ(text("txt_token_count"), formatted("2/%d", int(player().attributes.token)));
    EXPECT_EQ(text("txt_fighting_times"), "Battles left today: 0/10");
}

TEST_F(LoseConnectJourney, PropsThatWereUsedJustBeforeTheCutAreCountedAnew)
{
    const std::pair<const char*, std::function<void()>> kWindows[]
        = { { "list_view", [] { openPanel(&UiResourceMultiGainPanel::setSelectedTab, kAwardMoney, kWood); } },
              { "listView", [] {
                   if (auto* props = openPanel<UiResourcePropPanel>(kUiResourcePropPanel)) {
                       // The group has to be attached before one of its entries can be selected.
                       props->attachDynamicResGroup({ { kAwardMoney, kWood, 1000 } });
                       props->refreshSelectTab(kAwardMoney, kWood, 1000);
                   }
               } } };
    for (const auto& [list, openWindow] : kWindows) {
        openWindow();
        look();
        const int held = number(row(list, 0, "txt_prop_num"));
        // The prop is used up on the server while the client still counts it.
        server->onAnswer = [](std::string&) { return sample::DirectServer::Fate::IsLost; };
        tap(row(list, 0, "btn_prop_single"));
        server->onAnswer = nullptr;
        cut();
        comeBack();
        // With 5 held before, 4 must be shown: the new data replaces the old count, and the use
        // whose answer was lost is neither forgotten nor counted twice.
        EXPECT_EQ(number(row(list, 0, "txt_prop_num")), held - 1) << list;
        closeWindows();
    }
}

TEST_F(LoseConnectJourney, ALetterThatWasEmptiedJustBeforeTheCutOffersNothingMore)
{
    tap("btn_mail");
    ASSERT_EQ(text("txt_mail_title"), "Welcome");
    // As the answer is lost, the client still takes the letter for a full one when the line is
    // cut.
    server->onAnswer = [](std::string&) { return sample::DirectServer::Fate::IsLost; };
    tap("btn_handle");
    server->onAnswer = nullptr;
    cut();
    comeBack();
    // Another letter is open now, so the emptied one has to be tapped before its button can be
    // checked.
    EXPECT_EQ(text("txt_mail_title"), "The season");
    tapText("Welcome");
    EXPECT_FALSE(isShown("btn_handle"));
}

} // namespace
