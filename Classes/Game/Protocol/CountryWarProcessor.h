#pragma once

#include "Game/Protocol/CountryCityRecords.h"
#include "Game/Protocol/CountryGuardRecords.h"
#include "Game/Protocol/CountryPointRecords.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/CountryWatchRecords.h"
#include "Game/Protocol/EntryList.h"

#include <unordered_map>

struct CityLevelConfig;

/// The troops that camp at one city, in the order in which they came.
struct CityEncampTroops {
    std::vector<CountryEncampMain> troops;
};

/// What a player keeps in a city. The server tells no amounts.
struct PlayerCityResource {
    int cityId = 0; // 0: nothing
    int forage = 0;
    int soldiers = 0;
};

/// The world map: cities and their slots, everything that moves between them, resources, bandits, garrisons, the
/// battles to watch and the standings of a season. The map and its screens read the lists in place.
class CountryWarProcessor : public SharedProcessor<CountryWarProcessor> {
public:
    static CountryWarProcessor* sharedCountryWarProcessor();

    virtual int init();
    void clear();
    /// Forgets what lies and moves on one map, when another is entered.
    void clearData();
    /// 0 world map and home city, 1 versus map. Records about cities of the other map are ignored.
    void setStageType(int type) { stageType = type; }

    // --- Cities and slots ---

    void requestCityList();
    void requestVersusEnter();
    void requestVersusLevel();
    void requestLeaveCountryMap();
    void requestCityInfo(int cityId);
    void requestSlotInfo(int cityId, int slotId);
    /// Opens the slot's screen when it has arrived; for a hero who holds or defends one.
    void jumpSlotByHeroId(int heroId);
    void jumpSlotBySoltId(int cityId, int slotId);
    void requestSoldierLine(int row, int column); // 1 to 3 each
    void requestCityAllSpeed(int cityId);

    CountryCity* getCountryCityByCityId(int cityId) { return cities.getById(cityId); }
    int getCountryCitySimpleInfoIdxByCityId(int cityId) const { return cities.getIndex(cityId); }
    CountryCity* getStageCountryCityByIndex(int index, int) { return cities.getByIndex(index); }
    CountryCity* getStageCountryCityById(int cityId, int) { return cities.getById(cityId); }
    S2CCountryCityInfo* getStageCountryCityInfoByIndex(int index, int);
    S2CCountryCityInfo* getCountryCityInfoByCityId(int cityId);
    int getCountryCityInfoIdxByCityId(int cityId) const; // -1 for an unknown city
    int getHoldCityCountByCamp(int camp) const;
    int getCampCityCountByType(int camp, int cityKind) const;
    int getCapitalCityCaptureCount(int camp) const { return getCampCityCountByType(camp, kCapitalCity); }
    int getCantonCityCount(int camp) const { return getCampCityCountByType(camp, kCantonCity); }
    int getCapitalCityConfigId(int camp) const; // 0 when the camp has none
    CountryCity* getCapitalCountryCity(int camp) { return cities.getById(getCapitalCityConfigId(camp)); }
    /// 0 captured and 1 held by the player's country, 2 lost to others.
    std::vector<int> getTodayScoredCitys(int kind) const;
    int getCountryWarSeasonNo() const;
    PlayerCityResource getPlayerResourceByCityId(int cityId) const;

    // --- Troops on their way ---

    void requestMoveToCity(int cityId, const std::vector<int>& groupIds, int mode);
    void requestMoveToCityBack(int movementId);
    void requestMoveToCityAccel(int movementId);
    void requestEscape(const std::vector<int>& groupIds); // to the capital
    void requestCityEncamps(int cityId);
    void requestHeroGroupRevive(int groupId);
    void requestHeroGroupState(int groupId, int mode);
    void requestConvoyInfoDetail(int convoyId);

