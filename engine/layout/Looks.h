#pragma once

#include "engine/layout/Elements.h"

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Texts = std::map<std::string, std::string, std::less<>>;

/// An element of "ui/looks.xml". One of a type's own name holds the defaults of that type.
struct Look {
    pugi::xml_node xml;
    std::string base; // what it is made from
    std::set<std::string, std::less<>> parameters; // names in braces anywhere in it
    bool hasContent = false; // says where the children of its user go
};
/// From the "looks.xml" in the layout's folder, in a folder above it, or from the common one.
const Look* findLook(std::string_view name, std::string_view layoutPath);
void forgetLooks();

/// The numbers at its beginning, without a colour.
AttributeValue parseValue(std::string text);
/// The colour behind the numbers: "2 #000", "gold". A name is found as a look is; an unknown one is logged, and white.
Color readColor(const AttributeValue& value, std::string_view layoutPath);
/// "1..5" or "system country battle"
std::vector<std::string> expandTimes(std::string_view text);
/// "{name}" and "{name:default}"; "{}" is the turn of a repeated element.
std::string fillIn(std::string_view text, const Texts& parameters);

struct Body;

/// What the braces in an element mean, and what stands for "content".
struct Scope {
    Texts texts;
    std::shared_ptr<const std::vector<Body>> content;
};

/// Whether its attributes place or stretch an element by its parent's edges or size.
bool hasEdges(const Texts& attributes);

/// An element of the file or of a look, whose children a node gets.
struct Body {
    pugi::xml_node xml;
    Scope scope;

    std::string read(const char* name) const { return fillIn(xml.attribute(name).value(), scope.texts); }
};

} // namespace engine
