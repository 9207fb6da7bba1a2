/*
 * Gives a table test a private folder as its sole search path, so that the tables written under
 * config are the ones the manager reads. A test writes its files first and looks rows up
 * afterwards; `one` joins both steps with a reload between them.
 */
#pragma once

#include "Game/Data/ConfigGenres.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/User.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

/// The tables of a folder of its own.
struct TablesTest : GameTest {
    TemporaryFolder folder;
    // Read before the constructor replaces the paths, so that the destructor can put them back.
    std::vector<std::string> searchPaths = engine::files::searchPaths();

    TablesTest()
    {
        engine::files::setSearchPaths({ folder.path });
        engine::files::makeDirectories(folder.path + "config");
        ConfigManager::sharedConfigManager()->init();
        forget();
    }
    ~TablesTest() override
    {
        ConfigManager::purgeConfigManager();
        User::sharedUser()->setStageType(0);
        engine::files::setSearchPaths(searchPaths);
    }
    void write(const char* name, std::string_view content)
    {
        engine::files::write(folder.path + "config/" + name, content);
    }
    /// The record of a table that holds this one row.
    template <class Record> const Record* one(std::string_view header, std::string_view cells)
    {
        const char* file = kConfigGenres[Record::kGenre].file;
        write(file, std::string(header) + "\n" + std::string(cells) + "\n");
        // A table stays in memory once read: without the reload, a second call for the same file
        // would find the earlier row.
        ConfigManager::sharedConfigManager()->reload();
        // Rows count from 1 with the header left out.
        return findConfigByRow<Record>(1);
    }
};
