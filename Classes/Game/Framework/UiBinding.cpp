#include "Game/Framework/UiBinding.h"

#include "Game/Framework/SoundManager.h"
#include "engine/base/Log.h"
#include "engine/widget/Widget.h"

#include <set>
#include <typeinfo>

static std::function<void(const std::string&)> missingWidgetObserver;

void setMissingWidgetObserver(std::function<void(const std::string&)> observer)
{
    missingWidgetObserver = std::move(observer);
}

void UiBinding::reportMissing(std::string_view name) const
{
    static std::set<std::string> reported;
    const std::string report = getBindingFile() + ": no widget " + std::string(name) + " of the kind that "
        + typeid(*this).name() + " expects";
    if (missingWidgetObserver)
        missingWidgetObserver(report);
    if (reported.insert(report).second)
        engine::log("%s", report.c_str());
}

engine::Widget* UiBinding::bindClick(std::string_view name, std::function<void()> action, int sound)
{
    engine::Widget* widget = nullptr;
    bind(widget, name);
    bindClick(widget, std::move(action), sound);
    return widget;
}

void UiBinding::bindClick(engine::Widget* widget, std::function<void()> action, int sound)
{
    if (!widget)
        return;
    widget->addClickEventListener([action = std::move(action), sound](engine::Widget*) {
        if (sound != kNoSound)
            SoundManager::getInstance()->playSoundInGame(sound, false, 1.0f);
        action();
    });
}
