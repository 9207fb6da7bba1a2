#pragma once

#include "Game/Ui/Common/Cells/CellPictures.h"
#include "engine/base/Types.h"

#include <optional>

// Who owns something on the world map or in a battle: 0 nobody, 1 to 10 the countries, 11 and 12 the sides of the
// versus map, 13 a further camp. Any other number has no name, flag or colour. The small flags are in CellPictures.h.

inline constexpr int kCampCount = 14;

struct CampColors {
    std::optional<engine::Color> operator[](int camp) const
    {
        return camp >= 0 && camp < kCampCount ? std::optional(colors[camp]) : std::nullopt;
    }
    engine::Color colors[kCampCount];
};

extern const PictureTable g_CampPictureNames; // the word that the names of a camp's pictures carry
extern const PictureTable g_SelcteCampNames; // the same for the eight countries only, by camp - 1
extern const PictureTable g_CountryCampFlag; // camps 0 to 10
extern const PictureTable g_CountryWarCampFlagsMid;
extern const PictureTable g_CountryCampFlagMidRes;
extern const CampColors g_CountryWarFlagColor; // tints what a camp owns
extern const CampColors g_CountryWarAreaColor; // fills its territory
