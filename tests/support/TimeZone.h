#pragma once

#include <cstdlib>
#include <ctime>
#include <string>

/// The device's, as long as this lives.
struct TimeZone {
    std::string before = std::getenv("TZ");

    explicit TimeZone(const char* zone) { set(zone); }
    ~TimeZone() { set(before.c_str()); }
    static void set(const char* zone)
    {
        setenv("TZ", zone, 1);
        tzset();
    }
};
