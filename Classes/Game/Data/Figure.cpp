/*
 * Computes hero attributes, army sizes, forage and city scores from the config tables and the
 * player's state. The helpers at the top fetch records and turn a missing one into zeros, so the
 * formulas need no null checks of their own for them. Hero results build on each other: talents
 * feed the base attribute, and the level and full attributes add bonuses to that base. Army size
 * is a separate formula over degree, grade and level. Many steps truncate to int, and the place of
 * each truncation is part of the result.
 */
#include "Game/Data/Figure.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/NationScoreTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"

#include <algorithm>

namespace {

/// The rows that a formula needs. A table with another number of rows is not used, nor those listed after it.
struct SizedTable {
    EnumConfigGenre genre;
    int rows;
};
// The order counts: a table is used only if it and those before it have the expected size. A wrong
// HeroInitConfig therefore turns off all four.
constexpr SizedTable kPointTables[] = { { HeroInitConfig::kGenre, 4 }, { HeroGrowConfig::kGenre, 4 },
    { HeroTalentConfig::kGenre, 200 }, { HeroDegreeConfig::kGenre, 6 } };
// Checked apart from the point tables, so a fault in one list leaves the other in use.
constexpr SizedTable kLevelTables[] = { { HeroLevelConfig::kGenre, 100 }, { HeroGradeConfig::kGenre, 14 } };

// Walks the list up to the wanted table. If HeroGrowConfig had 3 rows, HeroInitConfig would still
// pass, but growth, talents and degrees would fail. A genre that is not in the list gives false.
template <size_t N> bool isComplete(const SizedTable (&tables)[N], EnumConfigGenre last)
{
    for (const SizedTable& table : tables) {
        if (ConfigManager::sharedConfigManager()->getConfigSizeByGenre(table.genre) != table.rows)
            return false;
        if (table.genre == last)
            return true;
    }
    return false;
}

/// The record of a row, from 1; one that is all zeros outside of the table.
template <class Record, size_t N> const Record& rowOf(const SizedTable (&tables)[N], int row)
{
    // One for each instantiation and never destroyed before the program ends, so callers may hold
    // the returned reference.
    static const Record kNone;
    const Record* record = isComplete(tables, Record::kGenre) ? findConfigByRow<Record>(row) : nullptr;
    return record ? *record : kNone;
}

const HeroLevelConfig& levelOf(int level) { return rowOf<HeroLevelConfig>(kLevelTables, level); }
// Degrees count from 0 and rows from 1, so degree 0 reads row 1.
const HeroDegreeConfig& degreeOf(int degree) { return rowOf<HeroDegreeConfig>(kPointTables, degree + 1); }

// Finds the grade by its id, where rowOf goes by position in the table.
const HeroGradeConfig& gradeOf(int grade)
{
    static const HeroGradeConfig kNone;
    const auto* record
        = isComplete(kLevelTables, HeroGradeConfig::kGenre) ? findConfig<HeroGradeConfig>(grade) : nullptr;
    return record ? *record : kNone;
}

// Guards the array indexes below: the player's bonuses are laid out for four genres.
bool isGenre(int genre) { return genre >= 0 && genre < 4; }

/// Attributes count force, ruse, lead from 0.
int fortuneValue(int attribute, int genre)
{
    // Stored by attribute, four genres each: lead (2) of genre 1 is at 2 * 4 + 1 = 9.
    return isGenre(genre) ? truncate(player().stateAttribute.fortune[attribute * 4 + genre]) : 0;
}

float fortunePlus(int attribute, int genre)
{
    return isGenre(genre) ? player().stateAttribute.fortunePlus[attribute * 4 + genre] / 100 : 0;
}

float collegePlus(int attribute, int genre)
{
    // Laid out the other way round from fortune, by genre with three attributes each: lead (2) of
    // genre 1 is at 1 * 3 + 2 = 5. Dividing by 100 makes the percentage a share.
    return isGenre(genre) ? player().stateAttribute.college[genre * 3 + attribute] / 100 : 0;
}

int constantOf(int number, EnumConfigGenre genre)
{
    // Constants count from 0 but their ids from 1, so number 64 reads id 65. The genre is passed
    // because the game's and the client's constants share one record type.
    const auto* constant = findConfig<InitValueConfig>(number + 1, 0, genre);
    return constant ? constant->value : 0;
}

} // namespace

