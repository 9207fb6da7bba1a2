#include "Game/Framework/UiBinding.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Framework/SmallWidgets.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/base/Log.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"

#include <set>
#include <typeinfo>

static constexpr float kHoldSeconds = 1;
static constexpr float kRepeatSeconds = 0.2f;

static std::function<void(const std::string&)> missingWidgetObserver;

void setMissingWidgetObserver(std::function<void(const std::string&)> observer)
{
    missingWidgetObserver = std::move(observer);
}

void UiBinding::reportMissing(std::string_view name) const
{
    // The class is part of the text, so two classes that lack the same name in one file count as
    // two reports.
    const std::string report = getBindingFile() + ": no widget " + std::string(name) + " of the kind that "
        + typeid(*this).name() + " expects";
    // Shared by all bindings. The observer hears each miss, while the log gets a given text once,
    // however often the layout is loaded.
    static std::set<std::string> reported;
    if (missingWidgetObserver)
        missingWidgetObserver(report);
    if (reported.insert(report).second)
        engine::log("%s", report.c_str());
}

std::string UiNames::operator[](int number) const
{
    if (pattern)
        return formatted(pattern, number);
    // With three names, 0 to 2 give a name, while -1 and 3 give an empty one.
    return number >= 0 && number < std::ssize(names) ? names[number] : "";
}

RichTextEx* UiBinding::bindRichText(std::string_view name, bool multiLine)
{
    RichTextEx* rich = replaceTextWithRich(getWidget<engine::Text>(name), multiLine);
    return rich ? rich : keep(RichTextEx::create());
}

void UiBinding::bindRichText(RichTextEx*& member, std::string_view name, bool multiLine)
{
    hold(member, bindRichText(name, multiLine));
}

engine::EditBox* UiBinding::bindEditBox(std::string_view name)
{
    // Null when there was nothing to replace; the caller then gets a kept box that is in no
    // layout.
    engine::EditBox* box = HelperUtils::replaceTextFieldWithEditBox(getWidget<engine::TextField>(name));
    return box ? box : keep(engine::EditBox::create({}));
}

void UiBinding::bindEditBox(engine::EditBox*& member, std::string_view name) { hold(member, bindEditBox(name)); }

engine::Widget* UiBinding::bindClick(std::string_view name, std::function<void()> action, int sound)
{
    auto* widget = getWidget<engine::Widget>(name);
    bindClick(widget, std::move(action), sound);
    return widget;
}

void UiBinding::bindClick(engine::Widget* widget, std::function<void()> action, int sound)
{
    if (!widget)
        return;
    widget->setClickCallback([action = std::move(action), sound](engine::Widget*) {
        playSound(sound);
        action();
    });
}

engine::Widget* UiBinding::bindTouchArea(std::string_view name, std::function<void()> action, int sound)
{
    engine::Widget* area = bindClick(name, std::move(action), sound);
    area->setSwallowTouches(false);
    area->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    return area;
}

void UiBinding::bindTouchBegan(std::string_view name, std::function<void()> action)
{
    auto* area = getWidget<engine::Widget>(name);
    area->setTouchCallback([action = std::move(action)](engine::Widget*, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Began)
            action();
    });
}

void UiBinding::bindHold(std::string_view name, std::function<void()> action)
{
    // This helper is not a node of the layout, so keep() holds it for as long as the layout lives.
    UiTouchingButton* held = keep(UiTouchingButton::create());
    held->button = getWidget<engine::Button>(name);
    held->addTouchingEventListener(
        [action = std::move(action)](engine::Ref*) { action(); }, kHoldSeconds, kRepeatSeconds);
}

void UiBinding::bindCheckBox(
    engine::CheckBox*& member, std::string_view name, std::function<void(bool)> action, int sound)
{
    bind(member, name);
    member->addEventListener([action = std::move(action), sound](engine::CheckBox*, engine::CheckBox::Event event) {
        playSound(sound);
        // Whatever event is not kSelected reaches the action as false.
        action(event == engine::CheckBox::kSelected);
    });
}

void UiBinding::listen(int message, Hearing handler, HeardAs kind)
{
    // An answer is wrapped so that endWait() comes before the handler, which may thus begin a new
    // wait of its own. The handler may be null here, as observeAnswer(int) passes it; news goes to
    // the bus as it is.
    if (kind == HeardAs::Answer)
        handler = [answer = std::move(handler)](const void* data) {
            endWait();
            if (answer)
                answer(data);
        };
    MessageCenter::sharedMessageCenter()->addObserver(getBindingOwner(), std::move(handler), message);
}

void UiBinding::followClock(const Hearing& handler)
{
    // Registered before the first call, so a handler that calls stopObserving() at once also ends
    // its ticks. That first call brings no record.
    listen(kSecondTick, handler, HeardAs::News);
    handler(nullptr);
}

void UiBinding::stopObserving() { MessageCenter::sharedMessageCenter()->removeAllObservers(getBindingOwner()); }
