#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// The arena: rivals, ranking and challenges.
class ArenaProcessor : public ProtocolProcessor {
public:
    static ArenaProcessor* sharedArenaProcessor();
    ~ArenaProcessor() override;

    virtual int init();
    void clear();

    void updatePerSec() { }

    void requestEnterArena() { sendWords(32); }

private:
    static ArenaProcessor* _instance;
};
