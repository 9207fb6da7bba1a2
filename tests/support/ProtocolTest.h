#pragma once

#include "Game/Data/ConfigManager.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "engine/base/Log.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

/// A player on the game connection: every handler runs, tables are what the test writes, and shown tips are kept.
struct ProtocolTest : GameTest {
    TemporaryFolder folder;
    std::vector<std::string> searchPaths = engine::files::searchPaths();
    std::vector<std::string> lines; // log lines; a tip is one of them

    ProtocolTest()
    {
        engine::files::setSearchPaths({ folder.path });
        engine::files::createFolder(folder.path + "config");
        ConfigManager::sharedConfigManager()->init();
        engine::setLogObserver([this](std::string_view line) { lines.emplace_back(line); });
        PlayerProcessor::sharedPlayerProcessor()->init();
        forget();
    }
    ~ProtocolTest() override
    {
        engine::setLogObserver(nullptr);
        ConfigManager::purgeConfigManager();
        engine::files::setSearchPaths(searchPaths);
    }
    /// The header and the rows of a table, such as table("hero.csv", "Type,Camp\n7,1\n").
    void table(const char* name, std::string_view content)
    {
        engine::files::write(folder.path + "config/" + name, content);
        ConfigManager::sharedConfigManager()->reload();
        forget();
    }
    bool shown(std::string_view tip) const { return std::ranges::count(lines, tip) > 0; }
};
