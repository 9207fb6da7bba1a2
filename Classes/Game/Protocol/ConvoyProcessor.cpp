#include "Game/Protocol/ConvoyProcessor.h"

ConvoyProcessor* ConvoyProcessor::_instance = nullptr;

ConvoyProcessor* ConvoyProcessor::shareConvoyProcessor()
{
    if (!_instance)
        _instance = new ConvoyProcessor;
    return _instance;
}

ConvoyProcessor::~ConvoyProcessor() { _instance = nullptr; }

int ConvoyProcessor::init()
{
    clear();
    return 1;
}

void ConvoyProcessor::clear() { }
