/*
 * Lets the helper work through chosen tasks by itself and checks which tasks end, what is sent to
 * the server and which panels pass on the way. A test starts tasks through the window or straight
 * on the manager, then hostUntil runs frame after frame until a condition holds or the time is
 * spent. While it runs it fills three records, finished, panels and statuses, which the
 * expectations read afterwards. The records grow within a test, and hostOnce empties the first two
 * before its round. Many tests first change the state of the sample server or a table, so that a
 * task meets a refusal, a delay or a lack.
 */
#include "Game/Assistance/Hosting/AwardHosting.h"
#include "Game/Assistance/Hosting/CountryHosting.h"
#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/ActivityTables.h"
#include "Game/Data/AwardTables.h"
#include "Game/Data/Features.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/ActivitySteps.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/ApplicationDelegate.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/UiOnHostingPanel.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/FramePanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "sample/server/Battles.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "sample/server/Mobilisation.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

constexpr int kUseRequest = 374, kLeaveQueueRequest = 357, kAutoSkillRequest = 9;

// The fixture of every test in this file. The test framework builds a new one for each test, so
// the three records below start empty.
struct HostingJourney : WorldMapJourney {
    static constexpr double kFrame = 1.0 / 30; // as when the phone saves power

    HostingJourney() { FpsHelper::getInstance()->init(nullptr); } // it tells of the player's touches
    ~HostingJourney() override { FpsHelper::purge(); }

    static HostingManager& hosting() { return *HostingManager::getInstance(); }
    static const RedDotManager& dots() { return *RedDotManager::getInstance(); }
    static engine::Node* inOverlay(const char* name) { return UiOnHostingPanel::getInstance()->findByName(name); }
    // The box carries the task's name after a prefix: "convoy" looks at checkbox_convoy. The
    // result of find is used at once, so the window has to be open.
    bool isTicked(const char* task) { return find<engine::CheckBox>(formatted("checkbox_%s", task))->isSelected(); }

    // Goes the player's way through the window, so the start can be refused: the test of the month
    // card calls this and finds nothing running afterwards.
    void start(const char* task)
    {
        tap("btn_hosting");
        tap(formatted("layout_checkbox_%s", task));
        tap("btn_start_hosting");
    }

    /// Without a touch. It notes what happens on the way.
    bool hostUntil(const std::function<bool()>& holds, double seconds)
    {
        // The condition is asked before each frame, so one that already holds costs no frame at
        // all. The limit is game time: 60 seconds are 1800 frames at most.
        for (double spent = 0; spent < seconds && !holds(); spent += kFrame) {
            // The type is read before and after the frame. A task counts as finished when it was
            // current before and is not afterwards, whether none or another one follows. Going
            // from none to a task notes nothing.
            const int type = hosting().getCurrentHostingType();
            runFrame(kFrame);
            if (type != kHostingNone && hosting().getCurrentHostingType() != type)
                finished.push_back(type);
            // Only the part before the first dot is kept, so "Working." and "Working..." are one
            // entry in the set. Without a dot, find gives npos and the whole line stays.
            const std::string& line = static_cast<engine::Text*>(inOverlay("txt_on_hosting_panel_status"))->getString();
            statuses.insert(line.substr(0, line.find('.')));
            // A kind is noted only when the top changes, so a panel that stays for a hundred
            // frames gives one entry, and one that comes back later gives another. With no panel
            // open the entry is -1.
            if (const int top = CommonHosting::getLastOpenedUi(); panels.empty() || panels.back() != top)
                panels.push_back(top);
        }
        checkLog("hosting");
        // The condition is asked again here and once more for the result, so it must bear being
        // asked more often than there are frames. A failure does not end the test; callers that
        // cannot go on wrap the call in ASSERT_TRUE.
        EXPECT_TRUE(holds()) << "finished " << testing::PrintToString(finished) << ", stuck in "
                             << hosting().getHostingType() << ", after the panels " << testing::PrintToString(panels);
        return holds();
    }
    bool hasFinished(int type) const { return std::ranges::count(finished, type) > 0; }
    bool hasSeen(int kind) const { return std::ranges::count(panels, kind) > 0; }
    /// The line is slow: what the server sends at once needs so many frames.
    void delayAnswers(unsigned frames)
    {
        // Both counters live in the closure and last from call to call. They work as long as
        // waiting answers are asked about in every frame.
        server->onAnswer = [frames, began = 0U, last = 0U](std::string&) mutable {
            const unsigned now = engine::Director::getInstance()->getTotalFrames();
            // A gap of at least one frame without a question begins a new batch. With 70 frames, a
            // batch first asked about in frame 100 is late up to frame 169 and arrives in frame
            // 170; an answer that joins it in frame 130 arrives in frame 170 too.
            if (now > last + 1)
                began = now;
            last = now;
            return now < began + frames ? sample::DirectServer::Fate::IsLate : sample::DirectServer::Fate::Arrives;
        };
    }
    /// One round of this task alone, and its last click.
    void hostOnce(int type, double seconds = 120)
    {
        // Emptied first, or a round of the same type from earlier in the test would satisfy the
        // condition at once. The statuses are kept.
        finished.clear();
        panels.clear();
        hosting().startHosting({ type });
        hostUntil([&] { return hasFinished(type); }, seconds);
        // The tasks are taken away before the wait, which then gives the screens time to settle:
        // several tests check right after this call that no panel is open.
        hosting().clearHosting();
        wait(2);
    }
    /// For the tasks that the manager never chooses.
    void runDirectly(CommonHosting& kind)
    {
        // The condition does the work itself: each time it is asked, it moves the task on by one
        // frame. The check of the status comes first, so that the extra questions at the end of
        // hostUntil do not touch a task that is already finished.
        hostUntil(
            [&] {
                if (kind.status != CommonHosting::kFinished)
                    kind.onHosting(kFrame);
                return kind.status == CommonHosting::kFinished;
            },
            60);
    }
    void goToWar()
    {
        sample::mobilise(player());
        enterMap();
    }

