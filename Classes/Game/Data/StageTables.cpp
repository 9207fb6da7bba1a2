/*
 * Fills the records of campaign stages, their enemies, the expedition and the advice after a
 * defeat from CSV rows. A record's column table pairs column names with fields, and its
 * parseFromCSV() hands that table to readColumns() for one row. Where the id has to be made up,
 * that step comes after readColumns(). The parsers override a virtual function of ConfigData, so a
 * loader can fill a row through the base class.
 */
#include "Game/Data/StageTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Not read again in this file: what counts is the constructor, which runs at static initialisation
// with the classes as template arguments. A new record class here belongs in this list too. The
// column tables below are constexpr and so ready by then, though they stand after it.
static const ConfigClasses<DuplicateConfig, StageEnemyConfig, SpecialChapterConfig, SpecialStageConfig, FailJumpConfig>
    kRegistered;

// A plain entry puts one column into one field. bracketList() fills a whole array from a single
// named column, such as position[2] from "Position". series() has a number in place of %d and so
// spreads an array over several columns, as npc[3] over three. A new array length in the header
// therefore needs table data to match.
static constexpr Column<DuplicateConfig> kDuplicateColumns[] = {
    { "ChapterID", &DuplicateConfig::chapterID },
    { "StageID", &DuplicateConfig::stageID },
    { "Chapter", &DuplicateConfig::chapter },
    { "ChapterName", &DuplicateConfig::chapterName },
    { "StageName", &DuplicateConfig::stageName },
    { "StageDesc", &DuplicateConfig::stageDesc },
    { "EliteChapterName", &DuplicateConfig::eliteChapterName },
    { "EliteStageName", &DuplicateConfig::eliteStageName },
    { "EliteStageDesc", &DuplicateConfig::eliteStageDesc },
    { "Map", &DuplicateConfig::map },
    { "BattleMap", &DuplicateConfig::battleMap },
    { "City", &DuplicateConfig::city },
    { "Subject", &DuplicateConfig::subject },
    { "EliteSubject", &DuplicateConfig::eliteSubject },
    { "EliteMap", &DuplicateConfig::eliteMap },
    bracketList<&DuplicateConfig::position>("Position"),
    { "MainStageAwardID", &DuplicateConfig::mainStageAwardID },
    { "EliteStageAwardID", &DuplicateConfig::eliteStageAwardID },
    { "MainStageCoin", &DuplicateConfig::mainStageCoin },
    { "EliteStageCoin", &DuplicateConfig::eliteStageCoin },
    bracketList<&DuplicateConfig::stageEnemy1>("StageEnemy1"),
    bracketList<&DuplicateConfig::stageEnemy2>("StageEnemy2"),
    bracketList<&DuplicateConfig::mainBoxAwardID>("MainBoxAwardID"),
    bracketList<&DuplicateConfig::eliteBoxAwardID>("EliteBoxAwardID"),
    bracketList<&DuplicateConfig::starCount>("StarCount"),
    series<&DuplicateConfig::npc>("NPC%d"),
    series<&DuplicateConfig::talk>("Talk%d"),
    series<&DuplicateConfig::type>("Type%d"),
    { "MainTimes", &DuplicateConfig::mainTimes },
    { "EliteTimes", &DuplicateConfig::eliteTimes },
};

void DuplicateConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kDuplicateColumns, *csv, row);
    // The chapter takes the lower four digits and the stage those above: chapter 3, stage 12 give
    // 3 + 120,000 = 120003. Ids stay distinct only while chapterID is between 0 and 9999, since
    // chapter 10003 of stage 11 would give the same number. It must follow readColumns(), as both
    // parts are 0 until then.
    id = chapterID + stageID * 10'000;
}

