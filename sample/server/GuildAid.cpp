/*
 * Answers the requests about a guild's gold packets, supplies and tasks from three lists held for
 * one player. The constructor fills packets and tasks, the answer table leads each request number
 * to a method, and the methods change a list before they reply. Packets and supplies take their
 * ids from the size of their list, so entries are added or marked but not erased.
 */
#include "Game/Data/GuildTables.h"
#include "Game/Protocol/GuildSupplyRecords.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// What guild members give each other: packets of gold and supplies; and the guild's tasks.
struct GuildAid : Feature {
    explicit GuildAid(Player& owner);
    void enter() override { player.sendList(256, tasks); }

    void sendPackets(const Request&) { player.sendListWith(std::array { 109, 0, 0 }, packets); }
    void openPacket(const Request& request);
    void viewPacket(const Request&) { player.sendWords(111, 0); }
    void publishPacket(const Request& request);
    void sendHistory(const Request&);
    void sendRanking(const Request& request);
    void sendSupplies(const Request& request);
    void supply(const Request& request);
    void cancelSupply(const Request& request);
    void signTask(const Request& request) { player.reward(request.id(), 0, { { 1, 8, 10 } }); }

    std::vector<PacketsEntry> packets;
    std::vector<GuildSupplyEntry> supplies;
    std::vector<GuildTaskEntry> tasks;
};

// Requests 284 to 286 change nothing here: the inherited accept is their whole answer.
static constexpr Answer<GuildAid> kAnswers[] = {
    { 109, &GuildAid::sendPackets },
    { 110, &GuildAid::openPacket },
    { 111, &GuildAid::viewPacket },
    { 112, &GuildAid::publishPacket },
    { 113, &GuildAid::sendHistory },
    { 114, &GuildAid::sendRanking },
    { 280, &GuildAid::sendSupplies },
    { 281, &GuildAid::sendSupplies },
    { 282, &GuildAid::supply },
    { 283, &GuildAid::cancelSupply },
    { 284, &GuildAid::accept },
    { 285, &GuildAid::accept },
    { 286, &GuildAid::accept },
    { 293, &GuildAid::signTask },
    { 294, &GuildAid::signTask },
};
static const RegisterFeature<GuildAid> kRegistration(kAnswers);

GuildAid::GuildAid(Player& owner)
    : Feature(owner)
{
    // Three of the ten shares are gone from the start, so openPacket grants this packet seven
    // times more.
    packets.push_back({ .packetId = 1, .takenCount = 3, .totalCount = 10 });
    for (const GuildTaskConfig& task : readTable<GuildTaskConfig>())
        tasks.push_back({ task.id, 15 });
}

void GuildAid::openPacket(const Request& request)
{
    // The first match returns from inside the loop. The refusal below is reached by an unknown id
    // and by a packet whose shares are all taken.
    for (PacketsEntry& packet : packets)
        if (packet.packetId == request.word(1) && packet.takenCount < packet.totalCount) {
            ++packet.takenCount;
            player.earn(kGold, 10);
            player.sendWords(110, packet.packetId, 10);
            return accept(request);
        }
    refuse(request);
}

void GuildAid::publishPacket(const Request& request)
{
    // The constructor has already put in packet 1, so the first one published here becomes 1 + 1 =
    // 2.
    packets.push_back({ .packetId = static_cast<int>(packets.size()) + 1, .totalCount = 10, .order = player.now() });
    player.earn(kGold, -50);
    succeed(request, player.role.playerId);
    sendPackets(request);
}

void GuildAid::sendHistory(const Request&)
{
    // In words of four bytes that makes 1 + 18 + 1 = 20.
    std::array<int32_t, 20> head {}; // the id, 72 bytes and the count
    head[0] = 112;
    player.sendListWith(head, std::vector<PacketsEntry> {});
}

void GuildAid::sendRanking(const Request& request)
{
    player.sendListWith(std::array { 113, request.word(1), 0 }, std::vector<PacketRankEntry> {});
}

void GuildAid::sendSupplies(const Request& request) { player.sendList(request.id() == 280 ? 250 : 251, supplies); }

void GuildAid::supply(const Request& request)
{
    supplies.push_back({ .supplyId = static_cast<int>(supplies.size()) + 1, .order = player.now() });
    accept(request);
}

void GuildAid::cancelSupply(const Request& request)
{
    static constexpr int kCancelled = 3;
    // A cancelled entry stays in the list because supply numbers the next one by size. With ids 1,
    // 2 and 3, erasing the first would let 3 be given out twice.
    for (GuildSupplyEntry& entry : supplies)
        if (entry.supplyId == request.word(1))
            entry.state = kCancelled;
    accept(request);
}

} // namespace sample
