#include "Game/Data/GuildTables.h"
#include "Game/Protocol/GuildRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

using engine::fieldText;

/// Guilds: the player's own, its members, works, technologies, gifts and letters.
struct Guild : Feature {
    explicit Guild(Player& owner);
    void enter() override;

    void create(const Request& request);
    void configure(const Request& request);
    void sendInfo(const Request&);
    void sendGuilds(const Request&) { player.sendList(329, guilds); }
    void sendApplied(const Request&) { player.send(applied); }
    void sendApplicants(const Request& request);
    void decide(const Request& request);
    void join(const Request& request);
    void sendMembers(const Request&);
    void changeMember(const Request& request);
    void leave(const Request& request);
    void sendLog(const Request&);
    void sendRanking(const Request&);
    void useHosting(const Request&);

    void askForHelp(const Request& request);
    void sendHelpList(const Request&) { player.sendList(248, helpList()); }
    void help(const Request& request);

    void sendTechnologies(const Request&) { player.sendList(249, technologies); }
    void donate(const Request& request);
    void recommend(const Request& request);
    void sendGifts(const Request&);
    void receiveGift(const Request& request);
    void removeGifts(const Request& request);
    void sendLetters(const Request& request);
    void writeLetter(const Request& request);
    void removeLetter(const Request& request);

    GuildBase* find(int guildId);
    void enterGuild(int guildId, int post);
    std::vector<GuildWorkEntry> helpList() const;

    std::vector<GuildBase> guilds;
    S2CGuildInfo info {};
    S2CAppliedGuilds applied {};
    std::vector<MemberEntry> members;
    std::vector<GuildApplicantEntry> applicants;
    std::vector<GuildTechEntry> technologies;
    std::vector<GuildGiftEntry> gifts;
    std::vector<GuildLetterEntry> letters[2]; // of the guild, of the nation
    int lastLetter = 0;
    bool hasHelped = false;
};

static constexpr Answer<Guild> kAnswers[] = {
    { 273, &Guild::askForHelp },
    { 274, &Guild::sendHelpList },
    { 275, &Guild::help },
    { 276, &Guild::help },
    { 277, &Guild::sendTechnologies },
    { 278, &Guild::donate },
    { 279, &Guild::recommend },
    { 287, &Guild::sendLetters },
    { 288, &Guild::writeLetter },
    { 289, &Guild::removeLetter },
    { 290, &Guild::sendLetters },
    { 291, &Guild::writeLetter },
    { 292, &Guild::removeLetter },
    { 295, &Guild::sendGifts },
    { 296, &Guild::removeGifts },
    { 297, &Guild::receiveGift },
    { 298, &Guild::receiveGift },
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
    { 392, &Guild::leave },
    { 393, &Guild::sendLog },
    { 399, &Guild::sendRanking },
};
static const RegisterFeature<Guild> kRegistration(kAnswers);

