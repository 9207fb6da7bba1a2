/*
 * Declares a shared processor that asks for the fortune tree, for the activation of one fortune
 * and for a reset. It holds the tree in a public record, and a private table lists its incoming
 * handlers.
 */
#pragma once

#include "Game/Protocol/ActivityRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// The fortune tree.
class FortuneProcessor : public SharedProcessor<FortuneProcessor> {
public:
    static FortuneProcessor* sharedFortuneProcessor();

    virtual int init();
    void clear();

    void requestFortuneTreeList();
    void requestFortuneTreeEntryActivate(int fortuneId);
    void requestFortuneTreeReset();
    /// 0 for a fortune that does not exist.
    int getLevel(int fortuneId) const;

    S2CFortuneTree fortuneTree {};

private:
    void processFortuneTreeList(unsigned, const void*, unsigned);

    static const Incoming<FortuneProcessor> kIncoming[];
};
