#pragma once

#include <ctime>
#include <string>
#include <string_view>

/// The text with every date "year/month/day" in it so many days later.
std::string shiftDates(std::string_view text, int days);

/// Writes a package with the sample's dated tables, moved so that its cups, war days and festivals run at `now`.
bool writeDatedTables(const std::string& packagePath, std::time_t now);
