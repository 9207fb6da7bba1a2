#pragma once

#include <string_view>

namespace engine {

class Node;
class Timeline;
class Widget;

/// The root of a fresh copy of a layout file's nodes; null and one log line when it is missing or broken.
/// The file is read and parsed once.
Node* loadLayout(std::string_view path);
/// One widget of a fresh copy, for whoever needs it more than once; null when the file lacks it.
Widget* loadWidget(std::string_view path, std::string_view name);
/// Parses the file, and lets the worker begin with its pictures. For the time of a loading screen.
void preloadLayout(std::string_view path);

/// A fresh copy of the file's timeline. It can run on any copy of the file's nodes, nested ones too.
Timeline* loadTimeline(std::string_view path);

/// Forgets the parsed files.
void purgeLayouts();

} // namespace engine
