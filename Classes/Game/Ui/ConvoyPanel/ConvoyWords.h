#pragma once

// For the sources of the convoy screens: what all of them read, and what several of them show.

#include "Game/Data/ConvoyTables.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

class UiHeroRectangeItem;

inline constexpr engine::Color kOwnNameColor = kSoftGold, kOtherNameColor = kPaleBlue, kBadStateColor = kSoftRed,
                               kGoodStateColor = kSoftGreen;
inline constexpr float kConvoyRowTouchScale = 0.98f;

/// Null when the map has none.
inline const ConvoyMovement* findMovement(const ConvoyInfo& convoy)
{
    return countryWar().getConvoyMovementById(convoy.convoyId);
}
int countTokens(int propType);

inline std::string shortAmount(int amount) { return HelperUtils::getKStrValue(amount, false, true); }
void showCargoIcon(engine::ImageView* image, const ConvoyTaskConfig& task);
/// Those of the cargo and of the merit.
void showYieldIcons(const std::array<engine::ImageView*, 2>& images, const ConvoyTaskConfig& task);
/// The first `count` heroes with their names; the other cells hide.
void showGroupHeroes(const std::array<UiHeroRectangeItem*, 5>& cells, const GroupHero (&heroes)[5], int count);

/// A member's gold, convoy tokens and rob tokens, each as above or below what it takes.
void showMemberMeans(const std::array<engine::Text*, 3>& labels, const GroupMemberMain& member, engine::Color enough,
    engine::Color lacking);
