#pragma once

#include <array>
#include <string>

inline constexpr int kCountries = 8; // camps 1 to 8

struct CampSituationInfo {
    int index = 0; // the camp - 1
    int captures = 0;
    int cantons = 0;
    int nationLevel = 0;
    int evolution = 0;
};
using CampStandings = std::array<CampSituationInfo, kCountries>;

/// In the order of the camps, as the server has told it last.
CampStandings listCampStandings();
CampStandings inSituationOrder(CampStandings camps); // evolution counts most
CampStandings inCupOrder(CampStandings camps); // evolution counts least

/// From the opening of the running cup to that of the next. What the schedule lacks is empty and 0.
struct CupTimes {
    std::string startText;
    std::string endText;
    int start = 0;
    int end = 0;
};
CupTimes findCupTimes();
/// By the server's clock, never below 0.
int secondsUntil(int time);
