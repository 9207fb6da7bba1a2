#include "Game/Protocol/ArenaProcessor.h"

ArenaProcessor* ArenaProcessor::_instance = nullptr;

ArenaProcessor* ArenaProcessor::sharedArenaProcessor()
{
    if (!_instance)
        _instance = new ArenaProcessor;
    return _instance;
}

ArenaProcessor::~ArenaProcessor() { _instance = nullptr; }

int ArenaProcessor::init()
{
    clear();
    return 1;
}

void ArenaProcessor::clear() { }
