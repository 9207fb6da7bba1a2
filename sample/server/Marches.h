#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/PlayerAttributes.h"
#include "sample/server/Cities.h"

namespace sample {

/// Troops on the map where the player is: his own groups, and the marches of everybody. His groups stand on both maps,
/// and what they do on one rests while he is on the other.
class Marches final : public Feature {
public:
    // One march near the player's capital fights again and again.
    static constexpr int kSecondsOfPeace = 30, kSecondsOfFight = 20;
    // One of his own camps is attacked once, some time after his first login.
    static constexpr int kSecondsToRaid = 1500, kSecondsOfRaid = 120;

    using Feature::Feature;
    void enterMap(int stage) override;
    void tick() override;
    void renewOwner() override;

    void march(const Request& request);
    void callBack(const Request& request);
    void speedUp(const Request& request);
    void rob(const Request& request);
    void beginRobbery(const Request& request);
    void protect(const Request& request);
    void beginProtection(const Request& request);
    void protectCamp(const Request& request);
    void speedUpCity(const Request& request);
    void revive(const Request& request);
    void setMode(const Request& request);

    const std::vector<CountryEncampInfo>& getGroups();
    /// For the versus map, until he leaves it.
    void enlistHeroes(bool isForVersus);
    /// A match begins: all groups stand at the keep again.
    void renewVersus();
    /// A saved group has other heroes: its troop is formed anew.
    void regroup(const HeroGroupRecord& saved);
    /// His groups on both maps know his level, his power and his soldiers.
    void follow(const HeroEntry& hero);
    /// What an own group does from now on, and for how long.
    void setState(int groupId, war::GroupState state, int seconds = 0, int slotId = 0);
    void encamp(int groupId, int cityId);
    /// All camp at the capital of the country that he serves now.
    void changeCountry();
    void setUnderAttack(int movementId, bool isAttacked);
    /// Who fights when the group is attacked.
    std::vector<DeployedHero> teamOf(int groupId) const;
    /// A line of soldiers, which nobody owns, sets out from the player's capital.
    void sendSoldiers(int cityId, int count);

    static CountryGuardHero memberOf(const HeroEntry& hero);

private:
    struct March {
        MovementGroup entry;
        int groupId = 0; // of the player's own; 0 for any other
        int place = -1; // of those that are followed by another: which of them it is
    };
    void changeMap();
    CountryEncampInfo* findGroup(int groupId);
    CountryEncampInfo formGroup(const HeroGroupRecord& saved, int onMap) const;
    void muster(CountryEncampInfo& group) const;
    int loseAll(CountryEncampInfo& group); // of its soldiers; how many they were
    void showCamp(const CountryEncampInfo& group);
    March* findMarch(int movementId);
    MovementGroup* findSteered(int movementId);
    void followMarch(const MovementGroup& entry);
    void sendOnErrands();
    void placeHeroes(const CountryEncampInfo& group);
    void tell(const CountryEncampInfo& group);
    March& start(const std::vector<int>& way, const RoleBlock& owner, int heroType);
    March& startOwn(CountryEncampInfo& group, const std::vector<int>& way);
    March& startOther(int place);
    bool hasten(MovementGroup& entry); // for its price, and up to the limit
    void fillRoads();
    void arrive(const March& march);
    void fightOrRest();
    void raidCamp();
    void endRaid();

    int map = kWorldMap;
    std::vector<CountryEncampInfo> groups;
    bool hasFormedGroups = false;
    std::vector<March> marches;
    std::vector<CountryEncampInfo> restingGroups; // of the other map
    std::vector<March> restingMarches;
    int raidTime = 0; // at which the raid begins or ends; 0 when it is over
    int raidedGroup = 0;
    int lastMovement = 0;
    int places = 0;
    int fightTime = 0; // at which the fight begins or ends
    Dice dice { 2 };
};

} // namespace sample