static constexpr Column<StageEnemyConfig> kStageEnemyColumns[] = {
    { "HeroType", &StageEnemyConfig::heroType },
    { "ChapterId", &StageEnemyConfig::chapterId },
    { "StageId", &StageEnemyConfig::stageId },
    { "HeroName", &StageEnemyConfig::heroName },
    { "CellposStr", &StageEnemyConfig::cellposStr },
    { "HeroLevel", &StageEnemyConfig::heroLevel },
    { "HeroGrade", &StageEnemyConfig::heroGrade },
    { "TechGrade", &StageEnemyConfig::techGrade },
    { "TechLevel1", &StageEnemyConfig::techLevel1 },
    { "TechLevel2", &StageEnemyConfig::techLevel2 },
    { "TechLevel3", &StageEnemyConfig::techLevel3 },
    { "AttriAdd", &StageEnemyConfig::attriAdd },
    { "StageName", &StageEnemyConfig::stageName },
    { "MaskType", &StageEnemyConfig::maskType },
};

// None of the columns is mapped to id, so the rows are numbered in the order in which they are
// parsed.
void StageEnemyConfig::parseFromCSV(CSVParser* csv, int row)
{
    // Shared by all rows and kept from one load to the next. If a first load of 300 rows gives ids
    // 1 to 300, the next begins at 301, so an id must not be stored as a lasting reference to an
    // enemy. The plain int also means that rows are to be parsed on one thread at a time.
    static int lastId = 0;
    readColumns(*this, kStageEnemyColumns, *csv, row);
    // Raised before use, so the first id is 1 and 0 is not given out.
    id = ++lastId;
}

static constexpr Column<SpecialChapterConfig> kSpecialChapterColumns[] = {
    { "ChapterId", &SpecialChapterConfig::id },
    { "Name", &SpecialChapterConfig::name },
    { "OpenLevel", &SpecialChapterConfig::openLevel },
};

void SpecialChapterConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kSpecialChapterColumns, *csv, row);
}

// SpecialID is the key. ChapterId and StageId are ordinary fields here, so the id can't be worked
// out from them as it can for DuplicateConfig.
static constexpr Column<SpecialStageConfig> kSpecialStageColumns[] = {
    { "SpecialID", &SpecialStageConfig::id },
    { "ChapterId", &SpecialStageConfig::chapterId },
    { "StageId", &SpecialStageConfig::stageId },
    { "ChapterName", &SpecialStageConfig::chapterName },
    { "StageName", &SpecialStageConfig::stageName },
    { "HeroType", &SpecialStageConfig::heroType },
    { "HeroKind", &SpecialStageConfig::heroKind },
    series<&SpecialStageConfig::outDegree>("OutDegree%d"),
    { "HLevelL", &SpecialStageConfig::hLevelL },
    { "HLevelH", &SpecialStageConfig::hLevelH },
    { "HGradeL", &SpecialStageConfig::hGradeL },
    { "HGradeH", &SpecialStageConfig::hGradeH },
    { "TLevelL", &SpecialStageConfig::tLevelL },
    { "TLevelH", &SpecialStageConfig::tLevelH },
    { "TGradeL", &SpecialStageConfig::tGradeL },
    { "TGradeH", &SpecialStageConfig::tGradeH },
    { "AttrAddL", &SpecialStageConfig::attrAddL },
    { "AttrAddH", &SpecialStageConfig::attrAddH },
    series<&SpecialStageConfig::degreeDrop>("DegreeDrop%d"),
    { "HeroExp", &SpecialStageConfig::heroExp },
    { "Desc", &SpecialStageConfig::desc },
};

void SpecialStageConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kSpecialStageColumns, *csv, row); }

// The -1 on Category turns a count from 1 into the field's count from 0: a 1 in the table is
// stored as 0.
static constexpr Column<FailJumpConfig> kFailJumpColumns[] = {
    { "TypeID", &FailJumpConfig::id },
    { "Category", &FailJumpConfig::category, -1 },
    { "Title", &FailJumpConfig::title },
    { "Desc", &FailJumpConfig::desc },
    { "Icon", &FailJumpConfig::icon },
};

void FailJumpConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kFailJumpColumns, *csv, row); }
