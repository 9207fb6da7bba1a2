#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

/// Campaign chapters and stages.
class DuplicateProcessor : public ProtocolProcessor {
public:
    static DuplicateProcessor* sharedDuplicateProcessor();
    ~DuplicateProcessor() override;

    virtual int init();
    void clear();

    void requestDuplicateData() { sendWords(28); }

private:
    static DuplicateProcessor* _instance;
};
