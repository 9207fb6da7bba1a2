/*
 * Keeps one player's activities on the sample server in a single list that is sent to the client.
 * Progress flows in from the clock, the player's attributes and payments; requests then turn
 * reached steps into taken ones and hand out goods. followPlayer brings the copied figures up to
 * date, so it runs before anything judges a step. The list is sent after a change and ahead of the
 * answer to a claim. Day changes are noticed in tick, which resets the daily parts.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/ActivitySteps.h"
#include "Game/Protocol/PlayerRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Calendar.h"
#include "sample/server/Tables.h"

namespace sample {

/// The activities with their steps, the zone's subsidy, notices and gift codes. Every activity is always open.
struct Activities : Feature {
    explicit Activities(Player& owner);
    void enter() override;
    void tick() override;
    void bookPayment(const TreasureConfig& treasure) override;

    void answerList(const Request&) { sendList(); }
    void receive(const Request& request);
    void receiveSubsidy(const Request& request);
    void sendNotices(const Request&);
    void redeem(const Request& request);

    void sendList();
    void followPlayer();
    void beginDay(int daysPassed);
    bool isReached(const NewActivityConfig& step);
    int countReached();
    /// Books the step as taken, and takes its price. False when it is not due.
    bool settle(const NewActivityConfig& step);
    bool settleCounted(const NewActivityConfig& step);
    bool sell(const NewActivityConfig& offer);

    const std::vector<NewActivityConfig> steps = readTable<NewActivityConfig>(); // one group, its steps in order
    S2CActivityList list {};
    DayWatch days { player };
    int lastSeen = player.now();
    // Starts at 0, so the first tick that finds a reached step sends the list unless a request has
    // already done so.
    int reachedWhenSent = 0;
    // Kept outside the list, and ready from the start: the comment award depends on nothing else.
    int32_t commentState = kStepReady;
    std::set<std::string> usedCodes;
};

static constexpr int kWeek = 604'800;
static constexpr int kSubsidyDays = 7;
static constexpr int kSubsidyOver = 3;
// Exchange rows put prices in places 0 to 3 and the product in place 4; settle and gainsOf both
// rely on this split.
static constexpr size_t kPrices = 4; // a recipe's first awards; the fifth is what it makes

static constexpr Answer<Activities> kAnswers[] = {
    { 156, &Activities::answerList },
    { 157, &Activities::receive },
    { 158, &Activities::sendNotices },
    { 175, &Activities::receiveSubsidy },
    { 377, &Activities::redeem },
};
static const RegisterFeature<Activities> kRegistration(kAnswers);

// A newcomer starts with gift 1 and 7 + 1 - 1 = 7 days of subsidy; a veteran starts with gift 3
// and 5 days left.
Activities::Activities(Player& owner)
    : Feature(owner)
{
    list.onlineSeconds = player.isVeteran ? 600 : 0;
    list.newZone[0] = player.isVeteran ? 3 : 1; // the days on which he has played
    list.fundOpen = 1;
    list.zoneGiftId = list.newZone[0];
    list.serverBuffDays = kSubsidyDays + 1 - list.zoneGiftId;
}

void Activities::enter()
{
    // Restarts the clock, so time before entering is not counted as online.
    lastSeen = player.now();
    player.send(S2CDoubleActivity { .isDouble = { 1 } });
}

// --- Progress

void Activities::followPlayer()
{
    // Adds the time since the last call and moves the mark in one step, so frequent calls count
    // nothing twice. With the mark at 100 and the time at 130, 30 seconds are added and the mark
    // becomes 130.
    list.onlineSeconds += player.now() - std::exchange(lastSeen, player.now());
    list.growGifts[0] = player.attributes.level;
    list.totalConsume[0] = player.attributes.consumption;
    list.serverBuffRate = list.serverBuffDays;
}

void Activities::sendList()
{
    followPlayer();
    // Rounds down to a multiple of a week: at 1,000,000 the remainder is 395,200 and the week
    // starts at 604,800. The groups then run from 604,799 to 1,209,600, so the current time lies
    // inside whenever the list is sent.
    const int weekStart = player.now() - player.now() % kWeek;
    for (int type = 0; type < std::ssize(list.groups); ++type)
        list.groups[type]
            = { .type = type, .isOpen = 1, .group = 1, .startTime = weekStart - 1, .endTime = weekStart + kWeek };
    // Remembered for tick, which compares against the count the client last saw.
    reachedWhenSent = countReached();
    player.send(list);
}

/// The list is told unasked only when it has news for the dots.
void Activities::tick()
{
    followPlayer();
    const int daysPassed = days.countNewDays(player);
    if (daysPassed > 0)
        beginDay(daysPassed);
    // Growing online time alone sends nothing; a step must be crossed or a day begin.
    if (daysPassed > 0 || countReached() != reachedWhenSent)
        sendList();
}

// Two kinds of day are counted. newZone counts days played and rises by one however long the
// player was away, while the charge cycle follows the calendar and moves by daysPassed.
void Activities::beginDay(int daysPassed)
{
    ++list.newZone[0];
    list.onlineSeconds = list.everydayCharge = 0;
    std::ranges::fill(list.onlineStates, 0);
    std::ranges::fill(list.dailyTotalCharge, 0);
    list.everydayChargeDay += daysPassed;
    // Past its last day the cycle starts again at day 0, and charge awards not yet taken are
    // dropped with it.
    if (list.everydayChargeDay >= std::ssize(list.everydayChargeStates)) {
        list.everydayChargeDay = list.everydayChargeFinal = 0;
        std::ranges::fill(list.everydayChargeStates, 0);
    }
    // The gift moves on only after it was taken. A newcomer who takes gift 1 has 6 days left and
    // finds gift 2 the next day; if he skips a day, the same gift waits. After the seventh, no
    // days remain and the state becomes kSubsidyOver.
    if (list.serverBuffState == kStepReceived) { // a day that was missed is kept for him
        list.zoneGiftId = std::min(list.zoneGiftId + 1, kSubsidyDays);
        list.serverBuffState = list.serverBuffDays > 0 ? 0 : kSubsidyOver;
    }
}

void Activities::bookPayment(const TreasureConfig& treasure)
{
    // Raises the state to ready but does not lower a higher one, so later payments leave it alone.
    list.firstRecharge = std::max<int>(list.firstRecharge, kStepReady);
    if (treasure.treasureType == kTreasureFund)
        list.fund[0] = 1;
    list.totalChargeGift[0] += treasure.treasureGold;
    list.totalChargeReal[0] += treasure.price;
    list.dailyTotalCharge[0] += treasure.price;
    list.everydayCharge += treasure.price;
    // Indexes in the table count from 1 and days from 0, hence the + 1. The step becomes ready
    // when the day's sum reaches its condition, and only from state 0, so a further payment does
    // not reopen a taken award.
    for (const NewActivityConfig& step : steps)
        if (step.activityType == kActivityEverydayCharge && step.activityIndex == list.everydayChargeDay + 1
            && list.everydayCharge >= step.conditionValue && list.everydayChargeStates[list.everydayChargeDay] == 0)
            list.everydayChargeStates[list.everydayChargeDay] = kStepReady;
    sendList();
    player.send(player.attributes); // the shop looks at its dots when they come
}

/// Of the activities that count a progress.
bool Activities::isReached(const NewActivityConfig& step)
{
    // The level alone is not enough: the fund must have been bought, which bookPayment records.
    if (step.activityType == kActivityGrowthFund)
        return list.fund[0] > 0 && player.attributes.level >= step.conditionValue;
    // Null for activities that count no progress; their steps are not reached here and do not
    // affect the count.
    const int32_t* progress = stepWordsOf(list, step.activityType).progress;
    return progress && *progress >= step.conditionValue;
}

int Activities::countReached()
{
    // Includes steps already taken, so claiming an award does not change the count by itself.
    return static_cast<int>(std::ranges::count_if(steps, [this](const auto& step) { return isReached(step); }));
}

// --- Awards

static bool takeOnce(int32_t& state, bool isDue)
{
    if (!isDue || state == kStepReceived)
        return false;
    state = kStepReceived;
    return true;
}

// What a settled step yields. A discount row has its price in place 0 and the goods in place 1; an
// exchange yields just the product; other rows yield all their awards.
static Goods gainsOf(const NewActivityConfig& step)
{
    if (step.activityType == kActivityDiscount)
        return { awardOf(step, 1) };
    return step.activityType == kActivityExchange ? Goods { awardOf(step, kPrices) } : awardsOf(step);
}

bool Activities::settleCounted(const NewActivityConfig& step)
{
    const std::span<int32_t> states = stepWordsOf(list, step.activityType).states;
    // Guards the access below. It also refuses activities without states, as their span is empty.
    if (step.activityIndex < 1 || step.activityIndex > std::ssize(states))
        return false;
    int32_t& state = states[step.activityIndex - 1];
    // Everyday charge goes by the state that bookPayment set, because the day's sum is cleared at
    // midnight while an earlier day's award may still be waiting.
    return takeOnce(state, step.activityType == kActivityEverydayCharge ? state == kStepReady : isReached(step));
}

bool Activities::sell(const NewActivityConfig& offer)
{
    // Payment is the last condition, so nothing is charged for a bad index or an exhausted offer.
    // conditionValue is the limit: at 2, the third purchase is refused.
    const int place = offer.activityIndex - 1;
    if (place < 0 || place >= std::ssize(list.discountBought) || list.discountBought[place] >= offer.conditionValue
        || !player.pay({ awardOf(offer, 0) }))
        return false;
    ++list.discountBought[place];
    return true;
}

bool Activities::settle(const NewActivityConfig& step)
{
    switch (step.activityType) {
    case kActivityFestivalLogin:
        // The exchange runs only for today's step. It stores the day and yields the one before, so
        // a second claim on the same day finds today and fails.
        return festivalDayOf(step) == today(player) && std::exchange(list.festivalDay, today(player)) != today(player);
    case kActivityFirstRecharge:
        return takeOnce(list.firstRecharge, list.firstRecharge == kStepReady);
    case kActivityEverydayChargeFinal:
        // Due once every day of the cycle has been taken; days that are merely ready do not count.
        return takeOnce(list.everydayChargeFinal,
            std::ranges::count(list.everydayChargeStates, kStepReceived) == std::ssize(list.everydayChargeStates));
    case kActivityComment:
        return takeOnce(commentState, true);
    case kActivityDiscount:
        return sell(step);
    case kActivityExchange: {
        // Empty places are left out, and the rest goes into a single call to pay, so the recipe is
        // settled as a whole.
        Goods price;
        for (size_t place = 0; place < kPrices; ++place)
            if (step.awardType[place] > 0)
                price.push_back(awardOf(step, static_cast<int>(place)));
        return player.pay(price);
    }
    default:
        return settleCounted(step);
    }
}

/// The pages draw from the list, and only the list ends their wait: it goes before the result, also before a refusal.
void Activities::receive(const Request& request)
{
    enum { kGranted, kRefused, kNothingToExchange = 4 };
    followPlayer();
    // Null for an unknown id; the request then ends as an ordinary refusal with no gains.
    const NewActivityConfig* step = findRow(steps, request.word(1));
    const bool isGranted = step && settle(*step);
    // Worked out after settle, which has already taken the price.
    const Goods gains = isGranted ? gainsOf(*step) : Goods();
    player.give(gains); // first: a recipe shows what the player holds
    sendList();
    player.send(S2CCommonAwardResult { .requestId = request.id(),
        .result = isGranted                                   ? kGranted
            : step && step->activityType == kActivityExchange ? kNothingToExchange
                                                              : kRefused,
        .value = request.word(1),
        .awards = slotsOf(gains) });
}

void Activities::receiveSubsidy(const Request& request)
{
    const std::vector<ZoneGiftConfig> gifts = readTable<ZoneGiftConfig>();
    // Points into the local table, so it must not outlive this call.
    const ZoneGiftConfig* gift = findRow(gifts, list.zoneGiftId);
    S2CCommonAwardResult answer { .id = 171, .requestId = request.id(), .result = 1 };
    // A missing gift makes the claim not due, which is why the block may dereference it. The state
    // then stays received until beginDay, so one gift is given a day.
    if (takeOnce(list.serverBuffState, gift && list.serverBuffDays > 0)) {
        --list.serverBuffDays;
        player.give(awardsOf(*gift));
        answer.result = 0;
        answer.awards = slotsOf(awardsOf(*gift));
    }
    // Sent before the answer, as for the other awards, on success and on refusal alike.
    sendList();
    player.send(answer);
}

// --- Notices and codes

void Activities::sendNotices(const Request&)
{
    InNotice notice {};
    setField(notice.title, "The season has begun");
    setField(notice.content, "Capture cities for your camp. The best lords receive a chest at its end.");
    player.sendList(149, std::array { notice });
}

/// Any code works once.
void Activities::redeem(const Request& request)
{
    const auto asked = request.as<RequestPlayerText>();
    const std::string code(engine::fieldText(asked.text));
    // The code is recorded by the same test that checks it, so a repeat fails. The set belongs to
    // this player's activities, so another player may use the same code.
    if (code.empty() || !usedCodes.insert(code).second)
        return refuseAward(request);
    player.reward(request.id(), 0, { { 1, 1, 30 } });
}

} // namespace sample
