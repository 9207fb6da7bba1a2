/*
 * Measures times against the server's clock in 64 bits, then clamps them so that they fit an int.
 */
#include "Game/World/TroopTiming.h"

#include "Game/Framework/User.h"

#include <cstdint>

static int narrow(int64_t seconds) { return static_cast<int>(std::clamp<int64_t>(seconds, -INT32_MAX, INT32_MAX)); }

int secondsSince(int startTime) { return narrow(int64_t { serverNow() } - startTime); }

int secondsLeft(int startTime, int duration) { return narrow(int64_t { duration } - secondsSince(startTime)); }
