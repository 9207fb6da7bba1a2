/*
 * Tests the guide manager on small step tables of its own, without playing the whole guide. A test
 * writes rows, makes a step current, fires a trigger or lets the manager breathe, and compares the
 * step that is shown with the one that is current. These differ while a step waits for its
 * trigger, which is why both are often checked together. Further tests cover node references, the
 * task guide, the fog's mask and the limit on hints.
 */
#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/SmartHandManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/GameOptions.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/Common/Overlays/NewGuideBibleFog.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "engine/layout/LayoutFile.h"
#include "engine/widget/ListView.h"
#include "tests/support/UiTest.h"

struct GuideTest : UiTest {
    GuideTest() { player().attributes.counters[kCounterGuide] = 0; }

    NewGuideManager& manager = *NewGuideManager::sharedNewGuideManager();
    using Place = std::pair<int, int>;

    /// "GroupID,FrameID,NextFrameID,TriggerStyle,Condition,FinishType": talks, all of them.
    void steps(std::initializer_list<const char*> rows)
    {
        // Each row gives the first six fields and the loop appends the last two. An empty
        // condition must keep its comma, as in "1,1,3,0,,0", or the later fields would move into
        // the wrong columns.
        std::string text = "GroupID,FrameID,NextFrameID,TriggerStyle,Condition,FinishType,ShowStyle,Ui\n";
        for (const char* row : rows)
            text += row + std::string(",3,newGuideTalk\n");
        table("newguide.csv", text);
    }
    // Where the guide stands, whether or not it can be seen; shown() gives {0, 0} while the layer
    // is hidden.
    Place current() const { return { manager.getCurrentGroupID(), manager.getCurrentFrameID() }; }
    static Place shown()
    {
        const GuideConfig* row = guide::isLayerVisible() ? guide::shownStep() : nullptr;
        return row ? Place { row->groupID, row->frameID } : Place { 0, 0 };
    }
    void waitAt(int group, int frame)
    {
        // Showing and then hiding leaves the step current but unseen, as it is while it waits for
        // its trigger.
        manager.setNewGuideAndShow(group, frame);
        manager.hideNewGuide();
    }
    static void startEmptyStage(int id)
    {
        // Does nothing at its start and end, so a test can change the current stage without
        // loading one.
        struct EmptyStage : GameStage {
            void onStart(const void*, int, int) override { }
            void onEnd() override { }
        };
        GameStage* empty = new EmptyStage;
        GameManager::getInstance()->addStage(id, empty);
        // Gives up the test's own reference; the manager's reference keeps the stage alive for the
        // start below.
        empty->release();
        GameManager::getInstance()->startStage(id);
    }
};

TEST_F(GuideTest, AReferenceIsFollowedByNamesAlternativesAndTokens)
{
    file("ui/references.csb", R"(<layout>
        <node name="a" hidden="true"><node name="b" tag="1"/></node>
        <node name="c"><node name="b" tag="2"/></node>
        <list name="rows" size="100 400"><layout size="100 100" tag="{}" times="11..20"/></list>
        <pages name="book" size="100 100"><layout size="100 100" tag="{}" times="31..32"/></pages>
        <scroll name="view" size="100 100"><layout size="9 9" tag="7"/></scroll>
    </layout>)");
    const engine::RefPtr<engine::Node> root = engine::loadLayout("ui/references.csb");
    // Commas lead down from node to node, and bars separate alternatives. A hidden alternative is
    // passed over for the next, but the last is taken as it is: "a|c" leads to c because a is
    // hidden, "x|a" still leads to the hidden a, and "a|x" finds nothing. List3 counts rows from
    // one and gives tag 13, while Scroll7 goes by the tag.
    const std::pair<const char*, int> cases[]
        = { { "a,b,End", 1 }, { "a|c,b,End", 2 }, { "x|a,b,End", 1 }, { "a|x,b,End", 0 }, { "b", 0 }, { "a,b,Else", 0 },
              { "rows,List3", 13 }, { "rows,List11", 0 }, { "rows,List0", 0 }, { "c,List1", 0 }, { "book,Page", 31 },
              { "view,Scroll7", 7 }, { "view,Scroll8", 0 }, { "rows,PeerageTask1", 0 } };
    for (const auto& [part, tag] : cases) {
        const engine::Node* found = NewGuideManager::parseNode(part, root);
        // 0 stands for no node, which works because none of the expected nodes has that tag.
        EXPECT_EQ(found ? found->getTag() : 0, tag) << part;
    }
    EXPECT_EQ(NewGuideManager::parseNode(",End", root), root.get());

    // Four rows of 100 fit into the height of 400, so looking up List3 needed no scrolling. List6
    // lies outside and is scrolled to the top, which makes index 5 the first visible row.
    int first = -1, last = -1;
    root->find<engine::ListView>("rows")->getVisibleRange(first, last);
    EXPECT_EQ(first, 0) << "the third row was in view";
    NewGuideManager::parseNode("rows,List6", root);
    root->find<engine::ListView>("rows")->getVisibleRange(first, last);
    EXPECT_EQ(first, 5);
}

