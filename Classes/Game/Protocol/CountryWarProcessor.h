#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/EntryList.h"

#pragma pack(push, 1)

/// A hero that another player hires out.
struct MercenaryHero {
    int32_t key;
    int32_t unused4;
    char ownerName[32];
    int32_t heroType;
    int32_t grade;
    int32_t level;
    int32_t unused52[3];
    int32_t fighting;
    int32_t borrowCount;
};
static_assert(sizeof(MercenaryHero) == 72);

#pragma pack(pop)

/// The war of countries: cities, troops, garrisons, resources.
class CountryWarProcessor : public ProtocolProcessor {
public:
    static CountryWarProcessor* sharedCountryWarProcessor();
    ~CountryWarProcessor() override;

    virtual int init();
    void clear();

    void setStageType(int type) { stageType = type; }
    void requestCityList() { }
    void requestSlotDefenseAllList(int, int) { }
    void processCountryWatchReady(unsigned, const void*, unsigned) { }
    void updateCountrywarAwardReceiveStatus(int) { }
    void collectSupportHeros() { }
    void calculateSupportLimit() { }
    bool isMercenaryHero(int) { return false; }
    const MercenaryHero* getMercenaryHeroByKeyID(int) { return nullptr; }
    /// The server tells no stocks of cities.
    int getCountrywarCityResource(int, int, bool) const { return 0; }

    EntryList<CountryEncampInfo, 500> ownTroopGroups;
    int currentCityId = 0; // of the slot that the player looks at
    int currentSlot = 0;
    int stageType = 0;

private:
    static CountryWarProcessor* _instance;
};
