/*
 * Pins down the life cycle of a panel: the order of its hooks from opening to unloading, what
 * becomes of its layout, and how animations, lists and touches behave on the way. The fixture's
 * panel appends a word to a log at each hook, and heard() returns that log and empties it, so a
 * check covers what happened since the last call. Panels are opened through the manager or
 * directly, which gives different sequences. Time must be stepped for animations to end and for a
 * closed panel's rows to go.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiList.h"
#include "Game/Runtime/MessageCenter.h"
#include "engine/input/EventDispatcher.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/widget/Text.h"
#include "tests/Framework/PanelFixture.h"

namespace {

using UiTemplateTest = PanelTest;

void post(int message) { MessageCenter::sharedMessageCenter()->postMessage(message); }

TEST_F(UiTemplateTest, LivesInThisOrder)
{
    Panel* panel = add(kA);
    panels->openUi(kA);
    // The second refresh comes from the manager after the panel itself has finished opening; a
    // direct open() below runs it once.
    EXPECT_EQ(heard(), "config config init load bind afterBind adapt show refresh guide refresh");
    panels->openUi(kA);
    EXPECT_EQ(heard(), "") << "it is open already";
    post(kGreeting);
    EXPECT_EQ(heard(), "heard");

    // Hiding stops the message handling but keeps the layout, so the next opening skips load and
    // bind.
    panel->hide();
    post(kGreeting);
    EXPECT_EQ(heard(), "hide") << "a hidden panel hears nothing";
    panel->open(*findUiConfig(kA));
    EXPECT_EQ(heard(), "afterBind show refresh guide") << "its layout was still there";

    // Unlike hide(), this unloads the layout and takes the panel out of its parent, and a
    // destroy() afterwards has nothing to do.
    panel->close();
    EXPECT_EQ(heard(), "close unload guide");
    EXPECT_EQ(panel->getParent(), nullptr);
    panel->destroy();
    EXPECT_EQ(heard(), "") << "there was nothing left to close";
}

TEST_F(UiTemplateTest, AnnouncesItsCloseBeforeTheLayoutGoes)
{
    add(kA);
    panels->openUi(kA);
    heard();
    // Writes into the same log as the hooks, which makes the moment of the message visible: it
    // comes while the panel is still whole.
    whenPosted(575, [this](const void*) { life += "575"; });
    panels->closeUi(kA);
    EXPECT_EQ(heard(), "575 close unload guide");
}

TEST_F(UiTemplateTest, KeepsItsLayoutWhenAsked)
{
    Panel* panel = add(kA);
    panel->destroyOnClose = false;
    panel->stackUi = false;
    panels->openUi(kA);
    heard();
    // With destroyOnClose off, closing merely hides the panel and keeps the root node, so
    // reopening goes straight to afterBind.
    panel->close();
    EXPECT_EQ(heard(), "hide guide");
    EXPECT_FALSE(panel->isOpen());
    EXPECT_TRUE(panel->getRootNode());
    panels->openUi(kA);
    EXPECT_EQ(heard(), "config afterBind show refresh guide refresh");

    panels->clearStack(false);
    EXPECT_EQ(heard(), "close unload") << "a stage switch takes it all the same";

    // This flag goes further than destroyOnClose: clearing the stack, which unloaded the layout a
    // moment ago, now just hides the panel.
    panel->keepOnDestroy = true;
    panels->openUi(kA);
    heard();
    panels->clearStack(false);
    EXPECT_EQ(heard(), "hide");
    EXPECT_TRUE(panel->getRootNode());
}

TEST_F(UiTemplateTest, CallsTheGuideAtEachOpeningAlsoWhenItKeepsItsLayout)
{
    Panel* panel = add(kA);
    panel->delayNewGuide = true;
    panel->destroyOnClose = false;
    for (int openings = 0; openings < 2; ++openings) {
        panels->openUi(kA);
        panel->triggerNewGuide();
        // A second trigger within one opening is not counted, so two openings give 2 and not 4.
        // The mark must be reset by the opening, as the layout stays loaded in between.
        panel->triggerNewGuide();
        panel->close();
    }
    EXPECT_EQ(panel->guideQuestions, 2);
}

TEST_F(UiTemplateTest, LeavesNoTraceWithoutALayout)
{
    add(kA, "a");
    add(kB, "b");
    // Content that is no layout makes loading fail. The manager must then take B off the stack
    // again, and A, which B would have covered, must be back in view.
    file(findUiConfig(kB)->layoutFile, "no layout");
    panels->openUi(kA);
    EXPECT_EQ(panels->openUi(kB), nullptr);
    EXPECT_TRUE(isOpen(kA)) << "the panel below comes back";
    EXPECT_EQ(panels->getTopUiKindInStack(), kA);
    EXPECT_EQ(panels->getLastOpenedUi()->getKindID(), kA);
}

TEST_F(UiTemplateTest, MayCloseItselfWhileItOpens)
{
    add(kA, "a");
    Panel* panel = add(kB, "b");
    // Runs in the middle of openUi(), so the manager has to notice that the panel is gone, return
    // null and leave out its final refresh.
    panel->whenShown = [panel] { panel->closeWithAniamtionIfPosssible(); };
    panels->openUi(kA);
    heard();
    EXPECT_EQ(panels->openUi(kB), nullptr);
    EXPECT_EQ(heard().find("brefresh"), std::string::npos) << "its widgets are gone";
    EXPECT_TRUE(isOpen(kA));
    EXPECT_FALSE(isOpen(kB));
}

/// A list of rows with a button each; the button closes the panel.
struct ListPanel : UiTemplate {
    struct Row : UiComponent {
        static Row* create() { return make<Row>("ui/test/row.csb"); }
        void onInit() override { bind(txtNumber, "txt_number"); }
        void show(int entry, std::function<void(int)> choose)
        {
            txtNumber->setString(std::to_string(entry));
            // Binds the click together with the entry shown at this moment, so a row that shows
            // another entry later reports the new one.
            bindClick("btn_choose", [this, entry, choose] {
                // This closes the panel while the click handler of one of its rows is still
                // running, so row and label have to outlive the call.
                choose(entry);
                txtNumber->setString("chosen"); // the row must still be there
            });
        }
        engine::Text* txtNumber = nullptr;
    };
    void bindMembers() override
    {
        bindList(rows, "list", [this](Row* row, int index) {
            // Row 2 shows 20, the number the test expects after its tap.
            row->show(index * 10, [this](int entry) {
                chosen = entry;
                closeWithAniamtionIfPosssible();
            });
        });
        rows->setCount(100);
    }
    UiList<Row>* rows = nullptr;
    int chosen = -1;
};

TEST_F(UiTemplateTest, ARowMayCloseThePanelThatHoldsIt)
{
    file("ui/test/row.csb", R"(<layout size="400 100"><text name="txt_number" at="60 50"/>
        <button name="btn_choose" size="100 60" at="300 50"/></layout>)");
    file(findUiConfig(kA)->layoutFile, R"(<layout size="1334 750"><list name="list" size="400 500" at="100 100">
        <layout size="400 100"/></list></layout>)");
    const engine::RefPtr<ListPanel> panel = UiTemplate::make<ListPanel>();
    // Gives up the reference that came from make(); the pointer above keeps the panel alive beyond
    // its closing.
    panel->release();
    panels->registerUi(kA, panel);
    open(kA);
    // A weak pointer does not keep the list alive, so it can tell when the list is really gone.
    const engine::WeakPtr<UiListViewAutoCache> rows = panel->rows;
    EXPECT_EQ(text("txt_number"), "0");
    tap(rows->findItem(2)->getRootNode()->findByName("btn_choose"));
    EXPECT_EQ(panel->chosen, 20);
    EXPECT_FALSE(isOpen(kA));
    // The rows are released after the close, not during it, so a frame has to pass before the
    // check.
    step();
    EXPECT_FALSE(rows) << "a closed panel holds no rows";
    EXPECT_EQ(panel->rows, nullptr);
}

TEST_F(UiTemplateTest, PlaysAnimationsAndWhatFollowsThem)
{
    Panel* panel = add(kA);
    panels->openUi(kA);
    int calls = 0;
    panel->playUiAnimationWithCallBack("wave", [&] { ++calls; });
    // "wave" ends somewhere between 0.4 and 0.6 seconds, so the callback is due in the second
    // step.
    step(0.4);
    EXPECT_EQ(calls, 0);
    step(0.2);
    EXPECT_EQ(calls, 1);

    panel->playUiAnimationThenClose("wave");
    // Hiding the panel must also cancel the close that waits for the animation; otherwise the
    // reopened panel would shut within the next second.
    panel->hide();
    panels->openUi(kA);
    step(1);
    EXPECT_TRUE(isOpen(kA)) << "hiding it cancelled the close";
    panel->playUiAnimationThenClose("wave");
    step(1);
    EXPECT_FALSE(isOpen(kA));

    panels->openUi(kA);
    panel->playUiAnimationOnceThenLoop("wave", "wave");
    // More than two lengths of "wave" have passed, so what still plays is the loop.
    step(1.2);
    EXPECT_TRUE(panel->getTimeline()->isPlaying());
}

TEST_F(UiTemplateTest, SlidesOnlyWhenTheOptionSaysSo)
{
    Panel* panel = add(kA);
    panel->openAniType = kOpenFromTop;
    panel->closeAniType = kCloseLeft;
    GameOptions::GetInst()->enableUiAnimtion = 0;
    // With the option at 0 the panel stands in its place at once, and closing it takes no time
    // either.
    panels->openUi(kA);
    EXPECT_EQ(panel->getRootNode()->getPosition(), engine::Vec2());
    panel->closeWithAniamtionIfPosssible();
    EXPECT_FALSE(isOpen(kA));

    GameOptions::GetInst()->enableUiAnimtion = 1;
    panels->openUi(kA);
    // The slide starts one screen height, 750, above the final place and is over within half a
    // second.
    EXPECT_EQ(panel->getRootNode()->getPosition(), (engine::Vec2 { 0, 750 }));
    step(0.5);
    EXPECT_EQ(panel->getRootNode()->getPosition(), engine::Vec2());
    panel->closeWithAniamtionIfPosssible();
    panel->closeWithAniamtionIfPosssible(); // a second tap on the button
    step(0.25);
    // 667 is half the width of 1334: after 0.25 seconds the panel is more than halfway out to the
    // left, and 0.1 later it is closed.
    EXPECT_LT(panel->getRootNode()->getPositionX(), -667);
    step(0.1);
    EXPECT_FALSE(isOpen(kA));
}

TEST_F(UiTemplateTest, LetsNoTouchThrough)
{
    const auto addTarget = [this] {
        auto* listener = engine::TouchListener::create();
        // Notes the touch in the log and claims it by returning true.
        listener->onBegan = [this](engine::Touch*) { return life += "touched", true; };
        engine::Director::getInstance()->getEventDispatcher()->addListener(listener, panels->getUiLayer());
    };
    // The target sits on the layer below the panels, so a touch reaches it when the panel in front
    // is hidden or lets touches pass.
    addTarget();
    Panel* panel = add(kA);
    panels->openUi(kA);
    heard();
    tap(engine::Vec2 { 600, 400 });
    EXPECT_EQ(heard(), "");
    panel->hide();
    heard();
    tap(engine::Vec2 { 600, 400 });
    EXPECT_EQ(heard(), "touched");
    panel->swallowTouches = false;
    panels->openUi(kA);
    heard();
    tap(engine::Vec2 { 600, 400 });
    EXPECT_EQ(heard(), "touched");
}

} // namespace