TEST_F(GuideTest, AWaitingStepShowsOnlyForItsTriggerAndCondition)
{
    steps({ "1,1,0,1,5,0", "1,2,0,3,7,0", "1,3,0,5,UiMailPanel,0", "1,4,0,7,UiMailPanel,0", "1,5,0,11,2,0",
        "1,6,0,9,0,0" });
    player().attributes.level = 5;
    // Kind and value both have to fit. Frame 1 waits for level 5: the level trigger shows it
    // although its value is 0, as the player has that level, while a value trigger with 5 does
    // not.
    const struct {
        int frame, kind, value;
        bool shows;
    } cases[] = { { 1, kGuideOnLevel, 0, true }, { 1, kGuideOnValue, 5, false }, { 2, kGuideOnValue, 7, true },
        { 2, kGuideOnValue, 8, false }, { 3, kGuideOnOpen, kUiMailPanel, true },
        { 3, kGuideOnOpen, kUiGuildPanel, false }, { 4, kGuideOnClose, kUiMailPanel, true },
        { 5, kGuideOnWorkStart, 2, true }, { 5, kGuideOnWorkStart, 1, false }, { 6, kGuideOnPeerage, 0, false } };
    for (const auto& one : cases) {
        waitAt(1, one.frame);
        EXPECT_EQ(manager.triggerNewGuide(one.kind, one.value), one.shows) << one.frame << ' ' << one.value;
        EXPECT_EQ(guide::isLayerVisible(), one.shows);
    }
    waitAt(1, 2);
    GameOptions::GetInst()->skipNewGuide = 1;
    // The same trigger showed this step above, so only the option can have stopped it.
    EXPECT_FALSE(manager.triggerNewGuide(kGuideOnValue, 7));
}

TEST_F(GuideTest, StepsFollowEachOtherAcrossGapsAndWaitForTheirTriggers)
{
    // A next frame of 0 means the following number, or the next group when there is none. So {1,
    // 1} names frame 3, {1, 3} leads over the gap to group 5, and {5, 1} leads to {5, 2}, which
    // stays hidden until its trigger comes.
    steps({ "1,1,3,0,,0", "1,3,0,0,,0", "5,1,0,0,,0", "5,2,0,3,1,0", "5,3,0,10,9,0", "5,4,7,0,,0", "401,1,0,0,,0",
        "402,1,0,0,,0" });
    manager.setNewGuideAndShow(1, 1);
    for (const Place& next : { Place { 1, 3 }, Place { 5, 1 }, Place { 0, 0 } }) {
        tap(engine::Vec2 { 600, 400 });
        EXPECT_EQ(shown(), next);
    }
    EXPECT_EQ(player().roleGuide.finishedGroup, 1);
    EXPECT_EQ(current(), Place(5, 2));

    waitAt(5, 3);
    EXPECT_TRUE(manager.triggerNewGuide(kGuideWhileWorking, 0)) << "no such work runs";
    EXPECT_EQ(shown(), Place(5, 4));
    // {5, 4} names frame 7, which is not in the table: the layer closes, but the guide stays where
    // it is.
    manager.nextFrame(false);
    EXPECT_EQ(std::pair(shown(), current()), std::pair(Place(0, 0), Place(5, 4))) << "its next frame is missing";

    manager.setNewGuideAndShow(401, 1);
    manager.nextFrame(false);
    EXPECT_EQ(std::pair(shown(), current()), std::pair(Place(0, 0), Place(402, 1))) << "the map's tour comes first";
    // No group comes after this number.
    EXPECT_EQ(manager.getNextGuideGoupId(9999), -1);
}

