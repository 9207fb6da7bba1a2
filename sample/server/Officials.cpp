/*
 * Keeps one flat table of the posts of every country and answers the requests that fill, empty,
 * contest and list them. The code here builds the table once, on construction, and then changes
 * entries only in place, so a post keeps its id and its address. When the player gains or resigns
 * a post, its type and city are also copied into his attributes; isRuler, dismiss and the member
 * list read that copy, not the table. The client receives the whole table on entering and single
 * entries as they change. Free functions at namespace level let other features give a post or ask
 * who holds one.
 */
#include "Game/Data/NationTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/CountryCityRecords.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Land.h"
#include "sample/server/Nation.h"
#include "sample/server/Player.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"

namespace sample {

/// The posts of all countries and who holds them; the members of the player's own.
struct Officials : Feature {
    explicit Officials(Player& owner);
    void enter() override { player.sendList(261, posts); }
    void tick() override;
    void renewOwner() override;

    void apply(const Request& request);
    void resign(const Request& request);
    void sendCandidates(const Request&);
    void appoint(const Request& request);
    void dismiss(const Request& request);
    void sendMembers(const Request&);
    void lock(const Request& request);
    void unlock(const Request& request);
    void challenge(const Request& request);
    void deploy(const Request& request) { deployTeam(player, kFirstTeam, request); }
    void leaveDuel(const Request&) { player.find<Battles>()->giveUp(false); }

    void addPosts(int camp, const std::vector<OfficialSettingConfig>& seats);
    OfficialEntry* findOwnCampPost(int postId);
    OfficialEntry postOf(int playerId) const; // of type 0 for none
    bool isRuler() const { return player.attributes.officialType == kRuler; } // who keeps the throne until he loses it
    void vacate(int playerId);
    void takePost(OfficialEntry& post);
    void describeSelf(OfficialEntry& post);
    void tellOwnPost();
    void tellPost(const OfficialEntry& post) { player.sendEntry(263, post); }

