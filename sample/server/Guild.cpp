#include "Game/Protocol/GuildRecords.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/base/Utf8.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

using engine::fieldText;

/// All guilds, and the player's own with its members, applicants and log.
struct Guild : Feature {
    explicit Guild(Player& owner);
    void tick() override;

    void create(const Request& request);
    void configure(const Request& request);
    void sendInfo(const Request&) { tellInfo(); }
    void sendGuilds(const Request&) { player.sendList(329, guilds); }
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
    GuildBase* own() { return find(player.attributes.guildId); }
    int post() const { return player.attributes.guildPosition; }
    std::vector<MemberEntry> membersOf(const GuildBase& guild) const;
    MemberEntry ownEntry(int ownPost) const;
    int refusalOf(int operation, const MemberEntry& member) const;
    void enterGuild(GuildBase& guild, int ownPost);
    void setPlace(int guildId, int ownPost);
    void addApplicant(const Person& person);
    void addToLog(std::string_view name, std::string_view deed);
    void updateOwn();
    void tellInfo();

    std::vector<GuildBase> guilds;
    S2CAppliedGuilds applied {};
    int approvalTime = 0; // of the first application
    std::string announcement;
    std::vector<MemberEntry> members; // the player first
    std::vector<GuildApplicantEntry> applicants;
    std::vector<NationLogEntry> log; // the newest first
};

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
static constexpr int kChoosyGuild = 5, kFullGuild = 9, kExclusiveGuild = 13, kDesertedGuild = 17;
static constexpr int kFoundingPrice = 100;
static constexpr int kSecondsToApprove = 5;

enum Operation { kBecomeMaster = 1, kMakeMaster, kMakeViceMaster, kUnmakeViceMaster, kExpel };

static MemberEntry memberOf(const Person& person, int post, int now)
{
    MemberEntry member { .playerId = person.id,
        .portrait = person.portrait,
        .level = person.level,
        .fighting = person.fighting,
        .peerage = person.peerage,
        .vipLevel = person.vipLevel,
        .post = post,
        .officialType = person.id % 7 * (person.peerage >= 6),
        .isOnline = person.id % 3 != 0,
        .lastLogin = now - 3600 * (1 + person.id % 60) };
    setField(member.name, person.name);
    return member;
}

/// The known people of a camp lead its first guild.
static const Person& personOf(const GuildBase& guild, int place)
{
    int known = 0;
    for (const Person& person : kPeople)
        if (guild.guildId <= 4 && person.camp == guild.camp && known++ == place)
            return person;
    return commonerOf(guild.camp, guild.guildId * 3 + place);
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
        GuildBase guild { .guildId = id,
            .flag = id % 5,
            .camp = i % 4 == 0 ? player.role.camp : 1 + (player.role.camp + (i - i / 4 - 1) % 7) % 8,
            .level = std::max(6 - i, 3 - i / 8),
            .needsApproval = id == kChoosyGuild,
            .minLevel = id == kExclusiveGuild ? 40 : 1,
            .memberCount = std::max(12 - i, 9 - i / 3),
            .fighting = std::max(200'000 - 20'000 * i, 155'000 - 6'500 * i) };
        guild.memberLimit = id == kFullGuild ? guild.memberCount : 30;
        guild.stage = 1 + guild.level / 2;
        setField(guild.name, kNames[i]);
        setField(guild.masterName, personOf(guild, 0).name);
        guilds.push_back(guild);
    }
    if (player.isVeteran) {
        --guilds.front().memberCount; // he is one of them
        enterGuild(guilds.front(), kGuildViceMaster);
        addApplicant(commonerOf(player.role.camp, 30));
    }
}

GuildBase* Guild::find(int guildId)
{
    const auto found = std::ranges::find(guilds, guildId, &GuildBase::guildId);
    return found == guilds.end() ? nullptr : &*found;
}

/// Of a guild without the player.
std::vector<MemberEntry> Guild::membersOf(const GuildBase& guild) const
{
    std::vector<MemberEntry> entries;
    for (int place = 0; place < guild.memberCount; ++place) {
        const int memberPost = place == 0 ? kGuildMaster : place == 3 ? kGuildViceMaster : kGuildMember;
        entries.push_back(memberOf(personOf(guild, place), memberPost, player.now()));
    }
    if (guild.guildId == kDesertedGuild) {
        entries.front().isOnline = 0;
        entries.front().lastLogin = player.now() - 9 * kDay;
    }
    return entries;
}

MemberEntry Guild::ownEntry(int ownPost) const
{
    const S2CPlayerAttribute& attributes = player.attributes;
    MemberEntry entry { .playerId = player.role.playerId,
        .portrait = player.role.portraitId,
        .level = attributes.level,
        .fighting = attributes.fighting,
        .peerage = attributes.peerage,
        .vipLevel = attributes.vipLevel,
        .post = ownPost,
        .officialType = attributes.officialType,
        .isOnline = 1,
        .lastLogin = player.now() };
    setField(entry.name, fieldText(player.role.name));
    return entry;
}

void Guild::enterGuild(GuildBase& guild, int ownPost)
{
    members = membersOf(guild);
    members.insert(members.begin(), ownEntry(ownPost));
    announcement = ownPost == kGuildMaster ? "" : "Give to the technologies, help each other.";
    applicants.clear();
    applied = {};
    log.clear();
    for (auto member = members.rbegin(); member != members.rend(); ++member)
        addToLog(fieldText(member->name), member->post == kGuildMaster ? "took the lead" : "has joined");
    setPlace(guild.guildId, ownPost);
    updateOwn();
}

