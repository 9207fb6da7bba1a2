/*
 * Computes the strength, army, price and levels of heroes and items from the configuration tables.
 * The tables are read once, when get is first called, and stay constant, so the one shared object
 * holds no state of any player. The methods look rows up by id and take a missing row as zeros.
 * Callers own the entries: they add experience to them first, and settle then turns it into levels
 * in place.
 */
#include "sample/server/Growth.h"

#include "sample/server/Tables.h"

namespace sample {

/// Zeros when the table has no such row.
template <class Record> static const Record& rowOf(const std::vector<Record>& records, int id)
{
    // One for each record type. It is static so that the returned reference outlives the call.
    static const Record kNone;
    const Record* row = findRow(records, id);
    return row ? *row : kNone;
}

// Cuts the fraction off: a rate of 1.5 and a value of 3 give 4.
static int times(float rate, int value) { return static_cast<int>(rate * static_cast<float>(value)); }

// A material is worth what its levels have cost, at its own rate, and its fixed experience. With
// the sum 100, rate 1.5, total 21 and fixed 10 the result is 141, cut once at the end.
template <class Type, class Level> static int withMaterial(int sum, const Type& type, const Level& level)
{
    const float gain = type.consumeRate * static_cast<float>(level.consumeTotal) + static_cast<float>(type.outExp);
    return static_cast<int>(static_cast<float>(sum) + gain);
}

template <class Entry, class Level>
static void spendExperience(Entry& entry, float rate, const std::vector<Level>& levels)
{
    // The row of the present level holds the price of the next. With 250 points at level 1 and
    // prices of 100 and 120, the entry ends at level 3 with 30 points left.
    for (; entry.level < Growth::kTopLevel; ++entry.level) {
        // A missing row would make the price 0 and the level free; it costs at least one point.
        const int need = std::max(1, times(rate, rowOf(levels, entry.level).consumeExp));
        if (entry.experience < need)
            return;
        entry.experience -= need;
    }
    // Reached only at the top level, where the rest is dropped.
    entry.experience = 0;
}

const Growth& Growth::get()
{
    static const Growth growth;
    return growth;
}

// The row of highestGrades is copied out of a temporary table, which lives just until that
// initializer is done.
Growth::Growth()
    : heroGrades(readTable<HeroGradeConfig>())
    , heroMaterials(readTable<HeroMaterialConfig>())
    , itemGrades(readTable<ItemGradeConfig>())
    , highestGrades(rowOf(readTable<FollowerLevelConfig>(), kFollowerLevel))
    , heroLevels(readTable<HeroLevelConfig>())
    , degrees(readTable<HeroDegreeConfig>())
    , firstPoints(readTable<HeroInitConfig>())
    , pointsPerLevel(readTable<HeroGrowConfig>())
    , talents(readTable<HeroTalentConfig>())
    , itemLevels(readTable<ItemLevelConfig>())
{
}

// The table holds percent: 150 becomes 1.5. A level without a row gives 0, and so no attributes.
float Growth::levelRate(int level) const { return static_cast<float>(rowOf(heroLevels, level).attribute) / 100; }

HeroAttributes Growth::baseOf(const HeroConfig& type, int level, int grade) const
{
    const auto valueOf = [&](int first, int perLevel, float talent) {
        // With 50 first points, an addition of 0.5, 3 points per level and level 11 this is 50 +
        // 25 + 30 = 105.
        const int points = first + times(rowOf(degrees, type.degree + 1).initAddition, first) + (level - 1) * perLevel;
        const float talented = talent * static_cast<float>(times(levelRate(level), points));
        return static_cast<int>(talented * rowOf(heroGrades, grade).addition);
    };
    // The two tables count differently: this one by the genre, the next from one higher.
    const HeroInitConfig& first = rowOf(firstPoints, type.genre);
    const HeroGrowConfig& more = rowOf(pointsPerLevel, type.genre + 1);
    return { valueOf(first.powerPoint, more.powerPoint, rowOf(talents, type.power).powerRate),
        valueOf(first.intelPoint, more.intelPoint, rowOf(talents, type.intel).intelRate),
        valueOf(first.militPoint, more.militPoint, rowOf(talents, type.milit).militRate) };
}

int Growth::armyOf(const HeroConfig& type, int level, int grade) const
{
    return times(
        rowOf(degrees, type.degree + 1).armyRate, rowOf(heroGrades, grade).army + rowOf(heroLevels, level).army);
}

void Growth::addItem(HeroAttributes& sum, const ItemConfig& type, const ItemEntry& item, int heroType) const
{
    const bool isMaster = heroType == type.master1 || heroType == type.master2;
    // Level 1 gives 1, level 11 gives 2.
    const float growth = 0.1F * static_cast<float>(item.level - 1) + 1;
    const auto add = [&](int property, int base) {
        const int value = static_cast<int>(growth * static_cast<float>(base) * levelRate(item.level) * item.factor);
        // Other property numbers add nothing. For a hero who is one of the item's two masters, an
        // extra of 50 turns a value of 100 into 150.
        if (property >= 1 && property <= 3)
            (property == 1          ? sum.force
                    : property == 2 ? sum.ruse
                                    : sum.lead)
                += times(isMaster ? 1 + static_cast<float>(type.extra) / 100 : 1, value);
    };
    add(type.propType1, type.propValue1);
    add(type.propType2, type.propValue2);
}

float Growth::itemFactor(int grade) const
{
    int percent = 100;
    // The percents are summed, not multiplied: additions of 10 and 15 make 1.25 at grade 3. At
    // grade 1 the loop does not run and the factor is 1.
    for (int step = 2; step <= grade; ++step)
        percent += rowOf(itemGrades, step).addition;
    return static_cast<float>(percent) / 100;
}

int Growth::saleValue(int sumSoFar, const ItemConfig& type, const ItemEntry& item) const
{
    // The levels are paid back at the item's rate. The 1 added below counts the item itself beside
    // those its grade has consumed.
    const float spent = type.consumeRate * static_cast<float>(rowOf(itemLevels, item.level).consumeTotal);
    return static_cast<int>(static_cast<float>(sumSoFar) + spent)
        + (rowOf(itemGrades, item.grade).consumeTotal + 1) * type.sell;
}

int Growth::addMaterial(int sum, const HeroConfig& type, int level) const
{
    return withMaterial(sum, type, rowOf(heroLevels, level));
}

int Growth::addMaterial(int sum, const ItemConfig& type, int level) const
{
    return withMaterial(sum, type, rowOf(itemLevels, level));
}

void Growth::settle(HeroEntry& hero, const HeroConfig& type) const
{
    spendExperience(hero, type.consumeRate, heroLevels);
}

void Growth::settle(ItemEntry& item, const ItemConfig& type) const
{
    spendExperience(item, type.consumeRate, itemLevels);
}

} // namespace sample
