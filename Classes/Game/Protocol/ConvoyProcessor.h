#pragma once

#include "Game/Protocol/ConvoyRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// Convoys, their members and robbers.
class ConvoyProcessor : public ProtocolProcessor {
public:
    static ConvoyProcessor* shareConvoyProcessor();
    ~ConvoyProcessor() override;

    virtual int init();
    void clear();
    /// The first member; -1 for an empty group.
    int getCaptainIdInMembers(const GroupMemberMain*) const { return -1; }

    int ownConvoyId = 0; // above 0 while it is on the road
    GroupMemberMain groupMembers[5] {};

private:
    static ConvoyProcessor* _instance;
};
