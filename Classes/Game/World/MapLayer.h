#pragma once

#include "engine/scene/Node.h"

#include <unordered_map>

/// A layer of the world map. It finds a child by the tag that the child had when it came, without a search.
class MapLayer : public engine::Node {
public:
    static MapLayer* create() { return engine::make<MapLayer>(); }

    engine::Node* findTagged(int childTag) const; // null when there is none
    void removeTagged(int childTag) { removeChild(findTagged(childTag)); }
    void removeChild(engine::Node* child, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;

protected:
    void insertChild(engine::Node* child, int z) override;

private:
    std::unordered_map<int, engine::WeakPtr<engine::Node>> childrenByTag;
};