Figure* Figure::getInstance()
{
    static Figure figure;
    return &figure;
}

int Figure::getInitValue(int number) const { return constantOf(number, InitValueConfig::kGenre); }

int Figure::getClientInitValue(int number) const { return constantOf(number, kGenreClientInitValue); }

HeroTalentAttribute Figure::calculateHeroTalentAttribute(int heroType) const
{
    HeroTalentAttribute result;
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return result;
    // The hero's genre counts from 0 and the rows from 1.
    const auto& init = rowOf<HeroInitConfig>(kPointTables, hero->genre + 1);
    const auto& grow = rowOf<HeroGrowConfig>(kPointTables, hero->genre + 1);
    result.level = { hero->power, hero->intel, hero->milit };
    // Each talent picks its own row and takes its own column there: power 80 reads powerRate of
    // row 80, whatever the other two are.
    result.rate = { rowOf<HeroTalentConfig>(kPointTables, hero->power).powerRate,
        rowOf<HeroTalentConfig>(kPointTables, hero->intel).intelRate,
        rowOf<HeroTalentConfig>(kPointTables, hero->milit).militRate };
    result.init = { init.powerPoint, init.intelPoint, init.militPoint };
    result.grow = { grow.powerPoint, grow.intelPoint, grow.militPoint };
    for (int i = 0; i < 3; ++i) {
        // Truncated one by one before summing, so the sum always matches the three shown values.
        result.ratedInit[i] = truncate(result.rate[i] * static_cast<float>(result.init[i]));
        result.ratedInitSum += result.ratedInit[i];
    }
    return result;
}

std::array<int, 3> Figure::calculateHeroBaseAttribute(int heroType, int level, int grade) const
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return {};
    const HeroTalentAttribute talent = calculateHeroTalentAttribute(heroType);
    const float degreeAddition = degreeOf(hero->degree).initAddition;
    std::array<int, 3> result;
    for (int i = 0; i < 3; ++i) {
        // With init 50, an addition of 0.5, growth 3 and level 11 this is 50 + 25 + 30 = 105.
        // Level 1 adds no growth.
        const int points = talent.init[i] + truncate(static_cast<float>(talent.init[i]) * degreeAddition)
            + (level - 1) * talent.grow[i];
        // Truncates before the talent rate applies. At a level rate of 1.5 the 105 points become
        // 157, and a talent rate of 2 with a grade addition of 1 gives 314; a single truncation at
        // the end would give 315.
        const int atLevel = truncate(static_cast<float>(points) * getLevelRate(level));
        result[i] = truncate(talent.rate[i] * static_cast<float>(atLevel) * gradeOf(grade).addition);
    }
    return result;
}

std::array<int, 3> Figure::calculateHeroInitAttribute(int heroType) const
{
    return calculateHeroBaseAttribute(heroType, 1, 1);
}

// Only the kind and the bonuses come from the hero's entry. Level and grade are arguments, so a
// caller can ask for values the hero does not have yet.
HeroAttribute Figure::calculateHeroLevelAttribute(int heroId, int level, int grade) const
{
    const HeroEntry* entry = heroBag().getHeroEntryById(heroId);
    const auto* hero = entry ? findConfig<HeroConfig>(entry->heroType) : nullptr;
    if (!hero)
        return {};
    const auto [force, ruse, lead] = calculateHeroBaseAttribute(entry->heroType, level, grade);
    HeroAttribute result { force, ruse, lead };
    // Flat amounts, the same at whatever level or grade is asked for. They must be in before the
    // total is summed.
    for (const HeroAttributes& bonus : { entry->items, entry->fortune, entry->visitors }) {
        result.force += bonus.force;
        result.ruse += bonus.ruse;
        result.lead += bonus.lead;
    }
    result.total = result.force + result.ruse + result.lead;
    result.army = calcHeroArmyLead(hero->degree, grade, level);
    return result;
}

