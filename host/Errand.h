#pragma once

#include "host/WayIn.h"
#include "sample/openings/Opening.h"

#include <deque>
#include <optional>

struct Options;

/// What the program does by itself before the player has it: the way to the home city, then the stage and the panel
/// that the command line asks for.
class Errand {
public:
    explicit Errand(const Options& options);

    /// Called before each frame. False at the end.
    bool step(float seconds);
    /// Why it has ended early; empty when it has not.
    const std::string& getFailure() const { return failure; }

    WayIn wayIn;

private:
    struct Task {
        float pause; // before it, while nothing loads and no answer is awaited
        std::function<void()> run;
    };
    void goTo(int stage);
    void open(const sample::Opening& opening);

    bool isOnWayIn = true;
    std::deque<Task> tasks;
    float spent = 0; // since the start
    float paused = 0;
    std::string failure;
};
