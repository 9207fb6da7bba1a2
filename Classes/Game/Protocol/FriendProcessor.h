/*
 * Declares the shared processor for friends and duels and the state that other code reads from it.
 * Three lists of the same type hold the friends, the applicants and the search results, and each
 * is replaced when its answer arrives. Requests go out through the public methods; answers come
 * back through the private handlers in kIncoming, which update the fields and then tell listeners
 * by message.
 */
#pragma once

#include "Game/Protocol/FriendRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// Friends, their gifts and duels.
class FriendProcessor : public SharedProcessor<FriendProcessor> {
public:
    // Capacity of each of the three lists, not just of the friends.
    static constexpr int kMaxFriends = 50;

    /// Players side by side, sorted when they arrive.
    struct FriendList {
        // Only entries below this count are valid; loops and lookups must stop here and not at the
        // array's end.
        int count = 0;
        FriendEntry entries[kMaxFriends] {};
    };

    static FriendProcessor* sharedFriendProcessor();

    virtual int init();
    void clear();

    void requestFriendList();
    void requestFriendApplyList();
    void requestRecommendFriends();
    void requestFriendFind(const char* name);
    void requestApplyAdd(int playerId);
    void requestReplyAdd(int index, int answer); // 0 accept, 1 refuse; of the applications
    void requestDeleteFriend(int index);
    void requestFriendGiftGive(int playerId);
    void requestFriendGiftReceive(int playerId);

    void requestChallenge(int index); // of the friends
    void requestCancelChallenge();
    void requestReplyChallenge(int answer); // 0 accept, 1 refuse; nothing while nobody has asked
    void requestPVPDeployCancel();
    void requestPVPDeployFinish();
    void requestBattleRetreat();

    bool isMyFriend(int playerId) const { return getFriendItemIndexById(playerId) >= 0; }
    int getFriendItemIndexById(int playerId) const; // -1 for nobody
    // Changes the local list only; an unknown player or -1 leaves it as it is.
    void updateDelFriendData(int playerId);
    // Meant to be called once a frame, since the cool-down is counted in calls.
    void refreshPvpCoolDown();

    FriendList friends;
    FriendList applicants;
    FriendList found;
    int challengerId = -1; // -1: nobody has asked
    // Holds 32 characters like the name in FriendEntry, which requestChallenge copies whole; the
    // two sizes must stay equal.
    char challengerName[32] {}; // or the friend whom the player has asked
    int challengerValue = -1;
    int duelRivalId = -1; // the friend whom the player has asked, since the duel's dialog opened
    int challengeCoolDown = 0; // frames after an opponent has cancelled
    // Copied from the friend list when a duel begins.
    FriendEntry opponent {};

private:
    void processFriendList(unsigned, const void*, unsigned);
    void processFriendApplyList(unsigned, const void*, unsigned);
    void processFriendFindList(unsigned, const void*, unsigned);
    void processFriendGiftReceive(unsigned, const void*, unsigned);
    void processOperateResult(unsigned, const void*, unsigned);
    void processPVPChallengeRequest(unsigned, const void*, unsigned);
    void processPVPChallengeResponse(unsigned, const void*, unsigned);
    void processPVPChallengeReplyAgree(unsigned, const void*, unsigned);
    void processPVPChallengeBegin(unsigned, const void*, unsigned);
    void processPVPSelfDispatchHeros(unsigned, const void*, unsigned);
    void processPVPOtherDispatchHeros(unsigned, const void*, unsigned);
    void processPVPSelfDeployHeros(unsigned, const void*, unsigned);
    void processPVPOtherDeployHeros(unsigned, const void*, unsigned);
    void processPVPOtherCancel(unsigned, const void*, unsigned);
    void processPVPOtherFinish(unsigned, const void*, unsigned);
    void processPVPOtherLeave(unsigned, const void*, unsigned);
    // Empty on purpose: id 48 has a handler in the table, but its arrival changes nothing here.
    void processPVPDeployFinish(unsigned, const void*, unsigned) { }

    void applied(const S2CFriendOperation& operation);
    void replied(const S2CFriendOperation& operation);
    void deleted(const S2CFriendOperation& operation);
    void giftGiven(const S2CFriendOperation& operation);

    static const Incoming<FriendProcessor> kIncoming[];
};

// Inside the class the plain name friends means the list, because the member hides this function;
// outside it gives the processor.
inline FriendProcessor& friends() { return *FriendProcessor::sharedFriendProcessor(); }