Guild::Guild(Player& owner)
    : Feature(owner)
{
    static constexpr const char* kNames[] = { "Dawn Riders", "Iron Circle", "Salt and Stone", "The Lanterns",
        "River Wardens", "Ash Company", "Night Plough", "Free Banners", "Grey Herons", "Mill Guard", "Oath of Oak",
        "Winter Wolves", "Copper Bells", "High Road", "Last Ferry", "Barley Lords", "Quiet Bows", "Ember Watch",
        "Plum Orchard", "Young Spears" }; // the strongest first
    for (int i = 0; i < std::ssize(kNames); ++i) {
        const Person& master = i < 4 ? kPeople[i * 3] : commoners()[static_cast<size_t>(i)];
        guilds.push_back({ .guildId = i + 1,
            .flag = (i + 1) % 5,
            .camp = master.camp,
            .level = std::max(6 - i, 3 - i / 8),
            .needsApproval = i == 3,
            .minLevel = 5,
            .memberCount = std::max(12 - i, 9 - i / 3),
            .memberLimit = 30,
            .fighting = std::max(200'000 - 20'000 * i, 155'000 - 6'500 * i) });
        setField(guilds.back().name, kNames[i]);
        setField(guilds.back().masterName, master.name);
    }
    for (const GuildTechEntryConfig& row : readTable<GuildTechEntryConfig>())
        technologies.push_back({ .techId = row.id, .level = 1, .points = 120, .isRecommended = technologies.empty() });
    for (int i = 1; i <= 4; ++i) {
        gifts.push_back({ .giftId = i,
            .giftType = i,
            .value = i * 100,
            .award = { 1, 2, i * 1000 },
            .keyCount = i,
            .expiryTime = player.now() + 86'400 * i });
        setField(gifts.back().name, kPeople[i].name);
    }
    const Person& newcomer = kPeople[6];
    applicants.push_back({ .playerId = newcomer.id,
        .portrait = newcomer.portrait,
        .level = newcomer.level,
        .fighting = newcomer.fighting,
        .vipLevel = newcomer.vipLevel });
    setField(applicants.back().name, newcomer.name);
    enterGuild(1, kGuildViceMaster);
}

void Guild::enter()
{
    player.sendWords(247, hasHelped ? 0 : 1);
    player.sendWords(259, 3);
}

GuildBase* Guild::find(int guildId)
{
    for (GuildBase& guild : guilds)
        if (guild.guildId == guildId)
            return &guild;
    return nullptr;
}

/// Guild 0 for none.
void Guild::enterGuild(int guildId, int post)
{
    player.attributes.guildId = guildId;
    player.attributes.guildPosition = post;
    info = {};
    members.clear();
    if (const GuildBase* guild = find(guildId)) {
        info.guildId = guildId;
        info.flag = guild->flag;
        std::memcpy(info.name, guild->name, sizeof(info.name));
        setField(info.announcement, "Give to the technologies, help each other.");
        info.isCampShown = 1;
        info.levelRow = info.level = guild->level;
        info.needsApproval = guild->needsApproval;
        info.minLevel = guild->minLevel;
        std::memcpy(info.masterName, guild->masterName, sizeof(info.masterName));
        info.memberLimit = guild->memberLimit;
        info.memberCount = guild->memberCount;
        info.exploit = 4000;
        info.fighting = guild->fighting;
        info.applicationCount = static_cast<int>(applicants.size());
        members.push_back({ .playerId = player.role.playerId,
            .portrait = player.role.portraitId,
            .level = player.attributes.level,
            .fighting = player.attributes.fighting,
            .peerage = player.attributes.peerage,
            .vipLevel = player.attributes.vipLevel,
            .post = post,
            .isOnline = 1,
            .lastLogin = player.now() });
        std::memcpy(members.back().name, player.role.name, sizeof(player.role.name));
        for (const Person& person : kPeople)
            if (post != kGuildMaster) {
                members.push_back({ .playerId = person.id,
                    .portrait = person.portrait,
                    .level = person.level,
                    .fighting = person.fighting,
                    .peerage = person.peerage,
                    .vipLevel = person.vipLevel,
                    .post = fieldText(guild->masterName) == person.name ? kGuildMaster : kGuildMember,
                    .isOnline = person.id % 3 != 0,
                    .lastLogin = player.now() - 3600 * (person.id % 100) });
                setField(members.back().name, person.name);
            }
    }
    player.send(S2CPlayerGuildInfo { .guildId = guildId, .guildPosition = post, .camp = player.role.camp });
}

// --- The guild ---

void Guild::create(const Request& request)
{
    const auto asked = request.as<RequestGuildCreate>();
    if (player.attributes.guildId > 0 || fieldText(asked.name).empty())
        return refuse(request);
    GuildBase guild { .guildId = static_cast<int>(guilds.size()) + 1,
        .flag = asked.flag,
        .camp = player.role.camp,
        .level = 1,
        .memberCount = 1,
        .memberLimit = 20 };
    setField(guild.name, fieldText(asked.name));
    std::memcpy(guild.masterName, player.role.name, sizeof(guild.masterName));
    guilds.push_back(guild);
    player.earn(1, -500);
    enterGuild(guild.guildId, kGuildMaster);
    accept(request);
}

void Guild::configure(const Request& request)
{
    const auto asked = request.as<RequestGuildConfig>();
    info.flag = asked.flag;
    info.needsApproval = asked.needsApproval;
    info.minLevel = asked.minLevel;
    setField(info.announcement, fieldText(asked.announcement));
    accept(request);
    player.send(info);
}

void Guild::sendInfo(const Request&)
{
    if (info.guildId > 0)
        player.send(info);
}

void Guild::sendApplicants(const Request& request)
{
    player.sendListWith(std::array { 332, 0, 0 }, applicants);
    accept(request);
}

void Guild::decide(const Request& request)
{
    const int id = request.word(1);
    const bool isAccepted = request.id() == 387;
    if (std::erase_if(applicants, [id](const GuildApplicantEntry& entry) { return entry.playerId == id; }) == 0)
        return refuse(request);
    info.applicationCount = static_cast<int>(applicants.size());
    info.memberCount += isAccepted;
    accept(request);
}

void Guild::join(const Request& request)
{
    const GuildBase* guild = find(request.word(1));
    if (!guild || player.attributes.guildId > 0)
        return refuse(request);
    if (guild->needsApproval) {
        applied.guildIds[0] = guild->guildId;
        accept(request);
        return player.send(applied);
    }
    enterGuild(guild->guildId, kGuildMember);
    accept(request);
    player.sendWords(150, 11); // the application was approved
}

void Guild::sendMembers(const Request&) { player.sendListWith(std::array { 330, 0, 0 }, members); }

void Guild::changeMember(const Request& request)
{
    enum { kBecomeMaster = 1, kMakeMaster, kMakeViceMaster, kUnmakeViceMaster, kExpel };
    const int id = request.word(1), operation = request.word(2);
    const auto member
        = std::find_if(members.begin(), members.end(), [id](const MemberEntry& entry) { return entry.playerId == id; });
    if (member == members.end() || id == player.role.playerId)
        return refuse(request);
    if (operation == kExpel)
        members.erase(member);
    else if (operation == kMakeMaster || operation == kBecomeMaster) {
        const bool isOwn = operation == kBecomeMaster;
        member->post = isOwn ? kGuildMember : kGuildMaster;
        members.front().post = player.attributes.guildPosition = isOwn ? kGuildMaster : kGuildMember;
    } else
        member->post = operation == kMakeViceMaster ? kGuildViceMaster : kGuildMember;
    succeed(request, operation);
    sendMembers(request);
}

void Guild::leave(const Request& request)
{
    if (player.attributes.guildId == 0)
        return refuse(request);
    enterGuild(0, 0);
    accept(request);
}

void Guild::sendLog(const Request&)
{
    std::vector<NationLogEntry> log;
    for (int i = 0; i < 3; ++i) {
        log.push_back({ .first = i + 1 });
        setField(log.back().second, kPeople[i].name);
        setField(log.back().third, "has joined");
    }
    player.sendList(115, log);
}

void Guild::sendRanking(const Request& request)
{
    sendInfo(request); // for the line of the player's own guild
    std::vector<GuildRankEntry> ranking;
    int ownRank = 0;
    for (const GuildBase& guild : guilds) {
        GuildRankEntry entry { .guildId = guild.guildId,
            .flag = guild.flag,
            .camp = guild.camp,
            .values = { guild.level, guild.memberCount, guild.fighting } };
        std::memcpy(entry.name, guild.name, sizeof(entry.name));
        std::memcpy(entry.masterName, guild.masterName, sizeof(entry.masterName));
        ranking.push_back(entry);
        if (guild.guildId == info.guildId)
            ownRank = static_cast<int>(ranking.size());
    }
    player.sendListWith(std::array { 333, ownRank, 0 }, ranking);
}

void Guild::useHosting(const Request&) { player.addToCounter(kCounterHostingUses); }

// --- Help ---

void Guild::askForHelp(const Request& request)
{
    if (player.works.askForHelp(request.word(1)))
        accept(request);
    else
        refuse(request);
}

std::vector<GuildWorkEntry> Guild::helpList() const
{
    if (hasHelped)
        return {};
    GuildWorkEntry work { .workId = 1,
        .buildingType = 1,
        .targetLevel = 7,
        .ownerPortrait = kPeople[0].portrait,
        .start = player.now() - 60,
        .duration = 3600,
        .isHelpAsked = 1,
        .helpsReceived = 2,
        .helpsAllowed = 10,
        .helpSeconds = 60 };
    setField(work.ownerName, kPeople[0].name);
    return { work };
}

void Guild::help(const Request& request)
{
    if (!hasHelped)
        player.earn(12, 1);
    hasHelped = true;
    accept(request);
    player.sendWords(247, 0);
    sendHelpList(request);
}

// --- Technologies and gifts ---

void Guild::donate(const Request& request)
{
    for (GuildTechEntry& technology : technologies)
        if (technology.techId == request.word(1)) {
            static constexpr int kPointsOfLevel = 500;
            technology.points += request.word(2) == 0 ? 10 : 50;
            if (technology.points >= kPointsOfLevel) {
                technology.points -= kPointsOfLevel;
                ++technology.level;
            }
            player.earn(request.word(2) == 0 ? 2 : 1, request.word(2) == 0 ? -1000 : -20);
            player.earn(12, 5);
            accept(request);
            return sendTechnologies(request);
        }
    refuse(request);
}

void Guild::recommend(const Request& request)
{
    for (GuildTechEntry& technology : technologies)
        if (technology.techId == request.word(1))
            technology.isRecommended = request.word(2) == 1;
    accept(request);
    sendTechnologies(request);
}

void Guild::sendGifts(const Request&) { player.sendListWith(std::array { 258, 2, 340, 1200, 0 }, gifts); }

void Guild::receiveGift(const Request& request)
{
    std::vector<AwardTriple> received;
    for (GuildGiftEntry& gift : gifts)
        if (!gift.isReceived && (request.id() == 298 || gift.giftId == request.word(1))) {
            gift.isReceived = 1;
            received.push_back(gift.award);
        }
    if (received.empty())
        return refuseAward(request);
    player.reward(297, request.word(1), received);
    sendGifts(request);
}

void Guild::removeGifts(const Request& request)
{
    const bool isAll = request.word(1) == 1;
    std::erase_if(gifts, [&](const GuildGiftEntry& gift) {
        return isAll ? gift.isReceived || gift.expiryTime <= player.now() : gift.giftId == request.word(2);
    });
    sendGifts(request);
}

// --- Letters: requests 287 to 289 of the guild, 290 to 292 of the nation ---

static int boardOf(const Request& request) { return request.id() < 290 ? 0 : 1; }

void Guild::sendLetters(const Request& request)
{
    const int board = boardOf(request);
    player.sendList(board == 0 ? 253 : 255, letters[board]);
}

void Guild::writeLetter(const Request& request)
{
    const int board = boardOf(request);
    const auto asked = request.as<RequestLetter>();
    GuildLetterEntry letter { .letterId = ++lastLetter,
        .senderPortrait = player.role.portraitId,
        .senderOfficialType = player.attributes.officialType,
        .time = player.now() };
    std::memcpy(letter.senderName, player.role.name, sizeof(letter.senderName));
    setField(letter.text, fieldText(asked.text));
    letters[board].push_back(letter);
    player.send(S2CGuildLetter { .id = board == 0 ? 252 : 254, .letter = letter });
    accept(request);
}

void Guild::removeLetter(const Request& request)
{
    std::erase_if(letters[boardOf(request)],
        [&request](const GuildLetterEntry& letter) { return letter.letterId == request.word(1); });
    accept(request);
}

} // namespace sample