    // Types in the order in which they ended. A further round adds the type again, which the
    // bandit test relies on when it waits for a size of 2.
    std::vector<int> finished;
    std::vector<int> panels; // on top, in turn
    std::set<std::string> statuses;
};

// --- The window and the overlay

TEST_F(HostingJourney, TheSwitchesTickTheirTasksAndTheWindowRemembersThem)
{
    tap("btn_hosting");
    // With no box ticked the button only gives a tip.
    tap("btn_start_hosting");
    EXPECT_EQ(lastTip(), "Choose a task for the helper");
    tap("layout_checkbox_normal_all");
    EXPECT_TRUE(isTicked("duplicate") && isTicked("award_nationgift") && !isTicked("inspire"));
    // The war switch goes on, and the second tap on the ordinary switch takes its ticks off again.
    // So only the war tasks may be ticked when the window is opened anew.
    tap("layout_checkbox_country_all");
    tap("layout_checkbox_normal_all");
    tap("btn_close_ui");
    tap("btn_hosting");
    EXPECT_TRUE(!isTicked("duplicate") && isTicked("inspire") && isTicked("convoy") && isTicked("bandit"));

    // Peerage 99 is out of the player's reach, so the convoy box has to refuse its tick from here
    // on.
    findConfig<GuideOpenConfig>(23)->peerage = 99;
    // The switch was on, so this tap only takes ticks off, which no rank forbids, and there is no
    // tip. The two taps in the loop want to tick, and both meet the refusal.
    tap("layout_checkbox_country_all");
    EXPECT_EQ(lastTip(), "");
    for (const char* box : { "layout_checkbox_country_all", "layout_checkbox_convoy" }) {
        tap(box);
        EXPECT_EQ(lastTip(), gameText(1233));
        EXPECT_TRUE(isTicked("bandit") && !isTicked("convoy"));
    }
    // Everything so far was choosing; a use is not spent before a start.
    EXPECT_EQ(sentCount(kUseRequest), 0);
}

TEST_F(HostingJourney, AfterThreeUsesItTakesAMonthCard)
{
    player().setCounter(kCounterHostingUses, 3);
    // The counters of the three cards follow kCounterMonthCardDays at +1, +2 and +3. All three at
    // 0 mean that no card runs, and five days on the third alone are enough below.
    for (int card = 1; card <= 3; ++card)
        player().setCounter(kCounterMonthCardDays + card, 0);
    start("develop_award");
    EXPECT_EQ(lastTip(), "Your free uses are spent. A month card lifts the limit");
    EXPECT_EQ(text("txt_hosting_use_count"), "3");
    EXPECT_FALSE(hosting().isRunning());
    player().setCounter(kCounterMonthCardDays + 3, 5);
    look();
    // The window stayed open after the refusal and kept the tick, so the start button alone is
    // enough.
    tap("btn_start_hosting");
    EXPECT_TRUE(hosting().isRunning() && hosting().isTypeHosting(kHostingDevelopAward) && !isOpen(kUiHostingPanel));
    // The card lifts the limit, but the use is still counted: 3 becomes 4.
    EXPECT_EQ(player().counter(kCounterHostingUses), 4);
}

TEST_F(HostingJourney, ATapAGuideOrALostConnectionStopsIt)
{
    start("develop_award");
    wait(2);
    EXPECT_TRUE(inOverlay("img_bg_hosting_panel_status")->isVisibleInTree() && isShown("img_wheel"));
    tap("btn_hosting"); // only this button does not
    wait(1);
    EXPECT_TRUE(hosting().isRunning() && isShown("btn_stop_hosting") && !isShown("btn_start_hosting"));
    tap("btn_close_ui");
    EXPECT_TRUE(hosting().isRunning()) << "he has only looked";
    tap("btn_hosting");
    wait(1);
    tap("btn_stop_hosting");
    wait(1);
    EXPECT_TRUE(!hosting().isRunning() && isShown("btn_start_hosting"));
    EXPECT_FALSE(inOverlay("img_bg_hosting_panel_status")->isVisibleInTree());

    QuickSDKManager::getInstance(); // hears the back key
    const std::function<void()> interruptions[] = {
        [this] { tap("btn_mail"); },
        [this] { pressBack(); }, // else it would agree to quit
        [] { post(kOneOffGuideStarts); },
        [] { openPanel(kUiLoseConnectPanel); },
    };
    // Each interruption ends the run, so each gets a new one. It is seen running first, or a run
    // that never began would pass for one that was stopped.
    for (const auto& interrupt : interruptions) {
        hosting().startHosting({ kHostingDevelopAward });
        step(0.5);
        EXPECT_TRUE(hosting().isRunning());
        interrupt();
        step(0.2);
        EXPECT_FALSE(hosting().isRunning());
    }
}

