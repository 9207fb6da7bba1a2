#include "Game/Data/CSVParser.h"
#include "Game/Data/ConfigManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

#include <filesystem>
#include <set>

namespace {

/// Every table of the sample game, read once.
struct SampleTables : GameTest {
    TemporaryFolder folder;
    std::vector<std::string> searchPaths = engine::files::searchPaths();
    ConfigManager* tables = ConfigManager::sharedConfigManager();

    SampleTables()
    {
        engine::files::setSearchPaths({ std::filesystem::absolute("sample/res").string() + "/" });
        tables->init();
    }
    ~SampleTables() override
    {
        ConfigManager::purgeConfigManager();
        engine::files::setSearchPaths(searchPaths);
    }
    static std::string textOf(const ConfigGenre& genre)
    {
        return engine::files::read(std::string("config/") + genre.file);
    }
    /// What the registry makes of other files in place of the sample's.
    void readFrom(const std::string& path)
    {
        engine::files::setSearchPaths({ path });
        tables->reload();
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
    engine::files::createFolder(folder.path + "config");
    std::map<std::string, std::string> headers;
    for (const ConfigGenre& genre : kConfigGenres) {
        const std::string text = textOf(genre);
        headers[genre.file] = text.substr(0, text.find('\n'));
    }
    readFrom(folder.path);
    for (const ConfigGenre& genre : kConfigGenres)
        EXPECT_EQ(tables->getConfigSizeByGenre(genre.genre), 0) << genre.file;

    for (const std::string_view form : { "whole header", "no header" }) {
        for (const auto& [file, header] : headers)
            engine::files::write(folder.path + "config/" + file, (form == "whole header" ? header : "x") + "\n1\n,\n");
        readFrom(folder.path);
        for (const ConfigGenre& genre : kConfigGenres)
            EXPECT_LE(tables->getConfigSizeByGenre(genre.genre), 2) << genre.file;
    }
}

} // namespace
