/*
 * Masks its children with a second node, the stencil, which it holds apart from them. A stencil
 * without a parent gets its enter, exit and cleanup calls from here. Its `masked` points back to
 * this node until the stencil is replaced or another node takes it over.
 */
#include "engine/draw/ClippingNode.h"

#include "engine/draw/Renderer.h"

namespace engine {

ClippingNode* ClippingNode::create(Node* stencil)
{
    ClippingNode* node = make<ClippingNode>();
    node->setStencil(stencil);
    return node;
}

ClippingNode::~ClippingNode() { forgetStencil(); }

void ClippingNode::forgetStencil()
{
    if (stencil && stencil->masked == this) // and no other node has taken it over
        stencil->masked = nullptr;
}

void ClippingNode::setStencil(Node* node)
{
    if (stencil == node)
        return;
    // The old stencil has to leave before it is replaced, as `forOwnStencil` works on the current
    // one.
    if (isRunning())
        forOwnStencil(&Node::onExit);
    forgetStencil();
    stencil = node;
    if (stencil)
        stencil->masked = this;
    markChanged();
    if (isRunning())
        forOwnStencil(&Node::onEnter);
}

/// A stencil that also stands in the tree follows its parent there.
void ClippingNode::forOwnStencil(void (Node::*call)())
{
    if (stencil && !stencil->getParent())
        (stencil->*call)();
}

void ClippingNode::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!isVisible() || getChildren().empty())
        return;
    if (!stencil) { // nothing to mask with: all or nothing
        if (inverted)
            Node::visit(renderer, parentToWorld);
        return;
    }
    renderer.beginStencil(inverted, alphaThreshold);
    // The stencil isn't visited as a child, so this node's transform is applied here;
    // `Node::visit` below is given the parent's.
    stencil->visit(renderer, parentToWorld * getTransformToParent());
    renderer.endStencilMask();
    Node::visit(renderer, parentToWorld);
    renderer.endStencil();
}

void ClippingNode::onEnter()
{
    Node::onEnter();
    forOwnStencil(&Node::onEnter);
}

void ClippingNode::onExit()
{
    forOwnStencil(&Node::onExit);
    Node::onExit();
}

void ClippingNode::cleanup()
{
    forOwnStencil(&Node::cleanup);
    Node::cleanup();
}

} // namespace engine
