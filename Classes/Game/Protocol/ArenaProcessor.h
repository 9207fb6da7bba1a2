/*
 * Declares the state and handlers behind the arena's screens. The request methods ask the server,
 * and the process handlers, tied to incoming ids by kIncoming, take records as raw bytes with a
 * length. What is on show, such as ranks, rivals and the top list, lies in public fields, so
 * screens read it straight from the shared instance.
 */
#pragma once

#include "Game/Protocol/ArenaRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// The arena: rivals, ranking and challenges.
class ArenaProcessor : public SharedProcessor<ArenaProcessor> {
public:
    static ArenaProcessor* sharedArenaProcessor();

    virtual int init();
    void clear();

    void requestEnterArena();
    void requestRefreshOpponent();
    void requestChallenge(int index); // of the opponents
    void requestCancelChallenge();
    void requestFinishDeploy();
    void requestResetCoolDown();
    void requestPvPBattleRetreat();
    void requestRankingTopList();
    void updatePerSec();

    int ownRank = 0;
    int opponentCount = 0;
    // A place holds a rival only while its playerId is above 0, so all three start out empty.
    ArenaOpponent opponents[3] {};
    ArenaOpponent currentOpponent {}; // the last one challenged
    int topCount = 0;
    TopPlayerEntry topPlayers[20] {};
    int coolDown = 0; // seconds to the next challenge

private:
    // A point on the server's clock, whereas coolDown is a span in seconds.
    int coolDownEnd = 0; // server time

    void processSelfRanking(unsigned, const void*, unsigned);
    void processOpponentList(unsigned, const void*, unsigned);
    void processSelfDispatchHeros(unsigned, const void*, unsigned);
    void processSelfDeployHeros(unsigned, const void*, unsigned);
    void processOtherDispatchHeros(unsigned, const void*, unsigned);
    void processOtherDeployHeros(unsigned, const void*, unsigned);
    void processArenaTopList(unsigned, const void*, unsigned);
    void processArenaBattleTimeSync(unsigned, const void*, unsigned);

    static const Incoming<ArenaProcessor> kIncoming[];
};

inline ArenaProcessor& arena() { return *ArenaProcessor::sharedArenaProcessor(); }
