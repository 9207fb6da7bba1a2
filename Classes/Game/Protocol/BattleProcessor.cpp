#include "Game/Protocol/BattleProcessor.h"

BattleProcessor* BattleProcessor::_instance = nullptr;

BattleProcessor* BattleProcessor::sharedBattleProcessor()
{
    if (!_instance)
        _instance = new BattleProcessor;
    return _instance;
}

BattleProcessor::~BattleProcessor() { _instance = nullptr; }

int BattleProcessor::init()
{
    clear();
    return 1;
}

void BattleProcessor::clear() { }