TEST_F(HostingJourney, BesideANotchATapOnItsButtonDoesNotStopItEither)
{
    // At 1666 by 750 the view is more than twice as wide as it is high, the shape that goes with a
    // notch. The two bars then have to begin at 60 or further in.
    engine::Director::getInstance()->setView(engine::View::create("test", { 1666, 750 }));
    engine::Director::getInstance()->stopDrawing();
    ApplicationDelegate::makeView();
    enterMap();
    for (const char* bar : { "node_peerage_task_guide_item,layout_touch", "smart_hand_item,layout_touch" })
        EXPECT_GE(screen::areaOf(find(bar)).minX(), 60) << bar << " lies under the notch";
    // The tap opens the window, which is closed again so that the second call, in the city, finds
    // the button free. The first call is made on the map.
    const auto tapItsButton = [this] {
        hosting().startHosting({ kHostingDevelopAward });
        tap("btn_hosting");
        EXPECT_TRUE(hosting().isRunning());
        closeWindows();
    };
    tapItsButton();
    tap("btn_home");
    tapItsButton();
}

TEST_F(HostingJourney, AStopLetsGoOfTheWidgetThatIsBeingPressed)
{
    std::vector<engine::TouchPhase> phases;
    // The callback is replaced to see the bare phases of the touch that reach the button.
    find<engine::Widget>("btn_mail")->setTouchCallback([&](auto*, engine::TouchPhase phase) {
        phases.push_back(phase);
    });
    // A run without tasks clicks nothing of its own accord, so the simulated click is the only
    // touch.
    hosting().startHosting({});
    hosting().simulateClickEvent(middleOf("btn_mail"), 0);
    // After 0.3 seconds the press has begun and is not yet released, and the stop has to fall into
    // this span. It must then end as Cancelled, since a release would count as a click. The second
    // that follows leaves time for a late one to show.
    step(0.3);
    EXPECT_TRUE(hosting().isRunning());
    hosting().stopHosting();
    step(1);
    EXPECT_EQ(phases, (std::vector { engine::TouchPhase::Began, engine::TouchPhase::Cancelled }));
    EXPECT_FALSE(isOpen(kUiMailPanel));
}

TEST_F(HostingJourney, ATouchAlsoTakesBackTheClickThatWasDecided)
{
    hosting().startHosting({ kHostingSweep });
    // Lets the task run for the given time and then touches the screen. The three seconds
    // afterwards are long enough for a click that was already decided to open the campaign, if it
    // were not taken back. The new start at the end serves the next call.
    const auto pressUntil = [this](double seconds) {
        step(seconds);
        touchDown({ 400, 700 });
        up({ 400, 700 });
        step(3);
        EXPECT_FALSE(hosting().isRunning() || isOpen(kUiDuplicateMainPanel));
        hosting().startHosting({ kHostingSweep });
    };
    pressUntil(0.6); // the camera is on its way to the campaign
    pressUntil(1.6); // the hand points at it
}

// --- In the city

TEST_F(HostingJourney, AllOrdinaryTasksFinishARoundWithoutATouch)
{
    const int tickets = player().held(sample::prop(kContestTicket));
    const int tokens = player().attributes.token;
    start("normal_all");
    // The contest comes last among the ordinary tasks, so its end closes the round. The 1500
    // seconds are game time, 45000 frames at most.
    ASSERT_TRUE(hostUntil([this] { return hasFinished(kHostingContend); }, 1500));
    // Compared in order and as a whole, so a task that runs twice before the contest fails here as
    // much as one that is left out.
    EXPECT_EQ(finished, (std::vector { 1, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12 }));
    for (const int textId : { 1499, 1500, 1501, 1502, 1503, 1504, 1505, 1506, 1507, 1508, 1509 })
        EXPECT_TRUE(statuses.contains(gameText(textId))) << gameText(textId);

    EXPECT_EQ(player().counter(kCounterCelebrityAward) + player().counter(kCounterPeerageSalary), 2);
    // The counters of the free VIP gifts lie one per level, so the level is added to the first of
    // them.
    EXPECT_EQ(player().counter(kCounterVipFree + player().attributes.vipLevel), 1);
    EXPECT_EQ(player().tips.signinAwards + player().tips.wishGifts, 0);
    EXPECT_LT(player().attributes.token, tokens);
    EXPECT_LT(player().held(sample::prop(kContestTicket)), tickets);
    EXPECT_TRUE(hasSeen(kUiContendWatchBattleResultPanel) && hasSeen(kUiContendBattleResultPanel));
    look();
    // The end of a round does not end the hosting: the helper goes on until something stops it,
    // and waits in the city.
    EXPECT_TRUE(hosting().isRunning() && isInStage(kManorStage));
}

