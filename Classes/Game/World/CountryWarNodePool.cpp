/*
 * Spreads a stock of widgets over the points that lie in view. Each change of view first returns
 * the widgets that fell out of it to the spare ones, then serves the points that have none, and
 * creates a widget only when no spare is left. The shown widgets are keyed by their place on the
 * map, which keeps a point from being served twice. A timer shrinks the spare stock while the view
 * rests.
 */
#include "Game/World/CountryWarNodePool.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarBandit.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/MapPlaces.h"

static constexpr float kViewMargin = 25;
static constexpr float kTrimSeconds = 2;

CountryWarNodePool* CountryWarNodePool::create(int type) { return engine::make<CountryWarNodePool>(type); }

bool CountryWarNodePool::init(int pointType)
{
    type = pointType;
    timer = engine::Node::create();
    // No scene enters this node, so it is done by hand, and the destructor leaves by hand as well.
    timer->onEnter();
    timer->schedule([this](float) { tryReleaseUnusedItem(); }, kTrimSeconds, "trim");
    return true;
}

CountryWarNodePool::~CountryWarNodePool()
{
    // The scheduled call holds a bare this, so it has to end before the pool does.
    timer->onExit();
    timer->cleanup();
}

void CountryWarNodePool::tryReleaseUnusedItem()
{
    // The flag is cleared even when it holds the trimming back. If the view last changed at second
    // 1, the tick at 2 only clears the flag and the one at 4 drops the first spare; five spares
    // are gone at 12.
    if (!std::exchange(viewChanged, false) && !spare.empty())
        spare.pop_front();
}

engine::RefPtr<UiComponent> CountryWarNodePool::getFreeNode()
{
    if (spare.empty())
        return type == kBandits ? static_cast<UiComponent*>(UiCountryWarBandit::create())
                                : UiCountryWarResource::create();
    // Moved out before the pop, so that the widget stays alive when its slot goes.
    engine::RefPtr<UiComponent> widget = std::move(spare.front());
    spare.pop_front();
    return widget;
}

/// Null when the point needs no new widget.
UiComponent* CountryWarNodePool::takeWidgetFor(int pointId, std::optional<engine::Vec2> position)
{
    // A point that is already shown also ends here, so a change of view does not bind its data
    // again. Of two points at one place the first in the list gets the widget.
    if (!position || !view.containsPoint(*position) || used.contains({ position->x, position->y }))
        return nullptr;
    const engine::RefPtr<UiComponent> widget = getFreeNode();
    widget->setPosition(*position);
    // This entry holds the reference that keeps the returned bare pointer valid.
    used.emplace(Place(position->x, position->y), Shown { widget, pointId });
    return widget;
}

template <class Test> void CountryWarNodePool::giveBackIf(Test isGone)
{
    std::erase_if(used, [&](const auto& entry) {
        const Shown& shown = entry.second;
        if (!isGone(shown))
            return false;
        shown.widget->removeFromParent();
        // The spare list takes its reference before the entry is erased, which would otherwise
        // drop the widget.
        spare.push_back(shown.widget);
        return true;
    });
}

void CountryWarNodePool::updateByView(const engine::Rect& rect)
{
    viewChanged = true;
    view = widened(rect, kViewMargin);
    // First, so that the widgets of the old view serve the new one.
    giveBackIf([this](const Shown& shown) { return !view.containsPoint(shown.widget->getPosition()); });
    if (type == kResources)
        showResources();
    else if (type == kBandits)
        showBandits();
}

void CountryWarNodePool::showResources()
{
    for (const ResourcePoint& point : countryWar().resourcePoints)
        if (UiComponent* widget = takeWidgetFor(point.pointId, findPlace<ResourcePosConfig>(point.pointId))) {
            widget->setTag(point.resourceId);
            CountryWarMap::getInstance()->addCityResource(widget);
            // The cast holds because getFreeNode() creates one class of widget for the type of the
            // pool, and the type is set once in init().
            static_cast<UiCountryWarResource*>(widget)->setResourcePoint(point);
        }
}

void CountryWarNodePool::showBandits()
{
    for (const BanditPoint& point : countryWar().banditPoints)
        if (UiComponent* widget = takeWidgetFor(point.pointId, findPlace<BanditPosConfig>(point.pointId))) {
            widget->setTag(point.pointId);
            CountryWarMap::getInstance()->addCityBandit(widget);
            widget->playUiAnimation("animation0", true);
            static_cast<UiCountryWarBandit*>(widget)->setBanditPoint(point);
        }
}

// The id only decides whether to look again. The widget comes from showResources(), so the point
// must already be in countryWar().resourcePoints.
void CountryWarNodePool::addResourceNode(int pointId)
{
    const auto position = findPlace<ResourcePosConfig>(pointId);
    if (type == kResources && position && isCurViewContainsPos(*position))
        updateByView(view);
}

void CountryWarNodePool::addBanditNode(int pointId)
{
    const auto position = findPlace<BanditPosConfig>(pointId);
    if (type == kBandits && position && !used.contains({ position->x, position->y }))
        updateByView(view);
}

void CountryWarNodePool::removeNode(Type pointType, int pointId)
{
    if (type == pointType)
        giveBackIf([pointId](const Shown& shown) { return shown.pointId == pointId; });
}

// The widgets turn into spare ones, so getPoolSize() stays the same until the timer trims them.
void CountryWarNodePool::removeAllNodes(Type pointType)
{
    if (type == pointType)
        giveBackIf([](const Shown&) { return true; });
}

UiComponent* CountryWarNodePool::findWidget(int pointId) const
{
    // The map is keyed by place, so an id takes a walk through all entries.
    for (const auto& [place, shown] : used)
        if (shown.pointId == pointId)
            return shown.widget;
    return nullptr;
}
