/*
 * Sends the requests for healing soldiers and passes on the server's notice that healing has
 * ended. No healing state is held here: updateFinishState reads the hospital's building entry anew
 * on each call.
 */
#include "Game/Protocol/HospitalProcessor.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Runtime/Post.h"

const Incoming<HospitalProcessor> HospitalProcessor::kIncoming[] = {
    { 210, &HospitalProcessor::processHospitalHealFinish },
};

HospitalProcessor* HospitalProcessor::sharedHospitalProcessor() { return shared(); }

int HospitalProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void HospitalProcessor::clear() { unregisterIncoming(kIncoming); }

// The words go out in the opposite order to the parameters: soldiers first, then atOnce.
void HospitalProcessor::requestHealSoldiers(int atOnce, int soldiers) { sendWords(238, soldiers, atOnce); }

void HospitalProcessor::requestHealAccel(int mode, int propId, int count) { sendWords(239, mode, propId, count); }

void HospitalProcessor::requestHealAccelBuy(int propId) { sendWords(240, 0, propId, 0); }

void HospitalProcessor::requestHealCancel() { sendWords(241, 0); }

int HospitalProcessor::updateFinishState()
{
    const BuildingEntry hospital = homeCity().getBuildingEntryByType(kHospital, 0);
    if (hospital.type == -1)
        return 0;
    const int left = BuildingUtils::getHospitalHealLeftTime();
    // A workStart of 1 or more marks healing still on record, so the message comes with each call
    // until that is reset.
    if (left <= 0 && hospital.workStart >= 1) // until the server takes the healing back
        showMessageWarnFormat(429);
    return left;
}

void HospitalProcessor::processHospitalHealFinish(unsigned, const void* record, unsigned)
{
    // The wait ends even when no record came; only the post depends on one.
    endWait();
    if (record)
        post(kHealingFinished);
}