TEST_F(HostingJourney, EachAwardTaskWalksItsScreensAndLeavesThemClosed)
{
    const struct {
        int type;
        std::vector<int> panels; // without the announcements
    } kCases[] = {
        { kHostingHelp, {} },
        { kHostingCelebrity, { kUiFramePanel } },
        { kHostingSign, { kUiActivityPanel } },
        { kHostingWish, { kUiActivityPanel, kUiActivityStartWishPanel } },
        { kHostingOnline, { kUiActivityPanel } },
        { kHostingShop, { kUiShopPanel, kUiShopVipPrivilleagePanel } },
        { kHostingDiscount, { kUiShopPanel } },
        { kHostingSalary, { kUiNationMainPanel, kUiNationPeeragePanel } },
        { kHostingNationGift, { kUiNationMainPanel, kUiNationGiftPanel } },
    };
    for (const auto& task : kCases) {
        SCOPED_TRACE(task.type);
        hostOnce(task.type);
        // The listed panels only have to be seen, in whatever order; others may come between them.
        // An empty list asks for none.
        for (const int kind : task.panels)
            EXPECT_TRUE(hasSeen(kind)) << kind;
        EXPECT_EQ(CommonHosting::getLastOpenedUi(), -1);
        // The same task is offered once more. If its award were still due, it would be chosen
        // within 0.3 seconds.
        hosting().startHosting({ task.type });
        step(0.3);
        EXPECT_EQ(hosting().getCurrentHostingType(), kHostingNone) << "its award still waits";
    }
}

TEST_F(HostingJourney, TheDayOfTheCalendarIsInReachAllMonthLong)
{
    // These are more rounds than the longest month has days, so the calendar is followed past its
    // end. The trace names the step at which a day failed.
    for (int day = 0; day < 45; ++day) {
        SCOPED_TRACE(player().attributes.signin.step);
        hostOnce(kHostingSign);
        // A day that was not signed would shift all that follow, so the test ends here.
        ASSERT_EQ(player().attributes.signin.signedToday, 1);
        EXPECT_EQ(CommonHosting::getLastOpenedUi(), -1);
        skip(kDay);
        closeWindows();
    }
}

TEST_F(HostingJourney, AWishThatIsDueIsTakenAndEveryFreeSlotWishesAnew)
{
    constexpr int kWishRequest = 214, kReceiveRequest = 215;
    hostOnce(kHostingWish); // the first is due, the second tomorrow, the third is empty
    EXPECT_EQ(sentCount(kReceiveRequest), 1);
    // Two wishes: one for the slot whose gift was just taken, one for the slot that was empty from
    // the beginning.
    EXPECT_EQ(sentCount(kWishRequest), 2);

    // No gift is preselected any more, and the tap that chooses one opens its tips: of money, a prop or a hero.
    for (const WishConfig* gift : allConfigs<WishConfig>())
        ++findConfig<WishConfig>(gift->id)->giftCount;
    for (int day = 1; day <= 3; ++day) { // on the last day all three are due
        skip(kDay);
        // The counts of requests begin anew, so that the numbers below are those of one day.
        forget();
        hostOnce(kHostingWish);
        EXPECT_EQ(sentCount(kReceiveRequest), day == 1 ? 2 : day == 2 ? 1 : 3);
        // No slot is empty any more after the first round, so there is exactly one wish for each
        // gift taken.
        EXPECT_EQ(sentCount(kWishRequest), sentCount(kReceiveRequest));
        // A panel that returns to the top is noted again, so this also says that the wish panel is
        // not gone back to after its wish.
        EXPECT_EQ(std::ranges::count(panels, kUiActivityStartWishPanel), sentCount(kWishRequest));
        for (const int kind : { kUiHeroTipsPanel, kUiItemTipsPanel, kUiPropTipsPanel, kUiActivityPanel })
            EXPECT_FALSE(isOpen(kind)) << kind;
    }
}

TEST_F(HostingJourney, BothOnlineAwardsAreTakenInOneVisit)
{
    hostOnce(kHostingOnline);
    // There is no -1 between the two award boxes: the activity panel stays open from the first
    // award to the second.
    EXPECT_EQ(panels,
        (std::vector<int> { -1, kUiActivityPanel, kUiMessageAwardAllPanel, kUiActivityPanel, kUiMessageAwardAllPanel,
            kUiActivityPanel }));
}

TEST_F(HostingJourney, OnASlowLineTheAwardsAreCollectedToo)
{
    // At 30 frames a second, 70 frames are about 2.3 seconds, so a task has to wait for its answer
    // instead of taking the silence for a refusal.
    delayAnswers(70);
    for (const int task : { kHostingCelebrity, kHostingSign, kHostingWish, kHostingOnline, kHostingShop,
             kHostingDiscount, kHostingSalary, kHostingNationGift }) {
        SCOPED_TRACE(task);
        hostOnce(task);
        hosting().startHosting({ task });
        // Three seconds instead of the 0.3 on a quick line, which is longer than the delay.
        step(3);
        EXPECT_EQ(hosting().getCurrentHostingType(), kHostingNone) << "its award still waits";
    }
}

