/*
 * Joins the heroes of the bag with their table rows and works out what a level-up or an advance
 * costs, needs and may use up. No state is kept here, so each call reads the bag as it is at that
 * moment. Where a row is lacking, the rules fall back to a neutral result such as 1, false, an
 * empty text or needs without slots. Refusals and questions are only returned; showing them is
 * left to the caller.
 */
#include "Game/Ui/HeroOperatePanel/HeroRules.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/RowNames.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/GameText.h"

#include <algorithm>

static constexpr int kLockedText = 470;
static constexpr int kOnTheMapText = 489;
static constexpr int kHiredOutText = 490;
static constexpr int kWorthMoreFormat = 178;
static constexpr int kRaisedCopyFormat = 179;
static constexpr int kPreciousFormat = 180;
static constexpr int kLowVipFormat = 541;
static constexpr int kHighVipFormat = 552;

static constexpr int kHighVip = 11;

HeldHero findHeldHero(int heroId)
{
    const HeroEntry* entry = heroBag().getHeroEntryById(heroId);
    // The config is looked up only when there is an entry, so testing the config alone proves that
    // both are there. An entry can still be set while the config is null.
    return { entry, entry ? findConfig<HeroConfig>(entry->heroType) : nullptr };
}

std::vector<int> listHeroes(int order, const std::function<bool(const HeroEntry&)>& passes)
{
    // Holds bag indexes until sortHero() has ordered them; only then are they replaced by ids, in
    // place.
    std::vector<int> listed;
    for (int index = 0; index < heroBag().getHeroCount(); ++index)
        if (passes(*heroBag().getHeroEntryByIndex(index)))
            listed.push_back(index);
    heroBag().sortHero(listed, order);
    for (int& index : listed)
        index = heroBag().getHeroEntryByIndex(index)->heroId;
    return listed;
}

std::string nameOfHeroType(int heroType) { return nameOfRow<HeroConfig>(heroType); }

std::string nameOfGrade(int grade) { return nameOfRow<HeroGradeConfig>(grade); }

std::string nameWithGrade(const HeroConfig& config, int grade)
{
    return formatText(kNameWithGradeFormat, config.name, nameOfGrade(grade));
}

int materialRefusal(const HeroEntry& hero)
{
    // The first reason wins: a locked hero who is also on the map is reported as locked.
    if (hero.isLocked == 1)
        return kLockedText;
    if (hero.state != kHeroFree)
        return kOnTheMapText;
    return countryWar().isMercenaryHero(hero.heroId) ? kHiredOutText : 0;
}

// --- Level ---

int heroExperienceNeed(int heroId, int level)
{
    const HeldHero hero = findHeldHero(heroId);
    const auto* row = findConfig<HeroLevelConfig>(level);
    // The row's need is scaled by the hero's own rate and cut to a whole number: rate 1.5 and 101
    // give 151. Without a hero or a row it is 1, not 0.
    return hero && row ? truncate(hero.config->consumeRate * static_cast<float>(row->consumeExp)) : 1;
}

LevelForecast forecastHeroLevel(const HeroEntry& hero, std::span<const int> materialIds)
{
    std::vector<float> gains;
    for (const int id : materialIds) {
        const auto [entry, config] = findHeldHero(id);
        // A material gives its level's total at its own rate, not at that of the growing hero,
        // plus a fixed amount of its type: rate 1.5, total 200 and 50 on top give 350. Experience
        // gathered within its present level is not counted. Ids without a held hero add nothing.
        if (const auto* row = config ? findConfig<HeroLevelConfig>(entry->level) : nullptr)
            gains.push_back(
                config->consumeRate * static_cast<float>(row->consumeTotal) + static_cast<float>(config->outExp));
    }
    return forecastLevel(
        hero.level, hero.experience, gains, [&hero](int level) { return heroExperienceNeed(hero.heroId, level); });
}

std::string levelUpQuestion(std::span<const int> materialIds)
{
    std::string question;
    // Each precious material overwrites the text, so with several the last one is named. Either
    // the star or the grade is enough.
    for (const int id : materialIds)
        if (const HeldHero hero = findHeldHero(id); hero && (hero.config->star >= kGoldStar || hero.entry->grade >= 2))
            question = formatText(kPreciousFormat, hero.config->name, nameOfGrade(hero.entry->grade));
    return question;
}

// --- Grade ---

bool AdvanceNeeds::fitsQuality(const HeroEntry& hero) const
{
    const auto* config = findConfig<HeroConfig>(hero.heroType);
    // Star and degree must match exactly, the star being the degree capped at kGoldStar, while the
    // grade is only a minimum.
    return config && config->star == std::min(degree, kGoldStar) && config->degree == degree && hero.grade >= grade;
}

AdvanceNeeds advanceNeeds(const HeroConfig& config, int grade)
{
    const auto* row = findConfig<HeroMaterialConfig>(config.degree + 1);
    // Grades count from 1 and the row's arrays from 0, so this check has to come before the
    // lookups.
    if (!row || grade < 1 || grade > std::ssize(row->base))
        return {};
    const HeroMaterialConfig::Material& material = row->base[grade - 1];
    const int count = std::clamp(material.count, 0, kMaterialSlots);
    // The slot for the own type lies behind the quality slots: with a count of 4 it is slot 4,
    // with 5 there is no room and it is dropped.
    const bool needsOwnType = row->self[grade - 1] >= 1 && count < kMaterialSlots;
    // The table's material grade is one below the hero's, so 0 there asks for at least grade 1.
    return { count, material.degree, material.grade + 1, needsOwnType ? config.id : 0 };
}

int advanceCost(const HeroConfig& config, const HeroGradeConfig& grade)
{
    return truncate(config.consumeRate * static_cast<float>(grade.consume));
}

std::string advanceQuestion(const AdvanceNeeds& needs, int slot, int advancingType, const HeroEntry& material)
{
    const auto* config = findConfig<HeroConfig>(material.heroType);
    if (!config)
        return {};
    // Only the first case that matches is asked. A copy of the advancing hero must have been
    // raised in both grade and level to count here.
    if (material.heroType == advancingType && material.grade >= 2 && material.level >= 2)
        return formatText(kRaisedCopyFormat, config->name, nameOfGrade(material.grade), material.level);
    const bool isTypeSlot = needs.isTypeSlot(slot);
    // Tells that the material exceeds what a quality slot asks for: with a needed grade of 1, a
    // hero of grade 3 brings the question. The type slot is exempt.
    if (!isTypeSlot && needs.grade >= 1 && (material.grade > needs.grade || config->degree > needs.degree))
        return formatText(kWorthMoreFormat, config->name, nameOfGrade(material.grade));
    if (config->vip >= 1 && !(isTypeSlot && material.heroType == needs.ownType))
        return formatText(config->vip >= kHighVip ? kHighVipFormat : kLowVipFormat, config->name);
    return {};
}
