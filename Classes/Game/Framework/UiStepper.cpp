/*
 * Ties a slider and two buttons to one clamped integer. User input from all three ends in
 * choose(), which tells the action of a real change, while setRange() and setValue() bring slider
 * and number into line. The slider counts from 0 to most - least, so its percent is an offset from
 * least.
 */
#include "Game/Framework/UiStepper.h"

#include "Game/Framework/UiBinding.h"
#include "engine/widget/Controls.h"

#include <algorithm>

void UiBinding::bindStepper(UiStepper*& member, std::string_view slider, std::string_view minus, std::string_view plus,
    std::function<void(int)> action)
{
    UiStepper* stepper = keep(engine::make<UiStepper>(getWidget<engine::Slider>(slider), std::move(action)));
    hold(member, stepper);
    for (const auto& [name, direction] : { std::pair(minus, -1LL), std::pair(plus, 1LL) }) {
        bindClick(name, [stepper, sign = direction] {
            stepper->heldStep = 1; // a hold ends with a click
            stepper->choose(stepper->value + sign);
        });
        // Repeats add 1, 2, 3 and so on: three of them starting at 10 give 11, 13 and 16.
        bindHold(name, [stepper, sign = direction] { stepper->choose(stepper->value + sign * stepper->heldStep++); });
    }
}

bool UiStepper::init(engine::Slider* bar, std::function<void(int)> action)
{
    slider = bar;
    onChanged = std::move(action);
    slider->addEventListener([this](engine::Slider*, engine::Slider::Event event) {
        if (event == engine::Slider::kPercentChanged)
            choose(least + slider->getPercent());
    });
    setRange(0, 0);
    return true;
}

void UiStepper::setRange(int lowest, int highest)
{
    least = lowest;
    most = std::max(lowest, highest);
    slider->setMaxPercent(most - least);
    // Clamps the old number into the new bounds: 8 becomes 5 when the range turns to 0 to 5.
    setValue(value);
}

void UiStepper::setValue(int number)
{
    value = std::clamp(number, least, most);
    slider->setPercent(value - least);
}

void UiStepper::choose(long long number)
{
    const int before = value;
    // The clamp is done in long long, so a step past the limits of int can't overflow first.
    setValue(static_cast<int>(std::clamp<long long>(number, least, most)));
    if (value != before)
        onChanged(value);
}