    MovementGroup* getMovementGroupById(int movementId) { return marches.getById(movementId); }
    int getMoveMentlLeftTime(int movementId) const; // seconds
    void removeHeroMovementGroup(int movementId); // it has arrived
    ConvoyMovement* getConvoyMovementById(int movementId) { return convoys.getById(movementId); }
    ConvoyMovement* getConvoyMovementByMemberId(int playerId);
    void removeConvoyMovementGroup(int movementId);
    GatherMarching* getGatherMarchingByMoveId(int movementId) { return gatherMarches.getById(movementId); }
    /// Indexes of the player's own groups in that state; -1 for all.
    std::vector<int> getGroupIndexsByType(int encampState) const;
    static const char* getGroupStateImg(int encampState); // empty for an unknown state

    // --- Resource points and bandits ---

    void requestCountryResourceInfo(int resourceId, int);
    void requestCountryResourceGather(int group); // at the point that the player looks at
    void requestCountryResourceGatherRetreat();
    void requestCountryBanditInfo(int banditId);
    void requestCountryResourceTransferBack(int transferId);
    void requestCountryResourceTransferAccel(int transferId);

    ResourcePoint* getResourcePoint(int resourceId) { return resourcePoints.getById(resourceId); }
    int getResourcePointIndexByResourceId(int resourceId) const { return resourcePoints.getIndex(resourceId); }
    int getResourcePointIndexByPointId(int pointId) const; // -1 when nothing is there now
    bool containsResourcePoint(int pointId) const { return getResourcePointIndexByPointId(pointId) >= 0; }
    int getBanditPointIndexByBanditId(int banditId) const { return banditPoints.getIndex(banditId); }
    int getBanditPointIndexByPointId(int pointId) const;
    bool containsBanditPoint(int pointId) const { return getBanditPointIndexByPointId(pointId) >= 0; }
    // Where to go next; -1 for nowhere.
    int getGatherablePointId() const; // the best one
    int getGatherablePointIdNearCapital() const;
    int getAttackableBanditPointIdNearCapital() const;

    // --- Garrisons and guards ---

    void requestSlotDefenseList(int cityId, int slotId);
    void requestSlotDefenseAllList(int cityId, int slotId);
    void requestHeroWithDrawSlot(int cityId, int slotId);
    void requestHeroRevokeSlot(int cityId, int slotId);
    void requestDispatchHeroToSlotDefense(int cityId, int slotId, int group);
    void requestWithdrawHeroFromSlotDefense(int cityId, int slotId, int guardId);
    void requestRevokeDefenseGuard(int cityId, int slotId, int guardId);
    void requestRevokeQuarterGuard(int cityId, int slotId, int guardId);
    /// Whether nobody would be left in the slot that the player looks at.
    bool isSlotLastTroop(bool warn) const;
    bool checkHeroDefensableInCity(int cityId, int heroType);

    // --- Watching battles ---

    void requestWatcherEnterCaptureBattle(int cityId, int slotId);
    void requestWatcherEnterConvoyBattle(int convoyId);
    void requestWatcherEnterTransferBattle(int transferId);
    void requestWatcherEnterGatherBattle(int gatherId);
    void requestWatcherEnterEcanmpBattle(int encampId);
    void requestWatcherEnterBattleReady();
    void requestWatcherLeaveBattle();
    void requestWatcherInspire();
    void requestWatcherBattleSupport();
    void requestWatcherTreasureBoxPick(int boxId);
    void requestInviteWatcher();
    void clearWatchStates();
    /// The server's word on a battle that the player wants to watch; from the table of common results.
    void processCountryWatchReady(unsigned, const void* record, unsigned length);

    // --- What may be done. Checks with a refusal show why. ---

