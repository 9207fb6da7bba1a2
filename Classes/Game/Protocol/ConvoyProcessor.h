#pragma once

#include "Game/Protocol/ConvoyRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// Convoys, their members and robbers.
class ConvoyProcessor : public SharedProcessor<ConvoyProcessor> {
public:
    static ConvoyProcessor* shareConvoyProcessor();

    virtual int init();
    void clear();

    void requestConvoyGroupInfo();
    void requestConvoyGroupList();
    void requestConvoyGroupMemberInfo(int groupId);
    /// 1 create, 2 join a group, 3 leave, 4 dismiss, 5 expel a member, 6 invite.
    void requestConvoyGroupOp(int operation, int value);
    void requestConvoyGroupDispatch(int index); // of the tasks, from 0
    void requestConvoyRobberList(int convoyId);
    void requestConvoyGroupAwardList();
    void requestConvoyAward(int awardId);

    int getLeaderIdByGroupId(int groupId) const; // -1 for an unknown group
    /// The first of five members; -1 for an empty group.
    int getCaptainIdInMembers(const GroupMemberMain* members) const;

    int groupCount = 0;
    GroupEntry groups[100] {}; // that can be joined, the player's own first
    ConvoyInfo ownConvoy {}; // convoy id above 0: under way
    S2CGroupInfoSynch ownGroup {}; // group id above 0: the player is in it
    int robberCount = 0;
    ConvoyRobDto robbers[50] {};
    int awardCount = 0;
    ConvoyAwardDto awards[50] {};
    ConvoyInfo detail {}; // that the player looks at

private:
    void processConvoyTaskResponse(unsigned, const void*, unsigned);
    void processConvoyInfoDetail(unsigned, const void*, unsigned);
    void processConvoyRobList(unsigned, const void*, unsigned);
    void processConvoyAwardList(unsigned, const void*, unsigned);
    void processConvoyGroupGroupInfo(unsigned, const void*, unsigned);
    void processConvoyGroupList(unsigned, const void*, unsigned);
    void processConvoyGroupMemberList(unsigned, const void*, unsigned);
    void processConvoyInvateNotity(unsigned, const void*, unsigned);

    static const Incoming<ConvoyProcessor> kIncoming[];
};

inline ConvoyProcessor& convoys() { return *ConvoyProcessor::shareConvoyProcessor(); }
