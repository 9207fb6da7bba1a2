/*
 * Draws nodes into a texture and shows that through an inner sprite. Drawing adds to what is
 * there; baking first measures what a node paints, then takes a cleared texture for only that
 * part. The held part decides both the projection and the sprite's place, so a smaller texture
 * appears where it would lie in the whole. FrameGrabber keeps a render target alive between two
 * calls.
 */
#include "engine/draw/RenderTexture.h"

#include "engine/draw/RenderTarget.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>

namespace engine {

FrameGrabber* FrameGrabber::create(bool withDepthStencil)
{
    auto* grabber = new FrameGrabber;
    grabber->autorelease();
    grabber->depthStencil = withDepthStencil;
    return grabber;
}

// Stands here because deleting the target needs its complete type.
FrameGrabber::~FrameGrabber() = default;

void FrameGrabber::grab(Texture* texture)
{
    // The old target has to end first, or the new one would take it for the target to return to.
    finish();
    if (texture)
        target = std::make_unique<RenderTarget>(texture, depthStencil);
}

void FrameGrabber::finish() { target.reset(); }

static void fill(Texture& texture, Color color)
{
    const RenderTarget target(&texture, false);
    // The colour is premultiplied: white with alpha 128 becomes 0.502 in all four channels.
    const float alpha = color.a / 255.f;
    glDisable(GL_SCISSOR_TEST);
    glClearColor(color.r / 255.f * alpha, color.g / 255.f * alpha, color.b / 255.f * alpha, alpha);
    glClear(GL_COLOR_BUFFER_BIT);
}

RenderTexture* RenderTexture::create(int width, int height)
{
    RenderTexture* node = make<RenderTexture>();
    node->whole.size = { static_cast<float>(std::max(1, width)), static_cast<float>(std::max(1, height)) };
    node->sprite = Sprite::create();
    node->addInner(node->sprite, 0);
    return node;
}

/// What the texture held stays only if its size does.
void RenderTexture::hold(const Rect& part)
{
    if (!getTexture() || part.size != held.size)
        sprite->setTexture(
            Texture::create(static_cast<int>(part.size.width), static_cast<int>(part.size.height), part.size));
    held = part;
    // In a whole 200 wide, a part from 64 to 128 has its middle at 96, so the sprite stands at 96
    // - 100 = -4.
    sprite->setPosition(part.midX() - whole.midX(), part.midY() - whole.midY());
}

void RenderTexture::clear(Color color)
{
    hold(whole);
    fill(*getTexture(), color);
}

/// Pictures begin with their upper row, GL with the lower one: so y points down in the texture.
static Transform toTextureOf(const Rect& part)
{
    // For a part from x 20, 100 wide: 20 goes to 0.4 - 1.4 = -1 and 120 to 2.4 - 1.4 = 1. The
    // lower edge goes to y 1, the upper to -1.
    const Size size = part.size;
    return { 2 / size.width, 0, 0, -2 / size.height, -1 - 2 * part.minX() / size.width,
        1 + 2 * part.minY() / size.height };
}

void RenderTexture::draw(Node* node)
{
    Renderer* renderer = Director::getInstance()->getRenderer();
    if (!node || !renderer)
        return;
    if (!getTexture())
        hold(whole);
    const RenderTarget target(getTexture(), true);
    renderer->renderNow([&] { node->visitAlone(*renderer, {}); }, toTextureOf(held), held.size);
}

/// In steps, so that a longer word seldom needs another texture. The edge is transparent, as all is beyond it.
static Rect roundUp(const Rect& painted, const Rect& whole)
{
    static constexpr float kStep = 32, kEdge = 1;
    // Painted from 40 to 70 in a whole of 200: floor(39 / 32) * 32 = 32 and ceil(71 / 32) * 32 =
    // 96, so the part is 64 wide.
    const auto down = [](float place) { return std::max(0.f, std::floor((place - kEdge) / kStep) * kStep); };
    const auto up = [](float place, float end) { return std::min(end, std::ceil((place + kEdge) / kStep) * kStep); };
    const Vec2 corner { down(painted.minX()), down(painted.minY()) };
    return { corner, { up(painted.maxX(), whole.maxX()) - corner.x, up(painted.maxY(), whole.maxY()) - corner.y } };
}

void RenderTexture::draw(Renderer&, const Transform&)
{
    // baked is set only after hold(), so there is a texture to ask. It is null once the node is
    // gone.
    if (baked && getTexture()->isLost())
        bake(baked);
}

void RenderTexture::bake(Node* node)
{
    Renderer* renderer = Director::getInstance()->getRenderer();
    if (!node || !renderer)
        return;
    // Measured over the whole, as the part isn't known yet; this paints nothing.
    const Rect painted = renderer->measure([&] { node->visitAlone(*renderer, {}); }, toTextureOf(whole), whole.size);
    hold(roundUp(painted, whole));
    fill(*getTexture(), { 0, 0, 0, 0 });
    draw(node);
    baked = node;
}

Image RenderTexture::getImage() const { return getTexture() ? readPixels(*getTexture()) : Image(); }

bool RenderTexture::saveToFile(const std::string& path) const
{
    const std::vector<uint8_t> file = encodePng(getImage());
    return !file.empty() && files::write(path, { reinterpret_cast<const char*>(file.data()), file.size() });
}

} // namespace engine