    bool isCountryWarInBattleState() const;
    bool isCountryStateCityOperable(int cityId) const; // between the wars
    bool canCountryWarAction(bool warn) const;
    bool canAttackCurrentCitySlot();
    bool canGuardCurrentCitySlot();
    int hasOccupiedCityViceSlotCount(int cityId);
    int hasOccupiedCityViceSlotEnmyCount(int cityId);
    int getSelfViceSlotOccupyedCount(int cityId);
    std::vector<int> getGarrasionableSlots(int cityId);
    std::vector<int> getQuarterableSlots(int cityId);
    std::vector<int> getAttackableSlots(int cityId);
    void calculateCantonEvolution(int cityId, int& own, int& total);
    void calculateNationEvolutionSpeed(int camp, int& speed, int& weaken);
    int calculateCampCanton(int camp) const;
    CityLevelConfig* getLastLevelCityConfigByType(int cityType) const; // null when there is none

    // --- Standings, awards, mercenaries ---

    void requestDayCountryRankPlayers(int first, int second);
    void requestTotalCountryRankPlayers(int first, int second);
    void reuqestCountryCupRanking(int zoneId, int cupNumber); // 0, 0 for all cups
    void requestRewardCountryWarList();
    void requestRecieveCountryWarReward(int awardId);
    CountryAwardEntry* getCountryAwardEntry(int awardId) { return seasonAwards.getById(awardId); }
    void updateCountrywarAwardReceiveStatus(int awardId);
    MercenaryHero* getMercenaryHeroByKeyID(int key) { return mercenaries.getById(key); }
    bool isMercenaryHero(int heroId) const; // hired out by the player

    // The server tells nothing about these, and takes no request for them.
    int getDefendCityIdByBattle() const { return 0; }
    bool checkCityResource(int) const { return false; }
    int getCountrywarCityResource(int, int, bool) const { return 0; }
    int getInCityResource(const S2CCountryCityInfo*, int, bool) const { return 0; }
    int getResourceTransferIndex(int) const { return -1; }
    int getSelfQuarterIndexById(int) const { return -1; }
    std::vector<int> getSelfQuarterListByIds(int, int) const { return {}; }
    void collectSupportHeros() { supportHeroCount = 0; }
    void collectSupportPoolSelect() { supportSelectCount = 0; }
    void calculateSupportLimit() { supportLimit = 0; }
    void requestWatcherEnterDevelopBattle(int) { }
    void requestWatcherEnterHegemonyBattle(int) { }
    void requestBarbarianInfo(int) { }
    void requestBarbarianLure(int) { }
    void requestCountryResourceTransfer(int, int, const int*, int, const DeployedHero*) { }
    void requestDevelopTaskApply(int, int, int) { }
    void requestCountryMercenaryPostData() { }
    void requestCountryMercenaryPutHero(int, int) { }
    void requestCountryMercenaryRemoveHero(int) { }
    void requestCountryMercenaryGetAward() { }
    void requestCountryMercenaryHires() { }
    void requestCountrySupportPoolHeros() { }
    void requestCountrySupportHeroSelect() { }
    void requestHegemonyCityList() { }

    int stageType = 0;
    int currentCityId = 0; // that the player looks at
    int currentSlot = 0;
    bool isDispatchingFromCity = false; // a screen asked for the city in order to send troops there
    EntryList<CountryCity, kMaxCities> cities;
    S2CCountryCityInfo cityInfos[kMaxCities] {}; // in the order of the cities
    S2CCountrySlotInfo slotInfo {}; // that the player looks at

    EntryList<MovementGroup, 500> marches;
    EntryList<ConvoyMovement, 500> convoys;
    EntryList<GatherMarching, 500> gatherMarches;
    EntryList<CountryEncampMain, 2000> encamps;
    std::unordered_map<int, CityEncampTroops> encampsByCity;
    EntryList<CountryEncampInfo, 500> ownTroopGroups;
    int encampViewSide = 0; // whose camps the player has tapped: 1 the own country's, 2 others'

    EntryList<ResourcePoint, 500> resourcePoints;
    EntryList<BanditPoint, 500> banditPoints;
    ResourceInfo resourceInfo {}; // that the player looks at
    BanditInfo banditInfo {}; // that the player looks at
    std::vector<int32_t> banditHeroIds; // heroes that fought them
    EntryList<GatherInfo, 100> ownGatherings;
    S2CBarbarianState barbarians {};

