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
    void requestDuplicateDeployFinish() { }

    int currentChapter = 0;
    int currentStage = 0;

private:
    static DuplicateProcessor* _instance;
};
