#include "Game/Protocol/VersusProcessor.h"

VersusProcessor* VersusProcessor::_instance = nullptr;

VersusProcessor* VersusProcessor::sharedVersusProcessor()
{
    if (!_instance) {
        _instance = new VersusProcessor;
        _instance->init();
    }
    return _instance;
}

VersusProcessor::~VersusProcessor() { _instance = nullptr; }

int VersusProcessor::init()
{
    clear();
    return 1;
}

void VersusProcessor::clear() { }
