#pragma once

#include "Game/Protocol/ContendRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// The daily contest: a saved team waits for an opponent, and all heroes fight at one grade and one level.
class ContendProcessor : public SharedProcessor<ContendProcessor> {
public:
    static ContendProcessor* sharedContendProcessor();

    virtual int init();
    void clear();

    void requestContendEnterContend();
    void requestContendLeaveContend();
    void requestContendOptionHeros();
    void requestContendSaveDeploy(int);
    void requestContendChallengeWait();
    void requestContendCancelChallengeWaiting();
    void requestContendDeployCancel();
    void requestContendDeployFinish();
    void requestContendBattleRetreat();
    void requestContendLeaveContinueWatcher();
    void requestContendAllChallenge();
    void requestContendSelfChallenge();
    void requestContendInvite();
    void requestContendWatcherEnter();

    bool isWaittingContend() const { return waiting.ownPlace > 0; }
    bool isInContendTime() const;
    /// Source and type -1 when the hero may not be chosen.
    SelectableHero getSelectableHeroByType(int heroType) const;

    bool isResultPending = false; // a result waits until the next opponent has come
    std::vector<SelectableHero> selectableHeroes;
    int commonGrade = 0;
    int commonLevel = 0;
    S2CContendTeam savedTeam {};
    S2CContendWait waiting {};
    S2CContendState state {};
    S2CContendPlayers players {};
    S2CContendPlayers watchedPlayers {}; // of the battle that was watched; the battle scene keeps them
    S2CContendBegin begin {};
    int recordCount = 0;
    ContendRecord records[20] {};
    int contestLevel = -1; // last shown; -1 until the player's attributes arrive

private:
    void processContendOptionHerosSync(unsigned, const void*, unsigned);
    void processContendDispatchHerosSync(unsigned, const void*, unsigned);
    void processContendChallengeWaitSync(unsigned, const void*, unsigned);
    void processContendChallengeStateSync(unsigned, const void*, unsigned);
    void processContendChallengePlayerSync(unsigned, const void*, unsigned);
    void processContendChallengeBegin(unsigned, const void*, unsigned);
    void processContendSelfDispatchHeros(unsigned, const void*, unsigned);
    void processContendOtherDispatchHeros(unsigned, const void*, unsigned);
    void processContendOtherCancel(unsigned, const void*, unsigned);
    void processContendOtherFinish(unsigned, const void*, unsigned);
    void processContendDeployFinish(unsigned, const void*, unsigned) { }
    void processContendChanllengeReady(unsigned, const void*, unsigned);
    void processContendSelfDeployHeros(unsigned, const void*, unsigned);
    void processContendOtherDeployHeros(unsigned, const void*, unsigned);
    void processContendOtherLeave(unsigned, const void*, unsigned);
    void processContendChallengeList(unsigned, const void*, unsigned);

    void addOwnHeroes(int camp);

    static const Incoming<ContendProcessor> kIncoming[];
};

inline ContendProcessor& contest() { return *ContendProcessor::sharedContendProcessor(); }
