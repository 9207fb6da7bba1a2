/*
 * Keeps the convoy groups that the player sees and builds the crews that travel or rob together.
 * memberOf turns a person or the player into a record, and renew fills the list for a country. The
 * requests look up a group, refuse or change it, and by way of done send the player his own group
 * anew. A group holds only ids, the captain first, so describe works out its members afresh
 * whenever they are sent. The find methods return pointers into groups, which hold only until that
 * vector changes.
 */
#include "sample/server/ConvoyGroups.h"
#include "Game/Data/PropNumbers.h"

#include "sample/server/Battles.h"
#include "sample/server/Heroes.h"
#include "sample/server/Nation.h"

namespace sample {

static constexpr Answer<ConvoyGroups> kAnswers[] = {
    { 343, &ConvoyGroups::found },
    { 344, &ConvoyGroups::dismiss },
    { 345, &ConvoyGroups::join },
    { 346, &ConvoyGroups::leave },
    { 347, &ConvoyGroups::kickOut },
    { 348, &ConvoyGroups::invite },
    { 349, &ConvoyGroups::sendOwn },
    { 350, &ConvoyGroups::sendGroups },
    { 351, &ConvoyGroups::sendMembers },
};
static const RegisterFeature<ConvoyGroups> kRegistration(kAnswers);

static constexpr size_t kPlaces = 5;

/// The captain fights with all of his strength, the others add some of theirs.
static int additionOf(size_t place) { return place == 0 ? 100 : 15; }

// The gold decides in Convoys::dispatch who can go along: an id divisible by 3 gives 40, any other
// 600. Two convoy tokens pass the check there, so only the price of a task leaves such a member
// behind.
GroupMemberMain memberOf(const Person& person, size_t place)
{
    GroupMemberMain member { .playerId = person.id,
        .portrait = person.portrait,
        .peerage = person.peerage,
        .fighting = person.fighting,
        .addition = additionOf(place),
        .gold = person.id % 3 == 0 ? 40 : 600,
        .convoyTokens = 2,
        .robTokens = person.id % 4 };
    setField(member.name, person.name);
    return member;
}

GroupMemberMain memberOf(const Player& player, size_t place)
{
    GroupMemberMain member { .playerId = player.role.playerId,
        .portrait = player.role.portraitId,
        .peerage = player.attributes.peerage,
        .fighting = player.attributes.fighting,
        .addition = additionOf(place),
        .gold = player.attributes.gold };
    std::ranges::copy(player.role.name, member.name);
    return member;
}

const Person& travellerOf(int camp, int number)
{
    // Number 43 gives commoner 33, for example; the guests of tick are 10 to 29.
    static constexpr int kFirst = 30, kTravellers = 10; // after those who follow the player's invitations
    return commonerOf(camp, kFirst + number % kTravellers);
}

Crew bandOf(const Person& captain)
{
    Crew crew { memberOf(captain, 0) };
    // One to three helpers: a captain with id 7 asks for two, by the numbers 10 and 13. The steps
    // 3, 6 and 9 differ within the ten travellers, so none is asked twice, but one may be the
    // captain himself.
    for (int i = 1; i <= 1 + captain.id % 3; ++i)
        if (const Person& helper = travellerOf(captain.camp, captain.id + 3 * i); helper.id != captain.id)
            crew.push_back(memberOf(helper, crew.size()));
    return crew;
}

ConvoyGroups::ConvoyGroups(Player& owner)
    : Feature(owner)
{
    renew();
}

/// The first people of his country lead them. One is full.
void ConvoyGroups::renew()
{
    // The first three people lead and the followers come one after another behind them, so the
    // country needs at least nine. The second group, 1 + 4, is the full one.
    static constexpr int kFollowers[] = { 2, 4, 0 };
    groups.clear();
    const std::vector<const Person*> people = peopleOf(player.role.camp);
    auto next = people.begin() + std::ssize(kFollowers);
    for (int i = 0; i < std::ssize(kFollowers); ++i) {
        groups.push_back({ i + 1, { people[static_cast<size_t>(i)]->id } });
        for (int follower = 0; follower < kFollowers[i]; ++follower)
            groups.back().memberIds.push_back((*next++)->id);
    }
}

ConvoyGroups::Group* ConvoyGroups::findGroup(int groupId)
{
    const auto found = std::ranges::find(groups, groupId, &Group::id);
    return found == groups.end() ? nullptr : &*found;
}

ConvoyGroups::Group* ConvoyGroups::findOwn()
{
    // There is at most one such group, since found and join refuse a player who has one.
    const auto found = std::ranges::find_if(
        groups, [this](const Group& group) { return std::ranges::count(group.memberIds, player.role.playerId) > 0; });
    return found == groups.end() ? nullptr : &*found;
}

ConvoyGroups::Group* ConvoyGroups::findLed()
{
    Group* own = findOwn();
    // New members are appended, so the founder stays in front, and that place alone marks the
    // captain.
    return own && own->memberIds.front() == player.role.playerId ? own : nullptr;
}

// --- Telling ---

GroupMemberInfo ConvoyGroups::describe(const Group& group, size_t place)
{
    GroupMemberInfo info {};
    // An id that findPerson does not know is taken for the player's.
    if (const Person* person = findPerson(group.memberIds[place])) {
        info.member = memberOf(*person, place);
        for (const DeployHeroItem& hero : Battles::teamOf(*person))
            info.heroes[info.heroCount++] = { hero.heroType, hero.grade, hero.level, hero.tactic };
    } else {
        info.member = memberOf(player, place);
        info.member.convoyTokens = player.held(prop(kConvoyToken));
        info.member.robTokens = player.held(prop(kRobToken));
        for (const HeroEntry& hero : player.find<Heroes>()->all())
            if (info.heroCount < std::ssize(info.heroes))
                info.heroes[info.heroCount++] = { hero.heroType, hero.grade, hero.level, hero.tactic };
    }
    info.member.officialType = postTypeOf(player, info.member.playerId);
    // The escort is set when the player's convoy departs and emptied when it arrives.
    info.member.isBusy = std::ranges::count(escort, info.member.playerId, &GroupMemberMain::playerId) > 0;
    return info;
}

Crew ConvoyGroups::getCrew()
{
    const Group* led = findLed();
    // A mere member does not bring the group along: like a player without one, he goes alone, in a
    // temporary group of one.
    const Group group = led ? *led : Group { .memberIds = { player.role.playerId } };
    Crew crew;
    for (size_t place = 0; place < group.memberIds.size(); ++place)
        crew.push_back(describe(group, place).member);
    return crew;
}

void ConvoyGroups::tellOwn()
{
    const Group* own = findOwn();
    S2CGroupInfoSynch record { .groupId = own ? own->id : 0 };
    for (size_t place = 0; own && place < own->memberIds.size(); ++place)
        record.members[place] = describe(*own, place).member;
    player.send(record);
}

void ConvoyGroups::sendGroups(const Request&)
{
    std::vector<GroupEntry> entries;
    for (const Group& group : groups) {
        const GroupMemberInfo leader = describe(group, 0);
        GroupEntry entry { .groupId = group.id,
            .leaderId = leader.member.playerId,
            .leaderPortrait = leader.member.portrait,
            .leaderPeerage = leader.member.peerage,
            .leaderOfficialType = leader.member.officialType,
            .fighting = leader.member.fighting,
            .heroCount = leader.heroCount };
        std::ranges::copy(leader.member.name, entry.leaderName);
        std::ranges::copy(leader.heroes, entry.heroes);
        for (const int memberId : group.memberIds) {
            // memberCount is still this member's place here. Three members add up to 100 + 15 + 15
            // = 130.
            entry.addition += additionOf(static_cast<size_t>(entry.memberCount));
            entry.memberIds[entry.memberCount++] = memberId;
        }
        entries.push_back(entry);
    }
    player.sendList(290, entries);
}

void ConvoyGroups::sendMembers(const Request& request)
{
    S2CGroupMembers answer { .groupId = request.word(1) };
    // An unknown id is not refused but answered with a count of 0.
    const Group* group = findGroup(answer.groupId);
    for (size_t place = 0; group && place < group->memberIds.size(); ++place)
        answer.members[answer.count++] = describe(*group, place);
    player.send(answer);
}

// --- Coming and going ---

void ConvoyGroups::done(const Request& request)
{
    accept(request);
    tellOwn();
}

void ConvoyGroups::found(const Request& request)
{
    if (findOwn())
        return refuse(request);
    // groups.back() needs a group to exist. The three of renew remain, as dismiss removes only one
    // that the player leads.
    groups.push_back({ groups.back().id + 1, { player.role.playerId } });
    done(request);
}

void ConvoyGroups::dismiss(const Request& request)
{
    const Group* led = findLed();
    if (!led)
        return refuse(request);
    groups.erase(groups.begin() + (led - groups.data()));
    done(request);
}

void ConvoyGroups::join(const Request& request)
{
    Group* group = findGroup(request.word(1));
    if (!group || findOwn() || group->memberIds.size() >= kPlaces)
        return refuse(request);
    group->memberIds.push_back(player.role.playerId);
    done(request);
}

void ConvoyGroups::leave(const Request& request)
{
    Group* own = findOwn();
    // A captain has to dismiss the group instead: if he left, the next member would move to the
    // front and count as captain.
    if (!own || findLed())
        return refuse(request);
    std::erase(own->memberIds, player.role.playerId);
    done(request);
}

void ConvoyGroups::kickOut(const Request& request)
{
    Group* led = findLed();
    // The last condition does the removal itself, so it must stay behind the others, which keep a
    // captain from removing himself. 0 means that there was no such member.
    if (!led || request.word(1) == player.role.playerId || std::erase(led->memberIds, request.word(1)) == 0)
        return refuse(request);
    done(request);
}

void ConvoyGroups::invite(const Request&)
{
    static constexpr int kSecondsToFollow = 3;
    // Another invitation during the wait starts the three seconds again, so only one guest is ever
    // on the way.
    guestTime = player.now() + kSecondsToFollow;
}

void ConvoyGroups::tick()
{
    static constexpr int kFirstGuest = 10, kGuests = 20; // among the commoners
    if (guestTime == 0 || player.now() < guestTime)
        return;
    // Cleared before the checks below, so an invitation is used up even if its guest cannot join.
    guestTime = 0;
    Group* own = findOwn();
    // The counter goes on with each invitation that falls due. After twenty the same guest comes
    // again and may still be a member, which the next check catches.
    const int guest = commonerOf(player.role.camp, kFirstGuest + guests++ % kGuests).id;
    if (!own || own->memberIds.size() >= kPlaces || std::ranges::count(own->memberIds, guest) > 0)
        return;
    own->memberIds.push_back(guest);
    tellOwn();
}

} // namespace sample
