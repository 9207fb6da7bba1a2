#include "Game/Data/Figure.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"

static int constantOf(int number, EnumConfigGenre genre)
{
    const auto* constant = findConfig<InitValueConfig>(number + 1, 0, genre);
    return constant ? constant->value : 0;
}

int Figure::getInitValue(int number) const { return constantOf(number, kGenreInitValue); }

int Figure::getClientInitValue(int number) const { return constantOf(number, kGenreClientInitValue); }

int Figure::getItemPropValue(int base, int level, float factor) const
{
    const auto* attributes = findConfig<HeroLevelConfig>(level);
    const float rate = attributes ? static_cast<float>(attributes->attribute) / 100 : 0;
    return static_cast<int>((0.1F * static_cast<float>(level - 1) + 1) * static_cast<float>(base) * rate * factor);
}
