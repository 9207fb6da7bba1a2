#pragma once

#include "host/Options.h"

/// Runs the game as the options ask, in a window or off-screen. Answers the program's exit code.
int runClient(Options options);
