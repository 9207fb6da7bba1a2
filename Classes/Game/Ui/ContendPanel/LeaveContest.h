#pragma once

#include <functional>

/// A player who waits for a contest loses his place by another battle: he is asked first.
void unlessInContest(std::function<void()> step);
