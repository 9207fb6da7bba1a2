#pragma once

#include <string>
#include <vector>

struct CountryTimeConfig;
struct ItemEntry;

/// Values of items, costs of cities, and where the country war stands in its schedule.
class AttributeUtils {
public:
    /// `which`: 1 or 2, the item's first or second property.
    static int calcItemLevelAttribute(const ItemEntry& item, int level, int which);
    /// After an advance, at the item's own level.
    static int calcItemAdvanceAttribute(const ItemEntry& item, int, int which);
    static int getItemPropValue(int base, int level, float factor);

    // Half of it for a target of the own guild.
    static int calcCaptureCityConsume(int cityId);
    static int calcGarrisonCityConsume(int cityId);

    /// The start of this season and of the next one; what the schedule lacks stays as it was.
    static void calculateCountryCupTime(
        std::string& cupStartText, std::string& nextCupStartText, int& cupStart, int& nextCupStart);
    /// Seconds until the last battle of this round ends.
    static int calculateContendEndTime();
    /// What happens today and tomorrow. The records die at the next reload.
    static void calculateCountryStateTime(std::vector<CountryTimeConfig*>& rows);

    /// 1, 0 or -1.
    static int compareOfficialType(int first, int second);
    static int calculateQuarterActionForce() { return 0; }
};