TEST_F(GuideTest, AStepThatIsOvertakenGoesToTheEntryOfTheNextGroup)
{
    // The rows differ only in their last field, the way in which the step finishes.
    for (const char* overtaken : { "1,1,0,3,0,1", "1,1,0,3,0,3", "1,1,0,3,0,5", "1,1,0,3,0,6" }) {
        steps({ overtaken, "2,1,0,0,,0", "2,100,0,9,0,0" });
        waitAt(1, 1);
        manager.breathe(0.5f);
        // Character 10 of the row is that last field. Only kind 5 is over before a work has begun;
        // the others must still be waiting after the first breath.
        EXPECT_EQ(current().first == 2, overtaken[10] == '5') << "before a work has begun, or the moment is over";
        manager.isBuildingUpgrading = manager.isTraining = true;
        manager.breathe(0.5f);
        // Group 2 also has a frame 1, but an overtaken step has to lead to the entry frame.
        EXPECT_EQ(shown(), Place(2, kGuideEntryFrame)) << overtaken;
        // The next row's first check needs a guide for which no work has begun.
        manager.clear();
    }
}

TEST_F(GuideTest, AWonBattleLeavesNoStepOverItsResult)
{
    steps({ "1,1,0,0,,0", "1,2,0,0,,0", "2,1,0,0,,0" });
    manager.setNewGuideAndShow(1, 1);
    // {1, 2} has no trigger and would show at once, so the skip has to pass over the rest of the
    // group and leave {2, 1} current but hidden.
    manager.skipFrame();
    EXPECT_EQ(std::pair(shown(), current()), std::pair(Place(0, 0), Place(2, 1)));
}

TEST_F(GuideTest, AVictoryWithoutTheSkillIsFollowedUpToo)
{
    table("newguide.csv",
        "GroupID,FrameID,TriggerStyle,Condition,ShowStyle,Ui\n1,1,4,\"1,1,0,1\",5,newGuideHint\n"
        "1,2,0,\"1,1,0,2\",5,newGuideHint\n1,3,6,\"1,1\",3,newGuideTalk\n");
    // Opens the first chapter and records one victory in its first stage, the one that the
    // conditions name as "1,1".
    campaign().chapters[0].isOpen = campaign().chapters[0].stages[0].passes = 1;
    for (const int frame : { 1, 2 }) { // the card was not pressed; it was, and the line was cut before it was let go
        waitAt(1, frame);
        // Both hints about the skill are dropped, and the step that waits for the victory is shown
        // from either of them.
        manager.triggerDuplicateSuccess();
        EXPECT_EQ(shown(), Place(1, 3)) << frame;
    }
}

TEST_F(GuideTest, TheEndOfAWarsStageLeavesAGroupWithoutAnEntryWhereItIs)
{
    steps({ "1,1,0,3,7,0", "2,1,0,3,7,0", "2,100,0,0,,0" });
    // Each pair is a group and the frame expected afterwards: group 1 has no entry and stays at 1,
    // while group 2 moves to its entry.
    for (const auto& [group, frame] : { Place { 1, 1 }, Place { 2, kGuideEntryFrame } }) {
        waitAt(group, 1);
        manager.countryStageClear();
        EXPECT_EQ(current(), Place(group, frame));
    }
}

TEST_F(GuideTest, AWorkThatEndsDuringABattleIsFollowedUpAtHome)
{
    steps({ "1,1,0,3,0,1", "2,100,0,9,0,0" });
    waitAt(1, 1);
    startEmptyStage(kBattleStage);
    open(kUiDuplicateResultFailPanel);
    manager.isBuildingUpgrading = true;
    // The work counts as ended, but in the battle stage this breath must not act on it. The flag
    // stays set, so the first breath in the manor stage moves the guide on.
    manager.breathe(0.5f);
    EXPECT_TRUE(isOpen(kUiDuplicateResultFailPanel)) << "nothing else leads home";
    startEmptyStage(kManorStage);
    manager.breathe(0.5f);
    EXPECT_EQ(shown(), Place(2, kGuideEntryFrame));
}

