#pragma once

#include "Game/Runtime/Message.h"

#include <cstdint>
#include <string>

inline constexpr Message<> kSecondTick { 125 }; // once a second: drives every countdown on the screen
inline constexpr int kMinute = 60, kHour = 3'600, kDay = 86'400; // seconds

/// Clock, countdown texts and dates. Times are seconds since 1970, in 32 bits.
/// The game day starts at midnight of UTC+8, on the server's clock.
class TimeUtils {
public:
    /// Posts the tick.
    static void refreshBySecond();

    // Countdowns: "0:59", "1:00", "25:01:01"
    static std::string formatTime(int seconds);
    static bool formatTime(int seconds, char* buffer, int size);
    static std::string formatTimeWithDay(int seconds);
    static int formatTimeToDay(int seconds);

    // The device's clock
    static int currentTime();
    static int64_t currentTimeMS();
    static int currentTimeString(char (&buffer)[32]);
    static int currentDateString(char (&buffer)[32]);
    /// Milliseconds since 1970 from another source, such as a test's own clock; null for the device's.
    static void setClock(int64_t (*milliseconds)());

    // Dates as texts, in the device's time zone; the numbers of days are the game's. 0 when a text cannot be read.
    static int parseDateTime(const char* text, unsigned& year, unsigned& month, unsigned& day, unsigned& hour,
        unsigned& minute, unsigned& second);
    static int parseTimeString(const char* text);
    static int parseDayString(const char* text);
    static int campareDateString(const char* a, const char* b);
    static int calcGreenTime(long time);
    static std::string fomartDateTimeString(int time);
    static int getDaysOfMonth(int year, int month);

    // The game day
    static int calcDayStartTime();
    static int calcDayElapseTime();
    static int calcNextDayStartTime();
};
