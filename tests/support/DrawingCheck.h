#pragma once

#include <memory>

namespace engine {
class Node;
class Renderer;
}

/// For Renderer::setStaleObserver(): fails with the node's name.
void reportStaleNode(const engine::Node& node);

/// Draws the scene as frames do, but onto nothing. Where a frame would show what is out of date, the test fails.
class DrawingCheck {
public:
    DrawingCheck();
    ~DrawingCheck();
    void run();

private:
    std::unique_ptr<engine::Renderer> renderer;
};
