/*
 * Prices a support hero from the tables: the hero's vip picks the rates, and his level and grade
 * pick the steps that those rates multiply.
 */
#include "Game/Ui/ShopPanel/WarcoinRules.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"

static constexpr int kSellBackPercent = 94; // among the global values

WarcoinCosts warcoinCostsOf(int heroType, int level, int grade)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    const auto* rates = hero ? findConfig<SupportConsumeConfig>(hero->vip) : nullptr;
    if (!rates)
        return {};
    const int64_t percent = Figure::getInstance()->getInitValue(kSellBackPercent);
    // The 64-bit percent widens the whole product before the division. At 80 percent, rate 3 and
    // 55 spent give 80 * 3 * 55 / 100 = 132. Each share drops its own fraction, so their sum may
    // fall short of one share of the total.
    const auto shareOf = [percent](int rate, int spent) { return static_cast<int>(percent * rate * spent / 100); };
    WarcoinCosts costs { .price = rates->consume, .sellValue = shareOf(1, rates->consume) };
    if (const auto* step = findConfig<SupportLevelConfig>(level)) {
        costs.nextLevel = rates->levelRate * step->consume;
        costs.sellValue += shareOf(rates->levelRate, step->total);
    }
    if (const auto* step = findConfig<SupportGradeConfig>(grade)) {
        costs.nextGrade = rates->gradeRate * step->consume;
        costs.sellValue += shareOf(rates->gradeRate, step->total);
    }
    return costs;
}
