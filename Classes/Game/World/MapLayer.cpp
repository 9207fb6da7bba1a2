/*
 * Keeps an index from tag to child next to the node's own child list, and checks each hit against
 * the child's present parent and tag, so an outdated entry counts as none.
 */
#include "Game/World/MapLayer.h"

engine::Node* MapLayer::findTagged(int childTag) const
{
    const auto found = childrenByTag.find(childTag);
    engine::Node* child = found == childrenByTag.end() ? nullptr : found->second.get();
    // Another parent takes a child without a word.
    return child && child->getParent() == this && child->getTag() == childTag ? child : nullptr;
}

void MapLayer::insertChild(engine::Node* child, int z)
{
    // Of two children with the same tag the first stays findable; only an outdated entry is
    // replaced.
    if (!findTagged(child->getTag()))
        childrenByTag[child->getTag()] = child;
    Node::insertChild(child, z);
}

void MapLayer::removeChild(engine::Node* child, bool cleanup)
{
    // A second child with the same tag must not take the first one's entry with it.
    if (child && findTagged(child->getTag()) == child)
        childrenByTag.erase(child->getTag());
    Node::removeChild(child, cleanup);
}

void MapLayer::removeAllChildren(bool cleanup)
{
    childrenByTag.clear();
    Node::removeAllChildren(cleanup);
}
