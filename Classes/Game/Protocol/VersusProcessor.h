#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// The versus map.
class VersusProcessor : public ProtocolProcessor {
public:
    static VersusProcessor* sharedVersusProcessor();
    ~VersusProcessor() override;

    virtual int init();
    void clear();

    int getSelfCamp() { return 0; }
    int getSelfMainCityId() { return 0; }

private:
    static VersusProcessor* _instance;
};
