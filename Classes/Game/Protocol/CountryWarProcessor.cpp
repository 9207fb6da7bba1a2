#include "Game/Protocol/CountryWarProcessor.h"

CountryWarProcessor* CountryWarProcessor::_instance = nullptr;

CountryWarProcessor* CountryWarProcessor::sharedCountryWarProcessor()
{
    if (!_instance) {
        _instance = new CountryWarProcessor;
        _instance->init();
    }
    return _instance;
}

CountryWarProcessor::~CountryWarProcessor() { _instance = nullptr; }

int CountryWarProcessor::init()
{
    clear();
    return 1;
}

void CountryWarProcessor::clear() { }
