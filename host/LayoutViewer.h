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
/// it, a line each: misspelt attributes, missing pictures, texts that don't fit or lie on one another.
std::vector<std::string> showLayout(const LayoutView& view);
