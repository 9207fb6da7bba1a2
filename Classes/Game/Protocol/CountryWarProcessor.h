#pragma once

#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/EntryList.h"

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
    void requestSlotInfo(int, int) { }
    void requestWatcherEnterCaptureBattle(int, int) { }
    void requestWatcherEnterConvoyBattle(int) { }
    void requestWatcherEnterDevelopBattle(int) { }
    void requestWatcherLeaveBattle() { }
    /// The city while the player holds a resource there, else 0.
    int getPlayerResourceByCityId(int) const { return 0; }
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
