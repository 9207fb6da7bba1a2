/*
 * Runs the guilds of the sample world: founding, joining, leading and leaving them, and the lists
 * that the client shows. The player's own guild and post are in his attributes, while the places
 * map holds those of the other people. A guild's member count, power and master name are derived
 * from both by update, which has to run after either changes. Requests arrive through kAnswers,
 * and tick completes what takes time: an application's approval and the first newcomer. The free
 * functions at the end serve other features.
 */
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "engine/base/Utf8.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

#include <map>

namespace sample {

using engine::fieldText;

/// All guilds with their members, and the applicants and the log of the player's own.
struct Guild : Feature {
    // Builds the guilds anew for the player's camp and sends a veteran straight into the first
    // one.
    explicit Guild(Player& owner);
    void enter() override { tellInfo(); }
    void tick() override;

    void create(const Request& request);
    void configure(const Request& request);
    void sendInfo(const Request&) { tellInfo(); }
    void sendGuilds(const Request&)
    {
        // Also changes the order of the vector itself, so pointers into it from before name other
        // guilds afterwards.
        sort();
        player.sendList(329, guilds);
    }
    void sendApplied(const Request&) { player.send(applied); }
    void sendApplicants(const Request&) { player.sendListWith(std::array { 332, 0, 0 }, applicants); }
    void decide(const Request& request);
    void join(const Request& request);
    void sendMembers(const Request& request);
    void changeMember(const Request& request);
    void leave(const Request& request);
    void dismiss(const Request& request);
    void sendLog(const Request&) { player.sendList(115, log); }
    void sendRanking(const Request&);
    void useHosting(const Request&) { player.addToCounter(kCounterHostingUses); }

    GuildBase* find(int guildId);
    // Guild ids start at 1, so an id of 0 finds nothing and the result is null: the player is in
    // no guild.
    GuildBase* own() { return find(player.attributes.guildId); }
    // Says something only while own() is not null.
    int post() const { return player.attributes.guildPosition; }
    void settle(GuildBase& guild);
    void sort();
    std::vector<MemberEntry> membersOf(const GuildBase& guild) const;
    MemberEntry memberOf(const Person& person, int memberPost) const;
    MemberEntry ownEntry() const;
    int refusalOf(int operation, const MemberEntry& member) const;
    void enterGuild(GuildBase& guild, int ownPost);
    void setPlace(int guildId, int ownPost);
    void addApplicant(const Person& person);
    void admit(int personId);
    void greetNewcomer();
    void addToLog(std::string_view name, std::string_view deed);
    void update(GuildBase& guild);
    void tellInfo();

