#include "Game/Runtime/TipsManager.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/PropTables.h"
#include "Game/Protocol/MagicItemRecords.h"

static TipsManager* instance = nullptr;

TipsManager* TipsManager::sharedConfigTipsManager()
{
    if (!instance)
        instance = new TipsManager;
    return instance;
}

void TipsManager::purgeTipsManager()
{
    delete instance;
    instance = nullptr;
}

const PropMainConfig* TipsManager::addNewMagicItem(const PropEntry* prop)
{
    const auto* config = findConfig<PropMainConfig>(prop->propType);
    if (config && ((config->genre >= 1 && config->genre <= 5) || config->genre == 8))
        newMagicItem = true;
    return config;
}
