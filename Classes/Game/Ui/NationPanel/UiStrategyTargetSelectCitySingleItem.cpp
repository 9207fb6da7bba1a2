/*
 * Draws one city in the target picker and reports taps on it. A tap flips the cell's own state
 * first and then tells the open picker, while the picker's panel can be absent. Separately,
 * setInCamera switches the background and lets the picture pulse when the city lies inside the
 * frame.
 */
#include "Game/Ui/NationPanel/UiStrategyTargetSelectCitySingleItem.h"

#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationStrategyTargetSelectCityPanel.h"
#include "engine/action/Action.h"

static constexpr int kLargeFrame = 0, kMiddleFrame = 5, kSmallFrame = 10; // of the city's picture
static constexpr int kPulseTag = 1;

engine::Action* pulseTwice(float scale)
{
    static constexpr float kSeconds = 0.2f;
    // Each swell and shrink takes 0.4 seconds, so the two rounds last 0.8.
    return engine::repeat(engine::sequence(engine::scaleTo(kSeconds, scale), engine::scaleTo(kSeconds, 1.0f)), 2);
}

void UiStrategyTargetSelectCitySingleItem::onInit()
{
    bind(txtName, "txt_city");
    bind(markChosen, "spr_choose");
    bindAll(backgrounds, { "img_bg_out_camera", "img_bg_in_camera" });
    bindPart(picture, "node_city_component", "ui/nation/nationStrategyCitySelectEffect.csb");
    picture->gotoFrameAndPause(kSmallFrame);
    const auto toggle = [this] {
        // setSelected changes only this cell, so the picker hears of taps alone and not of
        // selections set by code.
        setSelected(!isSelected);
        if (auto* picker = findOpenPanel<UiNationStrategyTargetSelectCityPanel>())
            picker->setCitySelected(cityId, isSelected);
    };
    nation::shrinkWhilePressed(bindTouchArea("touch", toggle, kClickSound), getWidget("nodeCenter"), 0.98f);
}

void UiStrategyTargetSelectCitySingleItem::setCityID(int id)
{
    cityId = id;
    const auto* city = findConfig<CityConfig>(id);
    if (!city)
        return;
    setText(txtName, city->name);
    // Types below kCantonCity get the large picture, that type the middle one and higher types the
    // small one.
    picture->gotoFrameAndPause(city->cityType < kCantonCity ? kLargeFrame
            : city->cityType == kCantonCity                 ? kMiddleFrame
                                                            : kSmallFrame);
}

void UiStrategyTargetSelectCitySingleItem::setSelected(bool selected)
{
    isSelected = selected;
    markChosen->setVisible(selected);
}

void UiStrategyTargetSelectCitySingleItem::setInCamera(bool isInside)
{
    showOneOf(backgrounds, isInside);
    engine::Node* node = picture->getBoundNode();
    // A pulse still running is stopped by its tag, and the scale is reset because it may have
    // stopped anywhere between 1 and 1.3.
    node->stopActionByTag(kPulseTag);
    node->setScale(1);
    if (!isInside)
        return;
    gotoFrameAndPause(0);
    engine::Action* pulse = pulseTwice(1.3f);
    pulse->setTag(kPulseTag);
    node->runAction(pulse);
}
