/*
 * Declares the processor of the points activity, which keeps the last info record for others to
 * read.
 */
#pragma once

#include "Game/Protocol/ActivityRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// The points activity.
class IntegrationProcessor : public SharedProcessor<IntegrationProcessor> {
public:
    static IntegrationProcessor* sharedIntegrationProcessor();

    virtual int init();
    void clear();

    void requestIntegrationInfo();
    void requestIntegrationAward(int awardId);
    // Judged by the last record received, not by a clock, so it changes only when a new one is
    // stored.
    bool isActivityTime() const { return integration.isRunning > 0; }

    S2CIntegration integration {};

private:
    void processIntegrationInfoResult(unsigned, const void*, unsigned);
    void processIntegrationAwardResult(unsigned, const void*, unsigned);

    static const Incoming<IntegrationProcessor> kIncoming[];
};
