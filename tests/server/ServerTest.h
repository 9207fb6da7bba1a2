#pragma once

#include "Game/Data/ConfigManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/Net.h"
#include "host/Sample.h"
#include "sample/server/Server.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

#include <chrono>
#include <thread>

/// Adds the stand-in server to a fixture, over loopback.
template <class Base> struct WithServer : Base {
    static constexpr int kStart = 1'709'611'200; // the clock of the test begins there too
    static constexpr int kFirstZone = 101, kFirstServer = 1;

    sample::Server server { 0, kStart };
    LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();

    WithServer()
    {
        this->useSockets();
        this->forget();
    }
    ~WithServer() override { Net::purgeNet(); }

    /// Runs the client's message loop until something holds, but no longer than its connection, or ten seconds.
    template <class Condition> bool until(Condition holds)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!holds()) {
            if (Net::sharedNet()->getCurrentNetIdx() < 0 || std::chrono::steady_clock::now() > end)
                return false;
            Net::sharedNet()->messageLoop();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    /// Until this message was posted since the last call of forget().
    bool untilPosted(int message)
    {
        return until([&] { return this->posted(message) > 0; });
    }
    /// Both clocks.
    void pass(int seconds)
    {
        this->step(seconds);
        server.step(seconds);
    }

    bool openGateway()
    {
        login.init();
        if (!Net::sharedNet()->open("127.0.0.1", server.getGatewayPort(), false))
            return false;
        login.gatewayIndex = Net::sharedNet()->getCurrentNetIdx();
        login.requestVersion(2024, "");
        return untilPosted(kVersionAccepted);
    }
    bool logIn(const char* account, const char* password)
    {
        login.requestLoginAccount(account, password);
        return untilPosted(kZoneListArrived);
    }
    /// From the zone list to the answer of the game server, which is posted or fills the role.
    bool enterZone(int zoneId, int serverId)
    {
        login.requestSelectZone(login.accountId, zoneId);
        if (!untilPosted(kZoneSelected))
            return false;
        const ZoneItem& zone = login.zones[login.getZoneIdxbyId(zoneId)];
        login.requestLoginGameServer(zone.host, static_cast<unsigned short>(zone.port));
        PlayerProcessor::sharedPlayerProcessor()->requestEnterGame(serverId);
        return until([&] {
            return this->posted(kPlayerHasNoRole) + this->posted(kPlayerRefused) > 0
                || PlayerProcessor::sharedPlayerProcessor()->role.playerId > 0;
        });
    }
    /// The sample's own player, with every list of the start.
    bool enterGame()
    {
        return openGateway() && logIn("player", "secret") && enterZone(kFirstZone, kFirstServer) && untilLoaded();
    }
    /// The pieces come last; with them the game opens its first stage.
    bool untilLoaded() { return untilPosted(kIntegrationArrived) && this->posted(kItemsChanged) > 0; }
};

/// The sample's tables. The stand-in reads them too, so they are open longer than it lives.
struct SampleTablesTest : GameTest {
    TemporaryFolder folder;

    SampleTablesTest()
    {
        DBFileSystem::getInstance()->openDB(sampleFolder() + "res_release_ad/predata.pkg");
        DBFileSystem::getInstance()->setEnable(true);
        ConfigManager::sharedConfigManager()->init();
    }
    ~SampleTablesTest() override
    {
        ConfigManager::purgeConfigManager();
        DBFileSystem::getInstance()->close();
        DBFileSystem::getInstance()->setEnable(false);
    }
};

/// The client's own classes against the server, without screens.
using ServerTest = WithServer<SampleTablesTest>;
