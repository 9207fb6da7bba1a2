#pragma once

#include "Game/Runtime/GameText.h"

#include <span>

// Text ids by a number that counts from 0.
inline constexpr int g_HeroAttributeNames[] = { 39, 40, 41 }; // force, ruse, lead
inline constexpr int g_HeroGenreName[] = { 35, 36, 37, 38 };
inline constexpr int g_HeroCountryNames[] = { 47, 47, 48, 49, 50, 51, 52, 53, 54, 55, 56 }; // the hero table's camps
inline constexpr int g_RoleAttriStyleGenreNames[] = { 104, 105, 106, 107 }; // the heroes whom a tag helps
inline constexpr int g_HeroGradeNames[] // by grade - 1
    = { 1284, 1285, 1286, 1287, 1288, 1289, 1290, 1291, 1292, 1293, 1294, 1295, 1296, 1297 };

/// Empty for a number outside the table.
inline std::string nameIn(std::span<const int> textIds, int number)
{
    return number >= 0 && number < std::ssize(textIds) ? gameText(textIds[number]) : "";
}
