#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "sample/server/Cities.h"

namespace sample {

/// Troops on the world map: the player's own groups, and neighbours who go to and fro.
class Marches final : public Feature {
public:
    explicit Marches(Player& owner);
    void enter() override;
    void tick() override;

    void march(const Request& request);
    void callBack(const Request& request);
    void speedUp(const Request& request);
    void speedUpCity(const Request& request);
    void sendEncamps(const Request& request);
    void revive(const Request& request);
    void setMode(const Request& request);

private:
    struct March {
        MovementGroup entry;
        int groupId = 0; // of the player's own; 0 for a neighbour's
    };
    CountryEncampInfo* findGroup(int groupId);
    void formGroups();
    void placeHeroes(const CountryEncampInfo& group);
    void tell(const CountryEncampInfo& group);
    March& start(const std::vector<int>& way, const RoleBlock& owner, int heroType);
    void arrive(March& march);
    static RoleBlock roleOf(const Person& person);

    std::vector<CountryEncampInfo> groups;
    std::vector<March> marches;
    std::vector<CountryEncampMain> encamps; // of neighbours
    int lastMovement = 0;
};

} // namespace sample
