#pragma once

#include "Game/Protocol/DeployRecords.h"
#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/HeroRecords.h"

#include <string>

/// The player's heroes, and what belongs to them: teams, groups, souls and draws.
class HeroProcessor : public SharedProcessor<HeroProcessor> {
public:
    static constexpr int kMaxListed = 300; // heroes that a list query returns at most

    static HeroProcessor* sharedHeroProcessor();

    virtual int init();
    void clear();

    // The bag
    int getHeroCount() const { return heroList.getCount(); }
    HeroEntry* getHeroEntryById(int heroId) { return heroList.getById(heroId); }
    HeroEntry* getHeroEntryByIndex(int index, int = 0) { return heroList.getByIndex(index); }
    int getHeroIndexById(int heroId) const { return heroList.getIndex(heroId); }
    HeroEntry* getHeroEntryBySupportId(int supportId);
    bool isHeroFull() const { return getHeroCount() >= 290; } // the store itself has some room left
    int getNewHeroCount() const;
    int getBaseHeroCount() const;
    bool isHaveHeroType(int heroType) const;
    bool isHeroMaxLevel(int heroId);
    bool isHeroMaxGrade(int heroId);
    bool isSageHeroById(int) const { return false; }
    bool isCanUpToSageHero(int) const { return false; }
    bool isCanObtainSageHero(int) const { return false; }
    void refreshHeroAttribute() { }
    void removeHero(int heroId);

    // Families: heroes of one origin. The best of a family that a hero tag names is its follower.
    void calcTotalCampHeroCount();
    int getOriginType(int heroType) const;
    std::vector<int> getAllHerosByType(int originType) const;
    bool isFollowerHero(int heroId);
    void refreshHeroFollow(int heroType);
    std::string FollowerHeroName(int heroType) const;

    // Teams, and the groups that march on the world map
    int getHeroGroupId(int heroId) const; // -1 when the hero is in none
    bool checkHeroIsDeployed(int mission, int heroId) const;
    bool checkHeroTypeIsDeployed(int mission, int heroType);
    int getDeployedHeroCount(int mission) const;

    // The world map. City 0 or less gives the empty answer.
    bool isHeroInCityWithState(int heroId, int cityId, int state);
    bool isHeroInCity(int heroId, int cityId);
    void getInCityHeroListByCityId(int cityId, S2CAllHeroList& out) const;
    void getInCityHeroIndexListByCityId(int cityId, std::vector<int>& out) const;
    int getInCityHeroCountByCityId(int cityId) const;
    int getCountryWarHeroCountByCityIdAndState(int cityId, int state) const;
    int getCountryWarMostPowerHeroByCityId(int cityId) const;
    void getEncampHeroListByCityId(int cityId, S2CAllHeroList& out) const; // city 0: everywhere
    int getCountryWarHeroCountByCountryState(int state) const;
    void getHeroListByCountryState(int state, S2CAllHeroList& out) const;
    void getCountryWarHerosListAll(S2CAllHeroList& out) const;

    // Counts. With `orMore` the value is the least one.
    int getHeroCountByType(int heroType, int mode) const; // mode 1: only those of grade 1 and level 1
    int getHeroCountByCamp(int camp) const;
    int getHeroCountByStar(int star, bool orMore) const;
    int getHeroCountByGrade(int grade, bool orMore) const;

    // What may be done with a hero
    bool canUseAsCost(int heroId);
    /// 0 usable, 1 locked, 2 on the world map, 3 in the first team, 4 hired out.
    int checkInvalidType(int heroId, bool warn);
    bool isHeroUnEquipItem(int heroId);
    bool isHeroAdvancable(int heroId);
    bool isInGradeOfferingList(int heroId, const GradeOfferingsList* list) const;

    /// Sorts indexes of the bag by one of the orders 0 to 9.
    void sortHero(std::vector<int>& indexes, int order);

    // The battle board
    void setSelfDeployHero(const DeployHeroItem* item) { selfDeployList.store(*item); }
    void setEnemyDeployHero(const DeployHeroItem* item) { enemyDeployList.store(*item); }
    DeployHeroItem* getEnemyDeployHeroItem(int row, int column) { return enemyDeployList.getItem(row, column); }
    void resetBattleRoster();

    // Draws
    void requestDrawHero(int kind, int);
    void requestDrawSaveSearch(int camp);
    int getDrawCardCostType(int kind) const { return kind == 2 || kind == 3 ? 1 : 6; }
    int getDrawCardCostCount(int kind) const;
    void getDrableHeroPack();
    std::vector<int> getHeroLinkList(int heroType) const;
    std::vector<int> getHeroCampList(int camp) const;

