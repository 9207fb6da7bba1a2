#include "Game/Data/CSVParser.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Runtime/DBFileSystem.h"
#include "host/Sample.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>

namespace {

/// The tables that the sample game is packed with.
struct SampleTables : GameTest {
    TemporaryFolder folder;
    ConfigManager* tables = ConfigManager::sharedConfigManager();
    DBFileSystem* packages = DBFileSystem::getInstance();

    SampleTables()
    {
        EXPECT_TRUE(packages->openDB(sampleFolder() + "res_release_ad/predata.pkg"));
        packages->setEnable(true);
        tables->init();
    }
    ~SampleTables() override
    {
        ConfigManager::purgeConfigManager();
        packages->close();
        packages->setEnable(false);
    }
};

TEST_F(SampleTables, EveryRowIsFoundByItsKeyAndByItsNumber)
{
    for (const ConfigGenre& genre : kConfigGenres) {
        CSVParser csv;
        ASSERT_TRUE(csv.openFile((std::string("config/") + genre.file).c_str())) << genre.file;
        const int rows = csv.getRowCount() - 1;
        EXPECT_GT(rows, 0) << genre.file;
        EXPECT_EQ(tables->getConfigSizeByGenre(genre.genre), rows) << genre.file << ": two rows have the same key";
        for (int row = 1; row <= rows; ++row) {
            const ConfigData* record = tables->getConfigByRow(row, genre.genre);
            ASSERT_NE(record, nullptr) << genre.file << " row " << row;
            EXPECT_EQ(tables->getConfig(record->id, genre.genre), record) << genre.file << " row " << row;
        }
    }
}

TEST_F(SampleTables, MissingFilesColumnsAndCellsAreEmpty)
{
    std::map<std::string, std::string> headers;
    for (const ConfigGenre& genre : kConfigGenres) {
        const std::string text = engine::files::read(std::string("config/") + genre.file);
        headers[genre.file] = text.substr(0, text.find('\n'));
    }
    packages->close();
    tables->reload();
    for (const ConfigGenre& genre : kConfigGenres)
        EXPECT_EQ(tables->getConfigSizeByGenre(genre.genre), 0) << genre.file;

    const std::vector<std::string> searchPaths = engine::files::searchPaths();
    engine::files::setSearchPaths({ folder.path });
    engine::files::createFolder(folder.path + "config");
    for (const bool isWhole : { true, false }) {
        for (const auto& [file, header] : headers)
            std::ofstream(folder.path + "config/" + file) << (isWhole ? header : "x") << "\n1\n,\n";
        tables->reload();
        for (const ConfigGenre& genre : kConfigGenres)
            EXPECT_LE(tables->getConfigSizeByGenre(genre.genre), 2) << genre.file;
    }
    engine::files::setSearchPaths(searchPaths);
}

} // namespace
