#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

#include <map>
#include <vector>

/// Shows the game's scene blurred behind the panels: captured and blurred once when a panel asks for it, and drawn
/// every frame. The scenes register what they show; while the blur is on, those nodes are hidden and stand still.
class BlurNode : public engine::Node {
public:
    static BlurNode* create() { return engine::make<BlurNode>(); }
    BlurNode();
    ~BlurNode() override;
    bool init() override;

    void addRef(); // a panel wants the blur
    void decRef();
    bool isActive() const { return active; }
    void setActive(bool on);

    /// Hide-only nodes go on running.
    void addBlurNode(engine::Node* node, bool hideOnly);
    void removeBlurNode(engine::Node* node);
    void clearBlurNode();
    void clearRenderOrder();

    void setBlurPramas(float radius, float passes); // the radius is at most 2
    virtual float getBlurRadius() const { return radius; }
    virtual void setBlurRadius(float value) { radius = value; }
    void setRestoreViewPortSize(engine::Size size) { restoreViewport = size; }
    static void setPauseNode(engine::Node* node, bool pause);

    void visit(engine::Renderer& renderer, const engine::Transform& parentToWorld) override;

private:
    using Counts = std::map<engine::RefPtr<engine::Node>, int>;

    bool createTextures();
    bool createShaders();
    void capture(engine::Renderer& renderer);
    void blurCapture();
    void drawPasses();
    void forget(Counts& nodes, engine::Node* node, bool paused);

    Counts blurred; // hidden and standing still while active
    Counts hidden; // hidden only
    std::vector<engine::RefPtr<engine::Node>> drawingOrder;

    engine::RefPtr<engine::Texture> full;
    engine::RefPtr<engine::Texture> quarter[2];
    engine::RefPtr<engine::ProgramState> copyState, verticalState, horizontalState, blendState;

    bool active = false;
    bool captured = false;
    bool isBlurred = false; // since the capture
    int users = 0;
    int passes = 0;
    float radius = 1;
    engine::Size pixels; // of the window
    engine::Size restoreViewport;
};