TEST_F(HostingJourney, AnAwardThatIsRefusedTwiceIsLeftForAWhile)
{
    S2CPlayerCounters unpaid {};
    // The order matters. The counters are copied while the salary is unpaid, then the server notes
    // it as paid, then the game is sent the old copy. So the game believes that the salary is due
    // and the server refuses it.
    std::ranges::copy(player().attributes.counters, unpaid.counters);
    player().setCounter(kCounterPeerageSalary, 1);
    player().send(unpaid);
    hostOnce(kHostingSalary, 30);
    hosting().startHosting({ kHostingSalary });
    // The task was started anew, yet the count covers both runs: two requests in all, and no third
    // within this minute.
    step(60);
    EXPECT_EQ(sentCount(311), 2);
    EXPECT_EQ(CommonHosting::getLastOpenedUi(), -1);
    // The award is not given up for good. After the pause the next attempt comes by itself.
    hostUntil([this] { return sentCount(311) == 3; }, 300);
}

TEST_F(HostingJourney, SoIsAnAwardForTheTimeOnline)
{
    for (const NewActivityConfig* award : allSteps(kActivityOnline))
        findConfig<NewActivityConfig>(award->id)->conditionValue = 0; // the server asks for more
    hosting().startHosting({ kHostingOnline });
    step(200);
    EXPECT_EQ(sentCount(157), 4) << "two that are due, and two attempts";
}

TEST_F(HostingJourney, NoTaskBeginsBeforeTheMapShowsItsButtons)
{
    GameManager::getInstance()->loadStage(kCountryWarStage, kManorStage);
    hosting().startHosting({ kHostingContend });
    // The check follows the frame, so a task may be chosen in the very frame that opens the main
    // panel of the map, but not earlier.
    while (!isOpen(kUiCountryWarMainPanel) && !HasFailure()) {
        runFrame(kFrame);
        ASSERT_TRUE(isOpen(kUiCountryWarMainPanel) || hosting().getCurrentHostingType() == kHostingNone);
    }
    // The contest belongs to the city, so the task shows that it has begun by going home.
    hostUntil([this] { return isInStage(kManorStage); }, 10);
}

TEST_F(HostingJourney, ATaskThatFindsAnotherWindowClosesItAndComesAgain)
{
    hosting().startHosting({ kHostingWish });
    openPanel(kUiMailPanel);
    showMessageBoxWithText(0, "You are no longer in the guild.", {});
    hostUntil([this] { return hasFinished(kHostingWish); }, 3);
    // The first round only clears away the box and the mail beneath it, and ends without having
    // opened the activities. The next round, a few seconds later, does the work.
    EXPECT_FALSE(isOpen(kUiMailPanel) || isOpen(kUiMessageBoxPanel) || hasSeen(kUiActivityPanel));
    hostUntil([this] { return isOpen(kUiActivityPanel); }, 4);
}

TEST_F(HostingJourney, TasksOfTheCityComeHomeFromTheMap)
{
    for (const int type : { kHostingSalary, kHostingSweep }) {
        hosting().stopHosting();
        enterMap();
        hostOnce(type);
        EXPECT_TRUE(isInStage(kManorStage));
    }
    EXPECT_EQ(player().counter(kCounterPeerageSalary), 1);
    EXPECT_TRUE(DuplicateProcessor::sharedDuplicateProcessor()->getSweepableStagesInChapter(2).empty());
}

TEST_F(HostingJourney, TheSweepGoesBackChapterByChapterAndTellsWhenTheTokensAreSpent)
{
    const DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();
    hosting().startHosting({ kHostingSweep });
    hostUntil([this] { return hasFinished(kHostingSweep); }, 60);
    EXPECT_EQ(lastTip(), gameText(96));
    // The first round ended for want of tokens. With 500 more, the second can empty both chapters.
    player().earn(kTokens, 500);
    look();
    hostOnce(kHostingSweep);
    EXPECT_TRUE(campaign.getSweepableStagesInChapter(1).empty() && campaign.getSweepableStagesInChapter(2).empty());
    EXPECT_EQ(CommonHosting::getLastOpenedUi(), -1);
}

TEST_F(HostingJourney, AloneInTheContestItLeavesTheQueueAfterTenSeconds)
{
    // The request to queue is left without an answer, so that the test can give its own below: one
    // player waits, and he is the first.
    server->ignoreNext(sample::Door::Game, 356);
    hosting().startHosting({ kHostingContend });
    ASSERT_TRUE(hostUntil([this] { return sentCount(356) == 1; }, 20));
    player().send(S2CContendWait { .waitingPlayers = 1, .ownPlace = 1 });
    forget();
    ASSERT_TRUE(hostUntil([this] { return isOpen(kUiMessageBoxPanel); }, 20));
    // Both boxes are of the same kind. The notice has to be read away before the question beneath
    // it can be answered, and only then is the request to leave sent.
    showMessageBoxWithText(0, "The harvest was good.", {}); // over its question
    hostUntil([this] { return hasFinished(kHostingContend); }, 10);
    EXPECT_EQ(sentCount(kLeaveQueueRequest), 1);
    step(20);
    EXPECT_EQ(hosting().getCurrentHostingType(), kHostingNone); // not again within half a minute
}

