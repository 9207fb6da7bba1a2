#pragma once

#include "Game/Data/ConfigManager.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "engine/base/Log.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

/// A player on the game connection: every handler runs, settings are empty, and shown tips are kept.
struct ProtocolTest : GameTest {
    TemporaryFolder folder; // for the settings
    std::vector<std::string> lines; // log lines; a tip is one of them

    ProtocolTest()
    {
        engine::setLogObserver([this](std::string_view line) { lines.emplace_back(line); });
        PlayerProcessor::sharedPlayerProcessor()->init();
        forget();
    }
    ~ProtocolTest() override { engine::setLogObserver(nullptr); }

    void table(const std::string& file, std::string_view content)
    {
        GameTest::table(file, content);
        forget();
    }
    bool shown(std::string_view tip) const { return std::ranges::count(lines, tip) > 0; }
};
