#include "Game/Protocol/ContendProcessor.h"

ContendProcessor* ContendProcessor::_instance = nullptr;

ContendProcessor* ContendProcessor::sharedContendProcessor()
{
    if (!_instance)
        _instance = new ContendProcessor;
    return _instance;
}

ContendProcessor::~ContendProcessor() { _instance = nullptr; }

int ContendProcessor::init()
{
    clear();
    return 1;
}

void ContendProcessor::clear() { }
