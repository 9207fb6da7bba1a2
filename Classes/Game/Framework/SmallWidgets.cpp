/*
 * Adds hold-to-repeat, whole-number steps, editing and counting to widgets that belong to a
 * layout. Each helper points to its widget weakly, so the widget may go first. In the other
 * direction, the lambdas handed to a widget or to the scheduler don't keep the helper alive: they
 * hold it weakly or are removed in its destructor. The button and slider pointers come before
 * their listeners, because with an empty pointer nothing gets hooked up.
 */
#include "Game/Framework/SmallWidgets.h"

#include "Game/Data/Columns.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/loop/Director.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"

#include <algorithm>
#include <cmath>

static constexpr const char* kRollKey = "RollNumberAction";

void UiTouchingButton::addTouchingEventListener(std::function<void(engine::Ref*)> callback, float delay, float pause)
{
    repeat = std::move(callback);
    firstDelay = delay;
    interval = pause;
    if (!button)
        return;
    // Began starts the first wait. The end of the touch stops the button's actions, which ends
    // that wait as well as the chain of repeats from refreshTimer; other actions on the button
    // stop with them.
    button->setTouchCallback(
        [weak = engine::WeakPtr<UiTouchingButton>(this)](engine::Widget* sender, engine::TouchPhase phase) {
            if (phase == engine::TouchPhase::Began && weak)
                HelperUtils::performFuntionDelay(
                    sender,
                    [weak] {
                        if (weak)
                            weak->refreshTimer();
                    },
                    weak->firstDelay);
            else if (phase == engine::TouchPhase::Ended || phase == engine::TouchPhase::Cancelled)
                sender->stopAllActions();
        });
}

void UiTouchingButton::refreshTimer()
{
    // The callback may drop the last reference to this helper, so one is held until the next wait
    // is set up.
    const engine::RefPtr<UiTouchingButton> alive = this;
    if (repeat)
        repeat(this);
    // Each call queues the next one. With a firstDelay of 0.5 and an interval of 0.1 the calls
    // come at about 0.5, 0.6 and 0.7 seconds.
    HelperUtils::performFuntionDelay(
        button,
        [weak = engine::WeakPtr<UiTouchingButton>(this)] {
            if (weak)
                weak->refreshTimer();
        },
        interval);
}

UiBoundSlider::~UiBoundSlider()
{
    // The slider's lambda holds a plain this, and the slider can outlive this object, so the
    // lambda must be taken out here.
    if (slider)
        slider->addEventListener(nullptr);
}

void UiBoundSlider::buildBounds(int min, int max)
{
    minimum = min;
    maximum = max;
}

void UiBoundSlider::addEventListener(Listener callback)
{
    listener = std::move(callback);
    if (slider)
        slider->addEventListener([this](engine::Slider*, engine::Slider::Event event) { onSlider(event); });
}

/// Without a way to go the knob stands at its end.
int UiBoundSlider::toPercent(int number) const
{
    return minimum < maximum && maximum != 0 ? number * 100 / maximum : 100;
}

void UiBoundSlider::setValue(int number)
{
    // std::clamp must not get a lower bound above the upper one, so without a real range the
    // number is kept as given.
    value = minimum < maximum ? std::clamp(number, minimum, maximum) : number;
    if (slider)
        slider->setPercent(toPercent(value));
    // The listener also hears of values set by code, not just by touch. Calling setValue from it
    // would come straight back here.
    if (listener)
        listener(slider, engine::Slider::kPercentChanged);
}

void UiBoundSlider::onSlider(int event)
{
    const engine::RefPtr<UiBoundSlider> alive = this;
    if (event != engine::Slider::kBallCancelled) {
        // toPercent cuts off fractions, and rounding up undoes that: with bounds 1 and 7, value 3
        // gives 300 / 7 = 42 percent, and 42 * 7 / 100 = 2.94 goes back up to 3. A press rounds
        // down, here to 2. The knob then moves to the percent of the whole number.
        const double exact = slider->getPercent() * maximum / 100.0;
        const double whole = event == engine::Slider::kBallPressed ? std::floor(exact) : std::ceil(exact);
        value = maximum == 0 ? minimum : std::max(minimum, static_cast<int>(whole));
        slider->setPercent(toPercent(value));
    }
    if (listener)
        listener(slider, event);
}

void UiInputField::bindField(engine::TextField* field) { editBox = HelperUtils::replaceTextFieldWithEditBox(field); }

std::string UiInputField::getString() const { return editBox ? editBox->getString() : std::string(); }

void UiInputField::setString(const std::string& text)
{
    if (editBox)
        editBox->setString(text);
}

RollNumberAction* RollNumberAction::create(engine::Text* text, float duration, int startValue)
{
    return engine::make<RollNumberAction>(text, duration, startValue);
}

RollNumberAction::~RollNumberAction() { stop(); }

bool RollNumberAction::init(engine::Text* label, float seconds, int startValue)
{
    text = label;
    duration = seconds;
    shown = from = startValue;
    return true;
}

void RollNumberAction::show(int number)
{
    shown = number;
    if (text)
        text->setString(HelperUtils::strFromInt(number, 0));
}

void RollNumberAction::stop()
{
    if (!idle)
        engine::Director::getInstance()->getScheduler()->unschedule(this, kRollKey);
    idle = true;
}

void RollNumberAction::rollTo(int target)
{
    if (shown == target) {
        show(target);
        stop();
        return;
    }
    // A new target during a roll starts from the number on display with a fresh duration. The
    // running schedule is reused; idle keeps it from being registered twice.
    from = shown;
    to = target;
    elapsed = 0;
    if (idle)
        engine::Director::getInstance()->getScheduler()->schedule([this](float dt) { update(dt); }, this, 0, kRollKey);
    idle = false;
}

void RollNumberAction::update(float dt)
{
    elapsed += dt;
    if (elapsed >= duration) {
        // The target is shown as an int, so float rounding in the steps can't affect the last
        // number. A duration of 0 ends here too, before the division below.
        show(to);
        stop();
        return;
    }
    // Linear: from 10 to 20 in 2 seconds, after 0.5 seconds this is 0.5 * 10 / 2 + 10 = 12.5
    // before truncate.
    show(truncate(elapsed * static_cast<float>(to - from) / duration + static_cast<float>(from)));
}

void RollNumberAction::setNum(int number)
{
    stop();
    from = to = number;
    elapsed = 0;
    show(number);
}
