#pragma once

#include "engine/layout/Looks.h"
#include "engine/layout/TimelineFile.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// A node that the timeline can speak of.
struct NamedElement {
    int id;
    Texts attributes;
    bool isInFlow; // placed by its parent
};
using NamedElements = std::multimap<std::string, NamedElement, std::less<>>;

/// The still frames, animations, tracks and events of the layout file `path`.
std::shared_ptr<const Timeline::File> readTimeline(
    const std::string& path, const NamedElements& named, const std::vector<Body>& elements);

} // namespace engine
