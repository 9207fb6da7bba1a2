#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// Battles: who stands where, and what happens.
class BattleProcessor : public ProtocolProcessor {
public:
    static BattleProcessor* sharedBattleProcessor();
    ~BattleProcessor() override;

    virtual int init();
    void clear();

    void requestCaptureRobProtect() { }
    void requestConvoyProtect(int) { }
    void requestTransferRobProtect(int) { }
    void requestResourceGatherRobProtect(int) { }
    void processConvoyProtectReady(unsigned, const void*, unsigned) { }
    void processTransferRobProtectReady(unsigned, const void*, unsigned) { }
    void processCaptureRobProtectReady(unsigned, const void*, unsigned) { }
    void processGatherRobProtectReady(unsigned, const void*, unsigned) { }

private:
    static BattleProcessor* _instance;
};
