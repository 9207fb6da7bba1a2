#pragma once

#include "Game/Runtime/GameText.h"

/// The text id of each camp's name, by camp 0 to 13.
inline constexpr int g_CountryWarNames[] = { 47, 47, 48, 49, 50, 51, 52, 53, 55, 56, 57, 49, 47, 56 };

/// Empty for a number that is no camp.
inline std::string campName(int camp)
{
    return camp >= 0 && camp < std::ssize(g_CountryWarNames) ? gameText(g_CountryWarNames[camp]) : "";
}
