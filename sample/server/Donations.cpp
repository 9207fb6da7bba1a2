#include "Game/Data/GuildTables.h"
#include "Game/Protocol/GuildRecords.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// The technologies to which the nation's members donate, and the gifts that they get.
struct Donations : Feature {
    explicit Donations(Player& owner);
    void enter() override { player.sendWords(259, 3); }

    void sendTechnologies(const Request&) { player.sendList(249, technologies); }
    void donate(const Request& request);
    void recommend(const Request& request);
    void sendGifts(const Request&);
    void receiveGift(const Request& request);
    void removeGifts(const Request& request);

    std::vector<GuildTechEntry> technologies;
    std::vector<GuildGiftEntry> gifts;
};

static constexpr Answer<Donations> kAnswers[] = {
    { 277, &Donations::sendTechnologies },
    { 278, &Donations::donate },
    { 279, &Donations::recommend },
    { 295, &Donations::sendGifts },
    { 296, &Donations::removeGifts },
    { 297, &Donations::receiveGift },
    { 298, &Donations::receiveGift },
};
static const RegisterFeature<Donations> kRegistration(kAnswers);

Donations::Donations(Player& owner)
    : Feature(owner)
{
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
}

void Donations::donate(const Request& request)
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

void Donations::recommend(const Request& request)
{
    for (GuildTechEntry& technology : technologies)
        if (technology.techId == request.word(1))
            technology.isRecommended = request.word(2) == 1;
    accept(request);
    sendTechnologies(request);
}

void Donations::sendGifts(const Request&) { player.sendListWith(std::array { 258, 2, 340, 1200, 0 }, gifts); }

void Donations::receiveGift(const Request& request)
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

void Donations::removeGifts(const Request& request)
{
    const bool isAll = request.word(1) == 1;
    std::erase_if(gifts, [&](const GuildGiftEntry& gift) {
        return isAll ? gift.isReceived || gift.expiryTime <= player.now() : gift.giftId == request.word(2);
    });
    sendGifts(request);
}

} // namespace sample
