#pragma once

#include <string>
#include <string_view>

/// Panels that are still to come: their kind has no class, or a class that its header marks so and that has no layout.
namespace unbuilt {

/// The name of the kind's class; empty without one.
const std::string& classOf(int kind);
bool isMarked(const std::string& name); // of a class, or of the layout that a part names
/// Whether this line of the log only says that such a panel lacks its layout or its pictures. The panel is then named
/// in the summary of the run.
bool excuses(std::string_view logLine);
void note(const std::string& what);

} // namespace unbuilt
