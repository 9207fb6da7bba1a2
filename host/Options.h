#pragma once

#include <optional>
#include <string>

/// What the command line asks for.
struct Options {
    bool offscreen = false;
    bool cells = false; // show all shared cells instead of a panel
    int width = 1334;
    int height = 750;
    std::string picture; // save the last frame there
    std::optional<int> openKind; // log in, enter the game and open this panel
    std::string openingName; // which of its openings; empty: the first
    std::optional<int> stage; // go there after the login
    std::optional<float> seconds; // then end
    std::string gateway; // HOST:PORT instead of the stand-in server
    std::string layout; // show one layout file instead of the game
    std::string animation;
    std::optional<int> frame;
    std::string folder; // writable; a temporary one off-screen
};

/// Nothing when the program shall not run; the exit code tells why.
std::optional<Options> readOptions(int argc, const char* const* argv, int& exitCode);
