#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/ActivityRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Dots.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// Activities, notices, wishes, the seven-day goals, the points activity and the fortune tree.
struct Activities : Feature {
    explicit Activities(Player& owner);
    void enter() override;
    void tick() override { countWishes(); }
    void bookPayment(const TreasureConfig&) override;

    void sendList(const Request&) { player.send(activities); }
    void receive(const Request& request);
    void sendNotices(const Request&);
    void receiveZoneGift(const Request& request);
    void sendWishes(const Request&) { player.send(wishes); }
    void wish(const Request& request);
    void receiveWish(const Request& request);
    void redeem(const Request& request);
    void receiveSevenDays(const Request& request);

    bool isGranted(const WishEntry& entry) const { return entry.state == 1 && player.now() / 86'400 >= entry.day; }
    void countWishes();

    S2CActivityList activities {};
    S2CWishes wishes {};
    std::vector<SevenDayEntry> sevenDays;
    std::set<std::string> usedCodes;
};

static constexpr int kWeek = 604'800;
static constexpr int kReceived = 2; // state of an award

static constexpr Answer<Activities> kAnswers[] = {
    { 156, &Activities::sendList },
    { 157, &Activities::receive },
    { 158, &Activities::sendNotices },
    { 175, &Activities::receiveZoneGift },
    { 213, &Activities::sendWishes },
    { 214, &Activities::wish },
    { 215, &Activities::receiveWish },
    { 377, &Activities::redeem },
    { 444, &Activities::receiveSevenDays },
};
static const RegisterFeature<Activities> kRegistration(kAnswers);

Activities::Activities(Player& owner)
    : Feature(owner)
{
    for (int type = 0; type < static_cast<int>(std::size(activities.groups)); ++type)
        activities.groups[type] = {
            .type = type, .isOpen = 1, .group = 1, .startTime = player.now() - kWeek, .endTime = player.now() + kWeek
        };
    activities.onlineSeconds = 600;
    activities.isFundOpen = 1;
    activities.serverBuffRate = 20;
    activities.serverBuffDays = 3;
    for (int i = 0; i < 3; ++i)
        wishes.wishes[i].slot = i;
    for (int task = 1; task <= 20; ++task)
        sevenDays.push_back({ .taskId = task, .progress = task % 4 });
}

void Activities::enter()
{
    player.send(S2CDoubleActivity { .isDouble = { 1 } });
    player.sendList(356, sevenDays);
}

void Activities::bookPayment(const TreasureConfig&)
{
    activities.firstRecharge = std::max(activities.firstRecharge, 1);
    player.send(activities);
}

/// The first recharge and the goals for time online are remembered; others give as often as they are asked.
void Activities::receive(const Request& request)
{
    std::vector<NewActivityConfig> goals = readTable<NewActivityConfig>();
    if (const auto* gift = findRow(goals, request.word(1)); gift && gift->activityType == kActivityFirstRecharge) {
        if (activities.firstRecharge != 1)
            return refuseAward(request);
        activities.firstRecharge = kReceived;
        player.send(activities);
        return player.reward(request.id(), gift->id, awardsOf(*gift));
    }
    std::erase_if(goals, [](const NewActivityConfig& goal) { return goal.activityType != kActivityOnline; });
    for (size_t step = 0; step < std::min(goals.size(), std::size(activities.onlineStates)); ++step) {
        if (goals[step].id != request.word(1))
            continue;
        if (activities.onlineStates[step] == kReceived || activities.onlineSeconds < goals[step].conditionValue)
            return refuseAward(request);
        activities.onlineStates[step] = kReceived;
        player.send(activities);
    }
    player.reward(request.id(), request.word(1), { coin(2000) });
}

void Activities::sendNotices(const Request&)
{
    InNotice notice {};
    setField(notice.title, "The season has begun");
    setField(notice.content, "Capture cities for your camp. The best lords receive a chest at its end.");
    player.sendList(149, std::array { notice });
}

void Activities::receiveZoneGift(const Request& request)
{
    const bool hasZoneGift = activities.serverBuffState != kReceived;
    S2CCommonAwardResult answer { .id = 171, .requestId = request.id(), .result = hasZoneGift ? 0 : 1 };
    if (hasZoneGift) {
        activities.serverBuffState = kReceived;
        player.send(activities);
        answer.awards = { { 1 }, { 1 }, { 100 } };
        player.earn(1, 100);
    }
    player.send(answer);
}

void Activities::wish(const Request& request)
{
    const int slot = std::clamp(request.word(1), 0, 2);
    wishes.wishes[slot] = { .slot = slot, .award = { 7, 1021, 1 }, .day = player.now() / 86'400 + 1, .state = 1 };
    player.send(wishes);
}

void Activities::receiveWish(const Request& request)
{
    WishEntry& granted = wishes.wishes[std::clamp(request.word(1), 0, 2)];
    if (!isGranted(granted))
        return refuse(request);
    granted.state = 2;
    player.give(granted.award);
    accept(request);
    player.send(wishes);
    countWishes();
}

void Activities::countWishes()
{
    setDot(player, &S2CContentTips::wishGifts,
        std::ranges::count_if(wishes.wishes, [this](const WishEntry& entry) { return isGranted(entry); }));
}

void Activities::receiveSevenDays(const Request& request)
{
    for (SevenDayEntry& goal : sevenDays)
        if (goal.taskId == request.word(1) && !goal.isReceived) {
            goal.isReceived = 1;
            player.reward(request.id(), goal.taskId, { { 1, 1, 10 } });
        }
    player.sendList(356, sevenDays);
}

/// Any code works once.
void Activities::redeem(const Request& request)
{
    const auto asked = request.as<RequestPlayerText>();
    const std::string code(engine::fieldText(asked.text));
    if (code.empty() || !usedCodes.insert(code).second)
        return refuseAward(request);
    player.reward(request.id(), 0, { { 1, 1, 30 } });
}

} // namespace sample