    SlotDefense slotDefense; // of the slot that the player looks at: who is shown first
    SlotDefense wholeDefense; // and all, defenders first
    EntryList<DefendInfo, 100> ownDefences;

    S2CWatchLayout watchLayout {}; // of the battle that the player watches or fights
    S2CCountryWatcherRoleList ownWatchers {};
    S2CCountryWatcherRoleList otherWatchers {};
    std::vector<S2CTreasureBox> treasureBoxes;
    S2CCountryWatcherBattleFinish watchFinish {};

    int lordListValue = 0;
    EntryList<CountryLord, 100> lords;
    S2CLordCityLordList cityLords {};
    EntryList<LordCandidate, 100> lordCandidates;
    EntryList<CountryCupEntry, 500> cups;
    EntryList<CountryCupCampEntry, 500> cupCamps;
    EntryList<CountryCupLordEntry, 500> cupLords;
    EntryList<CountryAwardEntry, 64> seasonAwards; // those not received first
    S2CCountryAwardRanking seasonRanking {};
    EntryList<CountryRankEntry, 200> seasonRanks;
    EntryList<CountryBattleEntry, 100> battles; // the player's own first, then the own country's
    EntryList<MercenaryHero, 50> mercenaries;
    EntryList<SupportHero, 50> supporters;
    MercenaryPostEntry mercenaryPosts[15] {};
    int selectedMercenaries[5] {}; // keys; 0 or less for an empty place
    int supportHeroCount = 0;
    int supportSelectCount = 0;
    int supportLimit = 0;

private:
    void processCityList(unsigned, const void*, unsigned);
    void processCityInfo(unsigned, const void*, unsigned);
    void processSlotInfo(unsigned, const void*, unsigned);
    void broadcastCityInfo(unsigned, const void*, unsigned);
    void broadcastSlotInfo(unsigned, const void*, unsigned);
    void broadcastCityLevel(unsigned, const void*, unsigned);
    void broadcastCityCanton(unsigned, const void*, unsigned);
    void processCountryStageClear(unsigned, const void*, unsigned);

    void processSyncAllHeroMovements(unsigned, const void*, unsigned);
    void processAddHeroMovements(unsigned, const void*, unsigned);
    void processUpdateHeroMovements(unsigned, const void*, unsigned);
    void processRemoveHeroMovements(unsigned, const void*, unsigned);
    void processConvoyMovementAllSync(unsigned, const void*, unsigned);
    void processConvoyMovementAdd(unsigned, const void*, unsigned);
    void processConvoyMovementUpdate(unsigned, const void*, unsigned);
    void processConvoyMovementRemove(unsigned, const void*, unsigned);
    void processCountryCollectMovementList(unsigned, const void*, unsigned);
    void processCountryCollectMovementAdd(unsigned, const void*, unsigned);
    void processCountryCollectMovementSync(unsigned, const void*, unsigned);
    void processCountryCollectMovementRemove(unsigned, const void*, unsigned);
    void processEncampTaskListSync(unsigned, const void*, unsigned);
    void processEncampTaskMainAdd(unsigned, const void*, unsigned);
    void processEncampTaskMainUpdate(unsigned, const void*, unsigned);
    void processEncampTaskMainRemove(unsigned, const void*, unsigned);
    void processEncampCityListSync(unsigned, const void*, unsigned);
    void processCountryTocampTaskSelfList(unsigned, const void*, unsigned);
    void processCountryTocampTaskSelfAdd(unsigned, const void*, unsigned);
    void processCountryTocampTaskSelfUpdate(unsigned, const void*, unsigned);
    void processCountryTocampTaskSelfRemove(unsigned, const void*, unsigned);

