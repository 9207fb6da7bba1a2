/*
 * Plays the new player's guide through the client against the sample server, first undisturbed and
 * then with logins, a logout, midnight, late answers, stray taps and a lost drawing context in
 * between. The tests mostly alternate waitForStep and followHand, which note the played steps, and
 * then compare these, the guide counter on the server and what the guide layer shows. Tests of
 * single steps put a small newguide.csv of their own in place and start from a plain Journey.
 */
#include "tests/Assistance/GuideJourney.h"

#include "Game/Data/ActivityTables.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "engine/action/Action.h"
#include "engine/draw/Renderer.h"
#include "engine/picture/Image.h"
#include "sample/server/Buildings.h"
#include "sample/server/Guides.h"

#include <numeric>

// Must equal the tag that the guide layer gives its fog, or the lookups by it find nothing.
static constexpr int kFogTag = 2002261440;

TEST_F(GuideJourney, ANewPlayerFollowsTheHandToTheEnd)
{
    EXPECT_EQ(player().attributes.level, 1);
    followGuide();
    EXPECT_EQ(player().counter(kCounterGuide), kGuideComplete);
    EXPECT_EQ(player().find<sample::Buildings>()->levelOf(2), 2);
    EXPECT_EQ(DuplicateProcessor::sharedDuplicateProcessor()->getStagePassTime(1, 1), 1);
    EXPECT_TRUE(isInStage(kCountryWarStage));

    // Each step that is not for a new login has come up, with what it points at.
    for (const GuideConfig* row : allConfigs<GuideConfig>())
        if (row->frameID < kGuideEntryFrame && row->groupID <= kFirstOneOffGroup) {
            EXPECT_TRUE(playedSteps.contains({ row->groupID, row->frameID })) << row->desc;
        }

    // A guide that wrongly began again after the new login gets two seconds to appear.
    restartClient();
    wait(2);
    EXPECT_FALSE(guide::isLayerVisible());
}

TEST_F(GuideJourney, ANewPlayerHasNothingBehindHim)
{
    // Counts the tasks with some progress; the comparison adds 0 or 1, not the progress itself.
    int done = 0;
    for (const PeerageTaskEntry& task : NationProcessor::sharedNationProcessor()->peerageTasks)
        done += task.progress > 0;
    EXPECT_EQ(done, 1) << "only the town hall stands";
    for (const Activity7DayTaskConfig* goal : allConfigs<Activity7DayTaskConfig>()) {
        EXPECT_LT(ActivityProcessor::sharedActivityProcessor()->sevenDays[goal->id].progress, goal->param)
            << goal->desc << goal->param;
    }
    EXPECT_EQ(war().ownTroopGroups.getCount(), 1);
    EXPECT_EQ(player().tips.countryWarTasks, 0) << "no award of a war before his time";
    // The global player() is the client's record, while the fixture's player() used above is the
    // server's. The array holds one number for each kind of mail, hence the sum.
    const auto& unread = ::player().contentTips.unreadMails;
    EXPECT_EQ(std::accumulate(std::begin(unread), std::end(unread), 0), 2) << "the welcome and the king's call";
}

TEST_F(GuideJourney, AfterEachLoginHeGoesOnWithTheGroupThatHeHadNotFinished)
{
    // Each pass plays on until the group is current, then logs in again. The login must replace
    // the group's usual first step by its entry step, and from there the next pass has to find its
    // way to the following group.
    for (int group = 2; group <= 8; ++group) {
        followGuide(group);
        restartClient();
        // The step is dereferenced below, so the test has to end here if none is shown.
        ASSERT_TRUE(guide::shownStep()) << group;
        EXPECT_EQ(
            std::pair(guide::shownStep()->groupID, guide::shownStep()->frameID), std::pair(group, kGuideEntryFrame));
    }
    followGuide();
    EXPECT_EQ(player().counter(kCounterGuide), kGuideComplete);
}

TEST_F(GuideJourney, ALoginAfterAnyStepLeavesHimWithAHandToFollow)
{
    // Steps after which a login was already forced. Each one is interrupted only once; otherwise a
    // login that leads back to the same step would keep the loop running forever.
    std::set<std::pair<int, int>> interrupted;
    while (waitForStep()) {
        const std::pair step(guide::shownStep()->groupID, guide::shownStep()->frameID);
        followHand();
        // Entry steps are followed but not interrupted, since they are themselves what a login
        // shows.
        if (step.second < kGuideEntryFrame && interrupted.insert(step).second) {
            restartClient();
            // followHand fails when a step already played comes with the same frame number as the
            // last one. After a login such a repetition is allowed, so the number is forgotten.
            lastFrame = 0;
        }
    }
    EXPECT_EQ(player().counter(kCounterGuide), kGuideComplete);
    for (const GuideConfig* row : allConfigs<GuideConfig>())
        if (row->frameID >= kGuideEntryFrame) {
            EXPECT_TRUE(playedSteps.contains({ row->groupID, row->frameID })) << row->id << ": " << row->desc;
        }
}

