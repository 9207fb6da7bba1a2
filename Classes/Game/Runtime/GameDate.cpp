/*
 * Converts between seconds since 1970 and calendar fields by shifting the time eight hours and
 * then using the C library's UTC functions, so neither the phone's time zone nor daylight saving
 * plays a part.
 */
#include "Game/Runtime/GameDate.h"

static constexpr int kGameZone = 8 * 3'600;

std::tm gameDateOf(int64_t time)
{
    const time_t shifted = time + kGameZone;
    std::tm date {};
    gmtime_r(&shifted, &date);
    return date;
}

int timeOfGameDate(unsigned year, unsigned month, unsigned day, unsigned hour, unsigned minute, unsigned second)
{
    std::tm date {};
    date.tm_year = static_cast<int>(year) - 1900;
    date.tm_mon = static_cast<int>(month) - 1;
    date.tm_mday = static_cast<int>(day);
    date.tm_hour = static_cast<int>(hour);
    date.tm_min = static_cast<int>(minute);
    date.tm_sec = static_cast<int>(second);
    return static_cast<int>(timegm(&date) - kGameZone);
}
