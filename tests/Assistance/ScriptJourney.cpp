/*
 * Plays through the game with a Lua assistant script at work, and checks both what the script
 * makes the panels do and what the native functions answer it. The first tests use the sample's
 * own script, asking for help in the settings and following the guide hand. The others replace it
 * with a small script that evaluates any expression, stores the joined results and hands them back
 * one byte at a time. Game, panels and script keep their state throughout a test, so each step
 * builds on those before it.
 */
#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/LuaScriptEngine.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "engine/file/Files.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

#include <sstream>

namespace {

struct ScriptJourney : WorldMapJourney {
    // Static, so that it can be handed to waitUntil as a plain function.
    static bool isHandShown()
    {
        const UiTaskGuidePanel* hand = AiAssistantManager::findHand(); // none while a stage loads
        return hand && hand->isInGuiding();
    }
    static std::string scriptPath() { return engine::files::writablePath() + "lua/" + kAssistantScript; }
    // Writing the file does not affect the script already loaded; the reload puts the new text to
    // work.
    static void useScript(std::string_view text)
    {
        engine::files::write(scriptPath(), text);
        LuaScriptEngine::getInstance()->reloadAll();
    }

    // Starts from the main panel, where the portrait must be within reach, so other windows have
    // to be closed first.
    void tapInSettings(const char* title)
    {
        tap("img_icon_portrait");
        tap("btn_setting");
        tapText(title);
    }
    // The wait comes first because findHand may answer null until a hand is shown. The tap lands
    // on the hand's own target, as a player's would.
    void followHand()
    {
        waitUntil(isHandShown);
        tap(AiAssistantManager::findHand()->getRootNode()->findByName("node_click")->getPosition());
    }
    bool hasSignedIn() { return player().attributes.signin.signedToday == 1; }
};

// --- The sample's script

TEST_F(ScriptJourney, OpensAutoPlayWhenAsked)
{
    // Gives the script time to act, so that the next check shows it does nothing without being
    // asked.
    wait(5);
    EXPECT_FALSE(isHandShown() || isOpen(kUiHostingPanel)) << "unasked";
    tapInSettings("Helper");
    EXPECT_TRUE(isOpen(kUiHostingPanel) && !isOpen(kUiSettingPanel));
}

TEST_F(ScriptJourney, HintsLeadToTheDaysAwardAndThenToAResourcePoint)
{
    tapInSettings("Hint");
    followHand();
    EXPECT_TRUE(isOpen(kUiActivityPanel));
    // The first hand only opens the panel; the award is taken with the second.
    EXPECT_FALSE(hasSignedIn());
    followHand();
    EXPECT_TRUE(hasSignedIn());
    wait(3);
    // After the award no further hand may appear by itself.
    EXPECT_FALSE(isHandShown());
    tap(engine::Vec2 { 900, 100 }); // the award's box
    closeWindows();

    // The same request leads elsewhere now: with the day's award taken, the script goes on to the
    // map.
    tapInSettings("Hint");
    followHand();
    followHand();
    EXPECT_TRUE(isOpen(kUiCountryWarResourceCollectionPanel));
    EXPECT_EQ(war().resourceInfo.pointId, war().getGatherablePointId());
}

TEST_F(ScriptJourney, ATapElsewhereEndsTheHint)
{
    tapInSettings("Hint");
    waitUntil(isHandShown);
    tap("btn_mail");
    EXPECT_FALSE(isHandShown());
    tap("btn_close");
    // The button the hint pointed to is tapped after the hint has ended, and that must not start
    // the guiding again.
    tap("btn_award"); // it still bears the mark
    wait(3);
    EXPECT_FALSE(isHandShown());
}

TEST_F(ScriptJourney, TheGameGoesOnWithABrokenScriptOrNone)
{
    // An ordinary round through a panel. The taps and the second of waiting give a faulty handler
    // the chance to be called.
    const auto play = [this] {
        tap("btn_mail");
        EXPECT_TRUE(isOpen(kUiMailPanel));
        wait(1);
        tap("btn_close");
    };
    // These fail at different moments: while being parsed, while the file runs, and in the
    // handlers called later. In the last one onWidgetEvent and onTopTouchEvent raise errors, and
    // dispatchHostEvent is a number that cannot be called.
    for (const char* broken : { "function (", "openUi(39)",
             "function onWidgetEvent() error('no') end onTopTouchEvent, dispatchHostEvent = onWidgetEvent, 5" }) {
        useScript(broken);
        play();
    }
    // With the file gone, the reload has no script to read, and the game must still answer taps.
    engine::files::removeFile(scriptPath());
    LuaScriptEngine::getInstance()->reloadAll();
    play();
}

// --- The libraries, asked by a script of the test's own

struct ScriptLibraryJourney : ScriptJourney {
    // The empty handlers take the place of the sample's, so nothing but the test moves the game,
    // and heard records the callbacks in their order. In ask, select(2, ...) drops pcall's status,
    // so an error message would appear as the answer. table.pack keeps the count, so nil results
    // are shown too.
    ScriptLibraryJourney()
    {
        useScript(R"(
            heard = ""
            function dispatchHostEvent() end
            function onTopTouchEvent() end
            function onWidgetEvent() end
            function onFocusNodeTriggerNext() heard = heard .. "next;" end
            function onFocusNodeGuideFinish() heard = heard .. "finish;" end
            function later() heard = heard .. "later;" end
            function ask(expression)
                local results = table.pack(select(2, pcall(load("return " .. expression))))
                for i = 1, results.n do results[i] = tostring(results[i]) end
                answer = table.concat(results, "|")
            end
            function nextByte()
                local byte = answer:byte()
                answer = answer:sub(2)
                return byte
            end)");
    }

