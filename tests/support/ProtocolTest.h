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
    /// The game's constants; all others are 0.
    void constants(const std::map<int, int>& values)
    {
        std::string rows = "Type,Value\n1,0\n"; // the table counts from 1, the code from 0
        for (int number = 1; number <= values.rbegin()->first; ++number)
            rows += std::to_string(number + 1) + "," + std::to_string(values.contains(number) ? values.at(number) : 0)
                + "\n";
        table("initvalue.csv", rows);
    }
    bool shown(std::string_view tip) const { return std::ranges::count(lines, tip) > 0; }
};
