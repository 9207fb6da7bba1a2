#pragma once

#include "engine/Forward.h"
#include "engine/loop/View.h"

// The two fingers of the game itself.
inline constexpr int kFocusTouchId = 99'999'999;
inline constexpr int kClickTouchId = 199'999'999;

/// In the window.
engine::Vec2 centreOf(const engine::Node* node);
/// A place of the window as the view counts it: in pixels, from the top.
engine::Vec2 toViewPoint(engine::Vec2 position);
/// At a place of the window. It arrives with the next frame.
void sendSimulatedTouch(engine::TouchPhase phase, int id, engine::Vec2 position);
