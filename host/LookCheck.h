#pragma once

#include "engine/Forward.h"

#include <string>
#include <string_view>
#include <vector>

/// One check of the look: what a player would complain about, found on the running nodes. Each finding is a line that
/// names the widget, and the word with which a layout says that it is meant: meant="overlap".
namespace look {

enum Aspect {
    kContents = 1, // placeholders of the layout, formats that were not filled
    kPlaces = 2, // texts that are cut or lie on something, covered buttons
    kEdges = 4, // what leaves the screen; not while a panel slides in
    kListeners = 8, // buttons that nothing hears
    kEverything = 15,
    kWithoutCode = 16, // whatever has a name may yet be hidden or moved
};

std::vector<std::string> check(engine::Node* root, int aspects = kEverything);
/// Every panel that the player can touch now, and the contents of the stage unless a panel shields it.
std::vector<std::string> checkScreen(int aspects = kEverything);

/// Whether a line of the log tells of a missing or broken picture, layout, widget or text.
bool isComplaint(std::string_view logLine);

} // namespace look