TEST_F(GuideTest, AStepThatChangesTheStageIsFollowedWithoutATriggerButAfterTheLoading)
{
    const struct {
        const char* row;
        int from, to;
        float delay;
    } cases[]
        = { { "1,1,0,0,,7", kManorStage, kCountryWarStage, 2 }, { "1,1,0,0,,8", kCountryWarStage, kManorStage, 2 },
              { "1,1,0,0,,8", kHegemonyStage, kManorStage, 2 }, { "1,1,0,0,,8", kVersusStage, kManorStage, 0 } };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.from);
        steps({ one.row, "1,2,0,3,1,0" });
        startEmptyStage(one.from);
        waitAt(1, 1);
        // The stage has not changed yet, so the step must not end by itself.
        manager.breathe(0.1f);
        EXPECT_EQ(current(), Place(1, 1));
        manager.nextFrame(false); // by the player's tap
        EXPECT_EQ(shown(), Place(1, 2));
        // The table has no delay column, so the 2 was set when the step was left. It gives the new
        // stage time to load; the way home from the versus map expects none.
        EXPECT_EQ(guide::findStep(1, 2)->delay, one.delay);

        // The same step once more, now ended by the change of stage that a breath notices and not
        // by a tap.
        waitAt(1, 1);
        startEmptyStage(one.to); // by another way
        manager.breathe(0.1f);
        EXPECT_EQ(shown(), Place(1, 2));
    }
}

TEST_F(GuideTest, AStepAtTheFirstDailyBoxEndsUnlessThatCanBeOpened)
{
    // Index of the counter that tells whether the box was taken; the box below is pointed at it.
    static constexpr int kChoice = 20;
    steps({ "1,1,0,0,,9", "1,2,0,3,1,0" });
    S2CDayTaskAwardList& list = TaskProcessor::sharedTaskProcessor()->dailyBoxes;
    list.boxes[0].activity = 30;
    list.boxes[0].choiceCounter = kChoice;
    // The box needs an activity of 30. With 29 it is still closed and with a choice of 1 it is
    // already taken, so the guide goes on to frame 2; with 30 and no choice it stays. It also
    // stays when there are no boxes in the list.
    const struct {
        int boxes, activity, choice, frame;
    } cases[] = { { 0, 0, 0, 1 }, { 1, 29, 0, 2 }, { 1, 30, 0, 1 }, { 1, 30, 1, 2 } };
    for (const auto& one : cases) {
        list.count = one.boxes;
        player().attributes.dailyActivity = one.activity;
        player().attributes.counters[kChoice] = one.choice;
        manager.setNewGuideAndShow(1, 1);
        manager.breathe(0.1f);
        EXPECT_EQ(shown(), Place(1, one.frame)) << one.activity << ' ' << one.choice;
    }
}

TEST_F(GuideTest, ALoginShowsTheFirstStepOrElseTheEntry)
{
    player().attributes.level = 5;
    const struct {
        const char *first, *entry;
        Place shown, current;
        int finished;
    } cases[] = {
        { "1,1,0,1,5,0", "1,100,0,9,0,0", { 1, 1 }, { 1, 1 }, 0 },
        { "1,1,0,1,4,0", "1,100,0,9,0,0", { 1, 100 }, { 1, 100 }, 0 }, // he has outgrown it
        { "1,1,0,3,0,0", "1,100,0,9,1,0", { 0, 0 }, { 1, 1 }, 0 }, // it waits for a higher peerage
        { "1,1,0,10,1,0", "1,100,0,2,\"9,9,0\",0", { 0, 0 }, { 1, 1 }, 0 }, // no work runs, the stage is locked
        { "1,1,0,11,1,0", "1,100,0,11,1,0", { 2, 100 }, { 2, 100 }, 2 }, // the work has ended meanwhile
        { "1,1,0,0,,0", "1,100,0,11,9,0", { 0, 0 }, { 1, 100 }, 0 }, // there is no such work
    };
    // Each case builds the guide as a login does. The first step is shown if its condition holds,
    // otherwise the entry is tried. {0, 0} beside a current step means that the guide waits
    // unseen, and a finished group of 2's predecessor is not needed for that.
    for (const auto& one : cases) {
        steps({ one.first, one.entry, "2,1,0,0,,0", "2,100,0,0,,0" });
        player().roleGuide.finishedGroup = 0;
        manager.build();
        EXPECT_EQ(std::tuple(shown(), current(), player().roleGuide.finishedGroup),
            std::tuple(one.shown, one.current, one.finished))
            << one.first << ' ' << one.entry;
        manager.hideNewGuide();
    }
}

