/*
 * Replaces the registered nodes with a still, blurred picture of them for as long as there are
 * users. The first addRef hides and pauses the nodes, and the last decRef brings them back. While
 * active, visit draws them once into a full-size texture, and drawPasses later shrinks and blurs
 * it and lays it over the frame. The flags captured and isBlurred remember these two stages, so a
 * frame without changes costs one full-screen draw.
 */
#include "Game/Framework/BlurNode.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "engine/action/Action.h"
#include "engine/draw/Program.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>

static constexpr float kMaxRadius = 2;
static constexpr float kFadeSeconds = 0.1f;

BlurNode::BlurNode() = default;
BlurNode::~BlurNode() = default;

bool BlurNode::init()
{
    const engine::Size window = engine::Director::getInstance()->getWindowSizeInPixels();
    // At least one pixel each way, so that no texture is created with a size of 0.
    pixels = { std::max(1.0f, std::round(window.width)), std::max(1.0f, std::round(window.height)) };
    if (!engine::Node::init() || !createTextures() || !createShaders())
        return false;
    engine::Node* overlay = engine::ColorLayer::create({ 0, 0, 0, 255 });
    overlay->setOpacity(0);
    addChild(overlay);
    return true;
}

bool BlurNode::createTextures()
{
    // As large as the window and no larger: the blur would draw an unused margin into the picture.
    const int width = static_cast<int>(pixels.width);
    const int height = static_cast<int>(pixels.height);
    full = engine::Texture::create(width, height, pixels);
    // Adding 3 rounds the division up: a width of 1081 gives 1084 / 4 = 271, and even a width of 1
    // leaves one pixel.
    for (auto& texture : quarter)
        texture = engine::Texture::create((width + 3) / 4, (height + 3) / 4, pixels);
    return full && quarter[0] && quarter[1];
}

static engine::ProgramState* createState(const char* name, const std::string& file)
{
    // A program is read and added once under its name; later nodes find it there.
    if (!engine::programs::get(name)) {
        const std::string vertexText = engine::files::read("shader/" + file + ".vsh");
        const std::string fragmentText = engine::files::read("shader/" + file + ".fsh");
        engine::programs::add(name, vertexText, fragmentText);
    }
    return engine::ProgramState::createByName(name);
}

bool BlurNode::createShaders()
{
    copyState = createState("renderToTexture", "RenderToTexture");
    verticalState = createState("textureBlurV", "uiBlurV");
    horizontalState = createState("textureBlurH", "uiBlurH");
    blendState = createState("textureBlurBlend", "uiBlurBlend");
    if (!copyState || !verticalState || !horizontalState || !blendState)
        return false;
    // The blur passes read and write the quarter textures, so the shaders need that size and not
    // the window's.
    const engine::Vec2 resolution { static_cast<float>(quarter[0]->getPixelWidth()),
        static_cast<float>(quarter[0]->getPixelHeight()) };
    for (const auto& state : { verticalState, horizontalState }) {
        state->setUniform("resolution", resolution);
        state->setUniform("radius", 1.0f);
    }
    return true;
}

void BlurNode::addRef()
{
    // Each new user gets a fresh picture, even when the blur is already on.
    change(captured, false);
    if (users++ >= 0 && !active)
        setActive(true);
}

void BlurNode::decRef()
{
    // Surplus calls are ignored. After clearBlurNode has set the count to 0, former users may
    // still call this without pushing it below 0.
    if (users <= 0)
        return;
    change(captured, false);
    if (--users == 0 && active)
        setActive(false);
}

void BlurNode::setActive(bool on)
{
    if (engine::Node* black = GameManager::getInstance()->getBlurLayerColor()) {
        // A fade that is still running would work against the new one.
        black->stopAllActions();
        black->runAction(engine::fadeTo(kFadeSeconds, on ? GameOptions::GetInst()->blurOpacity : 0));
    }
    change(active, on);
    // Blurred nodes are hidden and paused, while those in the other set are only hidden. Turning
    // the blur off reverses this for both.
    for (const auto& [node, count] : blurred) {
        node->setVisible(!on);
        setPauseNode(node, on);
    }
    for (const auto& [node, count] : hidden)
        node->setVisible(!on);
    if (on)
        change(captured, false);
}

void BlurNode::setPauseNode(engine::Node* node, bool pause)
{
    if (pause)
        node->pause();
    else
        node->resume();
    // The children are visited one by one, so the whole subtree is paused or resumed.
    for (const auto& child : node->getChildren())
        setPauseNode(child, pause);
}

void BlurNode::addBlurNode(engine::Node* node, bool hideOnly)
{
    if (!node)
        return;
    markChanged();
    // The two sets count separately. Only the first registration acts on the node, and only while
    // the blur is on; otherwise setActive does it later.
    if (++(hideOnly ? hidden : blurred)[node] == 1 && active) {
        if (!hideOnly)
            setPauseNode(node, true);
        node->setVisible(false);
    }
    drawingOrder.emplace_back(node);
}

