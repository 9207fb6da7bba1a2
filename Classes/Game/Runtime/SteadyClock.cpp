/*
 * Gives whole seconds from `source` if set, otherwise from CLOCK_BOOTTIME; 1999 milliseconds count
 * as 1 second.
 */
#include "Game/Runtime/SteadyClock.h"

#include <ctime>

static int64_t (*source)() = nullptr;

int steadyTime()
{
    if (source)
        return static_cast<int>(source() / 1000);
    timespec sinceStart {};
    clock_gettime(CLOCK_BOOTTIME, &sinceStart);
    return static_cast<int>(sinceStart.tv_sec);
}

void setSteadyClock(int64_t (*milliseconds)()) { source = milliseconds; }