    /// The results of an expression, with "|" between them.
    template <class... Values> static std::string ask(const char* format, const Values&... values)
    {
        // The expression is formatted here and reaches Lua as one string, which ask compiles
        // behind "return".
        LuaScriptEngine::getInstance()->callLuaFuncWithOneStrParam(
            kAssistantScript, "ask", formatted(format, values...));
        std::string answer;
        // nextByte removes what it returns. For an empty string, byte() gives no value, which
        // reads as 0 and ends the loop; an answer with a zero byte in it would end there as well.
        while (const int byte = LuaScriptEngine::getInstance()->callLuaFuncWithIntReturn(kAssistantScript, "nextByte"))
            answer += static_cast<char>(byte);
        return answer;
    }
    // Lua prints a float with a fraction even when it is whole, so 5 reads as "5.0". Functions
    // that answer with an integer print without it.
    static std::string real(int number) { return formatted("%d.0", number); }
};

TEST_F(ScriptLibraryJourney, WhatIsMissingIsAnsweredWithoutAnError)
{
    // The answers for functions that find nothing. A bar separates two results, so "false|" stands
    // for false followed by an empty string.
    const std::pair<const char*, const char*> answers[] = {
        { "luaLog openUi closeNormalPanels clearGuideHand delayCallLuaFunc setHostStatusName fastMoveAndSelectResPoint "
          "fastMoveAndSelectCity getSelectedActivityTypeName getSelectedTaskTypeName getBattleSlotNameInCityPanel "
          "getNationTaskRecieveAbleListItemName getSignAwardRecieveAbleItemName",
            "" },
        { "isUiOpened isInStage focusUiNode focusMainUiNode focusOnResPoint focusOnCity getRedDotState isCitySelfCamp "
          "isDeployPanelDeployed isHeroOperatePanelTabSelected isHeroOperatePanelEquipStrengthenTipsVisible "
          "isResPointInCameraCenter isCityInCameraCenter isWatchBattleInspirable isWatchBattleSupportable",
            "false" },
        { "getLastOpenedUi getDevelopAwardRecvCity getCityIdOfCityPanel getCityIdOfCityBuildPanel "
          "findBattleSlotInCityPanel",
            "-1.0" },
        { "findInspirableCountryWarBattle getCitySlotPanelSlotId", "-1.0|-1.0" },
        { "isShowingGuideHand isCitySlotPanelBattling", "false|false" },
        { "findHeroInHeroListPanelById", "false|" },
        { "findDefendCityId", "0.0" },
    };
    // Every name is called without arguments, with tables where plain values belong, and with
    // numbers that no int can hold, including NaN. The answer must be the same each time.
    for (const auto& [names, answer] : answers) {
        std::istringstream list(names);
        for (std::string name; list >> name;)
            for (const char* arguments : { "", "{}, {}, {}, {}", "1e99, -1e99, 0 / 0, -1" })
                EXPECT_EQ(ask("%s(%s)", name, arguments), answer) << name << " " << arguments;
    }
    // Lets time pass, so that work the calls may have put off runs before the test ends.
    wait(2);
}

TEST_F(ScriptLibraryJourney, PointsAndTaps)
{
    EXPECT_EQ(ask("isInStage(2), isInStage(5), focusMainUiNode('lacking', 0)"), "true|false|false");
    // In a Lua list only the last call keeps all its results. isShowingGuideHand stands last and
    // gives two, while focusMainUiNode gives one, which makes three values.
    EXPECT_EQ(ask("focusMainUiNode('btn_mail', 0, false), isShowingGuideHand()"), "true|true|true");
    // clearGuideHand returns nothing, but a call in the middle of a list is filled up to one
    // value, hence the nil.
    EXPECT_EQ(ask("clearGuideHand(), isShowingGuideHand()"), "nil|false|false");
    tap("btn_mail");
    EXPECT_EQ(ask("heard, getLastOpenedUi(), isUiOpened(39), isUiOpened(12)"), "next;|39.0|true|false");
    // Panel 12 is not open, and in panel 39 the first name of the path does not exist.
    EXPECT_EQ(ask("focusUiNode(12, 'btn_mail', 1), focusUiNode(39, 'lacking,btn_close', 1)"), "false|false");
    // With true as the last argument the button is pressed without the player: the panel is closed
    // two seconds later and the test never tapped.
    EXPECT_EQ(ask("focusUiNode(39, 'btn_close', 1, true)"), "true");
    wait(2);
    EXPECT_FALSE(isOpen(kUiMailPanel));

    const engine::Vec2 place = middleOf("btn_prop");
    EXPECT_EQ(ask("simulateClickOnPosition(%f, %f, 1.5)", place.x, place.y), "true");
    // Still short of the delay of 1.5 seconds, so the click must not have happened yet.
    step(1.3);
    EXPECT_FALSE(isOpen(kUiMagicItemOperatePanel));
    wait(1);
    EXPECT_TRUE(isOpen(kUiMagicItemOperatePanel));
    // The last tap of the test was on the mail button, and 2, 1.3 and 1 seconds have passed since.
    // The script's own click came about 0.8 seconds ago and would have brought the idle time below
    // 4 if it counted.
    EXPECT_EQ(ask("getDeviceIdleTime() >= 4"), "true") << "its own taps are not the player's";
    ask("closeNormalPanels(), focusMainUiNode('btn_hero', 1, true)");
    waitForPanel(kUiHeroListPanel);
    EXPECT_FALSE(isOpen(kUiMagicItemOperatePanel));
}

TEST_F(ScriptLibraryJourney, CallsBackOnceAfterTheDelay)
{
    // heard shows one call in the end, so the delay of 0 starts nothing and only the one of 1.5
    // seconds counts.
    ask("delayCallLuaFunc(0, 'later'), delayCallLuaFunc(1.5, 'later')");
    // 1.4 seconds is just too early and 1.6 just late enough. The two further seconds below show
    // that the call is not repeated.
    step(1.4);
    EXPECT_EQ(ask("heard"), "");
    step(0.2);
    EXPECT_EQ(ask("heard"), "later;");
    step(2);
    EXPECT_EQ(ask("heard"), "later;");
}

TEST_F(ScriptLibraryJourney, KnowsTheDotsAndWhatAutoPlayDoes)
{
    player().tips.wishGifts = 0;
    player().sendTips();
    look();
    EXPECT_EQ(
        ask("getRedDotState(1), getRedDotState(2), getRedDotState(3), getRedDotState(5)"), "true|true|false|false");
    EXPECT_EQ(ask("isCppHostingFinished()"), "true");
    // Finished is also the answer while auto play has not been started, so the test waits for it
    // to turn false.
    HostingManager::getInstance()->startHosting({ kHostingHelp });
    waitUntil([] { return ask("isCppHostingFinished()") == "false"; });
    ask("setHostStatusName('At work')");
    EXPECT_EQ(text("txt_on_hosting_panel_status"), "At work");
}

TEST_F(ScriptLibraryJourney, ReadsThePlayerAndHisPanels)
{
    EXPECT_EQ(ask("getPlayerLevel(), getPlayerPeerage(), getMissionHeroCount()"),
        real(player().attributes.level) + "|" + real(player().attributes.peerage) + "|5.0");
    tap("btn_hero");
    EXPECT_EQ(ask("findHeroInHeroListPanelById(9999)"), "false|");
    // The function answers with a found flag and a node's name; select(2, ...) keeps the name,
    // which then tells where to tap.
    tap(middleOf(ask("select(2, findHeroInHeroListPanelById(2))")));
    EXPECT_TRUE(isOpen(kUiHeroOperatePanel) && showsText("Sela Wynn (Noble"));
    findOpenPanel<UiHeroOperatePanel>()->onClickedBtn(UiHeroOperatePanel::kEquipmentTab);
    EXPECT_EQ(ask("isHeroOperatePanelTabSelected(0), isHeroOperatePanelTabSelected(2)"), "false|true");
    closeWindows();

    tap("btn_award");
    tap(row("list_left", 1));
    // The comma leads on to a node below, so the script's name for the selected row is extended to
    // the text inside it.
    EXPECT_EQ(text(ask("getSelectedActivityTypeName()") + ",txt_select"), "Subsidy");
    closeWindows();
    tap("btn_mission");
    tap(row("list_category", 2));
    // Compares the nodes that the two names lead to, because the names themselves may be written
    // differently.
    EXPECT_EQ(find(ask("getSelectedTaskTypeName()")), find(row("list_category", 2)));
}

TEST_F(ScriptLibraryJourney, LooksForGrowthAmongTheFirstTwelveHeroes)
{
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    ItemProcessor& items = *ItemProcessor::sharedItemProcessor();
    table("hero.csv", "Type,Degree,Star\n1,1,1\n2,2,1\n");
    table("heromaterial.csv", "Degree,Base1,Self1\n1,2*1*1,0\n2,6*1*1,0\n"); // only type 1 finds its material
    // Hero 100 is stored first but has the lower degree, and only he can find his material. The
    // list is emptied on each call, so count is the number of better heroes and not an addition to
    // the earlier ones.
    const auto holdBetterHeroes = [&](int count) {
        std::vector<HeroEntry> list { { .heroId = 100, .heroType = 1, .grade = 1 } };
        for (int i = 1; i <= count; ++i)
            list.push_back({ .heroId = 100 + i, .heroType = 2, .grade = 1 });
        heroes.heroList.clear();
        for (const HeroEntry& hero : list)
            heroes.heroList.append(hero);
    };
    // With twelve better heroes he ranks thirteenth and is not looked at; with eleven he is the
    // twelfth and is found.
    holdBetterHeroes(12);
    EXPECT_EQ(ask("getAdvancableHeroId()"), "-1.0");
    holdBetterHeroes(11);
    EXPECT_EQ(ask("getAdvancableHeroId()"), "100.0");

    table("item.csv", "Type,Genre,Degree,Star\n1,2,1,1\n2,3,1,1\n"); // an armour and a horse
    items.items.clear();
    EXPECT_EQ(ask("getHeroItemEquipableInfo()"), "-1.0|-1.0");
    EXPECT_EQ(ask("getHeroItemAdancableInfo()"), "-1.0|-1.0");
    holdBetterHeroes(0);
    // The id is the present count plus one, which stays unique because items are only appended
    // after the list was cleared.
    const auto hold = [&items](int itemType, int heroId) {
        ItemEntry item {};
        item.itemId = items.items.getCount() + 1;
        item.itemType = itemType;
        item.heroId = heroId;
        item.grade = item.level = 1;
        items.items.append(item);
    };
    // He wears an armour, and three more of that type and one horse are free. The second number of
    // the answers is the Genre less one: the horse of Genre 3 gives 2, and the armour of Genre 2
    // gives 1.
    hold(1, 100);
    for (const int itemType : { 1, 1, 1, 2 })
        hold(itemType, 0);
    EXPECT_EQ(ask("getHeroItemEquipableInfo()"), "100.0|2.0") << "no weapon is free, and he wears an armour";
    EXPECT_EQ(ask("getHeroItemAdancableInfo()"), "100.0|1.0");
}

TEST_F(ScriptLibraryJourney, FindsAndOpensAResourcePoint)
{
    enterMap();
    const int point = war().getGatherablePointId();
    // Without a point to gather, the rest of the test would have nothing to look for.
    ASSERT_GT(point, 0);
    EXPECT_EQ(ask("getCountryWarState(), getGatherablePointId()"),
        formatted("%d|%d", PlayerProcessor::sharedPlayerProcessor()->getCountryWarState(), point));
    // Moves the view off the point, so that the checks after it fail until the script has moved
    // the map back.
    lookAway();
    EXPECT_EQ(ask("isResPointInCameraCenter(%d, 0), focusOnResPoint(%d, 0)", point, point), "false|false");
    ask("fastMoveAndSelectResPoint(%d, true, true, 1.5)", point);
    // After two seconds the panel must still be closed and no request may be under way.
    step(2);
    EXPECT_FALSE(isWaiting() || isOpen(kUiCountryWarResourceCollectionPanel));
    waitForPanel(kUiCountryWarResourceCollectionPanel);
    // The second argument is not a radius that grows: the point passes with 100 and fails with the
    // larger 400.
    EXPECT_EQ(ask("isResPointInCameraCenter(%d, 100), isResPointInCameraCenter(%d, 400)", point, point), "true|false");

    // With the war in state 0 there is no point to offer, even though one was found before.
    player().send(S2CCountryWarState { .state = 0 });
    look();
    EXPECT_EQ(ask("getGatherablePointId()"), "-1.0");
}

TEST_F(ScriptLibraryJourney, WalksFromTheMapToABattle)
{
    enterMap();
    EXPECT_EQ(ask("isCitySelfCamp(%d), isDefindAble()", kCapital), "true|true");
    // Sets the limit to the number of defences already placed, so there is no room for another.
    PlayerProcessor::sharedPlayerProcessor()->stateAttribute.total[kTotalDefendLimit]
        = static_cast<float>(war().ownDefences.getCount());
    EXPECT_EQ(ask("isDefindAble()"), "false");

    // The result is used without a check, so the sample must hold a city whose warState is 1.
    const int city = std::ranges::find(war().cities, 1, &CountryCity::warState)->cityId;
    // Both flags are false, so the map moves to the city but its panel stays closed, as the -1.0
    // below shows. The hand set by focusOnCity then has to be followed to open it.
    ask("fastMoveAndSelectCity(%d, false, false, 0)", city);
    wait(2);
    EXPECT_EQ(
        ask("getCityIdOfCityPanel(), isCityInCameraCenter(%d, 100), focusOnCity(%d, 1)", city, city), "-1.0|true|true");
    followHand();
    EXPECT_EQ(ask("heard, getCityIdOfCityPanel()"), "finish;|" + real(city));

    // This function counts slots from 0 while the others used here count from 1, hence the
    // addition. std::stoi stops at the point, so "2.0" becomes 2 and then slot 3.
    const int slot = std::stoi(ask("findBattleSlotInCityPanel()")) + 1;
    EXPECT_EQ(ask("focusUiNode(37, getBattleSlotNameInCityPanel(%d), 0, true)", slot), "true");
    waitForPanel(kUiCountryWarCitySlotPanel);
    EXPECT_EQ(ask("getCitySlotPanelSlotId()"), real(city) + "|" + real(slot));
    EXPECT_EQ(ask("getCityIdOfCaptureBattle()"), real(city) + "|" + real(slot));
    // The second result tells whether the slot is held by the player's own camp; slots is an
    // array, so the number goes back to counting from 0.
    const bool isOurs = war().getCountryCityInfoByCityId(city)->slots[slot - 1].holderCamp == player().role.camp;
    EXPECT_EQ(ask("isCitySlotPanelBattling()"), isOurs ? "true|true" : "true|false");
    tapText("Watch");
    // The battle takes time to appear, so both answers are asked for again until they are true.
    waitUntil([] { return ask("isWatchBattleInspirable(), isWatchBattleSupportable()") == "true|true"; });
    // Inspiring uses up that choice and leaves the support open. The mail button cannot be focused
    // from within the battle.
    tap("btn_guwu");
    EXPECT_EQ(ask("isWatchBattleInspirable(), isWatchBattleSupportable(), focusMainUiNode('btn_mail', 0)"),
        "false|true|false");
}

} // namespace
