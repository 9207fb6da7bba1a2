/*
 * Reads configuration tables from CSV files on first use and answers lookups in them. A lookup
 * goes through tableOf, which picks the versus table if needed and has readTable build a missing
 * one: a record per row, filled by its own class, then indexed. The rows own the records and the
 * other indexes hold plain pointers, so clearing a table ends them all together. Until init() has
 * run nothing is loaded, and lookups give null or an empty list.
 */
#include "Game/Data/ConfigManager.h"

#include "Game/Data/BattleTables.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/CSVParser.h"
#include "Game/Data/ConfigGenres.h"
#include "Game/Data/EditorTables.h"
#include "Game/Data/TextTables.h"
#include "Game/Data/VersusTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Runtime/Post.h"
#include "Game/World/CountryManager.h"
#include "engine/file/Files.h"

namespace {

constexpr EnumConfigGenre kPreloadedGenres[] = { SoundConfig::kGenre, AnimationTemplate::kGenre, kGenreFormatString,
    StringFormatConfig::kGenre, RandNameConfig::kGenre, LoadingConfig::kGenre, GameTipsConfig::kGenre,
    InitValueConfig::kGenre, kGenreClientInitValue };

ConfigManager* instance = nullptr;
// Zeroed at compile time, so the constructors of ConfigClasses in other sources can register in
// whatever order they run without a later initialization wiping their entries.
constinit ConfigManager::Creator creators[kGenreCount] = {}; // filled before main() starts

} // namespace

ConfigManager::ConfigManager()
    : tables(kGenreCount)
{
}

ConfigManager* ConfigManager::sharedConfigManager()
{
    if (!instance)
        instance = new ConfigManager;
    return instance;
}

// The creators outlive the instance, so a new one can load the same classes, but only after its
// own init().
void ConfigManager::purgeConfigManager()
{
    CountryManager::purgeInstance();
    delete instance;
    instance = nullptr;
}

void ConfigManager::registerClass(EnumConfigGenre genre, Creator creator) { creators[genre] = creator; }

ConfigData* ConfigManager::createNewConfig(int genre)
{
    return genre >= 0 && genre < kGenreCount && creators[genre] ? creators[genre]() : nullptr;
}

bool ConfigManager::init()
{
    isReady = true;
    loadPreloadConfigs();
    return true;
}

void ConfigManager::loadPreloadConfigs()
{
    for (const EnumConfigGenre genre : kPreloadedGenres)
        loadConfig(genre);
    // Posted after the loop, when the preloaded tables are in place; the others are read again at
    // their first lookup.
    post(kConfigsLoaded);
}

void ConfigManager::reload()
{
    clearConfigs();
    loadPreloadConfigs();
}

void ConfigManager::clearConfigs()
{
    CountryManager::purgeInstance(); // its graph points at the records
    for (std::optional<Table>& table : tables)
        table.reset();
}

// Applied at each lookup, so a change of stage needs no reload: the normal and the versus table
// can both be in memory, and records of either stay valid.
EnumConfigGenre ConfigManager::getRealConfigEnum(EnumConfigGenre genre)
{
    if (user().getStageType() != kVersusMap)
        return genre;
    switch (genre) {
    case CityConfig::kGenre:
        return VersusCityConfig::kGenre;
    case RoadConfig::kGenre:
        return VersusRoadConfig::kGenre;
    case RoadDetailConfig::kGenre:
        return VersusRoadDetailConfig::kGenre;
    case CityBoundConfig::kGenre:
        return VersusBoundConfig::kGenre;
    case CityEdgeConfig::kGenre:
        return VersusEdgeConfig::kGenre;
    default:
        return genre;
    }
}

void ConfigManager::loadConfig(int genre)
{
    if (isReady && !tables[genre])
        tables[genre] = readTable(kConfigGenres[genre]);
}

bool ConfigManager::checkLoadConfig(int genre)
{
    loadConfig(genre);
    return true;
}

/// Their ids have gaps where points were removed. A vector would drop the last rows, and the editor publish the rest.
static bool isEditedByHand(int genre)
{
    return genre == EditorCityFortConfig::kGenre || genre == EditorCityResourceConfig::kGenre
        || genre == EditorCityBanditConfig::kGenre;
}