    // Souls
    void requestAllSouls();
    void requestComposeSoul(int soulId);
    int getSoulCount() const { return soulList.getCount(); }
    SoulEntry* getSoulEntryById(int soulId) { return soulList.getById(soulId); }
    SoulEntry* getSoulEntryByIndex(int index, int = 0) { return soulList.getByIndex(index); }
    SoulEntry* getSoulEntryByHeroType(int heroType);
    int getSoulIDByHeroType(int heroType);
    int getNewSoulCount() const;
    bool isSoulFull() const { return soulList.isFull(); }
    void sortSoulBag(std::vector<int>& indexes) const;
    void sortSoulByCount(std::vector<int>& indexes) const;

    // Pursue list
    void requestPursueHero(std::vector<int> heroTypes);
    bool isInPursueList(int heroType) const;

    // Requests; the answers come as changes of the bag.
    void requestAllHeros();
    void requestSaveDeployResult(int mission, int groupId);
    void requestUpgradeHero(int heroId, const LevelOfferingsList* list);
    void requestAdvanceHero(int heroId, const GradeOfferingsList* list);
    void requestEquipItems(const HeroItems* items);
    void requestBatchSellHero(const SelectHeroNodeList* list);
    void requestBatchLockHero(const SelectHeroNodeList* list);
    void requestDegradeHero(int heroId);
    void requestDelevelHero(int heroId);
    void requestChangeHero(int heroId, int targetType, int);
    void requestRebornHero(int heroId, int targetType);
    void requestCompositeHero(std::vector<int> heroIds, hero_degree degree);
    void requestChangeNewHero(int heroId, int targetType);
    void requestHeroTacticOpen(int heroId);
    void requestHeroTacticFlush(int heroId);
    void requesHeroTacticClear(int heroId);
    /// Sends editGroup.
    void requestHeroGroupDispatchSave(int slot);
    void requestHeroGroupChangeName(int groupId, const char* name);
    /// The server took editGroup.
    void storeEditGroup();

    EntryList<HeroEntry, kMaxHeroes> heroList;
    int campHeroCounts[14] {}; // hero types that can appear, by camp
    S2CHeroOpenList openHeroList {};
    std::vector<int> openHeroTypes; // by camp and star
    std::vector<int> linkedHeroTypes;
    DeployHeroList selfDeployList;
    DeployHeroList enemyDeployList;
    int battleRosterCount = 0;
    int battleRosterHeroIds[5] {};
    int battleRosterLevels[5] {};
    EntryList<SoulEntry, 200> soulList;
    S2CHeroGroupList heroGroupList {};
    S2CPursueList pursueList {};
    int editGroupSlot = 0; // the group that a screen is about to save
    HeroGroupRecord editGroup {};

private:
    void processHeroList(unsigned, const void*, unsigned);
    void processHeroOperateAdd(unsigned, const void*, unsigned);
    void processHeroOperateFlush(unsigned, const void*, unsigned);
    void processHeroOperateRemove(unsigned, const void*, unsigned);
    void processBatchHeroCountryStateChanged(unsigned, const void*, unsigned);
    void processBatchHeroFlagStateChanged(unsigned, const void*, unsigned);
    void processBatchHeroRemove(unsigned, const void*, unsigned);
    void processDrawCardSync(unsigned, const void*, unsigned);
    void processDrawCardResponseSingle(unsigned, const void*, unsigned);
    void processDrawCardResponseSet(unsigned, const void*, unsigned);
    void processHeroOpenList(unsigned, const void*, unsigned);
    void processSoulList(unsigned, const void*, unsigned);
    void processSoulOperateAdd(unsigned, const void*, unsigned);
    void processSoulOperateFlush(unsigned, const void*, unsigned);
    void processSoulOperateRemove(unsigned, const void*, unsigned);
    void processPursueList(unsigned, const void*, unsigned);
    void processHeroGroupAllList(unsigned, const void*, unsigned);
    void processHeroGroupGroupSync(unsigned, const void*, unsigned);

    /// The group of every hero in the bag, by its index.
    std::vector<int> getGroupIds() const;
    int getFollowerId(int originType) const; // -1 for a family without one
    void refreshAllFollowers();

    static const Incoming<HeroProcessor> kIncoming[];
};

inline HeroProcessor& heroBag() { return *HeroProcessor::sharedHeroProcessor(); }
