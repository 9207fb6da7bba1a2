#pragma once

#include "Game/Data/ConfigData.h"
#include "Game/Runtime/Message.h"

#include <memory>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

inline constexpr Message<> kConfigsLoaded { 9 }; // the tables were (re)loaded, old records are gone

/// A table's file. It is read when somebody first asks for the table; those of the nine that every screen needs are
/// read at the start.
struct ConfigGenre;
/// The read-only configuration tables. Lookups by id, by row and by name take constant time.
class ConfigManager {
public:
    static ConfigManager* sharedConfigManager();
    static void purgeConfigManager();

    /// From here on tables can be loaded. Posts message 9.
    bool init();
    void loadPreloadConfigs();
    /// Forgets every record, so that files from a new package take effect. Posts message 9.
    void reload();
    void clearConfigs();

    /// The record of the key id + sub * 10000, or null.
    ConfigData* getConfig(int id, EnumConfigGenre genre, int sub = 0);
    /// The record named `name`; only hash tables are searched by name.
    ConfigData* getConfigByCharId(const char* name, EnumConfigGenre genre);
    /// The record that came from this row of the file; the first data row is 1.
    ConfigData* getConfigByRow(int row, EnumConfigGenre genre);
    int getConfigSizeByGenre(EnumConfigGenre genre);
    /// In the order of the file.
    const std::vector<ConfigData*>& getAllConfigs(EnumConfigGenre genre);

    void loadConfig(int genre);
    bool checkLoadConfig(int genre);
    /// On the versus map five tables are read from their versus files.
    static EnumConfigGenre getRealConfigEnum(EnumConfigGenre genre);
    static ConfigData* createNewConfig(int genre);

    using Creator = ConfigData* (*)();
    static void registerClass(EnumConfigGenre genre, Creator creator);

private:
    ConfigManager();

    struct Table {
        std::vector<std::unique_ptr<ConfigData>> byRow; // null for row 0 and where another row has the same id
        std::vector<ConfigData*> inOrder;
        std::vector<ConfigData*> byId; // of a vector table
        std::unordered_map<int, ConfigData*> byHash; // of a hash table
        std::unordered_map<std::string_view, ConfigData*> byName;
    };

    /// Null before init().
    const Table* tableOf(EnumConfigGenre genre);
    static Table readTable(const ConfigGenre& genre);
    static void placeInVector(Table& table, ConfigData* record);
    static void placeInHash(Table& table, ConfigData* record);

    bool isReady = false; // init() has been called
    std::vector<std::optional<Table>> tables; // by number
};

/// Makes record classes known to the registry: one line in the source that holds them,
/// static const ConfigClasses<HeroConfig, HeroGradeConfig> kRegistered;
template <class... Records> struct ConfigClasses {
    ConfigClasses() { (registerOne<Records>(Records::kGenre), ...); }
    /// For the second table of a class.
    explicit ConfigClasses(EnumConfigGenre genre) { (registerOne<Records>(genre), ...); }

private:
    template <class Record> static void registerOne(EnumConfigGenre genre)
    {
        ConfigManager::registerClass(genre, []() -> ConfigData* { return new Record; });
    }
};

/// The record of a class's own table: findConfig<HeroConfig>(type), or null.
template <class Record> Record* findConfig(int id, int sub = 0, EnumConfigGenre genre = Record::kGenre)
{
    return static_cast<Record*>(ConfigManager::sharedConfigManager()->getConfig(id, genre, sub));
}

template <class Record> Record* findConfigByRow(int row, EnumConfigGenre genre = Record::kGenre)
{
    return static_cast<Record*>(ConfigManager::sharedConfigManager()->getConfigByRow(row, genre));
}

/// Walks a table in the order of its file: for (const HeroConfig* hero : allConfigs<HeroConfig>())
template <class Record> class allConfigs {
public:
    explicit allConfigs(EnumConfigGenre genre = Record::kGenre)
        : records(ConfigManager::sharedConfigManager()->getAllConfigs(genre))
    {
    }
    struct Iterator {
        ConfigData* const* place;
        Record* operator*() const { return static_cast<Record*>(*place); }
        Iterator& operator++()
        {
            ++place;
            return *this;
        }
        friend bool operator==(Iterator, Iterator) = default;
    };
    Iterator begin() const { return { records.data() }; }
    Iterator end() const { return { records.data() + records.size() }; }
    int size() const { return static_cast<int>(records.size()); }

private:
    const std::vector<ConfigData*>& records;
};
