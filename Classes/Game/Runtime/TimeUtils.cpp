#include "Game/Runtime/TimeUtils.h"

#include "Game/Framework/User.h"
#include "Game/Runtime/GameDate.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/SteadyClock.h"

#include <atomic>
#include <chrono>
#include <cstdio>
#include <ctime>

static constexpr int kTextDayHourMinuteSecond = 456;
static constexpr int kGameZone = 8 * kHour;

static std::atomic<int64_t (*)()> clockSource = nullptr; // the transport's threads read it too

static std::tm localTime(time_t time)
{
    std::tm local {};
    localtime_r(&time, &local);
    return local;
}

static bool readMidnight(const char* text, int& midnight)
{
    unsigned year, month, day;
    if (!text || std::sscanf(text, "%u/%u/%u", &year, &month, &day) != 3)
        return false;
    midnight = timeOfGameDate(year, month, day);
    return true;
}

void TimeUtils::refreshBySecond() { post(kSecondTick); }

std::string TimeUtils::formatTime(int seconds)
{
    char text[32];
    if (seconds >= kHour)
        std::snprintf(text, sizeof(text), "%d:%02d:%02d", seconds / kHour, seconds / kMinute % 60, seconds % 60);
    else
        std::snprintf(text, sizeof(text), "%d:%02d", std::max(seconds, 0) / kMinute, std::max(seconds, 0) % 60);
    return text;
}

bool TimeUtils::formatTime(int seconds, char* buffer, int size)
{
    if (!buffer || size < 32)
        return false;
    std::snprintf(
        buffer, static_cast<size_t>(size), "%02d:%02d:%02d", seconds / kHour, seconds / kMinute % 60, seconds % 60);
    return true;
}

std::string TimeUtils::formatTimeWithDay(int seconds)
{
    if (seconds < kDay)
        return formatTime(seconds);
    return formatText(
        kTextDayHourMinuteSecond, seconds / kDay, seconds / kHour % 24, seconds / kMinute % 60, seconds % 60);
}

int TimeUtils::formatTimeToDay(int seconds) { return std::max(seconds, 0) / kDay; }

int TimeUtils::currentTime() { return static_cast<int>(currentTimeMS() / 1000); }

int64_t TimeUtils::currentTimeMS()
{
    using namespace std::chrono;
    const auto source = clockSource.load();
    return source ? source() : duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

void TimeUtils::setClock(int64_t (*milliseconds)())
{
    clockSource = milliseconds;
    setSteadyClock(milliseconds);
}

static int printNow(char (&buffer)[32], const char* format)
{
    const int now = TimeUtils::currentTime();
    const std::tm local = localTime(now);
    std::strftime(buffer, sizeof(buffer), format, &local);
    return now;
}

int TimeUtils::currentTimeString(char (&buffer)[32]) { return printNow(buffer, "%Y-%m-%d %H:%M:%S"); }

int TimeUtils::currentDateString(char (&buffer)[32]) { return printNow(buffer, "%Y/%m/%d"); }

int TimeUtils::parseDateTime(const char* text, unsigned& year, unsigned& month, unsigned& day, unsigned& hour,
    unsigned& minute, unsigned& second)
{
    return text ? std::sscanf(text, "%u-%u-%u %u:%u:%u", &year, &month, &day, &hour, &minute, &second) : 0;
}

int TimeUtils::parseTimeString(const char* text)
{
    unsigned year, month, day, hour, minute, second;
    if (parseDateTime(text, year, month, day, hour, minute, second) != 6)
        return 0;
    std::tm local = gameDateOf(timeOfGameDate(year, month, day, hour, minute, second)); // but in the phone's zone
    return static_cast<int>(std::mktime(&local));
}

int TimeUtils::parseDayString(const char* text)
{
    int midnight;
    return readMidnight(text, midnight) ? midnight / kDay : 0;
}

int TimeUtils::campareDateString(const char* a, const char* b)
{
    int first, second;
    if (!readMidnight(a, first))
        return 1;
    if (!readMidnight(b, second))
        return -1;
    return first - second;
}

static int sinceDayBegan(int64_t time) { return static_cast<int>((time + kGameZone) % kDay); }

int TimeUtils::calcGreenTime(long time) { return static_cast<int>((time - sinceDayBegan(time)) / kDay); }

std::string TimeUtils::fomartDateTimeString(int time)
{
    const std::tm local = localTime(time < 1 ? currentTime() : time);
    char text[32];
    std::snprintf(text, sizeof(text), "%d-%d-%d %d:%d:%d", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday,
        local.tm_hour, local.tm_min, local.tm_sec);
    return text;
}

int TimeUtils::getDaysOfMonth(int year, int month)
{
    static constexpr int kDays[] = { 31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31 };
    if (month < 1 || month > 12)
        return 0;
    const bool isLeapYear = (year % 4 == 0 && year % 100 != 0) || year % 400 == 0;
    return kDays[month - 1] + (month == 2 && isLeapYear ? 1 : 0);
}

int TimeUtils::calcDayStartTime()
{
    const int now = serverNow(); // read once: the next second may begin meanwhile
    return now - sinceDayBegan(now);
}

int TimeUtils::calcDayElapseTime() { return sinceDayBegan(serverNow()); }

int TimeUtils::calcNextDayStartTime() { return calcDayStartTime() + kDay; }
