/*
 * Drives small widget helpers with simulated touches and simulated time: a button that repeats
 * while held, a slider tied to whole numbers, a label that rolls to a number and a text field
 * swapped for an edit box. The tests first put an engine widget into the scene through place(),
 * then attach the helper to it. After that they move a finger or let time run, and read the
 * outcome from the widget, the helper or what a callback recorded.
 */
#include "Game/Framework/SmallWidgets.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"
#include "tests/support/EngineTest.h"

namespace {

using engine::Slider;

struct SmallWidgetsTest : EngineTest {
    template <class Widget> Widget* place(Widget* widget)
    {
        // Centred on (400, 300), the widget reaches from 300 to 500 across; the slider test
        // computes its touch points from these edges.
        widget->setContentSize({ 200, 40 });
        widget->setPosition(400, 300);
        scene->addChild(widget);
        step(0);
        return widget;
    }
};

TEST_F(SmallWidgetsTest, AHeldButtonRepeats)
{
    engine::Button* button = place(engine::Button::create());
    engine::RefPtr<UiTouchingButton> touching = UiTouchingButton::create();
    int calls = 0;
    touching->button = button;
    // The first call comes after 1 second and the next ones 0.2 apart: none at 0.9, one at 1.1,
    // and by 1.5 the calls of 1.0, 1.2 and 1.4 make three.
    touching->addTouchingEventListener([&](engine::Ref* sender) { calls += sender == touching.get(); }, 1, 0.2f);
    touchDown(400, 300);
    run(0.9f);
    EXPECT_EQ(calls, 0);
    run(0.2f);
    EXPECT_EQ(calls, 1);
    run(0.4f);
    EXPECT_EQ(calls, 3);
    up(400, 300);
    run(1);
    EXPECT_EQ(calls, 3);

    touchDown(400, 300);
    // The finger is still down here, so the helper ends in the middle of a hold, and the two
    // seconds that follow reach past its first delay.
    touching = nullptr;
    run(2);
    EXPECT_EQ(calls, 3) << "its owner let it go while it was held";
}

TEST_F(SmallWidgetsTest, ASliderPicksWholeNumbers)
{
    Slider* slider = place(Slider::create());
    const engine::RefPtr<UiBoundSlider> bounds = UiBoundSlider::create();
    std::vector<int> events;
    bounds->slider = slider;
    bounds->addEventListener([&](engine::Ref* sender, int event) {
        EXPECT_EQ(sender, slider);
        events.push_back(event);
    });
    // The value is held within its bounds, and the percentage is taken of the maximum, not of the
    // way from minimum to maximum: 4 in 1..10 gives 40, and 0 in 3..10 becomes 3 and gives 30.
    // Equal bounds leave the value alone, so 15 stays 15, and a maximum of 0 gives 100.
    static constexpr struct {
        int min, max, value, stored, percent;
    } kCases[] = { { 1, 10, 4, 4, 40 }, { 1, 10, 15, 10, 100 }, { 3, 10, 0, 3, 30 }, { 5, 5, 15, 15, 100 },
        { 0, 0, 0, 0, 100 }, { -5, 0, -2, -2, 100 } };
    for (const auto& [min, max, value, stored, percent] : kCases) {
        bounds->buildBounds(min, max);
        bounds->setValue(value);
        EXPECT_EQ(bounds->getValue(), stored) << min << ".." << max;
        EXPECT_EQ(slider->getPercent(), percent) << min << ".." << max;
    }
    EXPECT_EQ(events, std::vector(std::size(kCases), 0));

    bounds->buildBounds(1, 10);
    bounds->setValue(1);
    events.clear();
    // The ball's position is relative to the slider, while touches are in world coordinates.
    const engine::Vec2 ball = slider->toWorldSpace(slider->getBall()->getPosition());
    touchDown(ball.x, ball.y);
    // 35 percent of the width stands for 3.5 of 10, which rounds to 4 and moves the ball on to 40.
    moveTo(300 + 200 * 0.35f, 300);
    EXPECT_EQ(bounds->getValue(), 4);
    EXPECT_EQ(slider->getPercent(), 40) << "the ball snaps to the whole number";
    // Far left of the slider the value stops at the minimum of 1, not at 0.
    moveTo(0, 300);
    up(0, 300);
    EXPECT_EQ(bounds->getValue(), 1);
    EXPECT_EQ(events.front(), Slider::kBallPressed);
    EXPECT_EQ(events.back(), Slider::kBallReleased);

    bounds->buildBounds(-5, 0); // the formula would divide by the maximum
    touchDown(300, 300);
    moveTo(350, 300);
    EXPECT_EQ(bounds->getValue(), -5);
    EXPECT_EQ(slider->getPercent(), 100);
}

TEST_F(SmallWidgetsTest, ANumberRollsToItsTarget)
{
    engine::Text* text = place(engine::Text::create("", "", 20));
    engine::RefPtr<RollNumberAction> roll = RollNumberAction::create(text, 1, 100);
    // Creating the action leaves the label untouched; a roll to the number it already holds then
    // writes it at once.
    EXPECT_EQ(text->getString(), "");
    roll->rollTo(100);
    EXPECT_EQ(text->getString(), "100");
    roll->rollTo(200);
    run(0.5f);
    EXPECT_NEAR(std::stoi(text->getString()), 150, 3);
    roll->rollTo(50); // from where it is, in a whole second again
    run(0.9f);
    EXPECT_NE(text->getString(), "50");
    run(0.2f);
    EXPECT_EQ(text->getString(), "50");

    roll->rollTo(0);
    // Setting a number ends the roll to 0, which would otherwise still be under way half a second
    // later.
    roll->setNum(7);
    run(0.5f);
    EXPECT_EQ(text->getString(), "7");

    roll->rollTo(1'000);
    // First the label leaves the scene in mid-roll, then the action goes as well; the steps merely
    // have to run through.
    text->removeFromParent();
    run(0.5f);
    roll = nullptr;
    run(1);
}

TEST_F(SmallWidgetsTest, ATextFieldBecomesAnEditBox)
{
    engine::TextField* field = place(engine::TextField::create());
    field->setName("input_name");
    const engine::RefPtr<UiInputField> input = UiInputField::create();
    EXPECT_EQ(input->getString(), "");
    input->bindField(field);
    input->setString("Bob");
    EXPECT_EQ(input->getString(), "Bob");
    // The edit box takes over the field's name, so a search by name finds the replacement.
    EXPECT_EQ(scene->findByName("input_name"), input->getEditBox());
}

} // namespace
