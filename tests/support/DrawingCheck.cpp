/*
 * Draws the running scene twice with a renderer of its own, whose stale observer turns an
 * unannounced change into a test failure. Without a view, or when the Director has a renderer
 * already, it does nothing.
 */
#include "tests/support/DrawingCheck.h"

#include "engine/draw/Renderer.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <gtest/gtest.h>

using namespace engine;

void reportStaleNode(const Node& node)
{
    std::string path;
    for (const Node* above = &node; above; above = above->getParent())
        path.insert(0, "/" + above->getName());
    ADD_FAILURE() << "Something in " << path << " has changed, and nobody called markChanged()";
}

DrawingCheck::DrawingCheck()
    : renderer(std::make_unique<Renderer>(false))
{
    renderer->setStaleObserver(reportStaleNode);
}

// Defined here because the header only declares Renderer, and unique_ptr needs the whole type to
// delete it.
DrawingCheck::~DrawingCheck() = default;

void DrawingCheck::run()
{
    Director* director = Director::getInstance();
    const View* view = director->getView();
    if (!view || director->getRenderer())
        return;
    for (int frame = 0; frame < 2; ++frame) { // what has just changed is remembered from the second on
        renderer->beginFrame(view->getFrameSize(), view->getViewport(), view->getWindowSize());
        renderer->drawScene(director->getRunningScene());
        renderer->endFrame();
    }
}
