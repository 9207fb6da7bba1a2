/*
 * Plays the other side of a player's social life: people from a fixed list become friends,
 * exchange gifts with him and meet him in duels. Requests change the lists or note what a friend
 * will do and when; tick carries that out once the time has come. Applications in both directions
 * share one list and are told apart by their relation. A duel that is agreed on, by either side,
 * ends in beginDuel, which hands it over to Battles.
 */
#include "Game/Protocol/FriendRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Calendar.h"
#include "sample/server/Contest.h"
#include "sample/server/Deeds.h"
#include "sample/server/Dots.h"
#include "sample/server/Profile.h"

namespace sample {

/// Friends, applications, gifts and duels.
struct Friends : Feature {
    explicit Friends(Player& owner);
    void enter() override;
    void tick() override;

    void sendFriends(const Request&) { player.sendList(63, friends); }
    void sendApplications(const Request&);
    void recommend(const Request&);
    void search(const Request& request);
    void apply(const Request& request);
    void reply(const Request& request);
    void remove(const Request& request);
    void giveGift(const Request& request);
    void receiveGift(const Request& request);

    void challenge(const Request& request);
    void answerChallenge(const Request& request);
    void withdraw(const Request&) { duel = {}; }
    void deploy(const Request& request) { deployTeam(player, kFirstTeam, request); }
    void cancel(const Request&) { player.find<Battles>()->giveUp(false); }
    void retreat(const Request&) { player.find<Battles>()->giveUp(true); }

    // Points into friends, so it holds only until that list next grows or shrinks. Null for anyone
    // who is not a friend.
    FriendEntry* find(int playerId);
    FriendEntry strangerOf(const Person& person);
    void befriend();
    void beginDuel(int friendId);
    void answer(int operation, int playerId, int result, const FriendEntry* entry = nullptr);

