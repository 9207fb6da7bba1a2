/*
 * Asks for the points activity and its awards and handles the two answers. The info answer
 * replaces the stored integration record and is then announced by a post; the award answer is only
 * shown to the player and leaves that record as it was.
 */
#include "Game/Protocol/IntegrationProcessor.h"

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Runtime/Post.h"

const Incoming<IntegrationProcessor> IntegrationProcessor::kIncoming[] = {
    { 336, &IntegrationProcessor::processIntegrationInfoResult },
    { 337, &IntegrationProcessor::processIntegrationAwardResult },
};

IntegrationProcessor* IntegrationProcessor::sharedIntegrationProcessor() { return shared(true); }

int IntegrationProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void IntegrationProcessor::clear() { unregisterIncoming(kIncoming); }

void IntegrationProcessor::requestIntegrationInfo() { sendWords(403, 0); }

void IntegrationProcessor::requestIntegrationAward(int awardId) { sendWords(404, awardId); }

void IntegrationProcessor::processIntegrationInfoResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CIntegration>(record, length)) {
        integration = *arrived;
        post(kIntegrationArrived);
    }
}

void IntegrationProcessor::processIntegrationAwardResult(unsigned, const void* record, unsigned length)
{
    endWait();
    auto answer = copyHead<S2CCommonAwardResult>(record, length);
    // The answer may stop short of the full struct. It must reach past result to be judged at all,
    // so a short refusal still brings the warning, while the award tips need the complete record.
    if (length < offsetof(S2CCommonAwardResult, value))
        return;
    if (answer.result != 0)
        showMessageWarn("receive failed");
    else if (length >= sizeof(answer))
        showAwardTips(&answer);
}