    // Sorting, founding and erasing move the entries, so a pointer from find holds only until
    // then.
    std::vector<GuildBase> guilds;
    std::map<int, GuildPlace> places; // of all but the player, by their ids
    // Only the first slot is used, so one application can be open at a time; 0 there means none.
    S2CAppliedGuilds applied {};
    int approvalTime = 0; // of the first application
    // 0 when nobody is expected.
    int newcomerTime = 0; // when somebody hears of the guild that the player has founded
    std::string announcement;
    std::vector<GuildApplicantEntry> applicants;
    std::vector<NationLogEntry> log; // the newest first
};

// Requests 386 and 387 share decide, which tells them apart by the id.
static constexpr Answer<Guild> kAnswers[] = {
    { 374, &Guild::useHosting },
    { 379, &Guild::create },
    { 380, &Guild::configure },
    { 382, &Guild::sendInfo },
    { 383, &Guild::sendGuilds },
    { 384, &Guild::sendApplied },
    { 385, &Guild::sendApplicants },
    { 386, &Guild::decide },
    { 387, &Guild::decide },
    { 388, &Guild::join },
    { 389, &Guild::sendMembers },
    { 390, &Guild::changeMember },
    { 391, &Guild::leave },
    { 392, &Guild::dismiss },
    { 393, &Guild::sendLog },
    { 399, &Guild::sendRanking },
};
static const RegisterFeature<Guild> kRegistration(kAnswers);

// Every fourth guild is of the player's camp: the sample account's, and these.
static constexpr int kFirstGuild = 1, kChoosyGuild = 5, kFullGuild = 9, kExclusiveGuild = 13, kDesertedGuild = 17;
static constexpr int kFoundingPrice = 100;
// Both for an application of the player and for the first newcomer to a guild of his.
static constexpr int kSecondsToApprove = 5;
static constexpr int kFirstWithoutGuild = 36; // of the commoners

// The post is passed in because a Person does not know it; places does.
MemberEntry Guild::memberOf(const Person& person, int memberPost) const
{
    MemberEntry member { .playerId = person.id,
        .portrait = person.portrait,
        .level = person.level,
        .fighting = person.fighting,
        .peerage = person.peerage,
        .vipLevel = person.vipLevel,
        .post = memberPost,
        .officialType = postTypeOf(player, person.id),
        .isOnline = isOnline(person),
        .lastLogin = lastSeen(person, player.now()) };
    setField(member.name, person.name);
    return member;
}

Guild::Guild(Player& owner)
    : Feature(owner)
{
    static constexpr const char* kNames[] = { "Dawn Riders", "Iron Circle", "Salt and Stone", "The Lanterns",
        "River Wardens", "Ash Company", "Night Plough", "Free Banners", "Grey Herons", "Mill Guard", "Oath of Oak",
        "Winter Wolves", "Copper Bells", "High Road", "Last Ferry", "Barley Lords", "Quiet Bows", "Ember Watch",
        "Plum Orchard", "Young Spears" }; // the strongest first
    for (int i = 0; i < std::ssize(kNames); ++i) {
        const int id = i + 1;
        // Every fourth guild gets the player's camp, and the formula deals the others to the seven
        // remaining camps in turn. With camp 3, the second guild gets 1 + (3 + 0) % 8 = 4, and the
        // offset of 6 at most gives 2, so 3 is left out. The levels fall from 6 to 1. The member
        // count is a target here, from 12 down to 3, which settle tries to fill.
        GuildBase guild { .guildId = id,
            .flag = id % 5,
            .camp = i % 4 == 0 ? player.role.camp : 1 + (player.role.camp + (i - i / 4 - 1) % 7) % 8,
            .level = std::max(6 - i, 3 - i / 8),
            .needsApproval = id == kFirstGuild || id == kChoosyGuild,
            .minLevel = id == kExclusiveGuild ? 40 : 1,
            .memberCount = std::max(12 - i, 9 - i / 3) };
        // A limit equal to the count leaves no room, so that join can refuse with kFull.
        guild.memberLimit = id == kFullGuild ? guild.memberCount : 30;
        guild.stage = 1 + guild.level / 2;
        setField(guild.name, kNames[i]);
        guilds.push_back(guild);
    }
    // The player is not in places, so one person fewer is settled here: 11 beside him.
    if (player.isVeteran)
        --guilds.front().memberCount; // he is one of them
    // In the order of the names, so the stronger guilds take the first people of a camp.
    for (GuildBase& guild : guilds)
        settle(guild);
    if (player.isVeteran) {
        // Only after settling, because the counts and the log are made from places.
        enterGuild(guilds.front(), kGuildViceMaster);
        addApplicant(commonerOf(player.role.camp, kFirstWithoutGuild));
    }
}

/// As the client orders its list of them, so that a guild has one rank.
void Guild::sort()
{
    // Its power is one of the sort keys below and would otherwise be out of date.
    if (GuildBase* guild = own()) // the player's power changes
        update(*guild);
    // The highest level comes first, then the greatest power, then the most members. Equal guilds
    // keep their order.
    std::ranges::stable_sort(guilds, std::greater(),
        [](const GuildBase& guild) { return std::tuple(guild.level, guild.fighting, guild.memberCount); });
}

/// The first of its country who are in no guild yet.
void Guild::settle(GuildBase& guild)
{
    int place = 0;
    // Guilds of one camp share its people; whoever has a place already is passed over.
    for (const Person* person : peopleOf(guild.camp))
        if (place < guild.memberCount && !places.contains(person->id)) {
            // The first one taken leads, the fourth is his deputy.
            const int memberPost = place == 0 ? kGuildMaster : place == 3 ? kGuildViceMaster : kGuildMember;
            places[person->id] = { guild.guildId, memberPost, std::string(fieldText(guild.name)) };
            ++place;
        }
    // Replaces the target by the real count, which is lower if the camp has run out of people.
    update(guild);
}

GuildBase* Guild::find(int guildId)
{
    const auto found = std::ranges::find(guilds, guildId, &GuildBase::guildId);
    return found == guilds.end() ? nullptr : &*found;
}

/// The player first, then the master.
std::vector<MemberEntry> Guild::membersOf(const GuildBase& guild) const
{
    // Used as a number below: 1 if the player's own entry stands in front, else 0.
    const bool isOwn = guild.guildId == player.attributes.guildId;
    std::vector<MemberEntry> entries;
    if (isOwn)
        entries.push_back(ownEntry());
    for (const auto& [id, place] : places)
        if (place.guildId == guild.guildId)
            entries.push_back(memberOf(*findPerson(id), place.post));
    // Makes the first member beside the player absent for nine days. That is more than the three
    // days in refusalOf, so a member may take the lead from a master in that place. The size is
    // compared first so that the index exists.
    if (guild.guildId == kDesertedGuild && entries.size() > isOwn) {
        entries[isOwn].isOnline = 0;
        entries[isOwn].lastLogin = player.now() - 9 * kDay;
    }
    return entries;
}

// Made from the attributes, because the player has no entry in places.
MemberEntry Guild::ownEntry() const
{
    const S2CPlayerAttribute& attributes = player.attributes;
    MemberEntry entry { .playerId = player.role.playerId,
        .portrait = player.role.portraitId,
        .level = attributes.level,
        .fighting = attributes.fighting,
        .peerage = attributes.peerage,
        .vipLevel = attributes.vipLevel,
        .post = post(),
        .officialType = attributes.officialType,
        .isOnline = 1,
        .lastLogin = player.now() };
    setField(entry.name, fieldText(player.role.name));
    return entry;
}

void Guild::enterGuild(GuildBase& guild, int ownPost)
{
    // Has to come before update, which counts the player by the guild id in his attributes.
    setPlace(guild.guildId, ownPost);
    update(guild);
    announcement = ownPost == kGuildMaster ? "" : "Give to the technologies, help each other.";
    applicants.clear();
    // Also ends a waiting application, so tick will not move the player once more.
    applied = {};
    log.clear();
    const auto logEntry = [this](std::string_view name, int memberPost) {
        addToLog(name, memberPost == kGuildMaster ? "took the lead" : "has joined");
    };
    // Each entry goes to the front of the log, so the loop runs backwards: the lowest id ends up
    // above the others, and the player, added last, on top.
    for (auto place = places.rbegin(); place != places.rend(); ++place)
        if (place->second.guildId == guild.guildId)
            logEntry(findPerson(place->first)->name, place->second.post);
    logEntry(fieldText(player.role.name), ownPost);
}

/// Guild 0 for none.
void Guild::setPlace(int guildId, int ownPost)
{
    // Changes the player's side only and tells the client. The guild's count stays as it was until
    // update runs.
    player.attributes.guildId = guildId;
    player.attributes.guildPosition = ownPost;
    player.send(S2CPlayerGuildInfo { .guildId = guildId, .guildPosition = ownPost, .camp = player.role.camp });
}

void Guild::addApplicant(const Person& person)
{
    applicants.push_back({ .playerId = person.id,
        .portrait = person.portrait,
        .level = person.level,
        .fighting = person.fighting,
        .vipLevel = person.vipLevel });
    setField(applicants.back().name, person.name);
}

void Guild::addToLog(std::string_view name, std::string_view deed)
{
    // Five entries share a year: the first five get 1, the sixth gets 2.
    NationLogEntry entry { .first = 1 + static_cast<int>(log.size()) / 5 }; // the year
    setField(entry.second, name);
    setField(entry.third, deed);
    log.insert(log.begin(), entry);
}

/// What the list of all guilds says about the members.
void Guild::update(GuildBase& guild)
{
    const bool isOwn = guild.guildId == player.attributes.guildId;
    // Starts at 1 if the player is a member, else at 0; the loop adds the others.
    guild.memberCount = isOwn;
    guild.fighting = isOwn ? player.attributes.fighting : 0;
    // Nobody else is counted yet, so a count above 0 means that this is the player's guild.
    if (guild.memberCount > 0 && post() == kGuildMaster)
        setField(guild.masterName, fieldText(player.role.name));
    for (const auto& [id, place] : places)
        if (place.guildId == guild.guildId) {
            ++guild.memberCount;
            guild.fighting += findPerson(id)->fighting;
            // The name is written only when a master turns up; otherwise the previous one stays.
            if (place.post == kGuildMaster)
                setField(guild.masterName, findPerson(id)->name);
        }
}

void Guild::tellInfo()
{
    GuildBase* guild = own();
    if (!guild)
        return;
    // The player's power may have changed since the last time.
    update(*guild);
    // The exploit shown follows from the level: level 3 gives 1600.
    S2CGuildInfo info { .guildId = guild->guildId,
        .flag = guild->flag,
        .isCampShown = 1,
        .levelRow = guild->level,
        .needsApproval = guild->needsApproval,
        .minLevel = guild->minLevel,
        .memberLimit = guild->memberLimit,
        .memberCount = guild->memberCount,
        .exploit = 800 * (guild->level - 1),
        .level = guild->level,
        .fighting = guild->fighting,
        .applicationCount = static_cast<int>(applicants.size()) };
    setField(info.name, fieldText(guild->name));
    setField(info.announcement, announcement);
    setField(info.masterName, fieldText(guild->masterName));
    player.send(info);
}

// --- Coming and going

void Guild::create(const Request& request)
{
    // Numbers that the client knows for this request; join numbers its own results differently.
    enum { kInGuild = 1, kNoGold = 3, kNameTaken = 5 };
    const auto asked = request.as<RequestGuildCreate>();
    const std::string_view name = fieldText(asked.name);
    if (own())
        return fail(request, kInGuild);
    if (name.empty()
        || std::ranges::any_of(guilds, [name](const GuildBase& one) { return fieldText(one.name) == name; }))
        return fail(request, kNameTaken);
    // The payment is the last condition, so a refused founding costs nothing.
    if (!player.pay({ gold(kFoundingPrice) }))
        return fail(request, kNoGold);
    // One above the highest id, so 21 after the twenty of the start. It needs at least one guild
    // in the list. The limit is 20 members, where most others allow 30.
    guilds.push_back({ .guildId = 1 + std::ranges::max(guilds, {}, &GuildBase::guildId).guildId,
        .flag = asked.flag,
        .camp = player.role.camp,
        .level = 1,
        .minLevel = 1,
        .memberLimit = 20,
        .fighting = player.attributes.fighting,
        .stage = 1 });
    setField(guilds.back().name, name);
    // Takes the entry from the vector anew, since push_back may have moved the older ones.
    enterGuild(guilds.back(), kGuildMaster);
    newcomerTime = player.now() + kSecondsToApprove;
    accept(request);
}

void Guild::join(const Request& request)
{
    // Counts on from 1, so kFull is 2 and kLevelTooLow is 3.
    enum { kFiled = 1, kFull, kLevelTooLow, kInGuild = 5 };
    GuildBase* guild = find(request.word(1));
    if (own())
        return fail(request, kInGuild);
    // An unknown guild is reported as a full one.
    if (!guild || guild->memberCount >= guild->memberLimit)
        return fail(request, kFull);
    if (player.attributes.level < guild->minLevel)
        return fail(request, kLevelTooLow);
    if (guild->needsApproval) {
        // A later application replaces this one and starts the waiting time again.
        applied.guildIds[0] = guild->guildId;
        approvalTime = player.now() + kSecondsToApprove;
        // The application stands although the answer goes through fail: the number tells the
        // client that it was filed and that he is not a member yet.
        return fail(request, kFiled);
    }
    enterGuild(*guild, kGuildMember);
    accept(request);
}

void Guild::tick()
{
    static constexpr int kApprovedNotice = 11;
    if (newcomerTime > 0 && player.now() >= newcomerTime)
        greetNewcomer();
    if (applied.guildIds[0] == 0 || player.now() < approvalTime)
        return;
    // Clears the application on its way, so the approval happens once.
    enterGuild(*find(applied.guildIds[0]), kGuildMember);
    player.sendWords(150, kApprovedNotice);
}

/// Somebody online who has no guild joins where anybody may, and applies elsewhere.
void Guild::greetNewcomer()
{
    // Cleared before the conditions, so there is one attempt even if nobody suits.
    newcomerTime = 0;
    const std::vector<const Person*> people = peopleOf(player.role.camp);
    const auto newcomer = std::ranges::find_if(
        people, [this](const Person* person) { return isOnline(*person) && !places.contains(person->id); });
    // The player may have left, dissolved or handed over the guild in the meantime, or raised its
    // minimum level.
    if (!own() || post() != kGuildMaster || newcomer == people.end() || (*newcomer)->level < own()->minLevel)
        return;
    if (own()->needsApproval)
        addApplicant(**newcomer);
    else
        admit((*newcomer)->id);
    tellInfo();
}

// The player must be in a guild and the id must be that of a known person: neither is tested here.
// Whatever place the person had before is overwritten.
void Guild::admit(int personId)
{
    places[personId] = { own()->guildId, kGuildMember, std::string(fieldText(own()->name)) };
    addToLog(findPerson(personId)->name, "has joined");
    update(*own());
}

void Guild::leave(const Request& request)
{
    // The master has to hand over the guild or dismiss it instead.
    GuildBase* guild = own();
    if (!guild || post() == kGuildMaster)
        return refuse(request);
    setPlace(0, kGuildMember);
    // After setPlace, so that the player is no longer counted. The pointer still holds, as the
    // vector has not changed.
    update(*guild);
    accept(request);
}

void Guild::dismiss(const Request& request)
{
    static constexpr int kHasMembers = 2;
    if (!own() || post() != kGuildMaster)
        return refuse(request);
    // The count includes the player, so 1 means that he is alone.
    if (own()->memberCount > 1)
        return fail(request, kHasMembers);
    // Before setPlace, because own() finds the guild by the id that setPlace clears.
    guilds.erase(guilds.begin() + (own() - guilds.data()));
    setPlace(0, kGuildMember);
    accept(request);
}

// --- Leading it

void Guild::configure(const Request& request)
{
    const auto asked = request.as<RequestGuildConfig>();
    // The master and his deputies may change the settings, a plain member may not.
    if (!own() || post() == kGuildMember)
        return refuse(request);
    own()->flag = asked.flag;
    own()->needsApproval = asked.needsApproval;
    own()->minLevel = asked.minLevel;
    if (asked.announcement[0] != 0) // the settings send none
        announcement = fieldText(asked.announcement);
    accept(request);
    tellInfo();
}

void Guild::decide(const Request& request)
{
    const int id = request.word(1);
    // Removes the applicant and tells at once whether there was one. Without a guild the removal
    // is not tried.
    if (!own() || std::erase_if(applicants, [id](const auto& entry) { return entry.playerId == id; }) == 0)
        return refuse(request);
    // 387 takes the applicant in; 386 leaves it at the removal.
    if (request.id() == 387)
        admit(id);
    tellInfo();
    accept(request);
}

void Guild::sendMembers(const Request& request)
{
    // A guild that does not exist gets an empty list, not a refusal.
    const GuildBase* guild = find(request.word(1));
    player.sendListWith(std::array { 330, request.word(1), 0 }, guild ? membersOf(*guild) : std::vector<MemberEntry>());
}

/// 0 when the player may.
int Guild::refusalOf(int operation, const MemberEntry& member) const
{
    enum { kNoRight = 2, kMasterIsActive = 9 };
    // The lead can be taken only from a master who is offline and was last seen more than three
    // days ago. Aiming at anybody else falls through to the last line and gives kNoRight.
    if (operation == kBecomeMaster && member.post == kGuildMaster)
        return member.isOnline || player.now() - member.lastLogin <= 3 * kDay ? kMasterIsActive : 0;
    // A higher number is a higher post, so equals cannot send each other away.
    if (operation == kRemoveMember)
        return post() > member.post ? 0 : kNoRight;
    // The operations between the two are the master's alone.
    return post() == kGuildMaster && operation > kBecomeMaster && operation < kRemoveMember ? 0 : kNoRight;
}

void Guild::changeMember(const Request& request)
{
    const int operation = request.word(2);
    const auto place = places.find(request.word(1));
    // The player is not in places, so he cannot be the target himself.
    if (!own() || place == places.end() || place->second.guildId != own()->guildId)
        return refuse(request);
    // Taken from the full list because membersOf alters the absent master's entry; one made
    // straight from the person would show him as present.
    const std::vector<MemberEntry> members = membersOf(*own());
    if (const int refusal = refusalOf(operation, *std::ranges::find(members, place->first, &MemberEntry::playerId)))
        return fail(request, refusal);
    // Refers into the map, so it must not be used after the erase below.
    int& memberPost = place->second.post;
    if (operation == kRemoveMember) {
        // Before the erase, which makes the iterator invalid.
        addToLog(findPerson(place->first)->name, "was sent away");
        places.erase(place);
    } else if (operation == kHandOver || operation == kBecomeMaster) {
        // The two posts change together, so the guild has one master before and after.
        memberPost = operation == kHandOver ? kGuildMaster : kGuildMember;
        setPlace(own()->guildId, operation == kHandOver ? kGuildMember : kGuildMaster);
    } else {
        memberPost = operation == kAppointViceMaster ? kGuildViceMaster : kGuildMember;
    }
    // Corrects the count after a removal and the master's name after a change of lead.
    update(*own());
    tellInfo();
    succeed(request, operation);
}

void Guild::sendRanking(const Request&)
{
    // The rank is the position in the sorted list.
    sort();
    std::vector<GuildRankEntry> ranking;
    int ownRank = 0;
    for (const GuildBase& guild : guilds) {
        GuildRankEntry entry { .guildId = guild.guildId,
            .flag = guild.flag,
            .camp = guild.camp,
            .values = { guild.level, guild.memberCount, guild.fighting } };
        setField(entry.name, fieldText(guild.name));
        setField(entry.masterName, fieldText(guild.masterName));
        ranking.push_back(entry);
        // Compares addresses, which holds because nothing moves the vector during the loop.
        // Without a guild nothing matches and the rank stays 0.
        if (&guild == own())
            ownRank = static_cast<int>(ranking.size());
    }
    player.sendListWith(std::array { 333, ownRank, 0 }, ranking);
}

// Takes the player out whatever his post is, which leave refuses to a master. A waiting
// application is dropped as well, even if he has no guild.
void leaveGuild(Player& player)
{
    Guild& all = *player.find<Guild>();
    all.applied = {};
    GuildBase* guild = all.own();
    if (!guild)
        return;
    // Read before setPlace overwrites the post.
    const bool wasMaster = all.post() == kGuildMaster;
    all.setPlace(0, kGuildMember);
    // The first match in the map, so the member with the lowest id takes over, whatever his post.
    const auto heir
        = std::ranges::find(all.places, guild->guildId, [](const auto& place) { return place.second.guildId; });
    // Nobody is left, so the guild goes too; the pointer is still good for its index, as the
    // vector has not changed since.
    if (heir == all.places.end()) {
        all.guilds.erase(all.guilds.begin() + (guild - all.guilds.data()));
        return;
    }
    if (wasMaster)
        heir->second.post = kGuildMaster;
    all.update(*guild);
}

// Joins the two sources: the player's place comes from his attributes, that of others from the
// map. Somebody without a guild gets an empty place, and the lookup adds no entry.
GuildPlace guildPlaceOf(const Player& player, int playerId)
{
    Guild& all = *player.find<Guild>();
    if (const GuildBase* own = all.own(); own && playerId == player.role.playerId)
        return { own->guildId, all.post(), std::string(fieldText(own->name)) };
    const auto found = all.places.find(playerId);
    return found == all.places.end() ? GuildPlace {} : found->second;
}

} // namespace sample
