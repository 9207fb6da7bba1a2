#pragma once

#include "engine/scene/Node.h"

namespace engine {

/// Shows its children only where the stencil is (or is not). The stencil lives and moves with this node.
class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr);
    ~ClippingNode() override;
    void setStencil(Node* node);
    Node* getStencil() const { return stencil; }
    void setInverted(bool value) { change(inverted, value); }
    bool isInverted() const { return inverted; }
    /// Pictures mask only where their alpha is above this; 1 = all of the stencil's area counts.
    void setAlphaThreshold(float alpha) { change(alphaThreshold, alpha); }

    void visit(Renderer& renderer, const Transform& parentToWorld) override;
    void onEnter() override;
    void onExit() override;
    void cleanup() override;

private:
    void forgetStencil();
    void forOwnStencil(void (Node::*call)());

    RefPtr<Node> stencil;
    float alphaThreshold = 1;
    bool inverted = false;
};

} // namespace engine
