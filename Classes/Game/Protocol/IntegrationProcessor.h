#pragma once

#include "Game/Protocol/ActivityRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// The points activity.
class IntegrationProcessor : public ProtocolProcessor {
public:
    static IntegrationProcessor* sharedIntegrationProcessor();
    ~IntegrationProcessor() override;

    virtual int init();
    void clear();

    void requestIntegrationInfo();
    void requestIntegrationAward(int awardId);
    bool isActivityTime() const { return integration.isRunning > 0; }

    S2CIntegration integration {};

private:
    void processIntegrationInfoResult(unsigned, const void*, unsigned);
    void processIntegrationAwardResult(unsigned, const void*, unsigned);

    static IntegrationProcessor* _instance;
    static const Incoming<IntegrationProcessor> kIncoming[2];
};
