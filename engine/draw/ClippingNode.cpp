#include "engine/draw/ClippingNode.h"

#include "engine/draw/Renderer.h"

namespace engine {

ClippingNode* ClippingNode::create(Node* stencil)
{
    ClippingNode* node = make<ClippingNode>();
    node->setStencil(stencil);
    return node;
}

void ClippingNode::setStencil(Node* node)
{
    if (stencil == node)
        return;
    if (stencil && isRunning())
        stencil->onExit();
    stencil = node;
    if (stencil && isRunning())
        stencil->onEnter();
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
    stencil->visit(renderer, parentToWorld * getNodeToParentTransform());
    renderer.endStencilMask();
    Node::visit(renderer, parentToWorld);
    renderer.endStencil();
}

void ClippingNode::onEnter()
{
    Node::onEnter();
    if (stencil)
        stencil->onEnter();
}

void ClippingNode::onExit()
{
    if (stencil)
        stencil->onExit();
    Node::onExit();
}

void ClippingNode::cleanup()
{
    if (stencil)
        stencil->cleanup();
    Node::cleanup();
}

Node* ClippingNode::createEmpty() const { return create(); }

void ClippingNode::copyProperties(const Node& source)
{
    Node::copyProperties(source);
    const auto& other = static_cast<const ClippingNode&>(source);
    setStencil(other.stencil ? other.stencil->clone() : nullptr);
    alphaThreshold = other.alphaThreshold;
    inverted = other.inverted;
}

} // namespace engine
