#pragma once

#include "engine/Forward.h"
#include "engine/base/Types.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class UiTemplate;

/// The running scene as a player meets it: what he sees, and what his finger reaches.
namespace screen {

/// A visible node.
struct Shown {
    engine::Node* node;
    engine::Rect area; // in the window
    std::optional<engine::Rect> clip; // of the views that it lies in
    uint8_t marks; // with what is meant above it
    bool scrolls; // it lies in a scrolling view
};
/// A tree in the order in which it is drawn.
std::vector<Shown> listShown(engine::Node* root);

/// The visible panels, the one in front first.
std::vector<UiTemplate*> listPanels();
UiTemplate* panelOf(const engine::Node* node); // null for what a stage shows

/// The nodes on a path, those that are shown and in front first. Its parts stand between commas, each below the one
/// before:
///     btn_get       a name
///     img_star#2    the third shown node of that name
///     #2            the third row of a list, which is scrolled to; else the third shown child
///     =Harvest      the text or button that reads so; what follows is looked for as near to it as can be
std::vector<engine::Node*> findAll(std::string_view path);

std::optional<std::string> textOf(const engine::Node* node); // of any kind of text, an input line or a button
std::string describe(const engine::Node* node); // its names, as a path
engine::Rect areaOf(const engine::Node* node);
engine::Rect windowArea();
engine::Rect intersect(const engine::Rect& a, const engine::Rect& b); // without size when they don't meet
inline engine::Vec2 middleOf(const engine::Rect& area) { return { area.midX(), area.midY() }; }
bool hasPicture(const engine::Node* node); // that hides what lies below it
bool isHeard(const engine::Node* node); // a finger on it reaches some code
bool swallows(const engine::Node* node, engine::Vec2 point); // a finger there

/// Where a finger reaches the node, or why it can't.
struct Reach {
    engine::Vec2 point;
    std::string obstacle;
};
Reach reach(engine::Node* node);
Reach reach(engine::Node* node, const std::vector<Shown>& scene); // for many of one moment
/// What hears a tap on the node: itself, else the largest touch area in it.
engine::Node* touchAreaOf(engine::Node* node);
/// Moves the scrolling views around the node, or the home city, so that it can be seen.
void bringIntoView(engine::Node* node);

} // namespace screen
