/*
 * Holds the player's arena rank, opponents, top list and cool-down, and leads from a challenge
 * into the battle. requestChallenge() remembers the opponent and marks the battle as an arena one.
 * The line-ups that arrive go into the hero bag, and the enemy's dispatch record opens the battle
 * stage. Changes of rank, opponents and top list are posted, while the cool-down has to be read
 * from its field.
 */
#include "Game/Protocol/ArenaProcessor.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/Post.h"

const Incoming<ArenaProcessor> ArenaProcessor::kIncoming[] = {
    { 54, &ArenaProcessor::processSelfRanking },
    { 55, &ArenaProcessor::processOpponentList },
    { 56, &ArenaProcessor::processSelfDispatchHeros },
    { 57, &ArenaProcessor::processOtherDispatchHeros },
    { 58, &ArenaProcessor::processSelfDeployHeros },
    { 59, &ArenaProcessor::processOtherDeployHeros },
    { 107, &ArenaProcessor::processArenaBattleTimeSync },
    { 161, &ArenaProcessor::processArenaTopList },
};

ArenaProcessor* ArenaProcessor::sharedArenaProcessor() { return shared(); }

int ArenaProcessor::init()
{
    // Drops earlier registrations, so that init() can run again for a fresh start.
    clear();
    registerIncoming(kIncoming);
    ownRank = opponentCount = topCount = coolDown = coolDownEnd = 0;
    std::fill(std::begin(opponents), std::end(opponents), ArenaOpponent {});
    std::fill(std::begin(topPlayers), std::end(topPlayers), TopPlayerEntry {});
    currentOpponent = {};
    return 1;
}

void ArenaProcessor::clear() { unregisterIncoming(kIncoming); }

void ArenaProcessor::requestEnterArena() { sendWords(32); }

void ArenaProcessor::requestRefreshOpponent() { sendWords(33); }

void ArenaProcessor::requestChallenge(int index)
{
    // The index refers to the opponent list held now; while that is empty, every index is refused
    // and nothing is sent.
    if (index < 0 || index >= opponentCount)
        return;
    // A copy, so that a new opponent list does not change whom the running challenge is against.
    currentOpponent = opponents[index];
    sendWords(34, currentOpponent.playerId);
    user().setCurrentBattleType(kArenaBattle);
}

void ArenaProcessor::requestCancelChallenge() { sendWords(35); }

void ArenaProcessor::requestFinishDeploy() { sendDeploy(36, 0); }

void ArenaProcessor::requestResetCoolDown() { sendWords(38); }

void ArenaProcessor::requestPvPBattleRetreat() { sendWords(39, 0); }

void ArenaProcessor::requestRankingTopList() { sendWords(164); }

void ArenaProcessor::updatePerSec()
{
    // The end is a server time: with an end of 1000 and a clock of 940 this gives 60, and from
    // 1000 on it stays 0. The value only falls when this is called again. The subtraction is done
    // in 64 bits so that it cannot overflow.
    coolDown = static_cast<int>(std::max<int64_t>(0, int64_t { coolDownEnd } - serverNow()));
}

void ArenaProcessor::processSelfRanking(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CArenaValue>(record, length)) {
        ownRank = arrived->value;
        post(kArenaRankChanged);
    }
}

void ArenaProcessor::processOpponentList(unsigned, const void* record, unsigned length)
{
    const std::optional<int> count = countEntries(record, length, sizeof(ArenaOpponent));
    if (!count)
        return;
    // A valid but empty record keeps the old opponents and is still announced below; an unreadable
    // one has already returned. If the copy is refused, the count becomes 0 and no challenge is
    // possible.
    if (*count > 0)
        opponentCount = copyEntries<ArenaOpponent>(record, length, opponents).value_or(0);
    post(kArenaOpponentsArrived);
}

void ArenaProcessor::processArenaTopList(unsigned, const void* record, unsigned length)
{
    // The count is read at byte 8 and the entries from byte 12. Both calls below need this same
    // layout, or they would disagree about the record.
    static constexpr CountedRecord kLayout { .countAt = 8, .head = 12 };
    // Unlike the opponent list, an empty top list is not announced, and the old one stays.
    if (countEntries(record, length, sizeof(TopPlayerEntry), kLayout).value_or(0) < 1)
        return;
    topCount = copyEntries<TopPlayerEntry>(record, length, topPlayers, kLayout).value_or(0);
    post(kArenaTopListArrived);
}

void ArenaProcessor::processArenaBattleTimeSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CArenaValue>(record, length)) {
        coolDownEnd = arrived->value;
        // Works out the remaining time at once, so that readers need not wait for the next regular
        // update.
        updatePerSec();
    }
}

// --- Who stands where ---

void ArenaProcessor::processSelfDispatchHeros(unsigned, const void* record, unsigned length)
{
    // Dispatch and deploy records fill the same list, so whichever comes last counts.
    heroBag().selfDeployList.replace(record, length);
}

void ArenaProcessor::processSelfDeployHeros(unsigned, const void* record, unsigned length)
{
    heroBag().selfDeployList.replace(record, length);
}

void ArenaProcessor::processOtherDispatchHeros(unsigned, const void* record, unsigned length)
{
    // Only the enemy's dispatch changes the stage; the player's own just fills its list. A refused
    // record leaves the current stage running.
    if (heroBag().enemyDeployList.replace(record, length))
        GameManager::getInstance()->loadStage(kBattleStage);
}

void ArenaProcessor::processOtherDeployHeros(unsigned, const void* record, unsigned length)
{
    // The deploy record loads no stage; it tells the listeners that the enemy's line-up has been
    // replaced.
    if (heroBag().enemyDeployList.replace(record, length))
        post(kBattleDeployed);
}
