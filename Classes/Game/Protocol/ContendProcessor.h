#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// The timed contest.
class ContendProcessor : public ProtocolProcessor {
public:
    static ContendProcessor* sharedContendProcessor();
    ~ContendProcessor() override;

    virtual int init();
    void clear();

    int contestLevel = -1; // -1 until the player's attributes arrive

private:
    static ContendProcessor* _instance;
};
