/*
 * Checks the tables inside the sample game's package, both their form and whether their rows agree
 * with each other and with the constants in the code. The fixture opens the package, enables it
 * and only then lets ConfigManager read the tables; afterwards it takes these steps back. Most
 * tests walk through all rows of a table and look up what they refer to, and the last one takes
 * the package away to see that absent data leaves the tables empty.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/CSVParser.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/ConfigGenres.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/FortuneTables.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/DBFileSystem.h"
#include "host/Sample.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

#include <array>
#include <fstream>
#include <map>
#include <set>

namespace {

/// The tables that the sample game is packed with.
struct SampleTables : GameTest {
    TemporaryFolder folder;
    ConfigManager* tables = ConfigManager::sharedConfigManager();
    DBFileSystem* packages = DBFileSystem::getInstance();

    // The package has to be open and enabled before init, because the tables are read out of it:
    // once it is closed, a reload finds no rows.
    SampleTables()
    {
        EXPECT_TRUE(packages->openDB(sampleFolder() + "res_release_ad/predata.pkg"));
        packages->setEnable(true);
        tables->init();
    }
    // The manager is purged along with the package, so that no later test works with the sample's
    // rows.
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
        // The header is row 0 and is not counted, so data rows run from 1 to this number.
        const int rows = csv.getRowCount() - 1;
        EXPECT_GT(rows, 0) << genre.file;
        // The manager counts records by key, so two rows with one key make its size smaller than
        // the number of rows in the file.
        EXPECT_EQ(tables->getConfigSizeByGenre(EnumConfigGenre { genre.genre }), rows)
            << genre.file << ": two rows have the same key";
        for (int row = 1; row <= rows; ++row) {
            const ConfigData* record = tables->getConfigByRow(row, EnumConfigGenre { genre.genre });
            ASSERT_NE(record, nullptr) << genre.file << " row " << row;
            // Compares addresses, not contents: the key has to lead back to the very record that
            // the row number gave.
            EXPECT_EQ(tables->getConfig(record->id, EnumConfigGenre { genre.genre }), record)
                << genre.file << " row " << row;
        }
    }
}

/// Whether the thing of an award triple has a row of its own.
bool exists(int type, int param)
{
    switch (type) {
    case 0:
        return true;
    case 1:
    case 2:
        return findConfig<MoneyConfig>(type, param);
    case 3:
    case 4:
        return findConfig<HeroConfig>(param);
    case 5:
    case 6:
        return findConfig<ItemConfig>(param);
    case 7:
        return findConfig<PropMainConfig>(param);
    case 8:
        return findConfig<BoxConfig>(param);
    default:
        return false;
    }
}

TEST_F(SampleTables, RowsNameOnlyWhatExists)
{
    for (const HeroConfig* hero : allConfigs<HeroConfig>()) {
        // Heroes marked as breed may lack a skill row; the others may not.
        EXPECT_TRUE(hero->breed || findConfig<HeroSkillConfig>(hero->id)) << hero->name;
        // A passive of 0 is an empty slot, as is a clip of 0 in the animations below.
        for (const int passive : hero->passive)
            EXPECT_TRUE(!passive || findConfig<PassiveConfig>(passive)) << hero->name;
        for (const DropSoulDuplicateInfo& stage : hero->dropStageId)
            EXPECT_TRUE(findConfig<DuplicateConfig>(stage.chapter, stage.stage)) << hero->name;
    }
    // An award has five places; the unused ones have type 0, which exists accepts.
    for (const AwardConfig* award : allConfigs<AwardConfig>())
        for (int i = 0; i < 5; ++i)
            EXPECT_TRUE(exists(award->type[i], award->param[i])) << award->name;
    for (const StageEnemyConfig* enemy : allConfigs<StageEnemyConfig>())
        EXPECT_TRUE(findConfig<HeroConfig>(enemy->heroType)) << enemy->row;
    for (const RoadConfig* road : allConfigs<RoadConfig>())
        EXPECT_TRUE(findConfig<CityConfig>(road->cityID1) && findConfig<CityConfig>(road->cityID2)) << road->id;
    for (const TaskGuideConfig* step : allConfigs<TaskGuideConfig>())
        EXPECT_GE(step->focusUi, 0) << step->desc;
    for (const AnimationTemplate* animation : allConfigs<AnimationTemplate>())
        for (const int clip : animation->clips)
            EXPECT_TRUE(!clip || findConfig<AnimationClipConfig>(clip)) << animation->id;
}

TEST_F(SampleTables, HeroesOfOneGenderShareTheirVoice)
{
    std::map<int, std::array<int, 3>> voices;
    for (const HeroConfig* hero : allConfigs<HeroConfig>())
        if (!hero->breed) {
            const std::array voice { hero->clientDeploy, hero->clientCast, hero->clientDeath };
            // emplace stores the voice only if the gender is new and returns the stored entry
            // either way. The first hero of a gender thus sets the voice and the later ones are
            // compared with it.
            EXPECT_EQ(voices.emplace(hero->gender, voice).first->second, voice) << hero->name;
        }
}

TEST_F(SampleTables, EveryBonusOfThePlayerHasARow)
{
    using Bonuses = S2CStateAttribute;
    // Turns a number of rows into bytes, one float for each, to compare it with the size of a
    // field group: 3 rows have to match 12 bytes. A row added to a table therefore needs a float
    // in the record, and the other way round.
    const auto rows = [this](EnumConfigGenre genre) { return tables->getConfigSizeByGenre(genre) * sizeof(float); };
    EXPECT_EQ(rows(StrengthConfig::kGenre), sizeof(Bonuses::strength));
    // The distance between two offsets covers everything declared from fortune up to college, so
    // this depends on the order of the fields.
    EXPECT_EQ(rows(FortuneTypeConfig::kGenre), offsetof(Bonuses, college) - offsetof(Bonuses, fortune));
    EXPECT_EQ(rows(CollegeSubjectConfig::kGenre), offsetof(Bonuses, building) - offsetof(Bonuses, college));
    EXPECT_EQ(rows(BuildingEffectConfig::kGenre), sizeof(Bonuses::building));
    EXPECT_EQ(rows(TotalAttributeConfig::kGenre), sizeof(Bonuses::total));
}

TEST_F(SampleTables, NoRankAsksForWhatOnlyALaterOneOpens)
{
    // Leads from a task type to the feature that the task needs. Types that are not listed are not
    // checked, so a new task type that depends on a feature needs an entry here.
    static const std::map<int, GameFeature> kNeeded { { 4, kConvoyFeature }, { 5, kAttackFeature },
        { 6, kRecruitmentFeature }, { 9, kGatherFeature }, { 11, kCollegeFeature }, { 14, kCountryWarFeature },
        { 16, kGatherFeature }, { 17, kBanditFeature }, { 18, kDevelopFeature }, { 19, kAttackFeature },
        { 20, kGuardFeature } };
    for (const PeerageTaskConfig* task : allConfigs<PeerageTaskConfig>())
        if (const auto needed = kNeeded.find(task->taskType); needed != kNeeded.end()) {
            // The feature may open at the task's own rank or earlier: a task of rank 4 may need
            // what opens at 4, but not at 5.
            EXPECT_LE(findConfig<GuideOpenConfig>(needed->second)->peerage, task->peerage) << task->id;
        }
}

TEST_F(SampleTables, TheShopSellsWhatRulesTake)
{
    std::set<int> sold;
    // goodsParam is a prop number only when the goods are props, so offers of other types are left
    // out; their numbers could otherwise pass for a token.
    for (const MallCommonConfig* offer : allConfigs<MallCommonConfig>())
        if (offer->goodsType == kAwardProp)
            sold.insert(offer->goodsParam);
    for (const int token : { kPassage, kNameLetter, kContestTicket, kRaidToken, kLockTicket, kConvoyToken, kRobToken,
             kItemExchangeTicket, kTacticToken })
        EXPECT_TRUE(sold.contains(token)) << findConfig<PropMainConfig>(token)->name;
}

// Drops the first letter of the name before searching, because its case differs inside a sentence:
// "aptain's portrait" is found in both spellings. The name must not be empty, or substr(1) would
// throw.
TEST_F(SampleTables, ARankPromisesOnlyThePortraitsThatItUnlocks)
{
    // "Captain" is "The captain's portrait" there.
    for (const GuideChapterConfig* chapter : allConfigs<GuideChapterConfig>())
        for (const PeeragePortraitConfig* portrait : allConfigs<PeeragePortraitConfig>())
            if (chapter->openSystem.find(portrait->name.substr(1) + "'s portrait") != std::string::npos) {
                // A chapter's id is compared directly with the rank that unlocks the portrait, so
                // chapters and ranks share their numbers.
                EXPECT_EQ(portrait->peerage, chapter->id) << portrait->name;
            }
}

TEST_F(SampleTables, MissingFilesColumnsAndCellsAreEmpty)
{
    std::map<std::string, std::string> headers;
    // The headers have to be read while the package is still open, since they serve below to write
    // files with the right columns.
    for (const ConfigGenre& genre : kConfigGenres) {
        const std::string text = engine::files::read(std::string("config/") + genre.file);
        headers[genre.file] = text.substr(0, text.find('\n'));
    }
    packages->close();
    tables->reload();
    for (const ConfigGenre& genre : kConfigGenres)
        EXPECT_EQ(tables->getConfigSizeByGenre(EnumConfigGenre { genre.genre }), 0) << genre.file;

    const std::vector<std::string> searchPaths = engine::files::searchPaths();
    engine::files::setSearchPaths({ folder.path });
    engine::files::makeDirectories(folder.path + "config");
    // The first round uses the real headers above short rows, the second a header of "x" that
    // names none of the columns.
    for (const bool isWhole : { true, false }) {
        // The row "1" ends after its first cell and "," has two empty ones. The stream is a
        // temporary, so each file is closed and complete before the reload.
        for (const auto& [file, header] : headers)
            std::ofstream(folder.path + "config/" + file) << (isWhole ? header : "x") << "\n1\n,\n";
        tables->reload();
        // Two lines make at most two records, and fewer if their keys coincide.
        for (const ConfigGenre& genre : kConfigGenres)
            EXPECT_LE(tables->getConfigSizeByGenre(EnumConfigGenre { genre.genre }), 2) << genre.file;
    }
    // The checks above use EXPECT, which carries on after a failure, so the paths are put back
    // even then.
    engine::files::setSearchPaths(searchPaths);
}

} // namespace
