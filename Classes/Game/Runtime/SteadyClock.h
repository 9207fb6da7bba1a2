#pragma once

#include <cstdint>

/// Seconds of a clock that nobody can set, and that runs on while the phone sleeps.
int steadyTime();
/// Milliseconds from another source; null for the device's. TimeUtils::setClock() sets this one too.
void setSteadyClock(int64_t (*milliseconds)());
