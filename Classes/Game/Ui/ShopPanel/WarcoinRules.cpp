#include "Game/Ui/ShopPanel/WarcoinRules.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Runtime/SortBy.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"

static constexpr int kSellBackPercent = 94; // among the global values

WarcoinCosts warcoinCostsOf(int heroType, int level, int grade)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    const auto* rates = hero ? findConfig<SupportConsumeConfig>(hero->vip) : nullptr;
    if (!rates)
        return {};
    const int64_t percent = Figure::getInstance()->getInitValue(kSellBackPercent);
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

static int totalBonusOf(const ItemConfig& item)
{
    int noHero = -1, force = 0, ruse = 0, lead = 0;
    item.addPropAddition(noHero, force, ruse, lead, 1, 1);
    return force + ruse + lead;
}

std::vector<int> listItemCatalogue(int genre, int propertyKind)
{
    std::vector<int> types;
    for (const ItemConfig* item : allConfigs<ItemConfig>())
        if (item->appear != 0 && (genre < 0 || item->genre == genre) && hasPropertyKind(*item, propertyKind))
            types.push_back(item->id);
    sortBy(types, [](int type) {
        const ItemConfig& item = *findConfig<ItemConfig>(type);
        return std::tuple(
            descending(item.degree), descending(item.vip), item.genre, descending(totalBonusOf(item)), type);
    });
    return types;
}
