#pragma once

#include "engine/Forward.h"
#include "engine/base/Types.h"
#include "engine/text/Label.h"

#include <algorithm>
#include <span>
#include <string>
#include <string_view>

namespace engine {

/// The root of a file. Where a file begins inside another, the id is negative: timelines look no further.
inline constexpr int kRootLayoutId = 1;

/// An attribute of a layout file, read once.
struct AttributeValue {
    std::string text;
    int count = 0; // numbers at its beginning
    float numbers[4] = {};
    bool isPercent[4] = {};
    Color color;

    float number() const { return numbers[0]; }
    int whole() const { return static_cast<int>(std::clamp(numbers[0], -1e9f, 1e9f)); }
    Vec2 pair() const { return { numbers[0], count > 1 ? numbers[1] : numbers[0] }; }
    Size size() const { return { numbers[0], numbers[1] }; }
    bool isTrue() const { return text == "true"; }
};

struct Attribute {
    const char* name;
    void (*apply)(Node& node, const AttributeValue& value);
    bool hasColor = false;
};
struct StyleAttribute {
    const char* name;
    void (*apply)(TextStyle& style, const AttributeValue& value);
    bool hasColor = false;
};

/// One kind of element. Attributes are applied in the order of the tables, the own ones first.
struct ElementType {
    const char* name;
    Node* (*create)();
    std::span<const Attribute> attributes;
    std::span<const Attribute> base; // of all nodes, or of all widgets
    void (*setStyle)(Node& node, const TextStyle& style) = nullptr; // for those that show a text
    bool isWidget() const;
};

const ElementType* findElementType(std::string_view name);
/// The order of application, or -1 when the element has no such attribute.
int findAttribute(const ElementType& type, std::string_view name);
const Attribute& getAttribute(const ElementType& type, int order);
const StyleAttribute* findStyleAttribute(const ElementType& type, std::string_view name);

/// A picture for any node that shows one: a frame when a loaded sheet has this name, else a file.
void setPictureOf(Node& node, const std::string& name);

} // namespace engine
