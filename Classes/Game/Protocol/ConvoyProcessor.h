#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// Convoys, their members and robbers.
class ConvoyProcessor : public ProtocolProcessor {
public:
    static ConvoyProcessor* shareConvoyProcessor();
    ~ConvoyProcessor() override;

    virtual int init();
    void clear();

private:
    static ConvoyProcessor* _instance;
};
