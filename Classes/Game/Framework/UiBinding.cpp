#include "Game/Framework/UiBinding.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiListViewAutoCache.h"
#include "engine/base/Log.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"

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

void UiBinding::releaseKept()
{
    for (const auto& object : std::exchange(kept, {})) {
        object->retain();
        object->autorelease();
    }
}

RichTextEx* UiBinding::bindRichText(std::string_view name, bool multiLine)
{
    engine::Text* text = nullptr;
    bind(text, name);
    RichTextEx* rich = replaceTextWithRich(text, multiLine);
    return rich ? rich : keep(RichTextEx::create());
}

UiListViewAutoCache* UiBinding::bindRows(
    std::string_view name, std::function<UiComponent*()> create, std::function<void(UiComponent*)> fill, bool fixedPool)
{
    engine::ListView* list = nullptr;
    bind(list, name);
    if (engine::Widget* slot = list->getItem(0)) {
        slot->removeAllChildren();
        list->setItemModel(slot);
        list->removeAllItems();
    }
    UiListViewAutoCache* rows = keep(UiListViewAutoCache::create());
    rows->setItemCreateCallBack(std::move(create));
    rows->setItemInitCallBack(std::move(fill));
    rows->setListView(list, fixedPool);
    return rows;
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

engine::Widget* UiBinding::bindTouchArea(std::string_view name, std::function<void()> action)
{
    engine::Widget* area = bindClick(name, std::move(action), kNoSound);
    area->setSwallowTouches(false);
    area->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    return area;
}

void UiBinding::bindTouchBegan(std::string_view name, std::function<void()> action)
{
    engine::Widget* area = nullptr;
    bind(area, name);
    area->addTouchEventListener([action = std::move(action)](engine::Widget*, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Began)
            action();
    });
}