TEST_F(GuideJourney, ALogoutLeavesNoGuideOverTheLogin)
{
    ASSERT_TRUE(waitForStep());
    GameManager::getInstance()->loadStage(kLoginStage); // the logout hid the guide before the city showed it
    waitForStage(kLoginStage);
    EXPECT_FALSE(guide::isLayerVisible());
}

TEST_F(GuideJourney, TheHandInTheTaskWindowOutlivesMidnight)
{
    // The bound is group 8 so that group 7, whose last step in the window is checked below, is
    // played to its end.
    while (waitForStep(8)) {
        if (isOpen(kUiTaskPanel)) {
            // Jumps to the start of the next day, and does so again for each step that comes up
            // while the window is open.
            skip(TimeUtils::calcNextDayStartTime() - serverNow());
            wait(9); // the window has asked and drawn anew
        }
        followHand();
    }
    EXPECT_TRUE(playedSteps.contains({ 7, 5 })) << "the window's last step";
}

TEST_F(GuideJourney, AWorkThatEndsWhileThePhoneLiesAsideEndsItsLesson)
{
    // Stops as soon as a step of group 3 is shown, without following it. Asking waitForStep for
    // group 3 would stop when the group becomes current, which can be before its step is on the
    // screen.
    while (waitForStep(4) && guide::shownStep()->groupID < 3)
        followHand();
    // The clock passes the end of the work without a tap, so only the guide itself can move on to
    // group 4.
    skip(600);
    EXPECT_EQ(NewGuideManager::sharedNewGuideManager()->getCurrentGroupID(), 4) << "its button has gone";
    followGuide();
    EXPECT_EQ(player().counter(kCounterGuide), kGuideComplete);
}

TEST_F(GuideJourney, TheWorkQueueIsTaughtHoweverSoonAfterASecondTheWorkBegins)
{
    while (waitForStep(4)) {
        // Runs frame by frame until a second tick has just been posted, then taps. The work thus
        // begins right after a tick, when the wait for the next one is longest.
        const int ticks = posted(kSecondTick);
        while (posted(kSecondTick) == ticks)
            step();
        followHand();
    }
    EXPECT_TRUE(playedSteps.contains({ 3, 1 }));
}

TEST_F(GuideJourney, ATapElsewhereFlashesTheFogAndElevenOfferToSkip)
{
    followGuide(2);
    waitUntil([] { return guide::layer()->isReady(); });
    const auto tapBeside = [this] {
        touchDown({ 60, 300 });
        up({ 60, 300 });
    };
    wait(11);
    tapBeside();
    ASSERT_TRUE(guide::layer()->getChildByTag(kFogTag));
    look("fog");
    // The fog is opaque right after the tap and has faded out completely 1.2 seconds later.
    EXPECT_EQ(guide::layer()->getChildByTag(kFogTag)->getOpacity(), 255);
    step(1.2);
    EXPECT_EQ(guide::layer()->getChildByTag(kFogTag)->getOpacity(), 0);

    // The first tap beside was made above, so this counts from 2. Two taps within a second must
    // count as one: if both counted, 1 + 5 * 2 = 11 would be reached in the pass for 6, and the
    // box would be found open in the next pass. The box may come only after the check of the last
    // pass.
    for (int taps = 2; taps <= 11; ++taps) {
        EXPECT_FALSE(isOpen(kUiMessageBoxPanel)) << taps;
        tapBeside();
        tapBeside(); // in the same second
        step(1);
    }
    tap("btn_sure");
    EXPECT_FALSE(guide::isLayerVisible());
    EXPECT_EQ(player().counter(kCounterGuide), kGuideComplete);

    NewGuideManager::sharedNewGuideManager()->finishGroupCurPeerage(); // as the skipping of a one-off guide does
    look();
    EXPECT_EQ(sentCount(168), 2) << "the greeting, and the block: nothing sets the record back";
}

