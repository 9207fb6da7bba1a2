#include "Game/Protocol/FriendProcessor.h"

FriendProcessor* FriendProcessor::_instance = nullptr;

FriendProcessor* FriendProcessor::sharedFriendProcessor()
{
    if (!_instance)
        _instance = new FriendProcessor;
    return _instance;
}

FriendProcessor::~FriendProcessor() { _instance = nullptr; }

int FriendProcessor::init()
{
    clear();
    return 1;
}

void FriendProcessor::clear() { }