ConfigManager::Table ConfigManager::readTable(const ConfigGenre& genre)
{
    CSVParser csv;
    csv.openFile(engine::files::fullPath(std::string("config/") + genre.file).c_str());
    csv.buildColCache();
    const int rowCount = csv.getRowCount();
    const bool isVector = genre.storage == ConfigStorage::Vector && !isEditedByHand(genre.genre);

    Table table;
    table.byRow.resize(rowCount);
    // Ids may run from 0 to the row count: a header and 10 data rows make 11 rows and 12 slots, so
    // id 11 still fits and id 12 is dropped.
    if (isVector)
        table.byId.resize(rowCount + 1);
    for (int row = 1; row < rowCount; ++row) {
        ConfigData* record = createNewConfig(genre.genre);
        table.byRow[row].reset(record);
        record->parseFromCSV(&csv, row);
        // Must come before the placing, which uses the number to find the owner of a record it
        // drops.
        record->row = row;
        isVector ? placeInVector(table, record) : placeInHash(table, record);
    }
    // A second pass, because a later row can still drop an earlier record while rows are being
    // placed; pointers gathered in the first loop could dangle.
    for (const std::unique_ptr<ConfigData>& record : table.byRow) {
        if (!record)
            continue;
        table.inOrder.push_back(record.get());
        // The key is a view into the record's own text, so that text must not change while the
        // table lives. Of two records with the same name the first is found.
        if (record->charId && !isVector)
            table.byName.emplace(*record->charId, record.get());
    }
    return table;
}

/// The first row of an id stays. An id that the table has no slot for is dropped as well.
void ConfigManager::placeInVector(Table& table, ConfigData* record)
{
    // A duplicate or an id out of range destroys the record here, so the caller must not touch it
    // afterwards.
    const bool hasSlot = record->id >= 0 && record->id < std::ssize(table.byId);
    if (hasSlot && !table.byId[record->id])
        table.byId[record->id] = record;
    else
        table.byRow[record->row].reset();
}

/// The last row of an id stays.
void ConfigManager::placeInHash(Table& table, ConfigData* record)
{
    // A new id starts with a null slot. If rows 3 and 7 share an id, row 7 takes the slot and row
    // 3 becomes null.
    ConfigData*& slot = table.byHash[record->id];
    if (slot)
        table.byRow[slot->row].reset();
    slot = record;
}

const ConfigManager::Table* ConfigManager::tableOf(EnumConfigGenre genre)
{
    genre = getRealConfigEnum(genre);
    loadConfig(genre);
    // The pointer stays good until clearConfigs, since the vector of tables keeps its size from
    // the constructor on.
    return tables[genre] ? &*tables[genre] : nullptr;
}

ConfigData* ConfigManager::getConfig(int id, EnumConfigGenre genre, int sub)
{
    // Without this, id -5 with sub 1 would make the key 9995 and find a record that belongs to
    // another id.
    if (id < 0)
        return nullptr;
    const Table* table = tableOf(genre);
    // Computed in 64 bits: a sub of 300000 makes 3000000000, which is refused below instead of
    // wrapping round to some other key.
    const int64_t key = id + int64_t { sub } * 10'000;
    if (!table || key < 0 || key > INT32_MAX)
        return nullptr;
    // A vector table has at least one slot even when its file has no rows, so an empty byId marks
    // a hash table.
    if (!table->byId.empty())
        return key < std::ssize(table->byId) ? table->byId[key] : nullptr;
    const auto found = table->byHash.find(static_cast<int>(key));
    return found == table->byHash.end() ? nullptr : found->second;
}

ConfigData* ConfigManager::getConfigByCharId(const char* name, EnumConfigGenre genre)
{
    const Table* table = tableOf(genre);
    if (!table)
        return nullptr;
    const auto found = table->byName.find(name);
    return found == table->byName.end() ? nullptr : found->second;
}

ConfigData* ConfigManager::getConfigByRow(int row, EnumConfigGenre genre)
{
    const Table* table = tableOf(genre);
    // Also null for the header row and for rows whose record was dropped over its id.
    return table && row >= 0 && row < std::ssize(table->byRow) ? table->byRow[row].get() : nullptr;
}

const std::vector<ConfigData*>& ConfigManager::getAllConfigs(EnumConfigGenre genre)
{
    // Static, because the function returns a reference that must outlive the call.
    static const std::vector<ConfigData*> kNone;
    const Table* table = tableOf(genre);
    return table ? table->inOrder : kNone;
}

int ConfigManager::getConfigSizeByGenre(EnumConfigGenre genre) { return static_cast<int>(getAllConfigs(genre).size()); }
