#pragma once

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/Message.h"
#include "Game/Ui/HeroOperatePanel/GrowthRules.h"

// The rules of the hero window. They know no widget.

inline constexpr Message<int> kLevelMaterialChosen { 66 }; // the row
inline constexpr Message<int> kAdvanceMaterialChosen { 67 }; // the row
inline constexpr Message<> kHeroDotsChanged { 220 };

inline constexpr int kHighestHeroGrade = 14;
inline constexpr int kRosterOrder = 9; // of HeroProcessor::sortHero: the hero bag's
inline constexpr int kVersusSupportId = 2000; // of a hero who belongs to the versus map

/// One of the player's heroes with his row of the table; false when either lacks. Good until the next answer.
struct HeldHero {
    explicit operator bool() const { return config; }
    const HeroEntry* entry = nullptr;
    const HeroConfig* config = nullptr;
};
HeldHero findHeldHero(int heroId);
/// The ids of the heroes who pass, in one of the handler's orders.
std::vector<int> listHeroes(int order, const std::function<bool(const HeroEntry&)>& passes);

// Names; empty for what the tables lack.
std::string nameOfHeroType(int heroType);
std::string nameOfGrade(int grade);
std::string nameWithGrade(const HeroConfig& config, int grade);

/// Why a hero cannot be put into a slot, as a text id; 0 when he can.
int materialRefusal(const HeroEntry& hero);

// --- Level

int heroExperienceNeed(int heroId, int level);
LevelForecast forecastHeroLevel(const HeroEntry& hero, std::span<const int> materialIds);
/// What the player is asked before these are used up; empty when none is precious.
std::string levelUpQuestion(std::span<const int> materialIds);

// --- Grade

/// The slots of an advance: first those for any hero of a quality, then perhaps one for the hero's own type.
struct AdvanceNeeds {
    int countSlots() const { return qualitySlots + (ownType > 0); }
    bool isTypeSlot(int slot) const { return ownType > 0 && slot == qualitySlots; }
    bool fitsQuality(const HeroEntry& hero) const;
    friend bool operator==(const AdvanceNeeds&, const AdvanceNeeds&) = default;

    int qualitySlots = 0;
    int degree = 0;
    int grade = 0;
    int ownType = 0;
};
AdvanceNeeds advanceNeeds(const HeroConfig& config, int grade);
int advanceCost(const HeroConfig& config, const HeroGradeConfig& grade);
/// What the player is asked before this material is used up in that slot; empty for nothing.
std::string advanceQuestion(const AdvanceNeeds& needs, int slot, int advancingType, const HeroEntry& material);