    std::vector<OfficialEntry> posts;
    // Holds an id at most once: lock refuses one that is already here before it asks for a ticket.
    std::set<int> locked; // members
};

// 302 and 307 share apply, which tells them apart by the id of the request; 438 and 440 both end
// in leaveDuel.
static constexpr Answer<Officials> kAnswers[] = {
    { 302, &Officials::apply },
    { 303, &Officials::resign },
    { 304, &Officials::sendCandidates },
    { 305, &Officials::appoint },
    { 306, &Officials::dismiss },
    { 307, &Officials::apply },
    { 366, &Officials::sendMembers },
    { 367, &Officials::lock },
    { 368, &Officials::unlock },
    { 437, &Officials::challenge },
    { 438, &Officials::leaveDuel },
    { 439, &Officials::deploy },
    { 440, &Officials::leaveDuel },
};
static const RegisterFeature<Officials> kRegistration(kAnswers);

// Overwrites all that an entry shows of its holder and leaves id, country, city, type and seat
// alone. A null person makes the post vacant, which is written as playerId 0. It sends nothing;
// the caller follows with tellPost where the client must know.
static void seat(OfficialEntry& post, const Person* person)
{
    post.playerId = person ? person->id : 0;
    post.portrait = person ? person->portrait : 0;
    post.peerage = person ? person->peerage : 0;
    post.fighting = person ? person->fighting : 0;
    post.exploit = person ? int { rankedPerson(*person, 0).valueC } : 0;
    setField(post.playerName, person ? person->name : "");
}

Officials::Officials(Player& owner)
    : Feature(owner)
{
    // Read once and shared by the countries, which are added in ascending order; the order decides
    // the ids of the posts.
    const std::vector<OfficialSettingConfig> seats = readTable<OfficialSettingConfig>();
    for (int camp = 1; camp <= kCountries; ++camp)
        addPosts(camp, seats);
}

/// The last general's seat is vacant, as are the lower half of each canton's and the second canton's highest.
void Officials::addPosts(int camp, const std::vector<OfficialSettingConfig>& seats)
{
    static constexpr int kCentral = 1, kOfCanton = 2; // scopes
    const std::vector<const Person*> people = peopleOf(camp);
    auto next = people.begin();
    // Adds one post for each row of the scope. Seats from firstHeld to lastHeld take the next
    // person in line; the iterator is shared by all groups of the country, so nobody is seated
    // twice. Once the people run out, the remaining seats stay vacant.
    const auto addGroup = [&](int scope, int cityId, int firstHeld, int lastHeld) {
        for (const OfficialSettingConfig& row : seats) {
            if (row.scope != scope)
                continue;
            // The size is taken before the push, so ids count from 1 and run on across countries:
            // if the first has 20 posts, the second begins at 21.
            posts.push_back({ .postId = static_cast<int>(posts.size()) + 1,
                .camp = camp,
                .cityId = cityId,
                .officialType = row.type,
                .seat = row.number });
            if (row.number >= firstHeld && row.number <= lastHeld && next != people.end())
                seat(posts.back(), *next++);
        }
    };
    addGroup(kCentral, 0, camp == kCountries ? 2 : 1, 5); // the last country has no ruler
    // Only a canton city of this country advances the count, so the second canton is the second
    // such city in the table. Its seats 2 to 4 are filled, those of the others 1 to 4.
    for (int canton = 1; const CityConfig& city : Land::get().cities)
        if (city.area == camp && city.cityType == kCantonCity)
            addGroup(kOfCanton, city.id, canton++ == 2 ? 2 : 1, 4);
}

// Null for an unknown id and for a post of another country, so callers need one check for both.
// The pointer leads into the table itself, and changes through it last.
OfficialEntry* Officials::findOwnCampPost(int postId)
{
    const auto found = std::ranges::find(posts, postId, &OfficialEntry::postId);
    return found != posts.end() && found->camp == player.role.camp ? &*found : nullptr;
}

// Returns a copy of the first match. The id must be a real one: 0 would match the first vacant
// post.
OfficialEntry Officials::postOf(int playerId) const
{
    const auto found = std::ranges::find(posts, playerId, &OfficialEntry::playerId);
    return found == posts.end() ? OfficialEntry {} : *found;
}

// Empties whatever this player or person holds and reports each emptied post. Never call it with
// 0, the mark of a vacant post. The id comes by value, so clearing an entry does not change what
// the loop looks for.
void Officials::vacate(int playerId)
{
    for (OfficialEntry& post : posts)
        if (post.playerId == playerId) {
            seat(post, nullptr);
            tellPost(post);
        }
}

/// It travels only with all other attributes.
void Officials::tellOwnPost()
{
    // Looked up afresh, so the table must be changed before this call. Without a post the default
    // entry sets the type back to 0.
    const OfficialEntry post = postOf(player.role.playerId);
    player.attributes.officialType = post.officialType;
    player.attributes.officialCityId = post.cityId;
    player.send(player.attributes);
    tellAttributes(player);
}

// The old post is emptied first; done later, that would clear the new one too, since both would
// carry his id. A former holder is simply overwritten. The attributes go out before the entry of
// the post.
void Officials::takePost(OfficialEntry& post)
{
    vacate(player.role.playerId);
    post.playerId = player.role.playerId;
    tellOwnPost();
    describeSelf(post);
}

// Peerage, fighting and exploit change elsewhere, and the entry is only a copy. Comparing first
// means that an entry is sent only when one of the three differs; describeSelf makes them equal
// again.
void Officials::tick()
{
    const S2CPlayerAttribute& self = player.attributes;
    for (OfficialEntry& post : posts)
        if (post.playerId == player.role.playerId
            && (post.peerage != self.peerage || post.fighting != self.fighting || post.exploit != self.exploit))
            describeSelf(post);
}

// Covers what tick does not compare, the portrait and the name, by rewriting the entry
// unconditionally.
void Officials::renewOwner()
{
    for (OfficialEntry& post : posts)
        if (post.playerId == player.role.playerId)
            describeSelf(post);
}

void Officials::describeSelf(OfficialEntry& post)
{
    post.portrait = player.role.portraitId;
    post.peerage = player.attributes.peerage;
    post.fighting = player.attributes.fighting;
    post.exploit = player.attributes.exploit;
    // Copies as many bytes as the entry's field has, so the name in the role must be at least that
    // long.
    std::memcpy(post.playerName, player.role.name, sizeof(post.playerName));
    tellPost(post);
}

void givePost(Player& player, int officialType)
{
    Officials& officials = *player.find<Officials>();
    OfficialEntry* chosen = nullptr;
    // The first match is kept until a vacant one turns up, and a vacant choice is never replaced.
    // With holders 7, 0, 0 the second post is chosen; with 7, 8 the first, whose holder loses it.
    for (OfficialEntry& post : officials.posts)
        if (post.camp == player.role.camp && post.officialType == officialType
            && (!chosen || (chosen->playerId > 0 && post.playerId == 0)))
            chosen = &post;
    if (chosen)
        officials.takePost(*chosen);
}

int postTypeOf(const Player& player, int playerId) { return player.find<Officials>()->postOf(playerId).officialType; }

const Person* officialOf(const Player& player, int camp, int officialType, int number)
{
    std::vector<const Person*> holders;
    for (const OfficialEntry& post : player.find<Officials>()->posts)
        if (post.camp == camp && post.officialType == officialType)
            if (const Person* holder = findPerson(post.playerId))
                holders.push_back(holder);
    // The remainder keeps the index in range: with three holders, number 7 names index 1. A
    // negative number becomes a large unsigned one and still lands inside.
    return holders.empty() ? nullptr : holders[static_cast<size_t>(number) % holders.size()];
}

void Officials::apply(const Request& request)
{
    OfficialEntry* post = findOwnCampPost(request.word(1));
    // The throne cannot be taken this way, nor can a ruler leave it for another post. Request 302
    // also needs a vacant post, while 307 may displace the holder.
    if (!post || post->officialType == kRuler || isRuler() || (post->playerId > 0 && request.id() == 302))
        return refuse(request);
    takePost(*post);
    accept(request);
}

void Officials::resign(const Request& request)
{
    if (isRuler())
        return refuse(request);
    // The order matters: tellOwnPost reads the table and would otherwise report the old post
    // again. A player without a post is accepted too.
    vacate(player.role.playerId);
    tellOwnPost();
    accept(request);
}

void Officials::sendCandidates(const Request&)
{
    std::vector<PlayerOfficial> candidates;
    // Those who already hold a post are listed as well, with its type and city. Unlike
    // sendMembers, this adds no entry for the player himself.
    for (const Person* person : peopleOf(player.role.camp)) {
        const OfficialEntry post = postOf(person->id);
        candidates.push_back({ .playerId = person->id,
            .portrait = person->portrait,
            .level = person->level,
            .peerage = person->peerage,
            .fighting = person->fighting,
            .officialType = post.officialType,
            .officialCityId = post.cityId,
            .lastLeave = lastSeen(*person, player.now()),
            .isOnline = isOnline(*person) });
        setField(candidates.back().name, person->name);
    }
    player.sendList(264, candidates);
}

void Officials::appoint(const Request& request)
{
    OfficialEntry* post = findOwnCampPost(request.word(1));
    const Person* person = findPerson(request.word(2));
    if (!post || !person || post->playerId > 0 || !isRuler())
        return refuse(request);
    // Frees the person's earlier post before seating him, for vacate afterwards would empty the
    // new seat as well. The pointer stays good because vacate only edits entries.
    vacate(person->id);
    seat(*post, person);
    tellPost(*post);
    accept(request);
}

void Officials::dismiss(const Request& request)
{
    const OfficialEntry* post = findOwnCampPost(request.word(1));
    // A dismissal needs a holder and a post of a lower type than the player's own: type 3 may
    // dismiss type 2, but not another 3. The check for a holder also keeps 0 away from vacate.
    if (!post || post->playerId < 1 || post->officialType >= player.attributes.officialType)
        return refuse(request);
    vacate(post->playerId);
    accept(request);
}

void Officials::sendMembers(const Request&)
{
    std::vector<NationMemberEntry> members;
    for (const Person* person : peopleOf(player.role.camp)) {
        const GuildPlace guild = guildPlaceOf(player, person->id);
        members.push_back({ .playerId = person->id,
            .portrait = person->portrait,
            .level = person->level,
            .fighting = person->fighting,
            .peerage = person->peerage,
            .vipLevel = person->vipLevel,
            .officialType = postOf(person->id).officialType,
            .guildPost = guild.post,
            .isOnline = isOnline(*person),
            .lastLogin = lastSeen(*person, player.now()) });
        setField(members.back().name, person->name);
        setField(members.back().guildName, guild.name);
    }
    // The player comes last, built from his live role and attributes, as online and last seen now.
    const S2CPlayerAttribute& own = player.attributes;
    const GuildPlace ownGuild = guildPlaceOf(player, player.role.playerId);
    members.push_back({ .playerId = player.role.playerId,
        .portrait = player.role.portraitId,
        .level = own.level,
        .fighting = own.fighting,
        .peerage = own.peerage,
        .vipLevel = own.vipLevel,
        .officialType = own.officialType,
        .guildPost = ownGuild.post,
        .isOnline = 1,
        .lastLogin = player.now() });
    setField(members.back().guildName, ownGuild.name);
    std::memcpy(members.back().name, player.role.name, sizeof(player.role.name));
    player.sendListWith(std::array { 311, 0, 0 }, members);
}

void Officials::lock(const Request& request)
{
    const int id = request.word(1);
    // Payment stands last, so a request that fails an earlier test never reaches it.
    if (!isRuler() || !findPerson(id) || locked.contains(id) || !player.pay({ prop(kLockTicket) }))
        return refuse(request);
    locked.insert(id);
    accept(request);
}

void Officials::unlock(const Request& request)
{
    // erase returns how many ids it removed, so 0 means that the member was not locked. The ticket
    // is not given back.
    if (!isRuler() || locked.erase(request.word(1)) == 0)
        return refuse(request);
    accept(request);
}

void Officials::challenge(const Request& request)
{
    // Searches the posts of all countries, unlike findOwnCampPost. If the id is unknown or no
    // person is found for the holder, no answer is sent.
    const auto post = std::ranges::find(posts, request.word(1), &OfficialEntry::postId);
    const Person* holder = post == posts.end() ? nullptr : findPerson(post->playerId);
    if (!holder)
        return;
    if (isRuler()) // the client has words for this refusal only where a vacant post is refused
        return player.send(S2CCommonResult { .requestId = 302, .result = 1 });
    Battles::Plan plan { .kind = kNationBattle, .enemy = holder, .messages = { 351, 352, 353, 354 } };
    // Runs when the battle is over, so it keeps the id and looks the post up again. Only a victory
    // over a post of the country he serves at that moment brings him the seat.
    plan.finished = [this, id = post->postId](bool won, int) {
        if (OfficialEntry* fought = findOwnCampPost(id); fought && won)
            takePost(*fought);
    };
    player.find<Battles>()->prepare(std::move(plan), savedTeam(player, kFirstTeam));
}

} // namespace sample
