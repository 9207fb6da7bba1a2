#pragma once

#include <string>
#include <vector>

/// What to show of a layout file: its first frame, another one, or a named animation in a loop.
struct LayoutView {
    std::string path;
    std::string animation;
    int frame = 0;
};

/// Puts a layout into the running scene, as large as the window, as a panel would. The answer names what is wrong with
/// it, a line each: misspelt attributes, missing pictures, and what the check of the look finds without the code.
std::vector<std::string> showLayout(const LayoutView& view);
