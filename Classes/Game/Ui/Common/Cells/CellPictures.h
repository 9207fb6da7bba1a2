#pragma once

#include "engine/Forward.h"

#include <span>
#include <string_view>

/// Pictures by a number of a table or a record: star, degree, kind, rank. A number outside has none.
class PictureTable {
public:
    template <size_t N>
    constexpr explicit(false) PictureTable(const char* const (&names)[N])
        : names(names)
    {
    }
    constexpr std::string_view operator[](int index) const
    {
        return index >= 0 && index < static_cast<int>(names.size()) ? names[index] : std::string_view();
    }

private:
    std::span<const char* const> names;
};

// Star, degree and kind of a hero or an item count from 0, as their configs have them.
extern const PictureTable g_StarFrameEmptyRes; // hero star
extern const PictureTable g_PieceFrameRes; // star
extern const PictureTable g_ItemStarFrameEmptyRes; // item star
extern const PictureTable g_HeroRarityResSmall; // hero degree
extern const PictureTable g_ItemRarityRes; // item degree
extern const PictureTable g_HeroRarityRes; // hero degree, on large cards
extern const PictureTable g_HeroIconFrameRes; // star * 4 + rank
extern const PictureTable g_HeroSoldierBgRes; // hero star
extern const PictureTable g_SoldierKindSelfRes; // soldier kind
extern const PictureTable g_SoldierKindEnemyRes; // soldier kind
extern const PictureTable g_SoldierKindCardRes; // soldier kind
extern const PictureTable g_soldierKindRes; // soldier kind, as an icon
extern const PictureTable g_HeroCardFrameRes; // hero star, on large cards
extern const PictureTable g_HeroListStarFrameRes; // hero star, on small cards
extern const PictureTable g_HeroGradeRes; // rank
extern const PictureTable g_HeroCountryFlagRes; // the hero table's camp
extern const PictureTable g_HeroCountryFlagResSmall; // the same
extern const PictureTable g_FollowerImgName; // the same
extern const PictureTable g_HeroListRankPlates; // hero star, on small cards; the rank from 1 and ".png" follow
extern const PictureTable g_HeroFocusImgRes; // tactic - 1
extern const PictureTable g_HeroMoraleNames; // what the skill costs - 1
extern const PictureTable g_DeployItemBG; // hero star
extern const PictureTable g_ItemQualityTextRes; // advance level - 1
extern const PictureTable g_DotTipsStatus;
extern const PictureTable g_PropBackgroundRes; // star
extern const PictureTable g_CommonCampFlagsSmall; // the world map's camp, which counts otherwise than the hero table's
extern const PictureTable g_CountryWarCampFlagsSmall; // the same camp; frames of ui/countryWar/countryWarFlags.plist

/// A number that the hero's grade gives.
struct HeroRank {
    int rank = 0; // 0 to 3
    int marks = 0; // of four
};
HeroRank rankOfGrade(int grade);
/// The frame of a hero of this star and rank.
std::string_view heroFrame(int star, int rank);

/// Shows a frame of the loaded sheets; without a name it hides the image.
void showFrame(engine::ImageView* image, std::string_view name);
/// Shows a picture file, likewise.
void showFile(engine::ImageView* image, std::string_view name);
