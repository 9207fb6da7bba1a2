#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"

#include <functional>

/// A count between two bounds, chosen with a slider and with minus and plus: what bindStepper() gives. A button that is
/// held repeats, each time by one more.
class UiStepper : public engine::Ref {
public:
    bool init(engine::Slider* bar, std::function<void(int)> action);

    // Neither tells the action; both keep the value within the bounds.
    void setRange(int lowest, int highest);
    void setValue(int number);
    int getValue() const { return value; }
    int getMost() const { return most; }

private:
    friend class UiBinding;
    void choose(long long number);

    engine::Slider* slider = nullptr;
    std::function<void(int)> onChanged;
    int least = 0;
    int most = 0;
    int value = 0;
    int heldStep = 1;
};
