/*
 * Draws pictures through fragment programs of the game. The blurred sprite sets its program up
 * from its texture's size and builds it again when the renderer is recreated. The other node hides
 * the nodes given to it, draws them each frame into a texture of its own, and then puts that
 * texture on the screen through its program. Without a texture or a program it draws nothing, and
 * its nodes stay hidden.
 */
#include "Game/Framework/ShaderNodes.h"

#include "engine/draw/RenderTexture.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <bit>

static constexpr float kSamples = 7;

/// A program of the plain vertex text and a fragment text of the game.
static engine::ProgramState* loadProgram(const std::string& file)
{
    engine::Program* program
        = engine::Program::create(engine::programs::plainVertexText, engine::files::read(file), file);
    // Each call makes a state of its own, so the uniforms set on one node do not change another.
    return program ? engine::ProgramState::create(program) : nullptr;
}

// --- A blurred picture

SpriteBlur* SpriteBlur::create(const std::string& fileName)
{
    engine::Texture* texture = engine::textures::load(fileName);
    const engine::RefPtr<SpriteBlur> sprite = new SpriteBlur;
    // The smart pointer holds a reference besides the one from new; giving that one up lets every
    // early return free the sprite. On success retain() and autorelease() keep it alive for the
    // caller.
    sprite->release();
    if (!texture || !sprite->initWithTexture(texture, { {}, texture->getContentSize() }))
        return nullptr;
    sprite->retain();
    return static_cast<SpriteBlur*>(sprite->autorelease());
}

bool SpriteBlur::initWithTexture(engine::Texture* texture, const engine::Rect& rect)
{
    if (!engine::Sprite::init())
        return false;
    setSpriteFrame(engine::SpriteFrame::create(texture, rect));
    engine::Director::getInstance()->getEventDispatcher()->addListener(
        engine::CustomListener::create(engine::kRendererRecreatedEvent, [this](void*) { initGLProgram(); }), this);
    // Needs the frame set above, because the program is told the texture's size in pixels.
    initGLProgram();
    return true;
}

void SpriteBlur::initGLProgram()
{
    setProgramState(loadProgram("shader/example_Blur.fsh"));
    if (!programState)
        return;
    programState->setUniform("resolution",
        engine::Vec2 {
            static_cast<float>(getTexture()->getPixelWidth()), static_cast<float>(getTexture()->getPixelHeight()) });
    setBlurRadius(blurRadius);
    setBlurSampleNum(kSamples);
}

void SpriteBlur::setBlurRadius(float radius)
{
    // Kept even without a program, so that initGLProgram() can hand it to the next one.
    blurRadius = radius;
    if (programState)
        programState->setUniform("blurRadius", radius);
}

void SpriteBlur::setBlurSampleNum(float count)
{
    if (programState)
        programState->setUniform("sampleNum", count);
}

// --- Nodes seen through a program

RenderShaderNode* RenderShaderNode::create(const std::string& shaderFile)
{
    auto* node = engine::make<RenderShaderNode>();
    if (node)
        node->loadShader(shaderFile);
    return node;
}

RenderShaderNode* RenderShaderNode::createWithWidthAndHeight(
    const std::string& shaderFile, int width, int height, engine::Vec2 anchor)
{
    const engine::RefPtr<RenderShaderNode> node = new RenderShaderNode;
    node->release();
    if (!node->initWithWidthAndHeight(width, height, anchor))
        return nullptr;
    node->loadShader(shaderFile);
    node->retain();
    return static_cast<RenderShaderNode*>(node->autorelease());
}

// Defined here because the header only declares FrameGrabber, and destroying the pointer to it
// needs the whole type.
RenderShaderNode::~RenderShaderNode() = default;

bool RenderShaderNode::init()
{
    // A width already set by initWithWidthAndHeight() is kept; otherwise the picture is as large
    // as the view's frame.
    if (!(size.width > 0))
        size = engine::Director::getInstance()->getView()->getFrameSize();
    createFrameBuffer();
    return engine::Node::init() && texture;
}

bool RenderShaderNode::initWithWidthAndHeight(int width, int height, engine::Vec2 anchor)
{
    const auto grow
        = [](int length) { return static_cast<float>(std::bit_ceil(static_cast<unsigned>(std::max(1, length)))); };
    // 300 by 200 becomes 512 by 256, and a length below 1 becomes 1. The picture can thus be
    // larger than asked for, and the anchor refers to the grown size.
    size = { grow(width), grow(height) };
    pictureAnchor = anchor;
    return init();
}

void RenderShaderNode::createFrameBuffer()
{
    if (!texture)
        texture = engine::Texture::create(static_cast<int>(size.width), static_cast<int>(size.height), size);
    grabber = engine::FrameGrabber::create(true);
}

void RenderShaderNode::loadShader(const std::string& file) { program = loadProgram(file); }

void RenderShaderNode::push2Draw(engine::Node* node)
{
    if (!node || std::ranges::find(nodes, node, &engine::RefPtr<engine::Node>::get) != nodes.end())
        return;
    nodes.emplace_back(node);
    node->setVisible(false);
}

void RenderShaderNode::removeFromDraw(engine::Node* node)
{
    // Holds the node while the list lets go of it, so that it still exists for setVisible(). A
    // node that was not listed keeps its visibility.
    const engine::RefPtr<engine::Node> kept = node;
    if (std::erase(nodes, kept) > 0)
        node->setVisible(true);
}

void RenderShaderNode::draw(engine::Renderer& renderer, const engine::Transform& toWorld)
{
    if (!texture || !program)
        return;
    markChanged(); // its nodes hang elsewhere, and may have changed by the next frame
    onBegin();
    const auto collect = [this, &renderer] {
        // The origin of the nodes lies at the anchor: for 512 by 256 and an anchor of one half, at
        // 256, 128. The projection below maps 0 to 512 onto -1 to 1, so that point is the middle
        // of the picture.
        for (const auto& node : nodes)
            node->visitUnder(renderer, { 1, 0, 0, 1, size.width * pictureAnchor.x, size.height * pictureAnchor.y });
    };
    renderer.renderNow(collect, { 2 / size.width, 0, 0, 2 / size.height, -1, -1 }, size);
    onEnd();
    // Only after onEnd(), when drawing no longer goes into the texture that is read here.
    render(renderer, toWorld);
}

void RenderShaderNode::onBegin()
{
    grabber->grab(texture);
    // glClear() obeys the scissor test; left on, it would keep old pixels outside its rectangle.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}

void RenderShaderNode::onEnd() { grabber->finish(); }

void RenderShaderNode::render(engine::Renderer& renderer, const engine::Transform& toWorld)
{
    // Moves the picture back by the same anchor, so the nodes' origin falls on this node's own.
    const engine::Rect place { { -pictureAnchor.x * size.width, -pictureAnchor.y * size.height }, size };
    renderer.addQuad(toWorld, texture, program, blendFunc, { place, {}, { 0, 1, 1, -1 } }); // GL begins at the bottom
}
