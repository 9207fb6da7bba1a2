/*
 * Checks the helpers that move things on the screen: delayed calls, list animations, typed texts,
 * progress bars, swipes and shaking. A test puts nodes into the scene, starts a helper and
 * advances time with step() and run(), so that the state between start and end can be checked too.
 * Callbacks add to one counter, which shows a call that is missing as well as one too many.
 * Positions follow from the fixed sizes of the lists and rows.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"
#include "tests/support/EngineTest.h"

namespace {

struct HelperUtilsScreenTest : EngineTest {
    /// Rows of 100 units, each with a child that fills it.
    engine::ListView* addList(int rows)
    {
        engine::ListView* list = engine::ListView::create();
        // At this height five rows of 100 are in view; further ones begin outside it.
        list->setContentSize({ 600, 500 });
        for (int i = 0; i < rows; ++i) {
            engine::Layout* row = engine::Layout::create();
            row->setContentSize({ 600, 100 });
            engine::Layout* child = engine::Layout::create();
            child->setContentSize({ 600, 100 });
            row->addChild(child);
            list->appendItem(row);
        }
        scene->addChild(list);
        // Lets the list lay out its rows without any time passing, since the tests read positions
        // right away.
        step(0);
        return list;
    }
    int calls = 0;
    std::function<void()> call = [this] { ++calls; };
};

TEST_F(HelperUtilsScreenTest, ADelayedCallDiesWithItsNode)
{
    // None of these four calls may arrive: the first has no delay, the second no node, the third
    // is stopped by its tag, and the fourth loses its node before the time is up.
    HelperUtils::performFuntionDelay(scene, call, 0);
    HelperUtils::performFuntionDelay(nullptr, call, 1);
    HelperUtils::performFuntionDelay(scene, call, 0.2f, 7);
    scene->stopActionByTag(7);
    engine::Node* node = engine::Node::create();
    scene->addChild(node);
    HelperUtils::performFuntionDelay(node, call, 0.2f);
    node->removeFromParent();
    run(0.5f);
    EXPECT_EQ(calls, 0);
    HelperUtils::performFuntionDelay(scene, call, 0.2f);
    run(0.5f);
    EXPECT_EQ(calls, 1);
}

TEST_F(HelperUtilsScreenTest, ARowLeavesAndTheOthersFollow)
{
    engine::ListView* list = addList(4);
    // The helper is given a node deep inside a row and has to climb up to the row itself.
    engine::Node* deep = engine::Node::create();
    list->getItem(1)->getChildren().front()->addChild(deep);
    const float before = list->getItem(2)->getPositionY();
    HelperUtils::removeListItemWithAniamtion(deep, call, 1);
    EXPECT_EQ(list->getItem(1)->getAnchorPoint(), (engine::Vec2 { 0.5f, 1 }));
    // The anchor moves to the middle of the upper edge, so the position must change for the row to
    // stay in place. Half of 600 gives 300. Row 1 starts 100 above row 2 and its upper edge lies
    // 100 higher, hence 200.
    EXPECT_EQ(list->getItem(1)->getPosition(), (engine::Vec2 { 300, before + 200 })) << "it stays where it was";
    run(0.3f);
    EXPECT_EQ(calls, 1);
    // When the callback comes, the row is invisible but still item 1 of the list. Row 2 has moved
    // up by the height of one row.
    EXPECT_EQ(list->getItem(1)->getOpacity(), 0);
    EXPECT_EQ(list->getItem(2)->getPositionY(), before + 100);

    HelperUtils::removeListItemWithAniamtion(scene, call, 1);
    EXPECT_EQ(calls, 2) << "no list, no animation";
    // A list of four has no row 9. Unlike a node outside any list, this gives no callback at all.
    HelperUtils::removeListItemWithAniamtion(list, 9, call, 1);
    run(1);
    EXPECT_EQ(calls, 2) << "there is no such row";
    HelperUtils::removeListItemWithAniamtion(list, 0, call, 2);
    run(0.4f);
    EXPECT_EQ(calls, 3);
}

TEST_F(HelperUtilsScreenTest, RowsComeInOneAfterTheOther)
{
    engine::ListView* list = addList(10);
    HelperUtils::playListEnterAnimation(list, 0.2f, 0.1f);
    const auto child = [list](int row) { return list->getItem(row)->getChildren().front(); };
    EXPECT_FALSE(child(0)->isVisible());
    // Row 7 is beyond the five in view, so it is not hidden and takes no part in the animation.
    EXPECT_TRUE(child(7)->isVisible()) << "out of view";
    run(0.1f);
    // A tenth of a second brings in the first row, while the third still waits for its turn.
    EXPECT_TRUE(child(0)->isVisible());
    EXPECT_FALSE(child(2)->isVisible());
    run(1);
    EXPECT_EQ(child(4)->getPosition(), engine::Vec2());
    EXPECT_EQ(child(4)->getOpacity(), 255);
}

TEST_F(HelperUtilsScreenTest, TextsAreTyped)
{
    engine::Text* text = engine::Text::create("", "", 20);
    scene->addChild(text);
    // The name stands there from the beginning, and just the text behind it is typed.
    HelperUtils::doTalkAction(text, "a😀b", "Bob: ");
    run(0.05f);
    EXPECT_EQ(text->getString(), "Bob: a");
    run(0.03f);
    EXPECT_EQ(text->getString(), "Bob: a😀") << "a face is no half";
    run(1);
    EXPECT_EQ(text->getString(), "Bob: a😀b");

    // Three more a step: 300 / 133 + 1.
    HelperUtils::doTalkAction(text, std::string(300, 'x'), "");
    // At one step in 0.03 seconds, 1.6 seconds hold 53 steps, and 53 times 3 is 159. The tolerance
    // allows two steps either way.
    run(1.6f);
    EXPECT_NEAR(text->getString().size(), 159, 6);

    RichTextEx* rich = RichTextEx::create();
    scene->addChild(rich);
    HelperUtils::doRichTalkAction(rich, "<color=1,2,3>abc</>d");
    EXPECT_EQ(rich->getRealText(), "") << "nobody reads ahead";
    run(0.08f);
    // The tags take no step and never appear: two steps give two visible letters.
    EXPECT_EQ(rich->getRealText(), "ab");
    run(1);
    EXPECT_EQ(rich->getRealText(), "abcd");
}

TEST_F(HelperUtilsScreenTest, AProgressBarPassesItsEnd)
{
    engine::LoadingBar* bar = engine::LoadingBar::create();
    scene->addChild(bar);
    bar->setPercent(80);
    // Values above 100 mean a further round. From 80 to 130 are 50 points in one second: 0.3
    // seconds give 95, 0.6 seconds give 110, shown as 10, and the end is shown as 30.
    HelperUtils::doLoadingBarAction(bar, 130, 1);
    run(0.3f);
    EXPECT_NEAR(bar->getPercent(), 95, 2);
    run(0.3f);
    EXPECT_NEAR(bar->getPercent(), 10, 2);
    run(1);
    EXPECT_EQ(bar->getPercent(), 30);
    // A lower goal without a full round brings the bar down to it.
    HelperUtils::doLoadingBarAction(bar, 10, 0.2f);
    run(0.5f);
    EXPECT_EQ(bar->getPercent(), 10);
    // From 10 to 240 the bar passes its end twice and stops at 40.
    HelperUtils::doLoadingBarAction(bar, 240, 0.2f); // two levels
    run(1);
    EXPECT_EQ(bar->getPercent(), 40);
    bar->setPercent(80.9f);
    HelperUtils::doLoadingBarAction(bar, 100.5f, 0.2f); // just risen
    run(1);
    // The fraction survives the passage: 100.5 less one full round is exactly 0.5.
    EXPECT_EQ(bar->getPercent(), 0.5f);
}

TEST_F(HelperUtilsScreenTest, ASwipeNeedsItsDistance)
{
    engine::Layout* page = engine::Layout::create();
    page->setContentSize({ 1334, 750 });
    scene->addChild(page);
    GameOptions::GetInst()->slideGenstureDistance = 50;
    std::vector<int> swipes;
    HelperUtils::bindSlideGesture(page, [&](int direction) { swipes.push_back(direction); });
    page->setTouchEnabled(true);
    const auto swipe = [&](float distance) {
        // The drag moves the page, so each swipe has to start from the origin again.
        page->setPosition(0, 0);
        step(0);
        touchDown(600, 300);
        moveTo(600 + distance, 300);
        up(600 + distance, 300);
    };
    swipe(49);
    run(0.3f);
    EXPECT_EQ(page->getPosition(), engine::Vec2()) << "it springs back";
    // Exactly the set distance is enough. To the right gives 1, to the left -1.
    swipe(50);
    swipe(-70);
    EXPECT_EQ(swipes, (std::vector { 1, -1 }));
}

TEST_F(HelperUtilsScreenTest, AShakenNodeComesToRestInItsPlace)
{
    engine::Node* node = engine::Node::create();
    scene->addChild(node);
    // The node stands at the origin, so the place of rest comes from the argument and not from the
    // node.
    HelperUtils::shakeNode(node, { 10, 20 }, 30);
    float highest = 0;
    for (int i = 0; i < 130; ++i) {
        step();
        EXPECT_EQ(node->getPositionX(), 10);
        highest = std::max(highest, node->getPositionY());
    }
    // The movement is vertical and has to be visible, more than 10 above the rest at 20, but below
    // 20 + 45 = 65. At the end no offset and no action may remain.
    EXPECT_GT(highest, 30);
    EXPECT_LT(highest, 20 + 1.5f * 30);
    EXPECT_EQ(node->getPosition(), (engine::Vec2 { 10, 20 }));
    EXPECT_EQ(node->countActions(), 0);
}

TEST_F(HelperUtilsScreenTest, SmallLayoutHelpers)
{
    engine::ListView* list = addList(8);
    EXPECT_EQ(HelperUtils::getListViewPositionToTop(list), engine::Vec2());
    // Eight rows are 800 high in a view of 500, so the container lies at -300 when the list is at
    // its top. At -200 it has moved by 100.
    list->setInnerContainerPosition({ 0, -200 });
    EXPECT_EQ(HelperUtils::getListViewPositionToTop(list), (engine::Vec2 { 0, 100 }));

    list->setItemMargin(5);
    engine::Layout* item = engine::Layout::create();
    item->setContentSize({ 100, 50 });
    item->setScale(0.5f);
    // The scale counts: 100 times 0.5 is 50. Three items and the two gaps between them give 3 * 50
    // + 2 * 5 = 160, and a single item has no gap.
    HelperUtils::layoutListviewItem(list, item, 3);
    EXPECT_EQ(list->getContentSize().width, 160);
    HelperUtils::layoutListviewItem(list, item, 1);
    EXPECT_EQ(list->getContentSize().width, 50);

    HelperUtils::rotateNode(item, { 1, 0 }, { 0, 1 });
    EXPECT_NEAR(item->getRotation(), 90, 0.01);

    engine::Button* tab = engine::Button::create();
    engine::Text* title = engine::Text::create("Tab", "", 20);
    // The helper finds the title by this name. A chosen tab is disabled, so it cannot be pressed
    // again.
    title->setName("txt_tab_title");
    tab->addChild(title);
    HelperUtils::setTabProperty(tab, true);
    EXPECT_FALSE(tab->isEnabled());
    EXPECT_EQ(title->getPositionX(), 16);
    HelperUtils::setTabProperty(tab, false);
    EXPECT_TRUE(tab->isEnabled());
}

} // namespace