    DayWatch days { player };
    std::vector<FriendEntry> friends;
    std::vector<FriendEntry> applications; // to the player, and his own
    // One time serves all open applications, and each new one moves it: with one sent at 100 and
    // another at 105, both are answered at 115.
    int agreeTime = 0; // of those whom he has asked; 0 for none
    // One pending step at a time; setting a new one replaces the old. A challenge by the player
    // leads to kAgree or kRefuse, a gift to the challenger to kAsk and then kAwaitAnswer. The time
    // counts for all but kNone and kAwaitAnswer, which tick leaves alone.
    struct Duel {
        enum Step { kNone, kAgree, kRefuse, kAsk, kAwaitAnswer } next = kNone; // what the friend does
        int friendId = 0;
        int time = 0;
    } duel;
};

// Friends who are online agree to a duel, but for two: one refuses; the other lets the player wait, and challenges him
// when he gives her a gift.
static constexpr int kUnwillingFriend = kPeople[2].id, kChallenger = kPeople[4].id;
static constexpr int kSecondsToThink = 3, kSecondsToAgree = 10;
// Gifts given and gifts received are counted apart, each up to this number.
static constexpr int kGiftsOfDay = 10;

enum Operation { kApply, kReply, kDelete, kGive };

static constexpr Answer<Friends> kAnswers[] = {
    { 22, &Friends::challenge },
    { 23, &Friends::withdraw },
    { 24, &Friends::answerChallenge },
    { 25, &Friends::cancel },
    { 26, &Friends::deploy },
    { 27, &Friends::retreat },
    { 46, &Friends::recommend },
    { 47, &Friends::search },
    { 48, &Friends::apply },
    { 49, &Friends::reply },
    { 50, &Friends::remove },
    { 51, &Friends::sendApplications },
    { 52, &Friends::sendFriends },
    { 53, &Friends::giveGift },
    { 54, &Friends::receiveGift },
};
static const RegisterFeature<Friends> kRegistration(kAnswers);

// The gift flags stay at zero; whoever needs them sets them afterwards. The online state is taken
// at this moment and not refreshed in the entry later.
static FriendEntry entryOf(const Person& person, int relation, int now)
{
    FriendEntry entry { .playerId = person.id,
        .portrait = person.portrait,
        .camp = person.camp,
        .fighting = person.fighting,
        .peerage = person.peerage,
        .vipLevel = person.vipLevel,
        .isOnline = isOnline(person),
        .relation = relation,
        .lastOnline = lastSeen(person, now) };
    setField(entry.name, person.name);
    return entry;
}

Friends::Friends(Player& owner)
    : Feature(owner)
{
    // Only a veteran starts with friends, the first five people, of whom the second has a gift
    // waiting. The sixth has applied to every player, veteran or not.
    for (int i = 0; player.isVeteran && i < 5; ++i) {
        friends.push_back(entryOf(kPeople[i], kIsFriend, player.now()));
        friends.back().isGiftWaiting = i == 1;
    }
    applications.push_back(entryOf(kPeople[5], kHasApplied, player.now()));
}

void Friends::enter()
{
    duel = {}; // nobody waits for who has gone
    player.sendList(63, friends); // a gift among them lights the dot
}

/// Whoever reads them has seen them.
void Friends::sendApplications(const Request&)
{
    setDot(player, &S2CContentTips::friendRequests, 0);
    player.sendList(62, applications);
}

FriendEntry* Friends::find(int playerId)
{
    for (FriendEntry& entry : friends)
        if (entry.playerId == playerId)
            return &entry;
    return nullptr;
}

void Friends::answer(int operation, int playerId, int result, const FriendEntry* entry)
{
    // Without an entry the relation and both gift flags go out as zero, as for a person who is
    // unknown or has just been removed.
    player.send(S2CFriendOperation { .operation = operation,
        .result = result,
        .playerId = playerId,
        .relation = entry ? entry->relation : 0,
        .isGiftGiven = entry ? entry->isGiftGiven : 0,
        .isGiftWaiting = entry ? entry->isGiftWaiting : 0 });
}

/// With the relation that an application gives him.
FriendEntry Friends::strangerOf(const Person& person)
{
    // Returns a copy. Relation 0 means that no application exists in either direction, which apply
    // relies on to avoid a second entry for the same person.
    const auto application = std::ranges::find(applications, person.id, &FriendEntry::playerId);
    return application != applications.end() ? *application : entryOf(person, 0, player.now());
}

void Friends::recommend(const Request&)
{
    std::vector<FriendEntry> found;
    for (const Person& person : kPeople)
        if (!find(person.id))
            found.push_back(strangerOf(person));
    player.sendList(61, found);
}

void Friends::search(const Request& request)
{
    const auto asked = request.as<RequestFriendFind>();
    std::vector<FriendEntry> found;
    // Any part of a name will do, with upper and lower case told apart. An empty text is found in
    // every name and so lists everybody.
    for (const Person& person : kPeople)
        if (std::string_view(person.name).find(engine::fieldText(asked.name)) != std::string_view::npos)
            found.push_back(strangerOf(person));
    player.sendList(61, found);
}

void Friends::apply(const Request& request)
{
    static constexpr int kUnknown = 1, kFriendAlready = 4;
    const Person* person = findPerson(request.word(1));
    if (!person || find(person->id))
        return answer(kApply, request.word(1), person ? kFriendAlready : kUnknown);
    const FriendEntry applied = entryOf(*person, kWasAsked, player.now());
    // Asking again neither adds an entry nor moves agreeTime, but it gets the same successful
    // answer.
    if (strangerOf(*person).relation == 0) {
        applications.push_back(applied);
        agreeTime = player.now() + kSecondsToAgree;
    }
    answer(kApply, person->id, 0, &applied);
}

void Friends::reply(const Request& request)
{
    static constexpr int kAccepted = 0;
    // Only those who applied to the player count, so he can't accept an application of his own.
    const auto application
        = std::find_if(applications.begin(), applications.end(), [&request](const FriendEntry& entry) {
              return entry.playerId == request.word(1) && entry.relation == kHasApplied;
          });
    if (application == applications.end())
        return answer(kReply, request.word(1), 1);
    // The entry is copied to the friends before it is erased, as the iterator is of no use
    // afterwards. Any other second word refuses: the application goes just the same, and the
    // friends are sent unchanged.
    if (request.word(2) == kAccepted) {
        application->relation = kIsFriend;
        friends.push_back(*application);
    }
    applications.erase(application);
    answer(kReply, request.word(1), 0);
    sendFriends(request);
}

void Friends::remove(const Request& request)
{
    const int id = request.word(1);
    const bool isGone = std::erase_if(friends, [id](const FriendEntry& entry) { return entry.playerId == id; }) > 0;
    answer(kDelete, id, isGone ? 0 : 1);
}

void Friends::giveGift(const Request& request)
{
    // A gift to a stranger, a second one to the same friend before tick sees a new day, or one
    // beyond the limit gets no answer at all.
    FriendEntry* entry = find(request.word(1));
    if (!entry || entry->isGiftGiven || player.counter(kCounterFriendGiftsGiven) >= kGiftsOfDay)
        return;
    entry->isGiftGiven = 1;
    player.addToCounter(kCounterFriendGiftsGiven);
    countDeed(player, Deed::HelpFriend);
    answer(kGive, entry->playerId, 0, entry);
    // Replaces whatever duel was pending; tick sends her challenge three seconds later.
    if (entry->playerId == kChallenger)
        duel = { Duel::kAsk, kChallenger, player.now() + kSecondsToThink };
}

void Friends::receiveGift(const Request& request)
{
    FriendEntry* entry = find(request.word(1));
    // Starts out as a failure and turns into a success only when a gift is there and the limit
    // allows it, so the client gets an answer either way. The waiting flag is cleared so that one
    // gift pays once.
    S2CFriendGift gift { .result = 1, .playerId = request.word(1) };
    if (entry && entry->isGiftWaiting && player.counter(kCounterFriendGiftsReceived) < kGiftsOfDay) {
        player.addToCounter(kCounterFriendGiftsReceived);
        entry->isGiftWaiting = 0;
        gift.result = 0;
        gift.awards = { { 1 }, { 9 }, { 1 } };
        player.earn(kTokens, 1);
    }
    player.send(gift);
}

void Friends::challenge(const Request& request)
{
    const FriendEntry* entry = find(request.word(1));
    if (!entry)
        return;
    player.send(S2CDuelAnswer { .answer = entry->isOnline ? 0 : 1 });
    if (!entry->isOnline)
        return;
    // The queue is left first, also for the challenger. For her no step is set, so the player goes
    // on waiting until something else changes the duel.
    if (leaveQueue(player) && entry->playerId != kChallenger)
        duel = { entry->playerId == kUnwillingFriend ? Duel::kRefuse : Duel::kAgree, entry->playerId,
            player.now() + kSecondsToThink };
}

void Friends::answerChallenge(const Request& request)
{
    static constexpr int kAccepted = 0;
    if (duel.next != Duel::kAwaitAnswer || request.word(1) != duel.friendId)
        return;
    // Cleared before the duel begins, so the same challenge can't be accepted twice.
    const int friendId = std::exchange(duel, {}).friendId;
    if (request.word(2) == kAccepted)
        beginDuel(friendId);
}

/// Whom the player has asked agrees, when he is there to hear of it.
void Friends::befriend()
{
    agreeTime = 0;
    const auto agrees = [](const FriendEntry& entry) { return entry.relation == kWasAsked && entry.isOnline; };
    // Each entry is copied on purpose: the new relation must not reach applications, where the
    // same test has to find kWasAsked again to erase it. Those who are offline stay in the list
    // until another application sets agreeTime anew.
    for (FriendEntry entry : applications)
        if (agrees(entry)) {
            entry.relation = kIsFriend;
            friends.push_back(entry);
        }
    if (std::erase_if(applications, agrees) > 0) {
        player.sendList(62, applications);
        player.sendList(63, friends);
    }
}

void Friends::tick()
{
    // A new day allows one more gift to each friend.
    if (days.countNewDays(player) > 0)
        for (FriendEntry& entry : friends)
            entry.isGiftGiven = 0;
    if (agreeTime != 0 && agreeTime <= player.now())
        befriend();
    if (duel.next == Duel::kNone || duel.next == Duel::kAwaitAnswer || player.now() < duel.time)
        return;
    // Taken out before it is acted on, so that it happens once and the last branch can set the
    // step that follows.
    const Duel due = std::exchange(duel, {});
    if (due.next == Duel::kAgree) {
        player.send(S2CDuelAgreed {});
        beginDuel(due.friendId);
    } else if (due.next == Duel::kRefuse) {
        player.sendWords(46);
    } else {
        S2CDuelRequest asked { .playerId = due.friendId };
        setField(asked.name, findPerson(due.friendId)->name);
        player.send(asked);
        // From here on no time runs; the step waits for answerChallenge, or for a withdrawal or a
        // new entry to clear it.
        duel = { Duel::kAwaitAnswer, due.friendId };
    }
}

void Friends::beginDuel(int friendId)
{
    player.send(S2CDuelBegin { .playerId = friendId });
    // Plays with the saved first team, the same one that deploy changes.
    Battles::Plan plan { .kind = kFriendBattle, .enemy = findPerson(friendId), .messages = { 44, 45, 49, 50, true } };
    player.find<Battles>()->prepare(std::move(plan), savedTeam(player, kFirstTeam));
}

} // namespace sample
