/*
 * Works out slots, levels and sieges from a city's record and the tables, and keeps no state.
 * Missing records or rows come back as null, an empty text or an empty span. judgeSiege brings the
 * slot helpers together: it counts the occupied vice slots of each side and looks up the chief
 * slot.
 */
#include "Game/Ui/CountryWarCityPanel/CityRules.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

namespace war {

std::span<const CountrySlot> slotsOfType(const S2CCountryCityInfo& city, int type)
{
    static constexpr size_t kSlotCounts[kCityTypes] = { 4, 9, 6, 4 };
    // The type is checked before it indexes the counts. The span points into the record, so it
    // must not outlive it.
    return { city.slots, isCityType(type) ? kSlotCounts[type] : 0 };
}

const CountrySlot* findSlot(int cityId, int slotId)
{
    if (const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId))
        for (const CountrySlot& slot : slotsOf(*city))
            if (slot.slotId == slotId)
                return &slot;
    return nullptr;
}

std::string slotName(int cityId, int slotId)
{
    const auto* city = findConfig<CityConfig>(cityId);
    // A slot's row is keyed by the city's type together with the slot id.
    const auto* slot = city ? findConfig<SlotConfig>(city->cityType, slotId) : nullptr;
    return slot ? slot->slotName : "";
}

const CityLevelConfig* findCityLevel(int cityId)
{
    const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId);
    return city ? findConfig<CityLevelConfig>(city->cityKind, city->level) : nullptr;
}

std::string levelText(const S2CCountryCityInfo& city)
{
    const CityLevelConfig* top = countryWar().getLastLevelCityConfigByType(city.cityKind);
    return top ? formatted("%d/%d", city.level, top->level) : std::to_string(city.level);
}

void copyHeroes(S2CCountrySlotInfo& to, const S2CCountryBroadSlotInfo& from)
{
    to.heroCount = from.heroCount;
    // Places beyond the sender's count are blanked, so heroes of an earlier holder do not linger:
    // a count of 2 copies the first two and clears the rest.
    for (int i = 0; i < std::ssize(to.heroes); ++i)
        to.heroes[i] = i < from.heroCount ? from.heroes[i] : CountrySlotHero {};
}

int findChiefSlot(std::span<const CountrySlot> slots)
{
    // The chief slot is the first one whose isVice is 0.
    const auto chief = std::ranges::find(slots, 0, &CountrySlot::isVice);
    return chief == slots.end() ? -1 : static_cast<int>(chief - slots.begin());
}

int countViceSlots(std::span<const CountrySlot> slots, int camp, bool ofThatCamp)
{
    return static_cast<int>(std::ranges::count_if(slots, [=](const CountrySlot& slot) {
        // Empty slots count for neither side. The last comparison turns the camp test round: for
        // camp 3 and false, a slot held by camp 5 counts.
        return slot.isVice != 0 && slot.holderKind != 0 && (slot.holderCamp == camp) == ofThatCamp;
    }));
}

int neededViceSlots(int cityType)
{
    static constexpr int kFirstCondition = 81;
    // Each type has its own value: type 2 reads number 83.
    return isCityType(cityType) ? Figure::getInstance()->getInitValue(kFirstCondition + cityType) : 0;
}

Siege judgeSiege(const S2CCountryCityInfo& city, int ownCamp, int needed)
{
    const std::span<const CountrySlot> slots = slotsOfType(city, city.cityKind);
    const int own = countViceSlots(slots, ownCamp, true);
    if (city.holderCamp == ownCamp) {
        const int enemies = countViceSlots(slots, ownCamp, false);
        // With 2 needed and no own vice slot, one enemy gives the warning without arrows, and two
        // give both.
        return { enemies >= needed ? Siege::kEnemyArrows : Siege::kNoArrows, own == 0 && enemies > 0 };
    }
    const int chief = findChiefSlot(slots);
    const bool isChiefHeld = chief >= 0 && slots[chief].holderKind != 0;
    // In a foreign city, arrows need an occupied chief slot as well as enough own vice slots.
    return { isChiefHeld && own >= needed ? Siege::kOwnArrows : Siege::kNoArrows, false };
}

// With a guardTime of 100, at 90 there are 9 seconds left, and at 99 the wait is over.
int guardCooldown(const S2CCountrySlotInfo& slot) { return slot.guardTime - serverNow() - 1; }

} // namespace war