TEST_F(HostingJourney, InTheContestAFightThatIsOverBeforeHeWatchesItDoesNotCostHimHisOwn)
{
    static constexpr int kWatchRequest = 147;
    hosting().startHosting({ kHostingContend });
    // The first request to watch gets no answer, as if that fight were already over. The task has
    // to go on to his own match, whose result panel ends the wait.
    server->ignoreNext(sample::Door::Game, kWatchRequest);
    hostUntil([this] { return hasSeen(kUiContendBattleResultPanel); }, 300);
    // Without such a request nothing was ignored, and the test would prove nothing.
    EXPECT_GE(sentCount(kWatchRequest), 1);
}

TEST_F(HostingJourney, OnASlowLineTheSkillsOfAMatchAreAutomaticToo)
{
    delayAnswers(36);
    hosting().startHosting({ kHostingContend });
    hostUntil([this] { return hasSeen(kUiContendBattleResultPanel); }, 300);
    // The answer takes 36 frames, or 1.2 seconds. The skills must not be asked for a second time
    // while it is on its way.
    EXPECT_EQ(sentCount(kAutoSkillRequest), 1);
}

TEST_F(HostingJourney, AMatchThatComesWhileAnotherTaskRunsIsFoughtToo)
{
    // The queue is joined by hand before the helper runs, and only the wish is given to it. The
    // contest is not among its tasks, yet the match has to be fought and the city reached again.
    contest().requestContendChallengeWait();
    hostUntil([this] { return isOpen(kUiContendMatchingPanel); }, 120);
    hosting().startHosting({ kHostingWish });
    hostUntil([this] { return hasSeen(kUiContendBattleResultPanel) && isInStage(kManorStage); }, 300);
}

TEST_F(HostingJourney, WhatHasNoTeamOrNoRankForItIsLeftAlone)
{
    static constexpr int kEnterRequest = 352;
    // A team could come from the server or from the one saved in the game, so both are emptied.
    // The task then gets as far as the deployment and takes itself off the list.
    server->answerNext(sample::Door::Game, kEnterRequest, S2CContendTeam {});
    contest().savedTeam = {};
    hosting().startHosting({ kHostingContend });
    hostUntil([this] { return hasFinished(kHostingContend); }, 30);
    EXPECT_TRUE(hasSeen(kUiHeroDeployPanel));
    EXPECT_FALSE(hosting().isTypeHosting(kHostingContend));

    for (const int feature : { kContestFeature, kSweepFeature })
        findConfig<GuideOpenConfig>(feature)->peerage = 99;
    // The contest pauses after a round. A minute later the pause is over, so only the rank can be
    // what keeps both tasks from being chosen.
    skip(60);
    hosting().startHosting({ kHostingContend, kHostingSweep });
    step(3);
    EXPECT_EQ(hosting().getCurrentHostingType(), kHostingNone);
}

// --- At war

TEST_F(HostingJourney, AllWarTasksFinishARoundWithoutATouch)
{
    player().find<sample::Cities>()->life = sample::Life::Lively;
    const int convoyTokens = player().held(sample::prop(kConvoyToken));
    goToWar();
    const int gatherings = war().ownGatherings.getCount();
    start("country_all");
    hostUntil([&] { return war().ownGatherings.getCount() > gatherings; }, 300);
    const auto haveAllFinished = [this] {
        // Type 15 is passed over here, and text 1514 below. The task kHostingDevelopAward is not
        // one of these six, since the last line expects that it has not finished.
        return std::ranges::all_of(
            std::array { 13, 14, 16, 17, 18, 19 }, [this](int type) { return hasFinished(type); });
    };
    hostUntil(haveAllFinished, 900);
    for (const int textId : { 1510, 1511, 1512, 1513, 1515, 1516 })
        EXPECT_TRUE(statuses.contains(gameText(textId))) << gameText(textId);
    EXPECT_LT(player().held(sample::prop(kConvoyToken)), convoyTokens);
    EXPECT_TRUE(hasSeen(kUiWatchBattleResultPanel) && hasSeen(kUiCaptureBattleResultPanel));
    EXPECT_GT(player().counter(kCounterWatchSupports), 0);
    EXPECT_GT(sentCount(150), 0); // inspired
    EXPECT_FALSE(hasFinished(kHostingDevelopAward));
}

TEST_F(HostingJourney, HeDefendsHisOwnSlotAndComesBack)
{
    goToWar();
    const auto& groups = player().find<sample::Marches>()->getGroups();
    // A copy, so that it keeps its city and slot while the groups change in the battle. The result
    // of the search is used unchecked: after mobilising, one group has to be garrisoned.
    const CountryEncampInfo guard = *std::ranges::find(groups, war::kGarrisoned, &CountryEncampInfo::encampState);
    // The slot is fighting before the invitation goes out, so that there is a battle to enter. The
    // invitation names the player himself as the owner of the slot.
    player().find<sample::Cities>()->setSlotState(guard.cityId, guard.slotIndex, kSlotFighting);
    hosting().startHosting({ kHostingWatcher });
    player().send(
        S2CWatchInvitation { .ownerId = player().role.playerId, .cityId = guard.cityId, .slotId = guard.slotIndex });
    hostUntil([this] { return hasFinished(kHostingWatcher); }, 300);
    EXPECT_TRUE(hasSeen(kUiCaptureBattleResultSequencePanel));
    hostUntil([this] { return isInStage(kCountryWarStage); }, 10);
}

