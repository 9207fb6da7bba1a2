/*
 * Keeps the levels of a player's fortune tree, raises them for points and turns them back into
 * points for gold. A raise or reset checks the request, takes the payment, changes the tree, and
 * then tells the client the tree and the new attributes before it accepts. The levels are the only
 * state; addFortune derives the attribute bonuses from them whenever it is called.
 */
#include "Game/Data/FortuneTables.h"
#include "Game/Protocol/ActivityRecords.h"
#include "sample/server/Heroes.h"
#include "sample/server/Player.h"
#include "sample/server/Power.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"

#include <numeric>

namespace sample {

/// The fortune tree: a point for each level of a node, and all of them back for gold.
struct Fortune : Feature {
    using Feature::Feature;

    void sendTree(const Request&) { player.send(tree); }
    void raise(const Request& request);
    void reset(const Request& request);
    void tell();

    S2CFortuneTree tree {};
};

static constexpr Answer<Fortune> kAnswers[] = {
    { 224, &Fortune::sendTree },
    { 225, &Fortune::raise },
    { 226, &Fortune::reset },
};
static const RegisterFeature<Fortune> kRegistration(kAnswers);

static constexpr int kResetPrice = 78; // its row among the constants

void addFortune(const Player& player, S2CStateAttribute& state)
{
    static const std::vector<FortuneTreeConfig> nodes = readTable<FortuneTreeConfig>();
    static const std::vector<FortuneValueConfig> values = readTable<FortuneValueConfig>();
    const std::span<float> parts[] = { state.fortune, state.fortunePlus, state.otherFortune };
    for (const FortuneTreeConfig& node : nodes)
        if (const auto* row = findRow(values, player.find<Fortune>()->tree.levels[node.id - 1])) {
            // Types count from 1 and run through three arrays of twelve: type 15 gives place 14,
            // which is fortunePlus[2]. Nodes of the same type add up.
            const auto place = static_cast<size_t>(node.fortuneType - 1);
            parts[place / 12][place % 12] += static_cast<float>(row->value[node.valueID - 1]);
        }
}

/// Before the result, on which the node's dialog draws.
void Fortune::tell()
{
    player.send(tree);
    player.find<Heroes>()->dressAll();
    tellAttributes(player);
}

void Fortune::raise(const Request& request)
{
    enum { kNoPoints = 1, kLocked, kAtTop, kUnknown };
    // Kept in a local because node points into it. Payment is the last check, so a refused raise
    // costs no point.
    const std::vector<FortuneTreeConfig> nodes = readTable<FortuneTreeConfig>();
    const FortuneTreeConfig* node = findRow(nodes, request.word(1));
    if (!node)
        return fail(request, kUnknown);
    if (node->previousID > 0 && tree.levels[node->previousID - 1] < node->previousLevel)
        return fail(request, kLocked);
    if (tree.levels[node->id - 1] >= node->levelMax)
        return fail(request, kAtTop);
    if (!player.pay({ money(kFortunePoints, 1) }))
        return fail(request, kNoPoints);
    ++tree.levels[node->id - 1];
    tell();
    accept(request);
}

void Fortune::reset(const Request& request)
{
    // Each level cost one point, so levels 3, 2 and 1 give back 6. The sum must be taken before
    // the tree is cleared; when it is 0, no gold is asked.
    const int spent = std::accumulate(std::begin(tree.levels), std::end(tree.levels), 0);
    if (spent == 0 || !player.pay({ gold(constant(kResetPrice)) }))
        return refuse(request);
    player.earn(kFortunePoints, spent);
    tree = {};
    tell();
    accept(request);
}

} // namespace sample
