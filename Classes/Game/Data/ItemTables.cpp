/*
 * Fills the item tables from CSV rows and works out what a piece of equipment adds to a hero's
 * attributes. Each parseFromCSV passes its row to readColumns with a constant list that ties
 * column titles to fields. A plain new column therefore needs only a field and an entry in that
 * list.
 */
#include "Game/Data/ItemTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"

static const ConfigClasses<ItemConfig, ItemGradeConfig, ItemLevelConfig> kRegistered;

// Genre and Star carry an offset of -1, so a 1 in the table is kept as 0. The icon cell is put
// into a path: "sword" becomes "image/item/sword_F.png".
static constexpr Column<ItemConfig> kItemColumns[] = {
    { "Type", &ItemConfig::id },
    { "Name", &ItemConfig::name },
    { "Desc", &ItemConfig::desc },
    { "Icon", &ItemConfig::icon, "image/item/%s_F.png" },
    { "Genre", &ItemConfig::genre, -1 },
    { "Degree", &ItemConfig::degree },
    { "Star", &ItemConfig::star, -1 },
    { "PropType1", &ItemConfig::propType1 },
    { "PropValue1", &ItemConfig::propValue1 },
    { "PropType2", &ItemConfig::propType2 },
    { "PropValue2", &ItemConfig::propValue2 },
    { "Master1", &ItemConfig::master1 },
    { "Master2", &ItemConfig::master2 },
    { "Extra", &ItemConfig::extra },
    { "OutExp", &ItemConfig::outExp },
    { "ConsumeRate", &ItemConfig::consumeRate },
    { "Consume", &ItemConfig::consume },
    { "Breed", &ItemConfig::breed },
    { "Needs", &ItemConfig::needs },
    { "Sell", &ItemConfig::sell },
    { "Vip", &ItemConfig::vip },
    { "Appear", &ItemConfig::appear },
    { "Change", &ItemConfig::change },
    barList<&ItemConfig::dropStation>("DropStation"),
};

void ItemConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kItemColumns, *csv, row);
    // This cell becomes a vector of structures, so it is read apart from the column list.
    dropStageId = readDropStages(csv->getData(row, "DropStageId"));
}

static constexpr Column<ItemGradeConfig> kItemGradeColumns[] = {
    { "Grade", &ItemGradeConfig::id },
    { "Addition", &ItemGradeConfig::addition },
    { "ConsumeCoin", &ItemGradeConfig::consumeCoin },
    { "ConsumeNumber", &ItemGradeConfig::consumeNumber },
    { "ConsumeTotal", &ItemGradeConfig::consumeTotal },
    { "Level", &ItemGradeConfig::level },
    { "Degrade", &ItemGradeConfig::degrade },
};

void ItemGradeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kItemGradeColumns, *csv, row); }

static constexpr Column<ItemLevelConfig> kItemLevelColumns[] = {
    { "Level", &ItemLevelConfig::id },
    { "ConsumeExp", &ItemLevelConfig::consumeExp },
    { "ConsumeTotal", &ItemLevelConfig::consumeTotal },
};

void ItemLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kItemLevelColumns, *csv, row); }

// Adds to whatever the sums already hold, so the caller must set them first and can call this for
// several items in turn.
void ItemConfig::addPropAddition(int& heroType, int& force, int& ruse, int& lead, int level, float factor) const
{
    // Without the check for a positive type, a hero type of 0 would match an item whose master
    // fields are 0.
    const bool isMaster = heroType > 0 && (heroType == master1 || heroType == master2);
    // The extra is a percentage: 25 gives a rate of 1.25.
    const float rate = isMaster ? 1 + static_cast<float>(extra) / 100 : 1;
    // Indexed directly by property type, 1 to 3. The null at 0 is only a filler, and the range
    // check below keeps it from being used.
    int* const sums[] = { nullptr, &force, &ruse, &lead };
    // Each property is cut to a whole number before it is added. At a rate of 1.25, two force
    // values of 50 give 62 + 62 = 124, not 125. Other property types are skipped.
    for (const auto& [type, value] : { std::pair(propType1, propValue1), std::pair(propType2, propValue2) })
        if (type >= 1 && type <= 3)
            *sums[type]
                += truncate(rate * static_cast<float>(Figure::getInstance()->getItemPropValue(value, level, factor)));
}
