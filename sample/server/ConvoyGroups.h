#pragma once

#include "Game/Protocol/ConvoyRecords.h"
#include "sample/server/Feature.h"
#include "sample/server/People.h"

namespace sample {

/// Up to five who escort or rob together, their captain first.
using Crew = std::vector<GroupMemberMain>;

GroupMemberMain memberOf(const Person& person, size_t place);
GroupMemberMain memberOf(const Player& player, size_t place); // without his tokens
/// One of those who are in no group, so that nobody is on two roads at once.
const Person& travellerOf(int camp, int number);
/// Somebody and a few of his countrymen.
Crew bandOf(const Person& captain);

/// The convoy groups: some that can be joined, and the player's own. Some seconds after an invitation somebody joins.
class ConvoyGroups final : public Feature {
public:
    explicit ConvoyGroups(Player& owner);
    void enter() override { tellOwn(); }
    void tick() override;
    /// For the country that he serves now. He is in none.
    void renew();

    void sendOwn(const Request&) { tellOwn(); }
    void sendGroups(const Request&);
    void sendMembers(const Request& request);
    void found(const Request& request);
    void dismiss(const Request& request);
    void join(const Request& request);
    void leave(const Request& request);
    void kickOut(const Request& request);
    void invite(const Request&);

    /// The group that the player leads, or he alone.
    Crew getCrew();
    /// Who is on the road with his convoy.
    void setEscort(const Crew& crew) { escort = crew; }

private:
    struct Group {
        int id = 0;
        std::vector<int> memberIds;
    };
    Group* findGroup(int groupId);
    Group* findOwn();
    Group* findLed();
    GroupMemberInfo describe(const Group& group, size_t place);
    void tellOwn();
    void done(const Request& request);

    std::vector<Group> groups;
    Crew escort;
    int guests = 0; // who have followed an invitation
    int guestTime = 0; // of the next; 0 without an invitation
};

} // namespace sample
