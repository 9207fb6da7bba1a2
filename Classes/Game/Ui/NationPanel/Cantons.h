#pragma once

#include "Game/Protocol/CountryCityRecords.h"

#include <vector>

// The cities that the player's nation administers.

/// Its own, whoever holds that, and then those that it has taken.
std::vector<CountryCity> listCapitals();
/// The seats of which it holds the city itself or one that depends on it, in the order of sortCantonList().
std::vector<CountryCity> listCantonSeats();
/// Open ones first, then those that the nation holds, then those of its homeland.
bool sortCantonList(const CountryCity& a, const CountryCity& b);

/// A tip that names a city; none for a city that the table lacks.
void showCityTip(int formatId, int cityId);
inline constexpr int kCantonOpenedFormat = 376;
