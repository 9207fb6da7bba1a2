#pragma once

#include "Game/Ui/Common/Cells/CellPictures.h"

struct CityConfig;

extern const PictureTable g_CountryHeroState; // HeroState
extern const PictureTable g_CountryWarCityImageNames; // city type

/// A type that the table lacks looks like its first.
inline std::string_view pictureOfType(const PictureTable& pictures, int cityType)
{
    return pictures[cityType].empty() ? pictures[0] : pictures[cityType];
}
std::string_view cityPicture(const CityConfig& city);
