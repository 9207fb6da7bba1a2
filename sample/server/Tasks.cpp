/*
 * Counts what the player does in a day, turns it into activity points and pays the boxes that
 * these points open. Deeds come in through countDeed() and reach count(), which raises a counter
 * and the day's activity; findReachedBox() later compares that activity with a box's threshold.
 * Earnings come in through the free countIncome() and are added up for the income page. tick()
 * empties all of this when a new day begins, while the received target tasks stay.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/TaskRecords.h"
#include "sample/server/Calendar.h"
#include "sample/server/Deeds.h"
#include "sample/server/Tables.h"

namespace sample {

/// Target tasks, the income, the daily tasks and the boxes that their activity opens.
struct Tasks : Feature {
    explicit Tasks(Player& owner);
    void enter() override
    {
        player.sendList(257, receivedTasks);
        player.sendList(334, boxes); // the main screen's guide asks whether any is left
    }

    void tick() override;

    void receiveTarget(const Request& request);
    void sendIncome(const Request&);
    void pickAward(const Request& request);
    void takeCardAward(const Request& request);

    void count(Deed deed, int amount);
    void countIncome(const AwardTriple& award);
    const DailyAwardBox* findReachedBox(int number) const;
    bool holdsCard() const;
    /// Gives what a slot holds, once for each counter.
    void open(const Request& request, const DailyAwardBox& box, int slot, int counter, int mark);
    void answer(const Request& request, const Goods& given);

    std::vector<DailyTaskConfig> dailyTasks = readTable<DailyTaskConfig>();
    std::vector<int32_t> receivedTasks;
    // Filled in the constructor and not changed in size after it, so the pointers from
    // findReachedBox() stay valid.
    std::vector<DailyAwardBox> boxes;
    Goods income; // of the day
    DayWatch days { player };
};

static constexpr int kCardSlot = 4;
static constexpr int kMerit = 6, kHonour = 7, kGuildCoins = 8, kJade = 17; // currencies

static constexpr Answer<Tasks> kAnswers[] = {
    { 319, &Tasks::receiveTarget },
    { 320, &Tasks::sendIncome },
    { 321, &Tasks::pickAward },
    { 322, &Tasks::takeCardAward },
};
static const RegisterFeature<Tasks> kRegistration(kAnswers);

Tasks::Tasks(Player& owner)
    : Feature(owner)
{
    for (const DailyTaskAwardConfig& row : readTable<DailyTaskAwardConfig>()) {
        DailyAwardBox box {
            .boxId = row.id, .activity = row.point, .choiceCounter = row.counter1, .weekCounter = row.counter2
        };
        box.awards = slotsOf(awardsOf(row));
        // Rows beyond the limit are dropped, which bounds the list that is sent.
        if (boxes.size() < kMaxDailyBoxes)
            boxes.push_back(box);
    }
    if (!player.isVeteran)
        return;
    income = { money(kMerit, 2400), money(kHonour, 48), money(kGuildCoins, 96), money(kJade, 160), coin(12'000),
        forage(4500), { 3, 201, 1 }, { 4, 501, 3 }, { 5, 105, 1 }, prop(1041, 2) };
    for (const Deed done : { Deed::Capture, Deed::SendConvoy }) // the activity with which he begins
        if (const DailyTaskConfig* task = findRow(dailyTasks, static_cast<int>(done)))
            player.setCounter(task->counter, task->count);
}

void Tasks::tick()
{
    if (days.countNewDays(player) == 0)
        return;
    // The counters are written straight into the attributes, and one send at the end tells them
    // all. However many days have passed, one clearing is enough.
    S2CPlayerAttribute& own = player.attributes;
    for (const DailyTaskConfig& task : dailyTasks)
        own.counters[task.counter] = 0;
    for (const DailyAwardBox& box : boxes)
        own.counters[box.choiceCounter] = own.counters[box.weekCounter] = 0;
    own.dailyActivity = 0;
    income.clear();
    player.send(own);
}

void Tasks::receiveTarget(const Request& request)
{
    const int task = request.word(1);
    // A task is paid once, and none is taken when the list is full. The award is the same for
    // every task.
    if (std::ranges::count(receivedTasks, task) > 0 || receivedTasks.size() >= kMaxReceivedTasks)
        return refuseAward(request);
    receivedTasks.push_back(task);
    player.sendList(257, receivedTasks);
    player.reward(request.id(), task, { { 1, 2, 1500 }, { 1, 1, 5 } });
}

/// The four currencies that the page compares with their prices, and their sum, stand before the rest.
void Tasks::sendIncome(const Request&)
{
    static constexpr int kCompared[] = { kMerit, kHonour, kGuildCoins, kJade };
    // After the number of the message come the sum and then the four currencies in the order of
    // kCompared: kGuildCoins, at index 2, goes to head[4]. The last place stays 0.
    std::array<int32_t, 7> head { 279 };
    Goods found;
    for (const AwardTriple& award : income) {
        // Awards of another type are looked up as 0, which matches none of the four, so an item
        // whose id happens to be 6 isn't taken for a currency.
        const auto compared = std::ranges::find(kCompared, award.type == 1 ? int { award.awardId } : 0);
        if (compared == std::end(kCompared)) {
            found.push_back(award);
            continue;
        }
        head[1] += award.count;
        // Assigned, not added: this relies on countIncome() keeping a single entry for each type
        // and id.
        head[static_cast<size_t>(2 + (compared - std::begin(kCompared)))] = award.count;
    }
    player.sendListWith(head, found);
    player.sendList(334, boxes);
}

void Tasks::countIncome(const AwardTriple& award)
{
    static constexpr size_t kMostIncomes = 300;
    const auto known = std::ranges::find_if(
        income, [&](const AwardTriple& other) { return other.type == award.type && other.awardId == award.awardId; });
    // Known awards go on counting when the list is full; only new kinds are left out then.
    if (known != income.end())
        known->count += award.count;
    else if (income.size() < kMostIncomes)
        income.push_back(award);
}

void countIncome(Player& player, const AwardTriple& award)
{
    // Payments and empty awards don't lower or lengthen the income, and a player without this
    // feature is passed over.
    if (auto* tasks = player.find<Tasks>(); tasks && award.count > 0)
        tasks->countIncome(award);
}

// --- Daily tasks

void countDeed(Player& player, Deed deed, int amount)
{
    player.find<Tasks>()->count(deed, amount);
    countPeerageDeed(player, deed, amount);
    earnPoints(player, deed);
}

/// An open-ended task counts on, and brings the rest of its points when it is done twice over.
void Tasks::count(Deed deed, int amount)
{
    const DailyTaskConfig* task = findRow(dailyTasks, static_cast<int>(deed));
    if (!task)
        return;
    const bool isOpenEnded = task->exploit >= 1;
    // Gives the total points for a count, not the points of one step. Take an open-ended task with
    // a count of 5, point1 of 10 and point2 of 15: 4 gives 0, 5 gives 10, and 10 gives 15.
    const auto pointsAt = [&](int done) {
        return done < task->count ? 0 : isOpenEnded && done >= 2 * task->count ? task->point2 : task->point1;
    };
    const int before = player.counter(task->counter);
    // An ordinary task stops at its count, so a finished one leaves the method at the next check
    // and sends nothing.
    const int after = isOpenEnded ? before + amount : std::min(before + amount, task->count);
    if (after == before)
        return;
    player.setCounter(task->counter, after);
    // The difference pays each threshold once, even when one deed crosses both: in the example,
    // going from 5 to 10 brings 5 more, and from 4 to 10 all 15.
    if (const int points = pointsAt(after) - pointsAt(before); points > 0) {
        player.attributes.dailyActivity += points;
        player.send(S2CCountryExploit {
            .exploit = player.attributes.exploit, .dailyActivity = player.attributes.dailyActivity });
    }
}

const DailyAwardBox* Tasks::findReachedBox(int number) const
{
    // Numbers count from 1. Null stands both for a number out of range and for a box whose
    // activity isn't reached yet, so the callers refuse both alike.
    const DailyAwardBox* box = number >= 1 && number <= std::ssize(boxes) ? &boxes[number - 1] : nullptr;
    return box && box->activity <= player.attributes.dailyActivity ? box : nullptr;
}

bool Tasks::holdsCard() const
{
    static constexpr int kMonthCard = 301;
    const std::vector<TreasureConfig> offers = readTable<TreasureConfig>();
    const TreasureConfig* card = findRow(offers, kMonthCard);
    // The row's parameter is an offset from the first card counter; the card holds while that
    // counter is above 0.
    return card && player.counter(kCounterMonthCardDays + card->treasureParam) > 0;
}

void Tasks::answer(const Request& request, const Goods& given)
{
    player.give(given);
    // Serves for success and refusal: empty goods set the third word to 1, which marks the
    // refusal.
    player.sendListWith(std::array { 19, request.id(), given.empty() ? 1 : 0, 0, 0, 0 }, given);
}

void Tasks::open(const Request& request, const DailyAwardBox& box, int slot, int counter, int mark)
{
    // An empty slot is refused before the counter is touched, so asking for it doesn't use up the
    // box.
    if (box.awards.types[slot] == 0 || player.counter(counter) > 0)
        return answer(request, {});
    player.setCounter(counter, mark);
    answer(request, { { box.awards.types[slot], box.awards.ids[slot], box.awards.counts[slot] } });
}

void Tasks::pickAward(const Request& request)
{
    const DailyAwardBox* box = findReachedBox(request.word(1));
    const int choice = request.word(2); // from 1
    if (!box || choice < 1 || choice > kCardSlot)
        return answer(request, {});
    // Choices 1 to 4 stand for slots 0 to 3. They share one counter, so taking one closes the
    // other three, and the counter keeps which it was.
    open(request, *box, choice - 1, box->choiceCounter, choice);
}

void Tasks::takeCardAward(const Request& request)
{
    const DailyAwardBox* box = findReachedBox(request.word(1));
    if (!box || !holdsCard())
        return answer(request, {});
    // The card's slot has a counter of its own and can be taken besides the chosen award.
    open(request, *box, kCardSlot, box->weekCounter, 1);
}

} // namespace sample
