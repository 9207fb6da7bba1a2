#pragma once

#include <cstdint>
#include <ctime>

/// The calendar of the game, that of UTC+8, wherever the phone is. Times are seconds since 1970.
std::tm gameDateOf(int64_t time);
int timeOfGameDate(
    unsigned year, unsigned month, unsigned day, unsigned hour = 0, unsigned minute = 0, unsigned second = 0);