// Draws the scene as it stands and returns the sum of the first three bytes of the pixel at this
// place, from 0 to 765. The step of 0 lets no time pass, so two calls in a row can be compared.
static int brightnessAt(engine::Vec2 place)
{
    engine::Director* director = engine::Director::getInstance();
    // There may be no renderer until something has to be painted, and the capture below needs one.
    if (!director->getRenderer())
        director->startDrawing();
    director->setPainting(true);
    director->step(0);
    director->setPainting(false);
    const engine::Image image = director->getRenderer()->capture();
    // The image counts its rows from the top while y grows upwards: at a height of 750, y 625 is
    // row 125. The y must be above 0, as 0 would give the row after the last.
    const int column = static_cast<int>(place.x), row = image.height - static_cast<int>(place.y);
    const uint8_t* pixel = &image.pixels[4 * (static_cast<size_t>(row) * image.width + column)];
    return pixel[0] + pixel[1] + pixel[2];
}

/// Whether the guide's fog leaves this place as it is.
static bool isLit(engine::Vec2 place)
{
    // The same pixel is measured with the fog as it is and with the fog made transparent, so the
    // brightness of the picture itself does not matter. The fog has to be at full strength when
    // this is called.
    engine::Node* fog = guide::layer()->getChildByTag(kFogTag);
    const int foggy = brightnessAt(place);
    fog->setOpacity(0);
    const int clear = brightnessAt(place);
    // Back to full strength, so that another place can be tested right afterwards.
    fog->setOpacity(255);
    // With 300 in the clear, 200 under the fog is lit and 100 is not. A black place gives 0 > 0
    // and so counts as dark.
    return foggy > clear / 2;
}

TEST_F(GuideJourney, ATapWhereBannersComeDoesNotEndAStep)
{
    // Dereferences the shown step, so it may be asked only after waitForStep has returned true or
    // a null check has passed.
    const auto isSpeedUp = [] { return guide::shownStep()->groupID == 3 && guide::shownStep()->frameID == 2; };
    while (waitForStep(4) && !isSpeedUp())
        followHand();
    touchDown({ 667, 625 });
    up({ 667, 625 });
    look("beside");
    ASSERT_TRUE(guide::shownStep() && isSpeedUp());
    followHand();
    EXPECT_EQ(player().find<sample::Buildings>()->levelOf(2), 2);
}

TEST_F(GuideJourney, ATapOnABuildingThatAWindowStillCoversDoesNotEndItsStep)
{
    // Taps the tip of the hand without the checks of followHand, because here the tap is meant to
    // land on a window that still covers the target.
    const auto tapHand = [this] {
        const engine::Vec2 tip = guide::layer()->getCSBComponent()->findByName("node_click")->toWorldSpace({});
        touchDown(tip);
        up(tip);
        step(3);
    };
    while (waitForStep(4) && !isOpen(kUiBuildingSpeedupPanel))
        followHand();
    // Holds back the answers from now on, until the callback is removed below so that the guide
    // can go on.
    server->onAnswer = [](auto&) { return sample::DirectServer::Fate::IsLate; };
    tapHand(); // on the speed-up, whose window stays until it is answered
    tapHand(); // on the barracks behind it
    ASSERT_TRUE(guide::shownStep());
    // The second tap hit the window and not the building, so the step of group 4 must still be
    // waiting.
    EXPECT_EQ(guide::shownStep()->groupID, 4);
    server->onAnswer = nullptr;
    followGuide();
    EXPECT_EQ(player().counter(kCounterGuide), kGuideComplete);
}

TEST_F(GuideJourney, TheHandAndTheLightFollowTheBuildingWhileTheCityGlides)
{
    followGuide(2);
    waitUntil([] { return guide::layer()->isReady(); });
    // Works the middle out anew at each call, since the focus moves with the city.
    const auto target = [] { return middleOfNode(guide::layer()->getFocusNode()); };
    const auto tapBeside = [this] {
        touchDown({ 60, 300 });
        up({ 60, 300 });
    };
    const engine::Vec2 before = target();
    Manor::getInstance()->fastMoveToManorStaticBuilding(3, false);
    tapBeside();
    int frames = 0;
    // Ends with the first frame that leaves the target where it was. In each frame before, the
    // hand has to be less than one unit away from it.
    for (engine::Vec2 last; last != target(); ++frames) {
        last = target();
        step();
        const engine::Node* hand = guide::layer()->getCSBComponent()->findByName("node_click");
        EXPECT_LT(hand->toWorldSpace({}).distance(target()), 1) << "frame " << frames;
    }
    EXPECT_GT(frames, 5) << "the city stood already";

    // The glide gave the fog time to fade, and isLit needs it at full strength, so another tap
    // brings it up.
    tapBeside();
    EXPECT_TRUE(isLit(target()));
    EXPECT_FALSE(isLit(before));
    // After the context is lost and renewed the hole must be in the same place, so both spots are
    // checked again.
    OffscreenSurface::loseContext();
    engine::Director::getInstance()->renewContext();
    EXPECT_TRUE(isLit(target()));
    EXPECT_FALSE(isLit(before));

    guide::layer()->getFocusNode()->runAction(
        engine::sequence(engine::scaleTo(0.3f, 1.1f), engine::scaleTo(0.3f, 1.0f)));
    // The button grows to 1.1 and shrinks back meanwhile, and the fog must not vanish while its
    // size changes.
    for (int frame = 0; frame < 20; ++frame) {
        step();
        EXPECT_TRUE(guide::layer()->getChildByTag(kFogTag)->isVisible()) << "its button pulses";
    }
}