TEST_F(HostingJourney, ABattleThatBeginsLateIsLeftToo)
{
    goToWar();
    const auto besieged = std::ranges::find(war().cities, 1, &CountryCity::warState);
    hosting().startHosting({ kHostingWatcher });
    user().setCurrentBattleType(kWatchedBattle);
    user().setWatcherType(0);
    // The test asks for the battle itself, so the task finds itself in one that it did not choose,
    // and still has to leave it.
    war().requestWatcherEnterCaptureBattle(besieged->cityId, 2);
    hostUntil([this] { return isInStage(kBattleStage); }, 20);
    hosting().openHosting(kHostingCelebrity); // it would close the panels there
    hostUntil([this] { return isInStage(kCountryWarStage); }, 300);

    // The same once more with a fight against bandits, which ends with another result.
    hosting().startHosting({ kHostingWatcher });
    battle().requestBanditDispatchFinish(war().banditPoints.begin()->banditId, 1);
    hostUntil([this] { return isInStage(kBattleStage); }, 20);
    hostUntil([this] { return isInStage(kCountryWarStage); }, 300);
    EXPECT_TRUE(hasSeen(kUiCaptureBattleResultPanel));
}

TEST_F(HostingJourney, AnOwnAttackIsLeftOnlyWhenNoFurtherBattleIsOffered)
{
    goToWar();
    hosting().startHosting({ kHostingWatcher });
    war().requestSlotDefenseList(202, 2);
    battle().requestCaptureDispatchFinish(1);
    hostUntil([this] { return isInStage(kBattleStage); }, 20);
    hostUntil([this] { return isInStage(kCountryWarStage); }, 300);
    // The offer of a further battle was made, as its deadline is set, and it had run out by the
    // time he was back on the map.
    EXPECT_GT(battle().countryFinish.deadline, 0);
    EXPECT_LE(battle().countryFinish.deadline, serverNow());
}

TEST_F(HostingJourney, TheConvoyTaskTakesItsAwardsFoundsAGroupAndFollowsTheConvoy)
{
    const ConvoyProcessor& convoys = *ConvoyProcessor::shareConvoyProcessor();
    // Due at the start, or finding it gone afterwards would prove nothing.
    ASSERT_TRUE(dots().isConvoyAwardEnable());
    hostOnce(kHostingConvoy);
    EXPECT_FALSE(dots().isConvoyAwardEnable() || isOpen(kUiConvoyGroupPanel));
    ASSERT_GT(convoys.ownConvoy.convoyId, 0);
    const auto* troop = CountryWarConvoyTroopManager::getInstance()->getCountryWarTroopInfo(convoys.ownConvoy.convoyId);
    ASSERT_TRUE(troop);
    // The camera has followed the convoy to within 150 of its troop.
    EXPECT_TRUE(looksAt(troop->getTroopPosition(), 150));
}

TEST_F(HostingJourney, ANoticeOverItsQuestionIsReadAwayFirst)
{
    hosting().startHosting({ kHostingConvoy });
    ASSERT_TRUE(hostUntil([this] { return isOpen(kUiMessageBoxPanel); }, 60));
    showMessageBoxWithText(0, "The harvest was good.", {});
    hostUntil([this] { return hasFinished(kHostingConvoy); }, 60);
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    EXPECT_GT(::convoys().ownConvoy.convoyId, 0);
}

TEST_F(HostingJourney, WorksAndDamageOpenTheCitiesOfTheStrategy)
{
    goToWar();
    for (const int type : { kHostingDevelop, kHostingDestroy }) {
        hosting().startHosting({ type });
        hostUntil([this] { return isOpen(kUiCountryWarCityPanel); }, 20);
        look();
        const int city = CommonHosting::getCityIdOfCityPanel();
        EXPECT_TRUE(GuildProcessor::sharedGuildProcessor()->isStrategyTarget(city));
        // Works are done in a city of his own camp and damage in one of another, though the
        // strategy names both.
        EXPECT_EQ(CommonHosting::isCitySelfCamp(city), type == kHostingDevelop);
        const engine::Node* button = find(type == kHostingDevelop ? "btn_build" : "btn_demage");
        // The mark of the focus hangs on the button as its user object. The plain pointer is asked
        // only while the task runs, for the panel is closed when it ends.
        hostUntil([&] { return button->getUserObject() != nullptr; }, 5); // it is focused
        hostUntil([&] { return hasFinished(type); }, 5);
        EXPECT_FALSE(isOpen(kUiCountryWarCityPanel));
    }
}

TEST_F(HostingJourney, GatherersAreFoundInARowThatIsOutOfView)
{
    // The only full team is the last of seven groups, which all camp in different cities.
    sample::Heroes& heroes = *player().find<sample::Heroes>();
    sample::Marches& marches = *player().find<sample::Marches>();
    enterMap();
    // Index 6 is the seventh group. The record is a copy, so the filled team has to be stored on
    // the server and then sent to the game as well.
    HeroGroupRecord team = heroes.getSavedGroups()[6];
    sample::lineUp(team, 15);
    heroes.storeGroup(team);
    player().sendEntry(271, team);
    // Groups 1 to 6 camp in six cities, kCapital + 1 to kCapital + 6, and push the seventh down
    // the list.
    for (int group = 1; group <= 6; ++group)
        marches.encamp(group, kCapital + group);
    look();
    hostOnce(kHostingCollect);
    EXPECT_EQ(marches.getGroups().back().encampState, war::kGathering);
}

