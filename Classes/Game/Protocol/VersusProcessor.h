#pragma once

#include "Game/Protocol/VersusRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// The versus event: two camps of players fight for the cities of a map of their own.
class VersusProcessor : public SharedProcessor<VersusProcessor> {
public:
    static VersusProcessor* sharedVersusProcessor();

    virtual int init();
    void clear();

    void requestVersusInfo();
    void requestVersusJoinInfo();
    void requestVersusQuitInfo();
    void requestVersusMatchInfo();
    void requestVersusCloseUI();
    void requestVersusSituationInfo();
    void requestRecvDungeonRankAward(int level, int choice); // one of 1 to 3
    void requestRecvDungeonRankAwardWeek(int level);
    void requestChallengeList();

    int getSelfCamp() const { return info.ownCamp; }
    int getSelfMainCityId() const; // 0 before the player has joined
    bool isJoin() const;
    /// Picks the most valuable player out of the situation.
    void calculateMVP();

    S2CVersusInfo info {};
    S2CDungeonPlayerInfoList players {};
    S2CDungeonPlayerInfoList ranking {};
    S2CVersusSelf ownSituation {};
    S2CDungeonSituationMemberList situation {};
    int challengeCount = 0;
    DungeonChallengeDTO challenges[20] {};
    int mvpId = 0;
    int chosenRankAward = -1; // that the player last asked for

private:
    void processVersusInfoResult(unsigned, const void*, unsigned);
    void processVersusPlayerResult(unsigned, const void*, unsigned);
    void processSituationSelfResult(unsigned, const void*, unsigned);
    void processSituationAllResult(unsigned, const void*, unsigned);
    void processChallengeListResult(unsigned, const void*, unsigned);
    void processVersusRankListResult(unsigned, const void*, unsigned);

    static const Incoming<VersusProcessor> kIncoming[];
};

inline VersusProcessor& versus() { return *VersusProcessor::sharedVersusProcessor(); }
