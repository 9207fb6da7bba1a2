/*
 * Keeps the player's consumables, bags and speed-ups, one entry for each type, and turns them into
 * goods or saved time. The constructor reads the tables and lays in a first stock; later props
 * come in through take and go out through consume or sell. A use first takes the props away, then
 * finds their content and hands it to the player. Each held type has a row in types, because add
 * is reached only with ids from there, and use relies on that.
 */
#include "sample/server/Props.h"

#include "Game/Data/AwardTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "sample/server/Tables.h"

namespace sample {

static constexpr Answer<Props> kAnswers[] = {
    { 76, &Props::sendProps },
    { 77, &Props::use },
    { 78, &Props::sell },
    { 247, &Props::useAtOnce },
    { 248, &Props::buyAndUse },
};
static const RegisterFeature<Props> kRegistration(kAnswers);

template <class Record> static void append(std::vector<PropBagConfig>& bags)
{
    for (const Record& bag : readTable<Record>())
        bags.push_back(bag);
}

/// Ten of each, but one or none of the larger packs of resources and of the speed-ups for one kind of work.
int Props::countAtFirst(const PropMainConfig& type) const
{
    static constexpr int kLarge = 50, kLargest = 300, kFirstOfManySizes = 1201; // two prices, and an id
    // Speed-ups for one kind of work have a style above 0: an even one gives one prop, an odd one
    // none. Style 0 goes on to the tests below.
    if (const PropAccelConfig* speedUp = findRow(speedUps, type.id); speedUp && speedUp->style > 0)
        return speedUp->style % 2 == 0 ? 1 : 0;
    // Only resources from id 1201 on that cost 50 or more are thinned out: a price of 49 gives
    // ten, 50 to 299 one, 300 none.
    if (type.id < kFirstOfManySizes || !findRow(resources, type.id) || type.buyPrice < kLarge)
        return 10;
    return type.buyPrice < kLargest ? 1 : 0;
}

Props::Props(Player& owner)
    : Feature(owner)
    , types(readTable<PropMainConfig>())
    , speedUps(readTable<PropAccelConfig>())
    , resources(readTable<PropResourceConfig>())
    , props(owner, { 83, 84, 85, 86 })
{
    append<PropGiftConfig>(bags);
    append<PropHeroConfig>(bags);
    append<PropItemConfig>(bags);
    append<PropRandomConfig>(bags);
    append<PropSelectConfig>(bags);
    for (const PropMainConfig& type : types)
        if (const int count = countAtFirst(type); count > 0)
            add(type.id, count, false);
}

void Props::add(int propType, int count, bool isNew)
{
    // A type never gets a second entry: new props join the old count, and the mark of the latest
    // arrival holds for all of them.
    if (PropEntry* held = props.findIf([propType](const PropEntry& prop) { return prop.propType == propType; })) {
        held->count += count;
        held->isNew = isNew;
        props.tell(*held);
    } else
        props.add({ .propType = propType, .count = count, .isNew = isNew });
}

bool Props::take(AwardTriple& award)
{
    if (award.type != 7)
        return false;
    if (findRow(types, award.awardId) && award.count > 0)
        add(award.awardId, award.count, true);
    return true;
}

void Props::markSeen(int kind)
{
    if (kind == 4)
        for (PropEntry& prop : props)
            prop.isNew = 0;
}

int Props::count(int propType)
{
    const PropEntry* held = props.findIf([propType](const PropEntry& prop) { return prop.propType == propType; });
    return held ? held->count : 0;
}

bool Props::consume(int propType, int count)
{
    PropEntry* held = props.findIf([propType](const PropEntry& prop) { return prop.propType == propType; });
    if (!held || count < 1 || held->count < count)
        return false;
    held->count -= count;
    // The entry goes away at 0, so callers must copy what they need of it beforehand.
    if (held->count > 0)
        props.tell(*held);
    else
        props.remove(held->uid);
    return true;
}

int Props::speedUp(SpeedUp mode, int propType, int count, int secondsLeft, int goldPrice)
{
    if (secondsLeft <= 0)
        return 0;
    // Free only when all that is left fits: with 300 free seconds, 299 left saves 299 and 301 left
    // saves 0.
    if (mode == kFree)
        return secondsLeft <= player.attributes.freeSpeedUpSeconds ? secondsLeft : 0;
    if (mode == kForGold)
        return player.pay({ gold(goldPrice) }) ? secondsLeft : 0;
    const PropAccelConfig* type = findRow(speedUps, propType);
    const PropMainConfig* price = findRow(types, propType);
    if (!type || !price)
        return 0;
    if (mode == kBought)
        return player.pay({ gold(price->buyPrice) }) ? type->accelerateTime : 0;
    // This may be more than is left: two props of 3600 seconds give 7200 even with 5000 to go.
    return consume(propType, count) ? type->accelerateTime * count : 0;
}

Goods Props::contentOf(int propType) const
{
    if (const PropResourceConfig* resource = findRow(resources, propType)) {
        if (resource->resType == kVipPoints)
            return { money(kVipPoints, resource->resCount) };
        return { { resource->resType, resource->resParam, resource->resCount } };
    }
    const PropBagConfig* bag = findRow(bags, propType);
    return bag ? goodsOf(bag->resType, bag->resParam, bag->resCount) : Goods {};
}

/// One content for each bag; alike ones add up.
Goods Props::drawFrom(const Goods& contents, int count, int& lastDrawn)
{
    // Counts the draws by their place in contents, which must not be empty because of the modulo.
    // Five draws of 0, 2, 0, 1, 0 give the first content three times and the others once, and
    // leave 0 in lastDrawn.
    std::vector<int> hits(contents.size());
    for (int bag = 0; bag < count; ++bag) {
        lastDrawn = static_cast<int>(luck() % contents.size());
        ++hits[static_cast<size_t>(lastDrawn)];
    }
    Goods drawn;
    for (size_t i = 0; i < contents.size(); ++i)
        if (hits[i] > 0)
            drawn.push_back({ contents[i].type, contents[i].awardId, contents[i].count * hits[i] });
    return drawn;
}

Goods Props::redeemTickets(int propType, int count)
{
    const auto tickets = readTable<PropRechargeConfig>();
    const auto treasures = readTable<TreasureConfig>();
    const PropRechargeConfig* ticket = findRow(tickets, propType);
    const TreasureConfig* treasure = ticket ? findRow(treasures, ticket->treasureID) : nullptr;
    if (!treasure)
        return {};
    player.addToCounter(kCounterRechargeTickets, count);
    return { gold(treasure->treasureGold * count) };
}

static void multiply(std::vector<AwardTriple>& awards, int count)
{
    for (AwardTriple& award : awards)
        award.count *= count;
}

void Props::use(const Request& request)
{
    const PropEntry* held = props.find(request.word(1));
    // Copied before consume, which may remove the entry.
    const int type = held ? held->propType : 0;
    const int count = std::clamp(request.word(2), 1, 999);
    if (!consume(type, count))
        return refuseAward(request);
    S2CCommonAwardResult answer { .requestId = request.id(), .value = type };
    const int genre = findRow(types, type)->genre;
    Goods content = contentOf(type);
    // The methods for tickets and random bags have already worked in the count; only the other
    // genres go through multiply, or goods would be counted twice.
    if (genre == kPropTicket) {
        content = redeemTickets(type, count);
    } else if (genre == kPropRandom && !content.empty()) {
        content = drawFrom(content, count, answer.choice);
    } else {
        // The cast turns a negative word into a large number, and the modulo brings every choice
        // into the list: word 5 with 3 contents takes index 2.
        if (genre == kPropSelect && !content.empty())
            content = { content[static_cast<size_t>(request.word(3)) % content.size()] };
        multiply(content, count);
    }
    player.give(content);
    answer.awards = slotsOf(content);
    player.send(answer);
}

void Props::sell(const Request& request)
{
    const PropEntry* held = props.find(request.word(1));
    const PropMainConfig* type = held ? findRow(types, held->propType) : nullptr;
    if (!type)
        return refuseAward(request);
    // The whole stack goes, and for at least 1: five at 20 bring 100, worthless ones 1. The price
    // is worked out before remove, since held points to the entry that goes.
    const AwardTriple price { 1, 2, std::max(1, type->sellPrice * held->count) };
    props.remove(held->uid);
    player.reward(request.id(), type->id, { price });
}

void Props::useAtOnce(const Request& request)
{
    // Word 1 is a type here, not the uid of an entry as in use.
    const int type = request.word(1), count = std::clamp(request.word(2), 1, 999);
    if (!consume(type, count))
        return refuseAward(request);
    std::vector<AwardTriple> content = contentOf(type);
    multiply(content, count);
    player.reward(request.id(), type, content);
}

void Props::buyAndUse(const Request& request)
{
    const PropMainConfig* type = findRow(types, request.word(1));
    if (!type || !player.pay({ gold(type->buyPrice) }))
        return refuseAward(request);
    // What he buys is opened at once and doesn't pass through the bag.
    player.reward(request.id(), type->id, contentOf(type->id));
}

} // namespace sample
