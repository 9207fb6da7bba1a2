#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// Friends, their gifts and duels.
class FriendProcessor : public ProtocolProcessor {
public:
    static FriendProcessor* sharedFriendProcessor();
    ~FriendProcessor() override;

    virtual int init();
    void clear();

    void refreshPvpCoolDown() { }

private:
    static FriendProcessor* _instance;
};
