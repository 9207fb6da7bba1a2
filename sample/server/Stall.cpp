/*
 * Answers the stall's page with a fixed offer, and keeps the player's own goods in a list in
 * memory. Publishing and taking back change that list, accept the request and then send the whole
 * list again.
 */
#include "Game/Protocol/StallRecords.h"
#include "sample/server/Player.h"

namespace sample {

/// The stall, where players sell goods to each other. The client shows what the server says.
struct Stall : Feature {
    using Feature::Feature;

    void sendCounts(const Request&);
    void sendGoods(const Request& request);
    void buy(const Request& request);
    void sendOwn(const Request&) { player.sendList(198, own); }
    void publish(const Request& request);
    void takeBack(const Request& request);

    std::vector<StallGoods> own;
};

static constexpr Answer<Stall> kAnswers[] = {
    { 217, &Stall::sendCounts },
    { 218, &Stall::sendGoods },
    { 219, &Stall::buy },
    { 220, &Stall::sendOwn },
    { 221, &Stall::publish },
    { 222, &Stall::takeBack },
    { 223, &Stall::takeBack },
};
static const RegisterFeature<Stall> kRegistration(kAnswers);

void Stall::sendCounts(const Request&) { player.send(S2CStallCounts { .counts = { 3, 1 } }); }

void Stall::sendGoods(const Request& request)
{
    // One offer, whatever is asked for; the word of the request goes back in its second place.
    player.sendList(197, std::vector<StallGoods> { { { 1, request.word(1), 7, 1021, 1, 40 } } });
}

void Stall::buy(const Request& request)
{
    // The request isn't read: price and goods are those of the single offer in sendGoods().
    player.earn(kGold, -40);
    player.give(AwardTriple { 7, 1021, 1 });
    accept(request);
}

void Stall::publish(const Request& request)
{
    own.push_back({ { static_cast<int>(own.size()) + 1, 0, 7, request.word(1), 1, request.word(2) } });
    accept(request);
    sendOwn(request);
}

void Stall::takeBack(const Request& request)
{
    // The first word is the one that publish() numbers. Without a match the list stays as it is,
    // and the request is accepted all the same.
    std::erase_if(own, [&request](const StallGoods& goods) { return goods.words[0] == request.word(1); });
    accept(request);
    sendOwn(request);
}

} // namespace sample