void BlurNode::removeBlurNode(engine::Node* node)
{
    // The lists may hold the last references, and forget still uses the node after erasing it
    // there.
    const engine::RefPtr<engine::Node> kept = node;
    forget(blurred, node, true);
    forget(hidden, node, false);
}

void BlurNode::forget(Counts& nodes, engine::Node* node, bool paused)
{
    const auto found = nodes.find(engine::RefPtr<engine::Node>(node));
    // A node added twice needs two removals: the first takes its count from 2 to 1 and leaves it
    // registered.
    if (found == nodes.end() || --found->second > 0)
        return;
    nodes.erase(found);
    markChanged();
    if (active) {
        if (paused)
            setPauseNode(node, false);
        node->setVisible(true);
    }
    // A node added several times stands here several times, so all its entries go together.
    std::erase_if(drawingOrder, [node](const auto& other) { return other.get() == node; });
}

void BlurNode::clearBlurNode()
{
    if (users >= 1) {
        users = 0;
        // Has to run before the sets are cleared, since it walks them to show and resume the
        // nodes.
        if (active)
            setActive(false);
    }
    blurred.clear();
    hidden.clear();
    drawingOrder.clear();
    markChanged();
}

void BlurNode::clearRenderOrder() { drawingOrder.clear(); }

void BlurNode::setBlurPramas(float newRadius, float newPasses)
{
    // Written as a negation so that NaN is refused too, along with 0 and negative radii.
    if (!verticalState || !horizontalState || !(newRadius > 0))
        return;
    radius = std::min(newRadius, kMaxRadius);
    verticalState->setUniform("radius", radius);
    horizontalState->setUniform("radius", radius);
    // The fraction is cut off, so 2.9 gives 2. Negative values become 0, which blurCapture treats
    // as one pass.
    passes = std::max(0, static_cast<int>(newPasses));
    // The capture itself is still good; only the blur has to be done again.
    isBlurred = false;
}

void BlurNode::visit(engine::Renderer& renderer, const engine::Transform& parentToWorld)
{
    if (!isVisible())
        return;
    if (!active || (blurred.empty() && hidden.empty())) {
        engine::Node::visit(renderer, parentToWorld);
        return;
    }
    // A lost texture no longer holds the picture, so it is captured again even without a change.
    if (!captured || full->isLost())
        capture(renderer);
    // Runs later, when the renderer reaches this command, so this node has to live until then.
    renderer.addCustom([this] { drawPasses(); });
}

void BlurNode::capture(engine::Renderer& renderer)
{
    const auto grabber = engine::RefPtr(engine::FrameGrabber::create(true));
    grabber->grab(full);
    // glClear obeys the scissor box; with the test on, pixels outside it would keep their old
    // content.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    const auto collect = [this, &renderer] {
        for (const auto& node : drawingOrder) {
            // The parent's transform puts the node where it stands in the scene, so a node without
            // a parent is left out.
            if (node->getParent())
                node->visitUnder(renderer, node->getParent()->getTransformToWorld());
        }
    };
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    // The matrix maps window points to the range from -1 to 1: with a width of 960, x = 480
    // becomes 480 * 2 / 960 - 1 = 0. Drawing has to happen now, between grab and finish, to land
    // in the texture.
    renderer.renderNow(collect, { 2 / window.width, 0, 0, 2 / window.height, -1, -1 }, pixels);
    grabber->finish();
    captured = true;
    isBlurred = false;
}

/// Shrinks the capture, and blurs it down and across.
void BlurNode::blurCapture()
{
    const auto drawInto = [&](engine::Texture* target, engine::Texture* source, engine::ProgramState* state) {
        const engine::RenderTarget into(target, false);
        glDisable(GL_SCISSOR_TEST);
        // Factors of one and zero overwrite the target, so nothing of its earlier content shows
        // through.
        engine::Renderer::drawFullScreen(source, state, { GL_ONE, GL_ZERO });
    };
    drawInto(quarter[1], full, copyState);
    // Each pair goes from quarter[1] to quarter[0] and back, so the result ends in quarter[1] for
    // any number of passes. That is the texture drawPasses reads.
    for (int pair = 0; pair < std::max(1, passes); ++pair) {
        drawInto(quarter[0], quarter[1], verticalState);
        drawInto(quarter[1], quarter[0], horizontalState);
    }
}

/// At GL time: lays the blurred capture over the frame.
void BlurNode::drawPasses()
{
    // The exchange sets the flag and returns its old value, so the blur runs only in the first
    // frame after a capture or a change of its settings.
    if (!std::exchange(isBlurred, true))
        blurCapture();
    // With a stored size of 0 by 0 the viewport is left as it is.
    if (restoreViewport.width > 0 || restoreViewport.height > 0)
        glViewport(0, 0, static_cast<int>(restoreViewport.width), static_cast<int>(restoreViewport.height));
    engine::Renderer::drawFullScreen(quarter[1], blendState, engine::kBlendPremultiplied);
}
