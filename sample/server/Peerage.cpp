/*
 * Leads the player up the ranks of nobility: his rank selects a set of tasks, and claiming all of
 * them lets him rise to the next rank and its set. Other features report deeds through
 * countPeerageDeed, which advances the matching tasks; finishTask checks and pays a single task,
 * and raise pays for the rank and replaces the list. The rank itself lives in the player's
 * attributes, so the tasks must be made anew after it changes. Salary, portraits and the lists of
 * peers depend on the same ranks.
 */
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Buildings.h"
#include "sample/server/Deeds.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"

namespace sample {

/// The ranks of nobility: who holds them, the salary, the portraits, and the tasks that lead to the next.
struct Peerage : Feature {
    explicit Peerage(Player& owner);
    void enter() override { player.sendList(268, tasks); }

    void sendCounts(const Request&);
    void sendPeers(const Request& request);
    void receiveSalary(const Request& request);
    void changePortrait(const Request& request);
    void finishTask(const Request& request);
    void raise(const Request& request);

    std::vector<PeeragePlayerEntry> peersOf(int rank) const;
    bool isMet(const PeerageTaskConfig& task) const;
    void makeTasks();
    void count(Deed deed, int amount);
    // Finds the row whose id equals the present rank, so the moment of the call decides which rank
    // is paid. A rank without a row yields empty goods, not a failure.
    template <class Row> Goods awardsOfOwnRank() const
    {
        const std::vector<Row> rows = readTable<Row>();
        const Row* row = findRow(rows, player.attributes.peerage);
        return row ? awardsOf(*row) : Goods();
    }

