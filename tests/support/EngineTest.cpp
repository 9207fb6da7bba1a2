/*
 * Sets up the engine for one test: empty caches, a temporary folder as resource root, collected
 * log lines and message boxes, a view and a running scene. From then on the test moves time itself
 * through step(); touches and pictures run a frame of length 0, so they take effect without the
 * clock going on. Drawing starts only when the off-screen surface is ready, and without a renderer
 * picture() answers an empty image. The caches are global, so they are cleared before and after.
 */
#include "tests/support/EngineTest.h"

#include "engine/base/Log.h"
#include "engine/device/MessageBox.h"
#include "engine/draw/Program.h"
#include "engine/draw/Renderer.h"
#include "engine/layout/LayoutFile.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/picture/Texture.h"
#include "engine/text/GlyphAtlas.h"
#include "tests/support/DrawingCheck.h"

#include <algorithm>
#include <cmath>

using namespace engine;

static void clearCaches()
{
    Director::purgeInstance();
    purgeLayouts();
    animations::clear();
    frames::clear();
    textures::clear();
    glyphs::clear();
    programs::clear();
}

EngineTest::EngineTest(Size frame)
    : surface(static_cast<int>(frame.width), static_cast<int>(frame.height))
    , frame(frame)
{
    clearCaches();
    files::setResourceRoot(folder.path);
    setLogObserver([this](std::string_view line) { logLines.emplace_back(line); });
    setNativeBox([this](const std::string& text, const std::string& title) { boxes.push_back({ text, title }); });

    Director* director = Director::getInstance();
    director->setView(View::create("test", frame));
    director->getView()->setDesignResolution(frame, FixedSide::Height);
    if (surface.isReady())
        director->startDrawing();
    if (Renderer* renderer = director->getRenderer())
        renderer->setStaleObserver(reportStaleNode);
    scene = Scene::create();
    director->runScene(scene);
    step(0);
}

EngineTest::~EngineTest()
{
    // The observers hold this object, so they have to go before it does. Clearing comes first,
    // while lines logged on the way still have a living logLines to go to.
    clearCaches();
    setLogObserver(nullptr);
    setNativeBox(nullptr);
}

void EngineTest::step(float seconds) { Director::getInstance()->step(seconds); }

void EngineTest::run(float seconds)
{
    // Rounded to whole frames: 0.5 s makes 30 steps, and less than half a frame makes none.
    const long frames = std::lround(seconds / kFrameInterval);
    for (long i = 0; i < frames; ++i)
        step();
}

void EngineTest::touch(TouchPhase phase, float x, float y, int id)
{
    // Tests count y from the bottom, the view from the top: in a frame 750 high, y 100 is injected
    // as 650.
    Director::getInstance()->getView()->injectTouch(phase, id, x, frame.height - y);
    step(0);
}

void EngineTest::touchDown(float x, float y, int id) { touch(TouchPhase::Began, x, y, id); }
void EngineTest::moveTo(float x, float y, int id) { touch(TouchPhase::Moved, x, y, id); }
void EngineTest::up(float x, float y, int id) { touch(TouchPhase::Ended, x, y, id); }
void EngineTest::cancel(float x, float y, int id) { touch(TouchPhase::Cancelled, x, y, id); }

void EngineTest::tap(float x, float y)
{
    touchDown(x, y);
    up(x, y);
}

void EngineTest::tap(const Node* node)
{
    const Size size = node->getContentSize();
    const Vec2 middle = node->toWorldSpace({ size.width / 2, size.height / 2 });
    tap(middle.x, middle.y);
}

Image EngineTest::picture()
{
    step(0);
    const Renderer* renderer = Director::getInstance()->getRenderer();
    return renderer ? renderer->capture() : Image {};
}

Color EngineTest::pixelOf(const Image& image, int x, int yFromTop)
{
    // A place outside gives a default Color instead of reading past the pixels. Inside, rows run
    // from the top with four bytes a pixel: at a width of 1334, x 2 in row 1 starts at byte 5344.
    if (x < 0 || yFromTop < 0 || x >= image.width || yFromTop >= image.height)
        return {};
    const uint8_t* pixel = &image.pixels[(size_t(yFromTop) * image.width + x) * 4];
    return { pixel[0], pixel[1], pixel[2], pixel[3] };
}

Color EngineTest::pixel(float x, float y)
{
    const Image image = picture();
    // Turns y up into rows from the top: in a picture 750 high, y 0 is row 749. With an empty
    // image the row is negative, which pixelOf() catches.
    return pixelOf(image, static_cast<int>(x), image.height - 1 - static_cast<int>(y));
}

void EngineTest::savePicture(const std::string& path)
{
    const std::vector<uint8_t> png = encodePng(picture());
    files::write(path, { reinterpret_cast<const char*>(png.data()), png.size() });
}

void EngineTest::writeFile(const std::string& name, std::string_view content)
{
    const std::string path = folder.path + name;
    files::makeDirectories(path.substr(0, path.rfind('/')));
    files::write(path, content);
}

void EngineTest::writePicture(const std::string& name, int width, int height, Color color)
{
    Image image { width, height };
    for (int i = 0; i < width * height; ++i)
        image.pixels.insert(image.pixels.end(), { color.r, color.g, color.b, color.a });
    const std::vector<uint8_t> png = encodePng(image);
    writeFile(name, { reinterpret_cast<const char*>(png.data()), png.size() });
}

bool EngineTest::logged(std::string_view part) const
{
    return std::ranges::any_of(
        logLines, [part](const std::string& line) { return line.find(part) != std::string::npos; });
}