/// Guild 0 for none.
void Guild::setPlace(int guildId, int ownPost)
{
    player.attributes.guildId = guildId;
    player.attributes.guildPosition = members.front().post = ownPost;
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
    NationLogEntry entry { .first = 1 + static_cast<int>(log.size()) / 5 }; // the year
    setField(entry.second, name);
    setField(entry.third, deed);
    log.insert(log.begin(), entry);
}

/// What the list of all guilds says about the members.
void Guild::updateOwn()
{
    own()->memberCount = static_cast<int>(members.size());
    setField(own()->masterName, fieldText(std::ranges::find(members, kGuildMaster, &MemberEntry::post)->name));
}

void Guild::tellInfo()
{
    const GuildBase* guild = own();
    if (!guild)
        return;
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
    enum { kInGuild = 1, kNoGold = 3, kNameTaken = 5 };
    const auto asked = request.as<RequestGuildCreate>();
    const std::string_view name = fieldText(asked.name);
    if (own())
        return fail(request, kInGuild);
    if (name.empty()
        || std::ranges::any_of(guilds, [name](const GuildBase& one) { return fieldText(one.name) == name; }))
        return fail(request, kNameTaken);
    if (!player.pay({ gold(kFoundingPrice) }))
        return fail(request, kNoGold);
    guilds.push_back({ .guildId = guilds.back().guildId + 1,
        .flag = asked.flag,
        .camp = player.role.camp,
        .level = 1,
        .minLevel = 1,
        .memberLimit = 20,
        .fighting = player.attributes.fighting,
        .stage = 1 });
    setField(guilds.back().name, name);
    enterGuild(guilds.back(), kGuildMaster);
    addApplicant(commonerOf(player.role.camp, 31));
    accept(request);
}

void Guild::join(const Request& request)
{
    enum { kFiled = 1, kFull, kLevelTooLow, kInGuild = 5 };
    GuildBase* guild = find(request.word(1));
    if (own())
        return fail(request, kInGuild);
    if (!guild || guild->memberCount >= guild->memberLimit)
        return fail(request, kFull);
    if (player.attributes.level < guild->minLevel)
        return fail(request, kLevelTooLow);
    if (guild->needsApproval) {
        applied.guildIds[0] = guild->guildId;
        approvalTime = player.now() + kSecondsToApprove;
        return fail(request, kFiled);
    }
    enterGuild(*guild, kGuildMember);
    accept(request);
}

void Guild::tick()
{
    static constexpr int kApprovedNotice = 11;
    if (applied.guildIds[0] == 0 || player.now() < approvalTime)
        return;
    enterGuild(*find(applied.guildIds[0]), kGuildMember);
    player.sendWords(150, kApprovedNotice);
}

void Guild::leave(const Request& request)
{
    if (!own() || post() == kGuildMaster)
        return refuse(request);
    --own()->memberCount;
    setPlace(0, kGuildMember);
    accept(request);
}

void Guild::dismiss(const Request& request)
{
    static constexpr int kHasMembers = 2;
    if (!own() || post() != kGuildMaster)
        return refuse(request);
    if (members.size() > 1)
        return fail(request, kHasMembers);
    guilds.erase(guilds.begin() + (own() - guilds.data()));
    setPlace(0, kGuildMember);
    accept(request);
}

// --- Leading it

void Guild::configure(const Request& request)
{
    const auto asked = request.as<RequestGuildConfig>();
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
    if (!own() || std::erase_if(applicants, [id](const auto& entry) { return entry.playerId == id; }) == 0)
        return refuse(request);
    if (request.id() == 387) {
        members.push_back(memberOf(*findPerson(id), kGuildMember, player.now()));
        addToLog(findPerson(id)->name, "has joined");
        updateOwn();
    }
    tellInfo();
    accept(request);
}

void Guild::sendMembers(const Request& request)
{
    const GuildBase* guild = find(request.word(1));
    if (guild && guild == own())
        members.front() = ownEntry(post());
    const std::vector<MemberEntry> none;
    player.sendListWith(std::array { 330, request.word(1), 0 },
        !guild               ? none
            : guild == own() ? members
                             : membersOf(*guild));
}

/// 0 when the player may.
int Guild::refusalOf(int operation, const MemberEntry& member) const
{
    enum { kNoRight = 2, kMasterIsActive = 9 };
    if (operation == kBecomeMaster && member.post == kGuildMaster)
        return member.isOnline || player.now() - member.lastLogin <= 3 * kDay ? kMasterIsActive : 0;
    if (operation == kExpel)
        return post() > member.post ? 0 : kNoRight;
    return post() == kGuildMaster && operation > kBecomeMaster && operation < kExpel ? 0 : kNoRight;
}

void Guild::changeMember(const Request& request)
{
    const int operation = request.word(2);
    const auto member = std::ranges::find(members, request.word(1), &MemberEntry::playerId);
    if (!own() || member == members.end() || member == members.begin())
        return refuse(request);
    if (const int refusal = refusalOf(operation, *member))
        return fail(request, refusal);
    if (operation == kExpel) {
        addToLog(fieldText(member->name), "was sent away");
        members.erase(member);
    } else if (operation == kMakeMaster || operation == kBecomeMaster) {
        member->post = operation == kMakeMaster ? kGuildMaster : kGuildMember;
        setPlace(own()->guildId, operation == kMakeMaster ? kGuildMember : kGuildMaster);
    } else {
        member->post = operation == kMakeViceMaster ? kGuildViceMaster : kGuildMember;
    }
    updateOwn();
    tellInfo();
    succeed(request, operation);
}

void Guild::sendRanking(const Request&)
{
    tellInfo(); // for the line of the player's own guild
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
        if (&guild == own())
            ownRank = static_cast<int>(ranking.size());
    }
    player.sendListWith(std::array { 333, ownRank, 0 }, ranking);
}

} // namespace sample