    void processCountryResourcePointList(unsigned, const void*, unsigned);
    void processCountryResourcePointAdd(unsigned, const void*, unsigned);
    void processCountryResourcePointSync(unsigned, const void*, unsigned);
    void processCountryResourcePointRemove(unsigned, const void*, unsigned);
    void processCountryResourcePointRemoveAll(unsigned, const void*, unsigned);
    void processCountryResourceInfoResponse(unsigned, const void*, unsigned);
    void processCountryGatherTaskSelfList(unsigned, const void*, unsigned);
    void processBarbarianStateSync(unsigned, const void*, unsigned);
    void processCountryBanditPointList(unsigned, const void*, unsigned);
    void processCountryBanditPointAdd(unsigned, const void*, unsigned);
    void processCountryBanditPointSync(unsigned, const void*, unsigned);
    void processCountryBanditPointRemove(unsigned, const void*, unsigned);
    void processCountryBanditPointRemoveAll(unsigned, const void*, unsigned);
    void processCountryBanditInfoResponse(unsigned, const void*, unsigned);
    void processCountryBattleReport(unsigned, const void*, unsigned);
    void processCountryResourceTransferList(unsigned, const void*, unsigned) { }
    void processCountryResourceTransferAdd(unsigned, const void*, unsigned) { }
    void processCountryResourceTransferUpdate(unsigned, const void*, unsigned) { }
    bool isFree(const ResourcePoint& point) const;

    void processSlotDefenseListResponse(unsigned, const void*, unsigned);
    void processSlotDefenseListAllResponse(unsigned, const void*, unsigned);
    void processCountryDefenseTaskSelfList(unsigned, const void*, unsigned);

    void processCountryWatchBattleLayout(unsigned, const void*, unsigned);
    void processCountryWatchOnlineState(unsigned, const void*, unsigned);
    void processCountryWatchHeroDeloy(unsigned, const void*, unsigned);
    void processCountryWatchTroopCoummands(unsigned, const void*, unsigned);
    void processCountryWatchRootersList(unsigned, const void*, unsigned);
    void processCountryWatchInspireNotify(unsigned, const void*, unsigned);
    void processCountryWatchTreasureBoxDrop(unsigned, const void*, unsigned);
    void processCountryWatchTreasureBoxFlush(unsigned, const void*, unsigned);
    void processCountryWatchTreasureBoxRemove(unsigned, const void*, unsigned);
    void processCountryWatchTreasureBoxAward(unsigned, const void*, unsigned);
    void processWatcherInvateNotify(unsigned, const void*, unsigned);
    void processBattleRobNotifyMaster(unsigned, const void*, unsigned);
    void processBattleRobNotifyRobber(unsigned, const void*, unsigned);
    bool isOwnSide(int side) const;

    void processLordLordListResponse(unsigned, const void*, unsigned);
    void processLordCityLordListResponse(unsigned, const void*, unsigned);
    void processLordAppointPlayerListResponse(unsigned, const void*, unsigned);
    void processLordLordItemBroadInfo(unsigned, const void*, unsigned);
    void processCountryCupCupResponse(unsigned, const void*, unsigned);
    void processCountryCupCampResponse(unsigned, const void*, unsigned);
    void processCountryCupLordResponse(unsigned, const void*, unsigned);
    void processCountryWarRewardList(unsigned, const void*, unsigned);
    void processCountryAwardRankingResponse(unsigned, const void*, unsigned);
    void processCountryMercenaryHires(unsigned, const void*, unsigned);
    void processCountrySupportPoolHeros(unsigned, const void*, unsigned);
    void processCountryBattleList(unsigned, const void*, unsigned);
    void processCountryBattleListAdd(unsigned, const void*, unsigned);
    void processCountryBattleListRemove(unsigned, const void*, unsigned);
    void processCountryNoticePublish(unsigned, const void*, unsigned);

    bool isSlotJump = false; // the slot's screen opens with the next slot

    static const Incoming<CountryWarProcessor> kIncoming[];
};

inline CountryWarProcessor& countryWar() { return *CountryWarProcessor::sharedCountryWarProcessor(); }
