#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <deque>
#include <map>
#include <optional>

class UiComponent;

/// The widgets of the resource points, or of the bandits, that are in view. Spare ones wait for the next point, and
/// are dropped one by one while the camera rests.
class CountryWarNodePool : public engine::Ref {
public:
    enum Type { kResources = 0, kBandits = 1 };

    static CountryWarNodePool* create(int type);
    bool init(int pointType);
    ~CountryWarNodePool() override;

    void updateByView(const engine::Rect& rect);
    // Each is for the pool of its own type.
    void addResourceNode(int pointId);
    void removeResourceNode(int pointId) { removeNode(kResources, pointId); }
    void removeAllResourceNode() { removeAllNodes(kResources); }
    void addBanditNode(int pointId);
    void removeBanditNode(int pointId) { removeNode(kBandits, pointId); }
    void removeAllBanditNode() { removeAllNodes(kBandits); }

    UiComponent* findWidget(int pointId) const; // null when the point has none
    int getPoolSize() const { return static_cast<int>(used.size() + spare.size()); }
    bool isCurViewContainsPos(engine::Vec2 position) const { return view.containsPoint(position); }

private:
    using Place = std::pair<float, float>;
    struct Shown {
        engine::RefPtr<UiComponent> widget;
        int pointId;
    };

    engine::RefPtr<UiComponent> getFreeNode();
    UiComponent* takeWidgetFor(int pointId, std::optional<engine::Vec2> position);
    void showResources();
    void showBandits();
    template <class Test> void giveBackIf(Test isGone);
    void removeNode(Type pointType, int pointId);
    void removeAllNodes(Type pointType);
    void tryReleaseUnusedItem();

    int type = kResources;
    std::map<Place, Shown> used; // a place shows one point
    std::deque<engine::RefPtr<UiComponent>> spare;
    engine::Rect view; // with its margin
    engine::RefPtr<engine::Node> timer; // runs outside the scene, so that no blur stops it
    bool viewChanged = false;
};
