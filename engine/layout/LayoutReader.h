#pragma once

#include "engine/layout/Elements.h"
#include "engine/layout/TimelineFile.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

struct ParsedLayout;

/// How an element places its children.
struct Flow {
    enum Kind { None, Row, Column, Grid } kind = None;
    int columns = 1;
    Vec2 gap;
    float pad = 0;
    Vec2 align { 0.5f, 0.5f }; // of a child in its cell
};

/// One node of a layout file, with everything looked up that doesn't change from copy to copy.
struct ParsedElement {
    const ElementType* type = nullptr;
    std::shared_ptr<const ParsedLayout> file; // of a nested layout
    int id = 0;
    std::vector<std::pair<int, AttributeValue>> attributes; // in the order of application
    std::unique_ptr<TextStyle> style;
    Flow flow;
    bool isPlaced = false; // by itself, not by its parent's flow
    std::vector<ParsedElement> children;
};

struct ParsedLayout {
    ParsedElement root;
    std::vector<std::string> sheets;
    std::shared_ptr<const Timeline::File> timeline;
};

/// The parsed file, read once; null and one log line when it is missing or broken.
std::shared_ptr<const ParsedLayout> getParsedLayout(std::string_view path);
void forgetParsedLayouts();

} // namespace engine
