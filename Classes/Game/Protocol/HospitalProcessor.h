#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// Healing soldiers. The healing itself is kept with the hospital's building entry.
class HospitalProcessor : public SharedProcessor<HospitalProcessor> {
public:
    static HospitalProcessor* sharedHospitalProcessor();

    virtual int init();
    void clear();

    void requestHealSoldiers(int atOnce, int soldiers);
    void requestHealAccel(int mode, int propId, int count);
    void requestHealAccelBuy(int propId);
    void requestHealCancel();

    /// The seconds left; tells the player when the healing has ended. Called again and again.
    int updateFinishState();

private:
    void processHospitalHealFinish(unsigned, const void*, unsigned);

    static const Incoming<HospitalProcessor> kIncoming[];
};
