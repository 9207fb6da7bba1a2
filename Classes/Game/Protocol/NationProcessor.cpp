#include "Game/Protocol/NationProcessor.h"

NationProcessor* NationProcessor::_instance = nullptr;

NationProcessor* NationProcessor::sharedNationProcessor()
{
    if (!_instance)
        _instance = new NationProcessor;
    return _instance;
}

NationProcessor::~NationProcessor() { _instance = nullptr; }

int NationProcessor::init()
{
    clear();
    return 1;
}

void NationProcessor::clear() { }
