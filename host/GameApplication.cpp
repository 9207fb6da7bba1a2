/*
 * Puts a fixed gateway address over the one in the game's options. The constructor splits the
 * address once, and Gateway::choose writes it both when the configs have loaded and after the
 * launch, so that options read in between do not win.
 */
#include "host/GameApplication.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Runtime/MessageCenter.h"

GameApplication::GameApplication(const std::string& hostAndPort)
{
    const size_t colon = hostAndPort.rfind(':');
    gateway.host = hostAndPort.substr(0, colon);
    // Without a colon the port is 0, and choose then leaves the port of the options alone.
    gateway.port = colon == std::string::npos ? 0 : std::atoi(hostAndPort.c_str() + colon + 1);
    // The options are read again when the packages have been opened.
    MessageCenter::sharedMessageCenter()->addObserver(&gateway, &Gateway::choose, kConfigsLoaded);
}

bool GameApplication::launch()
{
    const bool started = ApplicationDelegate::launch();
    gateway.choose();
    return started;
}

void GameApplication::Gateway::choose()
{
    GameOptions::GetInst()->intraGatewayServerIp = host;
    if (port > 0)
        GameOptions::GetInst()->intraGatewayServerPort = port;
}