std::array<int, 3> Figure::calculateHeroAttribute(int heroId) const
{
    const HeroEntry* entry = heroBag().getHeroEntryById(heroId);
    if (!entry)
        return {};
    const HeroAttribute attribute = calculateHeroLevelAttribute(heroId, entry->level, entry->grade);
    return { attribute.force, attribute.ruse, attribute.lead };
}

// Works without an entry in the hero bag: the bonuses come from the player's state by the hero's
// genre.
HeroAttribute Figure::calculateHeroFullAttribute(int heroType, int level, int grade) const
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return {};
    std::array<int, 3> values = calculateHeroBaseAttribute(heroType, level, grade);
    for (int i = 0; i < 3; ++i) {
        // Kept so that the college share applies to the base alone: base 200 with a share of 0.25
        // adds 50, however much fortune has added.
        const int base = values[i];
        values[i] += truncate(static_cast<float>(fortuneValue(i, hero->genre)) + fortunePlus(i, hero->genre));
        values[i] += truncate(collegePlus(i, hero->genre) * static_cast<float>(base));
    }
    return { values[0], values[1], values[2], values[0] + values[1] + values[2],
        calcHeroArmyLead(hero->degree, grade, level) };
}

// Soldiers of the grade and of the level are summed first, then scaled by the degree's rate and
// truncated once. A degree outside of the table makes the rate, and so the result, 0.
int Figure::calcHeroArmyLead(int degree, int grade, int level) const
{
    return truncate(degreeOf(degree).armyRate * static_cast<float>(gradeOf(grade).army + levelOf(level).army));
}

int Figure::calcHeroArmyLeadWithPlus(int degree, int grade, int level) const
{
    return calcHeroArmyLead(degree, grade, level);
}

int Figure::calcHeroArmyPlan(int degree, int grade, int level) const
{
    return 2 * calcHeroArmyLead(degree, grade, level);
}

// Ten points a soldier for any known kind; the kind changes nothing else.
int Figure::calcHeroArmyHP(int heroType, int soldiers) const
{
    return findConfig<HeroConfig>(heroType) ? 10 * soldiers : 0;
}

int Figure::getFortuneHeroForceValue(int genre) const { return fortuneValue(0, genre); }
int Figure::getFortuneHeroRuseValue(int genre) const { return fortuneValue(1, genre); }
int Figure::getFortuneHeroLeadValue(int genre) const { return fortuneValue(2, genre); }
float Figure::getFortuneHeroForcePlus(int genre) const { return fortunePlus(0, genre); }
float Figure::getFortuneHeroRusePlus(int genre) const { return fortunePlus(1, genre); }
float Figure::getFortuneHeroLeadPlus(int genre) const { return fortunePlus(2, genre); }
float Figure::getCollegeHeroForcePlus(int genre) const { return collegePlus(0, genre); }
float Figure::getCollegeHeroRusePlus(int genre) const { return collegePlus(1, genre); }
float Figure::getCollegeHeroLeadPlus(int genre) const { return collegePlus(2, genre); }

// The flag decides what heroIds holds: ids in the hero bag, or key ids of mercenaries. Own heroes
// bring the capacity stored in their entry, while that of mercenaries is worked out from degree,
// grade and level. Ids that are not found add nothing.
float Figure::calculateDeployBlood(int cityId, const std::vector<int>& heroIds, bool mercenaries) const
{
    int capacity = 0;
    for (const int heroId : heroIds) {
        if (!mercenaries) {
            const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
            capacity += hero ? hero->armyCapacity : 0;
        } else if (const MercenaryHero* hero = countryWar().getMercenaryHeroByKeyID(heroId)) {
            const auto* config = findConfig<HeroConfig>(hero->heroType);
            capacity += config ? calcHeroArmyLead(config->degree, hero->grade, hero->level) : 0;
        }
    }
    // Also keeps the division below from a zero capacity.
    if (capacity <= 0)
        return 1;
    const int stored = countryWar().getCountrywarCityResource(cityId, 1, false);
    // Stock beyond the capacity is cut off, so the result stays at 1 or below: 900 stored for 1500
    // gives 0.6.
    return static_cast<float>(std::min(stored, capacity)) / static_cast<float>(capacity);
}

