#include "Game/Data/BuildingTables.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/NationRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Dots.h"
#include "sample/server/Marches.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// The player's nation: posts, members, cantons, store, strategy and the ranks of nobility.
struct Nation : Feature {
    explicit Nation(Player& owner);
    void enter() override;

    void raise(const Request& request);
    void setCanton(const Request& request);
    void applyForPost(const Request& request);
    void resign(const Request& request);
    void sendCandidates(const Request&);
    void appoint(const Request& request);
    void dismiss(const Request& request);
    void announce(const Request& request);
    void sendLog(const Request&);
    void sendMembers(const Request&);
    void sendStore(const Request&) { player.sendList(316, goods); }
    void buy(const Request& request);
    void sendStrategy(const Request&) { player.send(strategy); }
    void publishStrategy(const Request& request);
    void cancelStrategy(const Request& request);
    void sendSoldierLine(const Request& request);

    void sendPeerageCounts(const Request&);
    void sendPeers(const Request& request);
    void receiveSalary(const Request& request);
    void changePortrait(const Request& request);
    void finishTask(const Request& request);
    void raisePeerage(const Request& request);

    void challenge(const Request& request);
    void deploy(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }
    void leaveDuel(const Request&) { player.find<Battles>()->giveUp(false); }

    OfficialEntry* findPost(int postId);
    void fill(OfficialEntry& post, const Person* person);
    void takePost(OfficialEntry& post);
    void tellPost(const OfficialEntry& post) { player.sendEntry(263, post); }
    void tellNation();
    void makeTasks();
    void countGoods()
    {
        setDot(player, &S2CContentTips::nationStore, std::ranges::count(goods, 0, &NationGoods::isSold));
    }

    S2CNationEntries nations {};
    char announcement[256] = "The crown thanks all who fight.";
    std::vector<OfficialEntry> posts;
    std::vector<NationGoods> goods;
    std::vector<PeerageTaskEntry> tasks;
    S2CStrategyUnitsResponse strategy {};
};

static constexpr Answer<Nation> kAnswers[] = {
    { 115, &Nation::sendStrategy },
    { 116, &Nation::publishStrategy },
    { 117, &Nation::cancelStrategy },
    { 299, &Nation::raise },
    { 300, &Nation::setCanton },
    { 301, &Nation::setCanton },
    { 302, &Nation::applyForPost },
    { 303, &Nation::resign },
    { 304, &Nation::sendCandidates },
    { 305, &Nation::appoint },
    { 306, &Nation::dismiss },
    { 307, &Nation::applyForPost },
    { 308, &Nation::announce },
    { 309, &Nation::sendPeerageCounts },
    { 310, &Nation::sendPeers },
    { 311, &Nation::receiveSalary },
    { 312, &Nation::changePortrait },
    { 313, &Nation::finishTask },
    { 314, &Nation::raisePeerage },
    { 365, &Nation::sendLog },
    { 366, &Nation::sendMembers },
    { 367, &Nation::accept },
    { 368, &Nation::accept },
    { 371, &Nation::sendStore },
    { 372, &Nation::buy },
    { 373, &Nation::ignore },
    { 437, &Nation::challenge },
    { 438, &Nation::leaveDuel },
    { 439, &Nation::deploy },
    { 440, &Nation::leaveDuel },
    { 441, &Nation::sendSoldierLine },
};
static const RegisterFeature<Nation> kRegistration(kAnswers);

Nation::Nation(Player& owner)
    : Feature(owner)
{
    for (int camp = 1; camp <= 8; ++camp) {
        nations.nations[camp - 1] = { .camp = camp, .development = 400 + 50 * camp, .level = camp % 4 };
        for (const OfficialSettingConfig& row : readTable<OfficialSettingConfig>())
            posts.push_back({ .postId = static_cast<int>(posts.size()) + 1,
                .camp = camp,
                .cityId = row.scope == 1 ? 0 : camp * 100 + 1,
                .officialType = row.type,
                .seat = row.number });
    }
    for (const Person& person : kPeople)
        for (OfficialEntry& post : posts)
            if (post.camp == person.camp && post.playerId == 0 && post.officialType > 3) {
                fill(post, &person);
                break;
            }
    for (int i = 1; i <= 4; ++i) {
        goods.push_back({ .goodsId = i,
            .award = { 7, 1020 + std::min(i, 3), i },
            .listPrice = 100 * i,
            .secondPrice = 100 * i,
            .price = 80 * i });
        setField(goods.back().text, "From the crown");
    }
    makeTasks();
    strategy.units[0]
        = { .cityId = Land::get().getFront(player.role.camp).enemyCity, .time = player.now(), .officialType = 1 };
    setField(strategy.units[0].publisherName, commonerOf(player.role.camp, 0).name);
}