TEST_F(GuideJourney, TheFirstChapterLeadsToTheGreeting)
{
    // Takes the running guide off the screen, so that the layer seen below can only have come from
    // the chapter.
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    openPanel(&UiNationPeerageChapter::refreshPanelByPeerage, -1);
    look();
    tap("bg_touch");
    ASSERT_TRUE(guide::isLayerVisible());
    EXPECT_EQ(guide::shownStep()->desc, "Greeting");
}

TEST_F(GuideJourney, AHerosSkillIsTaughtOnceInItsStage)
{
    followGuide(7);
    // The ordinary guide is ended and hidden before the battle, so that the layer awaited there
    // belongs to the skill's lesson.
    NewGuideManager::sharedNewGuideManager()->finishGroupCurPeerage();
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    look();
    tap("pageview_dup,#0,node_stage_1,layout_touch");
    tap("btn_fighting");
    tap("btn_fight");
    waitUntil(guide::isLayerVisible);
    // A failed ASSERT in followHand only leaves that function, so the loop must look for failures
    // itself or it could run forever.
    while (guide::isLayerVisible() && !HasFailure())
        followHand();
    EXPECT_EQ(player().find<sample::Guides>()->guide.dynamicGuides[1], 1);
}

using BoxGuideJourney = Journey;

TEST_F(BoxGuideJourney, AStepAtAStarBoxThatCannotBeOpenedIsPassedOver)
{
    // Step 1 points at the third star box, step 2 is a talk that follows it and step 3 points at
    // the close button. As the box cannot be opened, the talk about it has to be dropped too, and
    // step 3 is the first one shown.
    table("newguide.csv",
        "GroupID,FrameID,TriggerStyle,Condition,ShowStyle,FocusUi,FocusNode,Ui\n"
        "1,1,5,UiDuplicateMainPanel,2,ui:UiDuplicateMainPanel,\"node_reward_3,layout_touch\",newGuideHand\n"
        "1,2,0,,3,,,newGuideHand\n"
        "1,3,5,UiDuplicateMainPanel,2,ui:UiDuplicateMainPanel,btn_close,newGuideHand\n");
    player().setCounter(kCounterGuide, 0);
    // Setting and then hiding makes step 1 current but unseen, so that opening its window is what
    // triggers it.
    NewGuideManager::sharedNewGuideManager()->setNewGuideAndShow(1, 1);
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    look();
    open(kUiDuplicateMainPanel);
    waitUntil(guide::isLayerVisible);
    EXPECT_EQ(guide::shownStep()->frameID, 3);
}

TEST_F(BoxGuideJourney, AStepAlsoEndsWhenATouchAreaOverItsTargetHearsTheTap)
{
    // Step 2 waits for the mail window, which is never opened here, so the guide rests at frame 2
    // once step 1 has ended.
    table("newguide.csv",
        "GroupID,FrameID,TriggerStyle,Condition,ShowStyle,FocusUi,FocusNode,Ui\n"
        "1,1,5,UiDrawCardMainPanel,2,ui:UiDrawCardMainPanel,btn_draw_find_add,newGuideHand\n"
        "1,2,5,UiMailPanel,3,,,newGuideHand\n");
    player().setCounter(kCounterGuide, 0);
    NewGuideManager::sharedNewGuideManager()->setNewGuideAndShow(1, 1);
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    look();
    ::player().drawCard.savedCamp = -1; // the button adds one
    open(kUiDrawCardMainPanel);
    waitUntil([] { return guide::isLayerVisible() && guide::layer()->isReady(); });
    // Taps a place and not the button by name, so the touch goes to whatever lies on top there.
    tap(middleOf("btn_draw_find_add"));
    EXPECT_TRUE(isOpen(kUiDrawCardSelectCampPanel));
    EXPECT_EQ(NewGuideManager::sharedNewGuideManager()->getCurrentFrameID(), 2);
}
