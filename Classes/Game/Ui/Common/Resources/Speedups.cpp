/*
 * Sends a speed-up to the processor that owns the work: city, college, hospital or country war.
 * The research check stands before beginWait, so a research that has already ended leaves no wait
 * open with no answer to close it.
 */
#include "Game/Ui/Common/Resources/Speedups.h"

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"

// Each pair of requests numbers its ways to pay differently.
static constexpr int kSoldiersByProps = 1;
static constexpr int kWorkByProps = 2;

// Training, research and healing ignore the id, while march and transfer ignore propId and count.
// The kind must be one of the six below, since the wait begins before the switch.
void requestSpeedupWithProps(buildingSpeedupType kind, int id, int propId, int count)
{
    if (kind == kSpeedupResearch && homeCollege().getColleageStudyinEntry().workId == -1)
        return; // it has ended meanwhile, and no answer would come
    beginWait();
    switch (kind) {
    case kSpeedupTraining:
        return homeCity().requestBarrackAccelerate(kSoldiersByProps, propId, count);
    case kSpeedupUpgrade:
        return homeCity().requestBuildingUpgradeAccelerate(id, kWorkByProps, propId, count);
    case kSpeedupResearch:
        return homeCollege().requestResearchSubjectAccel(kWorkByProps, propId, count);
    case kSpeedupHealing:
        return HospitalProcessor::sharedHospitalProcessor()->requestHealAccel(kSoldiersByProps, propId, count);
    case kSpeedupMarch:
        return countryWar().requestMoveToCityAccel(id);
    case kSpeedupTransfer:
        return countryWar().requestCountryResourceTransferAccel(id);
    }
}
