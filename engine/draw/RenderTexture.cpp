#include "engine/draw/RenderTexture.h"

#include "engine/draw/RenderTarget.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"

#include <GLES2/gl2.h>

namespace engine {

FrameGrabber* FrameGrabber::create(bool withDepthStencil)
{
    auto* grabber = new FrameGrabber;
    grabber->autorelease();
    grabber->depthStencil = withDepthStencil;
    return grabber;
}

FrameGrabber::~FrameGrabber() = default;

void FrameGrabber::grab(Texture* texture)
{
    finish();
    if (texture)
        target = std::make_unique<RenderTarget>(texture, depthStencil);
}

void FrameGrabber::finish() { target.reset(); }

RenderTexture* RenderTexture::create(int width, int height)
{
    if (width <= 0 || height <= 0)
        return nullptr;
    RenderTexture* node = make<RenderTexture>();
    node->sprite = Sprite::createWithTexture(
        Texture::create(width, height, { static_cast<float>(width), static_cast<float>(height) }));
    node->addInner(node->sprite, 0);
    return node;
}

void RenderTexture::clear(Color color)
{
    const RenderTarget target(getTexture(), false);
    const float alpha = color.a / 255.f;
    glDisable(GL_SCISSOR_TEST);
    glClearColor(color.r / 255.f * alpha, color.g / 255.f * alpha, color.b / 255.f * alpha, alpha);
    glClear(GL_COLOR_BUFFER_BIT);
}

void RenderTexture::draw(Node* node)
{
    Renderer* renderer = Director::getInstance()->getRenderer();
    if (!node || !renderer)
        return;
    const Size size = getTexture()->getContentSize();
    const RenderTarget target(getTexture(), true);
    // Pictures begin with their upper row, GL with the lower one: so y points down here.
    const Transform worldToClip { 2 / size.width, 0, 0, -2 / size.height, -1, 1 };
    renderer->renderNow([&] { node->visitAlone(*renderer, {}); }, worldToClip, size);
}

Image RenderTexture::getImage() const { return readPixels(*getTexture()); }

bool RenderTexture::saveToFile(const std::string& path) const
{
    const std::vector<uint8_t> file = encodePng(getImage());
    return !file.empty() && files::write(path, { reinterpret_cast<const char*>(file.data()), file.size() });
}

} // namespace engine
