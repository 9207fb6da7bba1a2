/*
 * Random changes are made to a tree of widgets while those widgets are telling of touches, moves
 * and layouts. The widgets carry callbacks that lead back into the same routine, so one change can
 * set off others inside it. A counter of the nesting bounds this, and a random source with a fixed
 * seed gives the same numbers in each run. The test repeats a change, a touch and a frame 30000
 * times, then takes the tree down with further changes switched off.
 */
#include "engine/action/Action.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText.h"
#include "engine/widget/TextInputs.h"
#include "tests/support/SceneTest.h"

#include <random>

namespace {

using namespace engine;

/// Whatever widgets tell, the listener changes the widgets around it. It holds under the address sanitizer.
class ChangingWidgetsTest : public SceneTest {
protected:
    // Gives 0 to end - 1, so end has to be above zero: a remainder by zero is undefined.
    int draw(int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); }
    float length(int end) { return static_cast<float>(draw(end)); }

    // Walks down from the scene at random. At a node with children it goes on with a chance of 4
    // in 5, so it can stop at a panel as well as at a leaf. The result is null when the node it
    // stops at is no widget, and the caller has to check for that.
    Widget* anyWidget()
    {
        Node* node = scene;
        while (node->countChildren() > 0 && draw(5) != 0)
            node = node->getChildren()[static_cast<size_t>(draw(node->countChildren()))];
        return dynamic_cast<Widget*>(node);
    }

    Widget* makeWidget()
    {
        // Takes any arguments, so that one lambda fits the differing signatures of the callbacks
        // below.
        const auto later = [this](auto&&...) { changeSomething(); };
        Widget* made = nullptr;
        switch (draw(9)) {
        case 0:
        case 1: {
            auto* list = ListView::create();
            list->addEventListener(later);
            list->setItemCallback(later);
            list->setJumpCallback(later);
            list->setItemModel(Layout::create());
            list->getItemModel()->setContentSize({ 100, 30 });
            list->getItemModel()->setTouchEnabled(true);
            list->setItemCount(draw(20));
            list->setBounceEnabled(draw(2) == 0);
            made = list;
            break;
        }
        case 2: {
            auto* pages = PageView::create();
            pages->addEventListener(later);
            for (int i = draw(4); i > 0; --i)
                pages->addPage(Layout::create());
            made = pages;
            break;
        }
        case 3: {
            auto* slider = Slider::create();
            slider->addEventListener(later);
            made = slider;
            break;
        }
        case 4: {
            auto* box = CheckBox::create();
            box->addEventListener(later);
            made = box;
            break;
        }
        case 5: {
            auto* field = TextField::create();
            field->addEventListener(later);
            made = field;
            break;
        }
        case 6: {
            auto* layout = Layout::create();
            if (draw(2) == 0)
                layout->setMultiTouchCallback(later);
            made = layout;
            break;
        }
        default:
            made = Button::create();
        }
        made->ignoreContentAdaptWithSize(false);
        made->setContentSize({ 50 + length(150), 50 + length(150) });
        made->setPosition(length(200), length(200));
        made->setSwallowTouches(draw(3) == 0);
        if (draw(2) == 0)
            made->setClickCallback(later);
        if (draw(3) == 0)
            made->setTouchCallback(later);
        return made;
    }

    void changeSomething()
    {
        // Depths 0 to 5 pass, so at most six calls run inside one another.
        if (depth > 5) // one change may tell of itself, and so on
            return;
        ++depth;
        ++changes;
        // Held by a reference, since a listener that runs during the change may take this very
        // widget out of the tree.
        const RefPtr<Widget> widget = anyWidget();
        const RefPtr<ListView> list = dynamic_cast<ListView*>(widget.get());
        switch (draw(19)) {
        case 0:
        case 1:
        case 2:
        case 3:
        case 4:
            (widget ? static_cast<Node*>(widget.get()) : scene)->addChild(makeWidget(), draw(3) - 1);
            break;
        case 5:
            if (widget)
                widget->removeFromParent();
            break;
        case 6:
            if (widget)
                widget->removeAllChildren();
            break;
        case 7:
            if (widget)
                widget->setTouchEnabled(draw(2) == 0);
            break;
        case 8:
            if (widget)
                widget->setVisible(draw(3) != 0);
            break;
        case 9:
            if (widget)
                widget->setEnabled(draw(3) != 0);
            break;
        case 10:
            layOut(scene);
            break;
        case 11:
            if (widget)
                widget->setContentSize({ length(300), length(300) });
            break;
        case 12:
            if (list)
                list->setItemCount(draw(40));
            break;
        case 13:
            if (list)
                list->jumpToItem(draw(40), { 0, 1 }, { 0, 1 });
            break;
        case 14:
            if (list)
                list->removeItem(draw(10));
            break;
        case 15:
            if (list)
                list->scrollToBottom(0.1f);
            break;
        case 16:
            if (list)
                list->appendItem(makeWidget());
            break;
        case 17:
            if (list)
                list->doLayout();
            break;
        case 18:
            if (widget && widget->getParent() != scene)
                scene->addChild(widget); // the guide takes a widget out and puts it above all
            break;
        }
        --depth;
    }

    std::mt19937 random { 8 };
    int depth = 0;
    int changes = 0;
};

TEST_F(ChangingWidgetsTest, Holds)
{
    View* view = director->getView();
    for (int i = 0; i < 30000; ++i) {
        changeSomething();
        // Of seven rounds the first begins a touch, the next four move it and the last two end or
        // cancel it: i = 12 leaves 5, which gives phase 2 or 3.
        const auto phase = static_cast<TouchPhase>(i % 7 == 0 ? 0 : i % 7 < 5 ? 1 : 2 + draw(2));
        // The view counts y from above, so with a height of 750 the touches fall into the lowest
        // 300 units of the scene.
        const float x = length(300), y = 750 - length(300);
        draw(8) == 0 ? view->simulateTouch(phase, 99999999, x, y) : view->injectTouch(phase, draw(2), x, y);
        frame();
        if (scene->countChildren() > 30)
            scene->removeAllChildren();
    }
    // The loop alone makes 30000 changes, so more than 10000 have to come from listeners.
    EXPECT_GT(changes, 40000);
    // This is above the bound in changeSomething, so listeners that hear of the removal can't put
    // new widgets into the scene.
    depth = 100; // enough
    scene->removeAllChildren();
    drainAutoreleasePool();
    EXPECT_EQ(scene->countChildren(), 0);
}

} // namespace