    std::vector<PeerageTaskEntry> tasks;
};

static constexpr Answer<Peerage> kAnswers[] = {
    { 309, &Peerage::sendCounts },
    { 310, &Peerage::sendPeers },
    { 311, &Peerage::receiveSalary },
    { 312, &Peerage::changePortrait },
    { 313, &Peerage::finishTask },
    { 314, &Peerage::raise },
};
static const RegisterFeature<Peerage> kRegistration(kAnswers);

Peerage::Peerage(Player& owner)
    : Feature(owner)
{
    // Must come before the counting below, which only advances tasks already in the list.
    makeTasks();
    if (player.isVeteran) { // he has done so many times
        count(Deed::SendConvoy, 5);
        count(Deed::GuardCity, 3);
    }
}

/// What the player has to do for a task; nothing where the client counts.
static std::optional<Deed> deedOf(const PeerageTaskConfig& task)
{
    // Types 9 and 16 share a deed, so one gathering advances tasks of both. A type missing here is
    // never counted, and makeTasks starts it with full progress.
    static constexpr std::pair<int, Deed> kDeeds[] = { { 1, Deed::WinBattle }, { 4, Deed::SendConvoy },
        { 5, Deed::Capture }, { 6, Deed::DrawHero }, { 7, Deed::RaiseHero }, { 9, Deed::Gather },
        { 10, Deed::TrainSoldiers }, { 11, Deed::Research }, { 12, Deed::GiveToNation }, { 14, Deed::March },
        { 16, Deed::Gather }, { 17, Deed::BeatBandits }, { 19, Deed::AttackCity }, { 20, Deed::GuardCity } };
    for (const auto& [type, deed] : kDeeds)
        if (type == task.taskType)
            return deed;
    return std::nullopt;
}

void countPeerageDeed(Player& player, Deed deed, int amount) { player.find<Peerage>()->count(deed, amount); }

// Progress stops at param1: with 4 of 5 done, an amount of 3 gives 5. A full task is skipped, so
// the list is sent only when something has advanced. A task without a deed never matches, because
// an empty optional equals no deed.
void Peerage::count(Deed deed, int amount)
{
    const std::vector<PeerageTaskConfig> rows = readTable<PeerageTaskConfig>();
    for (PeerageTaskEntry& task : tasks)
        if (const PeerageTaskConfig* row = findRow(rows, task.taskId);
            row && deedOf(*row) == deed && task.progress < row->param1) {
            // An order of soldiers counts once, however many they are.
            task.progress = std::min(task.progress + (deed == Deed::TrainSoldiers ? 1 : amount), row->param1);
            player.sendList(268, tasks);
        }
}

// Drops the tasks of the former rank together with their progress. Those that no deed counts begin
// at param1, so that the progress test in finishTask passes and isMet alone decides.
void Peerage::makeTasks()
{
    tasks.clear();
    for (const PeerageTaskConfig& row : readTable<PeerageTaskConfig>())
        if (row.peerage == player.attributes.peerage)
            tasks.push_back({ .taskId = row.id, .progress = deedOf(row) ? 0 : row.param1 });
}

// Gathers the named people first and the commoners after them, without a limit. The player is not
// added; sendCounts does that for itself.
std::vector<PeeragePlayerEntry> Peerage::peersOf(int rank) const
{
    std::vector<PeeragePlayerEntry> peers;
    for (const std::span<const Person> people : { std::span<const Person>(kPeople), commoners() })
        for (const Person& person : people)
            if (person.peerage == rank) {
                peers.push_back({ .playerId = person.id,
                    .portrait = person.portrait,
                    .level = person.level,
                    .fighting = person.fighting,
                    .camp = person.camp,
                    .peerage = person.peerage,
                    .vipLevel = person.vipLevel });
                setField(peers.back().name, person.name);
            }
    return peers;
}

void Peerage::sendCounts(const Request&)
{
    std::vector<PeerageCountEntry> counts;
    // The comparison adds 1 for the player's own rank: 12 others of rank 3 and a player of rank 3
    // make 13.
    for (const PeerageConfig& row : readTable<PeerageConfig>())
        counts.push_back({ row.id, static_cast<int>(peersOf(row.id).size()) + (row.id == player.attributes.peerage) });
    player.sendList(265, counts);
}

void Peerage::sendPeers(const Request& request)
{
    static constexpr size_t kListed = 30;
    std::vector<PeeragePlayerEntry> peers = peersOf(request.word(1));
    // The smaller of both sizes is needed, since resize to 30 alone would pad a short list with
    // blank entries. The cut keeps the first 30 in the order of peersOf, not the strongest.
    peers.resize(std::min(peers.size(), kListed));
    player.sendList(266, peers);
}

void Peerage::receiveSalary(const Request& request)
{
    // Any value above 0 means that the salary has been drawn. The counter is set before the reward
    // is handed out.
    if (player.counter(kCounterPeerageSalary) > 0)
        return refuseAward(request);
    player.setCounter(kCounterPeerageSalary, 1);
    player.reward(request.id(), 0, awardsOfOwnRank<PeerageSalaryConfig>());
}

void Peerage::changePortrait(const Request& request)
{
    const std::vector<PeeragePortraitConfig> portraits = readTable<PeeragePortraitConfig>();
    const PeeragePortraitConfig* portrait = findRow(portraits, request.word(1));
    // Portraits of his own rank and of lower ones are open to him: at rank 4, those of ranks 1 to
    // 4. The price of 10 gold is asked last, after the other tests have passed.
    if (!portrait || portrait->peerage > player.attributes.peerage || !player.pay({ gold(10) }))
        return refuse(request);
    player.role.portraitId = portrait->id;
    player.sendWords(267, portrait->id);
    // The role must already hold the new portrait here, because features keep copies of it;
    // Officials rewrites the one in his post from the role.
    player.renewOwner();
    accept(request);
}

/// Heroes, items and stages are left to the client.
bool Peerage::isMet(const PeerageTaskConfig& task) const
{
    // These three have no deed in deedOf, so their progress is full from the start and the present
    // state is tested instead. A higher post than the one asked for also serves.
    enum { kBuilding = 0, kPost = 24, kPrestige = 25 };
    switch (task.taskType) {
    case kBuilding:
        return player.find<Buildings>()->levelOf(task.target) >= task.param1;
    case kPost:
        return player.attributes.officialType >= task.target;
    case kPrestige:
        return player.attributes.prestige >= task.param1;
    default:
        return true;
    }
}

void Peerage::finishTask(const Request& request)
{
    const std::vector<PeerageTaskConfig> rows = readTable<PeerageTaskConfig>();
    const PeerageTaskConfig* row = findRow(rows, request.word(1));
    const auto task = std::ranges::find(tasks, request.word(1), &PeerageTaskEntry::taskId);
    // A task can be claimed only if it belongs to the present rank, is still in state 0, has full
    // progress and passes isMet. State 1 marks it as claimed and bars a second award.
    if (!row || task == tasks.end() || task->state != 0 || task->progress < row->param1 || !isMet(*row))
        return refuse(request);
    task->state = 1;
    for (const AwardTriple& award : awardsOf(*row)) { // as floating lines: he may claim many tasks one after the other
        player.give(award);
        player.send(S2CAwardTips { .award = award });
    }
    gainExperience(player, row->roleExp);
    player.sendList(268, tasks);
    accept(request);
}

/// It pays what the task page has promised: the row of the rank that he leaves.
void Peerage::raise(const Request& request)
{
    // The test for an empty list is needed: a rank without tasks has none open either, and the
    // count alone would let him rise from it.
    if (tasks.empty() || std::ranges::count(tasks, 0, &PeerageTaskEntry::state) > 0)
        return refuseAward(request);
    // Must be read before the increment in the next line. Rising from 3 to 4 pays row 3; read
    // afterwards, it would be row 4.
    const Goods awards = awardsOfOwnRank<PeerageUpAwardConfig>();
    player.sendWords(12, ++player.attributes.peerage);
    tellAttributes(player);
    // Uses the new rank, so it has to follow the increment; the list sent next replaces the
    // finished one on the client.
    makeTasks();
    player.sendList(268, tasks);
    player.reward(request.id(), player.attributes.peerage, awards);
}

} // namespace sample