TEST_F(HostingJourney, TheBanditTaskGoesOnAfterAVictoryAndTakesItselfOffAfterADefeat)
{
    goToWar();
    hosting().startHosting({ kHostingBandit });
    hostUntil([this] { return hasFinished(kHostingBandit); }, 120);
    EXPECT_TRUE(hosting().isTypeHosting(kHostingBandit));
    EXPECT_EQ(sentCount(kAutoSkillRequest), 1);
    hostUntil([this] { return isOpen(kUiCountryWarMainPanel); }, 20);
    hostUntil([this] { return player().find<sample::Battles>()->isFighting(); }, 60);
    step(3);
    // The second fight was begun by the task itself after the victory. Giving it up turns it into
    // the defeat that the test needs.
    player().find<sample::Battles>()->giveUp(true);
    // Only this task is hosted, so the second entry is its second end.
    hostUntil([this] { return finished.size() == 2; }, 60);
    EXPECT_FALSE(hosting().isTypeHosting(kHostingBandit));
}

TEST_F(HostingJourney, BehindTheBuildingHegemonyTheTasksWorkToo)
{
    sample::mobilise(player());
    tap("node_building_hegemony");
    waitForControls();
    // Counted after the map is entered and before the start, so that only the helper's own
    // gathering can raise it.
    const int gatherings = war().ownGatherings.getCount();
    start("collect");
    hostUntil([&] { return war().ownGatherings.getCount() > gatherings; }, 60);
    hostOnce(kHostingSweep); // finds its way home
    EXPECT_TRUE(isInStage(kManorStage));
}

// --- What cannot be done

TEST_F(HostingJourney, WithoutATokenTheBanditTaskTakesItselfOff)
{
    goToWar();
    // He pays exactly what he holds, which leaves none for an attack.
    EXPECT_TRUE(player().pay({ sample::prop(kRaidToken, player().held(sample::prop(kRaidToken))) }));
    hosting().startHosting({ kHostingBandit });
    hostUntil([this] { return hasFinished(kHostingBandit); }, 60);
    EXPECT_FALSE(hosting().isTypeHosting(kHostingBandit) || isOpen(kUiCountryWarCityBanditTroopInfoPanel));
}

TEST_F(HostingJourney, AnAwardThatIsNeverGivenKeepsNoOtherTaskWaiting)
{
    hosting().startHosting({ kHostingCelebrity, kHostingShop });
    const auto isDone = [this] {
        // The condition is asked before each frame and sets the counter back each time, so the
        // award seems due for ever. The shop has to get its turn all the same.
        player().setCounter(kCounterCelebrityAward, 0);
        return hasFinished(kHostingShop);
    };
    hostUntil(isDone, 60);
}

TEST_F(HostingJourney, AScreenThatNeverChangesIsLeftAfterFiveMinutes)
{
    hosting().startHosting({ kHostingSign, kHostingShop });
    hostUntil([this] { return isOpen(kUiActivityPanel); }, 10);
    // The award vanishes while its screen is open, so nothing is left there to tap and the task
    // cannot end by itself.
    player().tips.signinAwards = 0; // taken on another phone
    player().sendTips();
    // Five minutes are 300 seconds; the other 100 are for leaving the screen and for the round in
    // the shop.
    hostUntil([this] { return hasFinished(kHostingShop); }, 400);
    EXPECT_FALSE(isOpen(kUiActivityPanel));
}

TEST_F(HostingJourney, TheTasksThatAreNeverChosenFinishWhenStartedDirectly)
{
    ASSERT_TRUE(dots().isDailyTaskEnable());
    // The red dot shows an award, but the task's own check refuses, which is why the manager does
    // not choose it.
    EXPECT_FALSE(AwardDailyHosting::getInstance()->checkCanAwardDaily());
    runDirectly(*AwardDailyHosting::getInstance());
    EXPECT_TRUE(CommonHosting::findMainUiNode("layout_touch_func")->getUserObject()); // it was focused
    wait(1);

    CountryDevelopAwardHosting& award = *CountryDevelopAwardHosting::getInstance();
    EXPECT_FALSE(award.checkCanDevelopAward(1));
    // The check has just refused, so the city is given by hand.
    award.target = kCapital;
    runDirectly(award);
    EXPECT_TRUE(hasSeen(kUiCountryWarCityPanel));
    EXPECT_EQ(award.step, 3);

    sample::mobilise(player());
    look();
    CountryQuarterHosting& quarter = *CountryQuarterHosting::getInstance();
    ASSERT_TRUE(quarter.checkCanQuarter(1));
    runDirectly(quarter);
    EXPECT_TRUE(hasSeen(kUiCountryWarCitySlotPanel)); // which offers no quarters
    // The task is a singleton, so what this run left in it would otherwise be met by a later test.
    CountryQuarterHosting::purgeInstance();
}

} // namespace
