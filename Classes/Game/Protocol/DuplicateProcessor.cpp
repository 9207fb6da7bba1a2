#include "Game/Protocol/DuplicateProcessor.h"

DuplicateProcessor* DuplicateProcessor::_instance = nullptr;

DuplicateProcessor* DuplicateProcessor::sharedDuplicateProcessor()
{
    if (!_instance)
        _instance = new DuplicateProcessor;
    return _instance;
}

DuplicateProcessor::~DuplicateProcessor() { _instance = nullptr; }

int DuplicateProcessor::init()
{
    clear();
    return 1;
}

void DuplicateProcessor::clear() { }
