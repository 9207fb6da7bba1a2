/*
 * Writes a new package with two of the sample's tables, their dates moved by the days between the
 * sample's day and now. writeDatedTables registers shiftContent as an SQL function, and the
 * copying script calls it for each row's content, which then goes through shiftDates.
 */
#include "host/DatedTables.h"

#include "Game/Runtime/GameDate.h"
#include "host/Sample.h"

#include <chrono>
#include <cstdio>
#include <memory>
#include <sqlite3.h>

namespace chrono = std::chrono;

/// The day that is "today" in the sample's files.
static constexpr chrono::sys_days kSampleDay = chrono::year(2026) / 2 / 11;
// Without synchronous writes a crash could spoil the package, but each call of writeDatedTables
// builds it anew.
static constexpr const char* kCopyDatedTables
    = "PRAGMA synchronous = OFF;"
      "CREATE TABLE Files AS SELECT Path, shiftDates(Content) AS Content FROM built.Files"
      " WHERE Path IN ('config/countrytime.csv', 'config/activity.csv')";

std::string shiftDates(std::string_view text, int days)
{
    std::string shifted;
    while (!text.empty()) {
        // Takes a run of digits and slashes, or else a single character. The minimum of 1 keeps
        // the loop moving: "2026/2/11,5" falls into "2026/2/11", "," and "5".
        const std::string word(text.substr(0, std::max<size_t>(1, text.find_first_not_of("0123456789/"))));
        text.remove_prefix(word.size());
        int year = 0, month = 0, day = 0;
        // The shortest date with a four-digit year, such as "2026/2/1", has 8 characters. Shorter
        // numbers are copied as they are.
        if (word.size() < 8 || std::sscanf(word.c_str(), "%4d/%2d/%2d", &year, &month, &day) != 3) {
            shifted += word;
            continue;
        }
        // Counting in days carries over months and leap years: "2026/2/27" and 3 days give
        // "2026/3/2". Leading zeros are not kept.
        const chrono::year_month_day date = chrono::sys_days(chrono::year(year) / month / day) + chrono::days(days);
        shifted += std::to_string(int(date.year())) + '/' + std::to_string(unsigned(date.month())) + '/'
            + std::to_string(unsigned(date.day()));
    }
    return shifted;
}

static int daysSinceSampleDay(std::time_t now)
{
    // tm counts years from 1900 and months from 0. For 14 February 2026 the result is 3; before
    // the sample's day it is negative.
    const std::tm date = gameDateOf(now);
    const chrono::sys_days today = chrono::year(1900 + date.tm_year) / (date.tm_mon + 1) / date.tm_mday;
    return static_cast<int>((today - kSampleDay).count());
}

static void shiftContent(sqlite3_context* call, int, sqlite3_value** arguments)
{
    const auto* bytes = static_cast<const char*>(sqlite3_value_blob(arguments[0]));
    const std::string shifted = shiftDates({ bytes, static_cast<size_t>(sqlite3_value_bytes(arguments[0])) },
        *static_cast<const int*>(sqlite3_user_data(call)));
    // SQLITE_TRANSIENT makes SQLite take its own copy, which it needs because the string dies on
    // return.
    sqlite3_result_blob(call, shifted.data(), static_cast<int>(shifted.size()), SQLITE_TRANSIENT);
}

bool writeDatedTables(const std::string& packagePath, std::time_t now)
{
    // CREATE TABLE would fail on a package left by an earlier run.
    std::remove(packagePath.c_str());
    sqlite3* opened = nullptr;
    sqlite3_open(packagePath.c_str(), &opened);
    const std::unique_ptr<sqlite3, decltype(&sqlite3_close)> package(opened, sqlite3_close);
    const std::unique_ptr<char, decltype(&sqlite3_free)> attach(
        sqlite3_mprintf("ATTACH %Q AS built", (sampleFolder() + "res_release_ad/predata.pkg").c_str()), sqlite3_free);
    // SQLite keeps only the address of this number, so it must live until the script has run.
    int days = daysSinceSampleDay(now);
    sqlite3_create_function(opened, "shiftDates", 1, SQLITE_UTF8, &days, shiftContent, nullptr, nullptr);
    return sqlite3_exec(opened, attach.get(), nullptr, nullptr, nullptr) == SQLITE_OK
        && sqlite3_exec(opened, kCopyDatedTables, nullptr, nullptr, nullptr) == SQLITE_OK;
}