void Nation::enter()
{
    player.send(nations);
    tellNation();
    player.sendList(261, posts);
    player.sendList(268, tasks);
    countGoods();
    player.send(S2CCountrySurprise { .cityIds = { 102, 103 }, .boxLevel = 1, .endTime = player.now() + 3600 });
}

void Nation::tellNation()
{
    S2CNation record { .nation = nations.nations[std::clamp(player.role.camp, 1, 8) - 1] };
    std::memcpy(record.announcement, announcement, sizeof(announcement));
    player.send(record);
}

void Nation::raise(const Request& request)
{
    NationEntry& own = nations.nations[std::clamp(player.role.camp, 1, 8) - 1];
    if (own.level >= 4)
        return refuse(request);
    ++own.level;
    own.levelTime = player.now();
    accept(request);
    tellNation();
}

void Nation::setCanton(const Request& request)
{
    player.sendWords(324, 0, request.word(1), request.id() == 300, 0);
    accept(request);
}

// --- Posts ---

OfficialEntry* Nation::findPost(int postId)
{
    for (OfficialEntry& post : posts)
        if (post.postId == postId)
            return &post;
    return nullptr;
}

void Nation::fill(OfficialEntry& post, const Person* person)
{
    post.playerId = person ? person->id : 0;
    post.portrait = person ? person->portrait : 0;
    post.peerage = person ? person->peerage : 0;
    post.fighting = person ? person->fighting : 0;
    setField(post.playerName, person ? person->name : "");
}

void Nation::takePost(OfficialEntry& post)
{
    post.playerId = player.role.playerId;
    post.portrait = player.role.portraitId;
    std::memcpy(post.playerName, player.role.name, sizeof(post.playerName));
    player.attributes.officialType = post.officialType;
    tellPost(post);
}

void Nation::applyForPost(const Request& request)
{
    OfficialEntry* post = findPost(request.word(1));
    if (!post || post->camp != player.role.camp || (post->playerId > 0 && request.id() == 302))
        return refuse(request);
    accept(request);
    takePost(*post);
}

void Nation::resign(const Request& request)
{
    for (OfficialEntry& post : posts)
        if (post.playerId == player.role.playerId) {
            fill(post, nullptr);
            tellPost(post);
        }
    player.attributes.officialType = 0;
    accept(request);
}

void Nation::sendCandidates(const Request&)
{
    std::vector<PlayerOfficial> candidates;
    for (const Person& person : kPeople)
        if (person.camp == player.role.camp) {
            candidates.push_back({ .playerId = person.id,
                .portrait = person.portrait,
                .level = person.level,
                .peerage = person.peerage,
                .fighting = person.fighting,
                .lastLeave = player.now() - 3600,
                .isOnline = 1 });
            setField(candidates.back().name, person.name);
        }
    player.sendList(264, candidates);
}

void Nation::appoint(const Request& request)
{
    OfficialEntry* post = findPost(request.word(1));
    const Person* person = findPerson(request.word(2));
    if (!post || !person)
        return refuse(request);
    fill(*post, person);
    accept(request);
    tellPost(*post);
}

void Nation::dismiss(const Request& request)
{
    OfficialEntry* post = findPost(request.word(1));
    if (!post)
        return refuse(request);
    fill(*post, nullptr);
    accept(request);
    tellPost(*post);
}

void Nation::announce(const Request& request)
{
    setField(announcement, engine::fieldText(request.as<RequestNationAnnounce>().announcement));
    tellNation();
}

void Nation::sendLog(const Request&)
{
    NationLogEntry line { .first = 1 };
    setField(line.second, kPeople[0].name);
    setField(line.third, "was made chancellor");
    player.sendList(310, std::array { line });
}

void Nation::sendMembers(const Request&)
{
    std::vector<NationMemberEntry> members;
    for (const Person& person : kPeople)
        if (person.camp == player.role.camp) {
            members.push_back({ .playerId = person.id,
                .portrait = person.portrait,
                .level = person.level,
                .fighting = person.fighting,
                .peerage = person.peerage,
                .vipLevel = person.vipLevel,
                .isOnline = person.id % 3 != 0,
                .lastLogin = player.now() - 3600 });
            setField(members.back().name, person.name);
            setField(members.back().guildName, "Dawn Riders");
        }
    player.sendListWith(std::array { 311, 0, 0 }, members);
}

