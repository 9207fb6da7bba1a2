/*
 * Keeps the map's commands in the order they were added. The reader looks at the front with
 * tryGetCommand and must take it out with removeCommand, or it meets the same command again.
 */
#include "Game/World/CountryCommandManager.h"

#include "engine/base/Log.h"

#include <algorithm>

CountryWarCommand* CountryWarCommand::create(int type, int param, int param2)
{
    auto* command = engine::make<CountryWarCommand>();
    command->type = type;
    command->param = param;
    command->param2 = param2;
    return command;
}

void CountryCommandManager::purgeInstance()
{
    if (m_pInstance)
        engine::log("CountryCommandManager purge instance.");
    Singleton::purgeInstance();
}

void CountryCommandManager::addCommand(CountryWarCommand* command)
{
    if (command)
        commands.emplace_back(command);
}

CountryWarCommand* CountryCommandManager::tryGetCommand() const
{
    return commands.empty() ? nullptr : commands.front().get();
}

void CountryCommandManager::removeCommand(CountryWarCommand* command)
{
    // Looks for this very object, not an equal one. An absent command is ignored, and erasing may
    // drop the last reference to it.
    const auto found = std::ranges::find(commands, command, &engine::RefPtr<CountryWarCommand>::get);
    if (found != commands.end())
        commands.erase(found);
}
