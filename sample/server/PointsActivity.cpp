/*
 * Counts points for a player's deeds and hands out awards once enough are gathered. earnPoints
 * raises two counters kept on the player, while PointsActivity holds the record of claimed awards
 * that claim checks and updates. Requests 403 and 404 reach sendState and claim through kAnswers.
 */
#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/TimeUtils.h"
#include "sample/server/Deeds.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// The points activity, which began a week ago and runs for another.
struct PointsActivity : Feature {
    explicit PointsActivity(Player& owner);

    void sendState(const Request&) { player.send(state); }
    void claim(const Request& request);

    S2CIntegration state { .isRunning = 1, .awardState = 1 };
};

static constexpr Answer<PointsActivity> kAnswers[] = {
    { 403, &PointsActivity::sendState },
    { 404, &PointsActivity::claim },
};
static const RegisterFeature<PointsActivity> kRegistration(kAnswers);

PointsActivity::PointsActivity(Player& owner)
    : Feature(owner)
{
    static constexpr int kWeek = 604'800;
    // Both ends are counted from the moment of construction, so now always falls in the middle of
    // the two weeks.
    setField(state.startTime, TimeUtils::fomartDateTimeString(player.now() - kWeek));
    setField(state.endTime, TimeUtils::fomartDateTimeString(player.now() + kWeek));
    // A veteran starts with the first award's flag already set, so a claim for activityIndex 0 is
    // refused whatever the points.
    if (player.isVeteran) {
        player.attributes.counters[kCounterPoints] = 340;
        player.attributes.counters[kCounterPointsToday] = 80; // a convoy and a place
        state.isClaimed[0] = 1;
    }
}

void earnPoints(Player& player, Deed deed)
{
    // The order matters, as position plus one is the row looked up: SendConvoy stands at 2 and
    // earns the score of row 3.
    static constexpr Deed kDeeds[] = { Deed::WinBattle, Deed::TrainSoldiers, Deed::SendConvoy, Deed::Capture };
    const auto rewarded = std::ranges::find(kDeeds, deed);
    if (rewarded == std::end(kDeeds))
        return;
    const std::vector<IntegrationTypeConfig> rows = readTable<IntegrationTypeConfig>();
    if (const auto* row = findRow(rows, static_cast<int>(rewarded - kDeeds) + 1)) {
        player.addToCounter(kCounterPoints, row->score);
        player.addToCounter(kCounterPointsToday, row->score);
    }
}

void PointsActivity::claim(const Request& request)
{
    const std::vector<IntegrationAwardConfig> awards = readTable<IntegrationAwardConfig>();
    const IntegrationAwardConfig* award = findRow(awards, request.word(1));
    S2CCommonAwardResult answer { .id = 337, .requestId = request.id(), .result = 1, .value = request.word(1) };
    // Points are a threshold and are not spent, so one total can open several awards. A refused
    // claim keeps result 1 and still gets both messages.
    if (award && player.counter(kCounterPoints) >= award->score && !state.isClaimed[award->activityIndex]) {
        const Goods goods = { { award->awardType, award->awardParam, award->awardCount } };
        state.isClaimed[award->activityIndex] = 1;
        player.give(goods);
        answer.result = 0;
        answer.awards = slotsOf(goods);
    }
    player.send(answer);
    player.send(state);
}

} // namespace sample