TEST_F(GuideTest, ATaskGuideRunsOnTheMapsOfTheWorldButNotOnTheVersusMap)
{
    // The way by the building "Hegemony", and then a step that waits for the world map.
    table("taskguide.csv", "GroupID,StepID,GuideType\n1,1,15\n1,2,6\n");
    TaskGuideManager& tasks = *TaskGuideManager::getInstance();
    // Each pair is a stage and the expected guide type, which is one less than in the table: 14
    // for the first step's 15 and 5 for the second step's 6. On the versus map no guide runs,
    // hence -1.
    for (const auto& [stage, passed] :
        { Place { kVersusStage, -1 }, Place { kHegemonyStage, 14 }, Place { kCountryWarStage, 5 } }) {
        startEmptyStage(stage);
        openPanel(kUiTaskGuidePanel);
        tasks.tryTriggerGuide(1);
        EXPECT_EQ(tasks.getCurrentTaskGuideType(), passed) << stage;
    }
}

TEST_F(GuideTest, AOneOffStepThatEndsAtOnceDoesNotLeaveTheLayerUp)
{
    table(
        "newguide.csv", "GroupID,FrameID,TriggerStyle,Condition,ShowStyle,Ui\n10000,1,5,UiMailPanel,4,newGuideHand\n");
    EXPECT_TRUE(manager.triggerNewGuide(kGuideOnOpen, kUiMailPanel)); // it has nothing to drag
    // The guide did start, so the hidden layer below means that it has already ended.
    EXPECT_EQ(posted(kOneOffGuideStarts), 1);
    EXPECT_FALSE(guide::isLayerVisible());
    // Having run once, the one-off step must not start again.
    EXPECT_FALSE(manager.triggerNewGuide(kGuideOnOpen, kUiMailPanel));
}

TEST_F(GuideTest, TheFogHasASoftHoleWhereItsPolygonIs)
{
    NewGuideBibleFog* fog = NewGuideBibleFog::create(30, 20);
    fog->setBlurRadius(2);
    // A radius of 2 gives 2 * 2 + 1 = 5 weights. They are symmetric and add up to 1, so the blur
    // softens edges without changing even areas.
    const float weights[] = { 0.00665f, 0.19423f, 0.59826f, 0.19423f, 0.00665f };
    for (size_t i = 0; i < std::size(weights); ++i)
        EXPECT_NEAR(fog->getKernel()[i], weights[i], 1e-5);

    const engine::Vec2 triangle[] = { { 2, 2 }, { 26, 2 }, { 2, 18 } };
    for (const int radius : { 0, 2 }) {
        fog->setBlurRadius(radius);
        // The order matters: the fog is filled anew, the polygon is cut out of it, and only then
        // is the edge blurred.
        fog->clear();
        fog->setMask(triangle);
        fog->blur();
        // (8, 7) lies 5 above the lower edge, beyond the reach of the blur, so it stays almost
        // clear. (8, 3) is just inside that edge and gets some fog only when the radius is above
        // 0.
        EXPECT_LE(fog->getAlpha(8, 7), radius);
        EXPECT_GT(fog->getAlpha(26, 17), 240);
        EXPECT_EQ(fog->getAlpha(8, 3) > 0, radius > 0) << "at its rim";
    }
}

TEST_F(GuideTest, AHintIsOfferedOnlySoOftenToEachPlayer)
{
    SmartHandManager& hints = *SmartHandManager::getInstance();
    SmartHandAction action;
    // The limit comes from the game's own table. The hint must be free before each counted use and
    // blocked right after the last one.
    for (int times = Figure::getInstance()->getClientInitValue(6); times > 0; --times) {
        EXPECT_FALSE(hints.reachMaxTriggerTimes(kSmartDevelop));
        hints.increaseTriggerTimes(kSmartDevelop);
    }
    EXPECT_TRUE(hints.reachMaxTriggerTimes(kSmartDevelop));
    EXPECT_TRUE(hints.checkDevelop(action)) << "who asks for it is always led there";
    EXPECT_FALSE(hints.checkGather(action)) << "no city is known";
    // The uses are counted for each player, so another id starts with none.
    ++player().role.playerId;
    EXPECT_FALSE(hints.reachMaxTriggerTimes(kSmartDevelop));
}