bool Figure::isReachDeployBlood(float blood) const
{
    // The constant is a percentage: 50 asks for a blood of at least 0.5.
    return blood >= static_cast<float>(getInitValue(init_value_type_deploy_limit)) / 100;
}

float Figure::getLevelRate(int level) const { return static_cast<float>(levelOf(level).attribute) / 100; }

int Figure::getItemPropValue(int base, int level, float factor) const
{
    // A tenth of the base for each level above the first, on top of the level rate: base 100 at
    // level 11 doubles to 200, and a rate of 1.5 with factor 1 makes it 300.
    const float growth = 0.1F * static_cast<float>(level - 1) + 1;
    return truncate(growth * static_cast<float>(base) * getLevelRate(level) * factor);
}

int Figure::calculateForageConsume(int soldiers) const
{
    // The constant is the seconds in which a soldier eats one forage: 1800 means 2 an hour, or 200
    // for 100 soldiers.
    const float perHour = 3600 / static_cast<float>(getInitValue(init_value_type_forage_time));
    return truncate(perHour * static_cast<float>(soldiers));
}

float Figure::calculateForageLast(int soldiers, int forage) const
{
    const int consume = calculateForageConsume(soldiers);
    // With nothing consumed the answer is 0, not an endless time, so callers cannot read 0 as
    // "runs out now" without looking at the soldiers.
    return consume ? static_cast<float>(forage) / static_cast<float>(consume) : 0;
}

int Figure::getOccupyScore(int cityId, int& baseScore) const
{
    // Set before the early return, so the caller gets 0 for an unknown city too. It stays
    // undoubled; only the returned score counts the own country twice.
    baseScore = 0;
    const auto* city = findConfig<CityConfig>(cityId);
    if (!city)
        return 0;
    if (const auto* score = findConfig<NationScoreOccupyConfig>(city->cityType))
        baseScore = score->score;
    return city->area == player().role.camp ? baseScore * 2 : baseScore;
}

int Figure::getCaptureScore(int cityId, int threshold, int& score) const
{
    score = 0;
    const auto* city = findConfig<CityConfig>(cityId);
    if (!city || city->cityType < 0 || city->cityType > 3)
        return 0;
    for (const NationScoreCaptureConfig* row : allConfigs<NationScoreCaptureConfig>()) {
        // Takes the first row that reaches the threshold: with rows of 100, 200 and 300, a
        // threshold of 150 picks 200. This relies on the table rising by cityScore. When no row
        // reaches it, score stays 0.
        if (row->cityScore < threshold)
            continue;
        score = city->cityType == 1 ? row->cityType1 : city->cityType == 2 ? row->cityType2 : row->cityType3;
        break;
    }
    return score;
}

int Figure::getLostScore(int cityId) const
{
    const auto* city = findConfig<CityConfig>(cityId);
    const auto* row = findConfigByRow<NationScoreCaptureConfig>(1);
    if (!city || !row)
        return 0;
    // The leading 0 lets the city type serve as the index, so type 0 loses nothing. The amounts
    // come from the first row of the capture table.
    const int scores[] = { 0, row->cityType1, row->cityType2, row->cityType3 };
    return city->cityType >= 0 && city->cityType <= 3 ? scores[city->cityType] : 0;
}

float Figure::getPeerageSpeedRate() const
{
    const auto* plus = findConfig<PeerageSpeedPlusConfig>(player().attributes.peerage);
    // Without a row the factor is 1, which leaves the duration as it was; a 0 would make it
    // vanish.
    return plus ? plus->speedPlus : 1;
}