void Nation::buy(const Request& request)
{
    for (NationGoods& offer : goods)
        if (offer.goodsId == request.word(1) && !offer.isSold) {
            offer.isSold = 1;
            countGoods();
            player.earn(1, -offer.price);
            player.give(offer.award);
            player.sendListWith(std::array { 19, request.id(), 0, 0, 0, 0 }, std::array { offer.award });
            return sendStore(request);
        }
    player.sendListWith(std::array { 19, request.id(), 1, 0, 0, 0 }, std::vector<AwardTriple> {});
}

void Nation::publishStrategy(const Request& request)
{
    StrategyUnit& unit = strategy.units[std::clamp(request.word(1), 0, 2)];
    unit = { .strategyType = std::clamp(request.word(2), 0, 2),
        .cityId = request.word(3),
        .time = player.now(),
        .officialType = player.attributes.officialType };
    std::memcpy(unit.publisherName, player.role.name, sizeof(unit.publisherName));
    accept(request);
    player.send(strategy);
}

/// To one of the strategy's targets, thin, firm or deep.
void Nation::sendSoldierLine(const Request& request)
{
    static constexpr int kBanner = 1056, kRowOfThinLine = 102;
    const int cityId = strategy.units[std::clamp(request.word(1), 1, 3) - 1].cityId;
    const int kind = std::clamp(request.word(2), 1, 3);
    const std::vector<InitValueConfig> constants = readTable<InitValueConfig>();
    if (cityId < 1 || !player.pay({ prop(kBanner, findRow(constants, kRowOfThinLine + kind - 1)->value) }))
        return refuse(request);
    player.find<Marches>()->sendSoldiers(cityId, kind);
    accept(request);
}

void Nation::cancelStrategy(const Request& request)
{
    strategy.units[std::clamp(request.word(1), 0, 2)] = {};
    accept(request);
    player.send(strategy);
}

// --- Nobility ---

void Nation::makeTasks()
{
    tasks.clear();
    for (const PeerageTaskConfig& row : readTable<PeerageTaskConfig>())
        if (row.peerage == player.attributes.peerage && tasks.size() < 20)
            tasks.push_back({ .taskId = row.id, .progress = row.param1 });
}

void Nation::sendPeerageCounts(const Request&)
{
    std::vector<PeerageCountEntry> counts;
    for (const PeerageConfig& row : readTable<PeerageConfig>())
        counts.push_back({ row.id,
            static_cast<int>(std::count_if(std::begin(kPeople), std::end(kPeople),
                [&row](const Person& person) { return person.peerage == row.id; })) });
    player.sendList(265, counts);
}

void Nation::sendPeers(const Request& request)
{
    std::vector<PeeragePlayerEntry> peers;
    for (const Person& person : kPeople)
        if (person.peerage == request.word(1)) {
            peers.push_back({ .playerId = person.id,
                .portrait = person.portrait,
                .level = person.level,
                .fighting = person.fighting,
                .camp = person.camp,
                .peerage = person.peerage,
                .vipLevel = person.vipLevel });
            setField(peers.back().name, person.name);
        }
    player.sendList(266, peers);
}

void Nation::receiveSalary(const Request& request)
{
    if (player.counter(kCounterPeerageSalary) > 0)
        return refuseAward(request);
    player.setCounter(kCounterPeerageSalary, 1);
    player.reward(request.id(), 0, { { 1, 2, 3000 } });
}

void Nation::changePortrait(const Request& request)
{
    player.role.portraitId = request.word(1);
    player.sendWords(267, request.word(1));
    accept(request);
}

void Nation::finishTask(const Request& request)
{
    for (PeerageTaskEntry& task : tasks)
        if (task.taskId == request.word(1) && task.state == 0) {
            task.state = 1;
            player.earn(2, 1000);
            player.sendList(268, tasks);
            return accept(request);
        }
    refuse(request);
}

void Nation::raisePeerage(const Request& request)
{
    if (std::any_of(tasks.begin(), tasks.end(), [](const PeerageTaskEntry& task) { return task.state == 0; }))
        return refuseAward(request);
    player.sendWords(12, ++player.attributes.peerage);
    makeTasks();
    player.sendList(268, tasks);
    player.reward(request.id(), player.attributes.peerage, { { 1, 1, 50 } });
}

/// For the post of an official, who is named by it or by his own id.
void Nation::challenge(const Request& request)
{
    const OfficialEntry* post = findPost(request.word(1));
    const Person* holder = findPerson(post ? post->playerId : request.word(1));
    if (!holder)
        return;
    Battles::Plan plan { .kind = kNationBattle, .enemy = holder, .messages = { 351, 352, 353, 354 } };
    plan.finished = [this, id = post ? post->postId : 0](bool won, int) {
        if (OfficialEntry* fought = findPost(id); fought && won)
            takePost(*fought);
    };
    player.find<Battles>()->prepare(std::move(plan));
}

} // namespace sample
