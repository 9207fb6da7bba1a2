/*
 * Keeps one wish in each slot of a list that the client sees whole. A wish is written by grant
 * with its award and the day it falls due, and receive hands the award out on that day. The tick,
 * which entering also runs, puts the number of due wishes on the dot.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "sample/server/Calendar.h"
#include "sample/server/Dots.h"
#include "sample/server/Tables.h"

namespace sample {

/// Three wishes: the first comes true after a day, the second after two, the third after three, and on that day only.
struct Wishes : Feature {
    explicit Wishes(Player& owner);
    void enter() override { tick(); }
    void tick() override;

    void sendWishes(const Request&) { player.send(list); }
    void wish(const Request& request);
    void receive(const Request& request);

    WishEntry* findSlot(int slot) { return slot >= 0 && slot < std::ssize(list.wishes) ? &list.wishes[slot] : nullptr; }
    // The day must match exactly, so a wish that wasn't collected lapses at midnight of the
    // player's calendar.
    bool isDue(const WishEntry& entry) const { return entry.state == kWishMade && entry.day == today(player); }
    void grant(const WishConfig& gift, int days);

    const std::vector<WishConfig> gifts = readTable<WishConfig>();
    S2CWishes list {};
};

static constexpr Answer<Wishes> kAnswers[] = {
    { 213, &Wishes::sendWishes },
    { 214, &Wishes::wish },
    { 215, &Wishes::receive },
};
static const RegisterFeature<Wishes> kRegistration(kAnswers);

Wishes::Wishes(Player& owner)
    : Feature(owner)
{
    for (int slot = 0; slot < std::ssize(list.wishes); ++slot)
        list.wishes[slot].slot = slot;
    if (!player.isVeteran)
        return;
    // Level 1 falls due today and level 2 tomorrow, just as if both had been made a day ago.
    for (const int level : { 1, 2 }) // he made two wishes yesterday
        if (const auto gift = std::ranges::find(gifts, level, &WishConfig::giftLevel); gift != gifts.end())
            grant(*gift, level - 1);
}

void Wishes::tick()
{
    setDot(player, &S2CContentTips::wishGifts,
        std::ranges::count_if(list.wishes, [this](const WishEntry& entry) { return isDue(entry); }));
}

void Wishes::grant(const WishConfig& gift, int days)
{
    // The level is the slot plus one and isn't checked here: callers must pass a gift whose level
    // has a slot.
    WishEntry& entry = list.wishes[gift.giftLevel - 1];
    entry.award = { gift.giftType, gift.giftParam, gift.giftCount };
    entry.day = today(player) + days;
    entry.state = kWishMade;
}

void Wishes::wish(const Request& request)
{
    const WishEntry* entry = findSlot(request.word(1));
    const WishConfig* gift = findRow(gifts, request.word(2));
    // Slot 0 takes only gifts of level 1. A level 2 wish made on day 10 is due on day 12 and can
    // be replaced from day 13; a received one can be replaced at once.
    if (entry && gift && gift->giftLevel == entry->slot + 1
        && (entry->state != kWishMade || entry->day < today(player)))
        grant(*gift, gift->giftLevel);
    // Sent after a declined wish too, so the client sees what really stands.
    player.send(list);
}

void Wishes::receive(const Request& request)
{
    WishEntry* entry = findSlot(request.word(1));
    if (!entry || !isDue(*entry))
        return refuse(request);
    // Once marked, the wish is no longer due, so a repeated request is refused.
    entry->state = kWishReceived;
    player.give(entry->award);
    accept(request);
    tick(); // before the wishes: the window looks at its dots when they come
    player.send(list);
}

} // namespace sample
