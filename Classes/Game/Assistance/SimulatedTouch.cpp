/*
 * Turns a place in the window into a touch that is handed to the view, with toViewPoint converting
 * between the two ways of counting.
 */
#include "Game/Assistance/SimulatedTouch.h"

#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

engine::Vec2 centreOf(const engine::Node* node)
{
    const engine::Size size = node->getContentSize();
    return node->toWorldSpace({ size.width / 2, size.height / 2 });
}

engine::Vec2 toViewPoint(engine::Vec2 position)
{
    const engine::View* view = engine::Director::getInstance()->getView();
    // The height is flipped before scaling: in a window 600 high at scale 2, (100, 50) becomes
    // (200, 1100).
    return engine::Vec2 { position.x, view->getWindowSize().height - position.y } * view->getScale();
}

void sendSimulatedTouch(engine::TouchPhase phase, int id, engine::Vec2 position)
{
    const engine::Vec2 point = toViewPoint(position);
    engine::Director::getInstance()->getView()->simulateTouch(phase, id, point.x, point.y);
}
