#include "Game/Protocol/GuildProcessor.h"

GuildProcessor* GuildProcessor::_instance = nullptr;

GuildProcessor* GuildProcessor::sharedGuildProcessor()
{
    if (!_instance) {
        _instance = new GuildProcessor;
        _instance->init();
    }
    return _instance;
}

GuildProcessor::~GuildProcessor() { _instance = nullptr; }

int GuildProcessor::init()
{
    clear();
    return 1;
}

void GuildProcessor::clear() { }
