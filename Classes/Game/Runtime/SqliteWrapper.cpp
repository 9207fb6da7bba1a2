/*
 * Keeps files as rows of one SQLite table, whose table and column names come from `config`. open()
 * has to succeed first: it finds or copies the package, opens it, probes it for damage and checks
 * the table. After that get() and exist() each reuse one prepared statement, while the other
 * queries prepare and finalize theirs on each call.
 */
#include "Game/Runtime/SqliteWrapper.h"

#include "engine/base/Log.h"
#include "engine/device/MessageBox.h"
#include "engine/file/Files.h"

#include <cstdarg>
#include <sqlite3.h>
#include <utility>

using namespace engine;

// SQLITE_STATIC means that SQLite doesn't copy the text, so it must outlive the stepping. get()
// and exist() leave the old pointer bound after their reset, but bind a new one before they step
// again.
static void bindText(sqlite3_stmt* statement, int index, std::string_view text)
{
    sqlite3_bind_text(statement, index, text.data(), int(text.size()), SQLITE_STATIC);
}

/// To the end, and gone.
static bool run(sqlite3_stmt* statement)
{
    // Finalizing null does nothing, so the result of a failed prepare() can be passed straight in
    // and gives false.
    const bool done = statement && sqlite3_step(statement) == SQLITE_DONE;
    sqlite3_finalize(statement);
    return done;
}

bool SqliteWrapper::isConfigValid() const
{
    return !config.table.empty() && !config.path.empty() && !config.content.empty();
}

bool SqliteWrapper::open(const std::string& name)
{
    // A second open() without close() is refused, as it would overwrite the handle still in use.
    if (name.empty() || !isConfigValid() || database)
        return false;
    if (const std::string path = files::fullPath(name); !openFile(path)) {
        const std::string copy = files::writablePath() + "res/" + name;
        // For "packs/a.db" this makes "res/packs" in the writable folder. The "res/" ensures that
        // there is a slash to cut at.
        files::makeDirectories(copy.substr(0, copy.rfind('/')));
        if (!files::copy(path, copy)) {
            showNativeBox("STAGE NOT ENOUGH", "Warn");
            return false;
        }
        if (!openFile(copy))
            return false;
    }
    // SQLite opens a file without reading its content, so damage shows only when a query runs.
    if (isDamaged()) {
        log("SqliteWrapper: %s is damaged", name.c_str());
        close();
        return false;
    }
    // Without a slash rfind() gives npos, and adding 1 wraps to 0: the whole name stays.
    packageName = name.substr(name.rfind('/') + 1);
    if (!checkTable())
        log("SqliteWrapper: %s has no readable files", name.c_str());
    return true;
}

bool SqliteWrapper::openFile(const std::string& path)
{
    // Only the package without a file may be made: it lives as long as it is open.
    const int flags = SQLITE_OPEN_READWRITE | (path.empty() ? SQLITE_OPEN_CREATE : 0);
    if (sqlite3_open_v2(path.c_str(), &database, flags, nullptr) == SQLITE_OK)
        return true;
    // SQLite usually leaves a handle even when opening fails. It is freed and set to null here, so
    // that open() can try the copy.
    close();
    return false;
}

/// Reads one row and walks the index: reading a whole package, or only finding all its rows, would delay every start.
bool SqliteWrapper::isDamaged()
{
    for (const char* query : { "SELECT 1 FROM \"%w\" NOT INDEXED LIMIT 1", "SELECT count(*) FROM \"%w\"" }) {
        sqlite3_stmt* statement = prepare(query, config.table.c_str());
        // Preparing reads the schema and may already fail on a damaged file; the connection then
        // holds the error.
        const int result = statement ? sqlite3_step(statement) : sqlite3_errcode(database);
        sqlite3_finalize(statement);
        // Other errors don't count as damage. A missing table gives SQLITE_ERROR and passes, so
        // that checkTable() can still make it.
        if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT)
            return true;
    }
    return false;
}

// The statements go first, because sqlite3_close() refuses while one is left. Each pointer becomes
// null, so closing twice does no harm.
void SqliteWrapper::close()
{
    sqlite3_finalize(std::exchange(select, nullptr));
    sqlite3_finalize(std::exchange(find, nullptr));
    sqlite3_close(std::exchange(database, nullptr));
}

sqlite3_stmt* SqliteWrapper::prepare(const char* format, ...)
{
    if (!database || !isConfigValid())
        return nullptr;
    va_list arguments;
    va_start(arguments, format);
    // SQLite's own formatter is needed for `%w`, which doubles each quote in a name: a"b becomes
    // a""b and can't end the quoted name early.
    char* sql = sqlite3_vmprintf(format, arguments);
    va_end(arguments);
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(database, sql, -1, &statement, nullptr);
    sqlite3_free(sql);
    return statement;
}

std::optional<std::string> SqliteWrapper::get(std::string_view path)
{
    // The names are fixed in the statement here, so a later setConfig() reaches it only after
    // close().
    if (!select)
        select = prepare("SELECT \"%w\" FROM \"%w\" WHERE \"%w\" = ?1 LIMIT 1", config.content.c_str(),
            config.table.c_str(), config.path.c_str());
    if (path.empty() || !select)
        return {};
    bindText(select, 1, path);
    std::optional<std::string> content;
    if (sqlite3_step(select) == SQLITE_ROW) {
        const void* bytes = sqlite3_column_blob(select, 0);
        const auto length = size_t(sqlite3_column_bytes(select, 0));
        // SQLite gives null for an empty blob, so an empty file yields an empty string and not "no
        // such file". The bytes are copied before the reset, which ends their life.
        content = bytes ? std::string(static_cast<const char*>(bytes), length) : std::string();
    }
    sqlite3_reset(select);
    return content;
}

bool SqliteWrapper::exist(std::string_view path)
{
    if (!find)
        find = prepare("SELECT 1 FROM \"%w\" WHERE \"%w\" = ?1 LIMIT 1", config.table.c_str(), config.path.c_str());
    if (path.empty() || !find)
        return false;
    bindText(find, 1, path);
    const bool found = sqlite3_step(find) == SQLITE_ROW;
    sqlite3_reset(find);
    return found;
}

bool SqliteWrapper::insert(std::string_view path, std::string_view content)
{
    // A view without data is refused, since a null pointer would be bound as NULL; an empty view
    // with a valid pointer is accepted.
    if (path.empty() || !content.data() || !checkTable())
        return false;
    sqlite3_stmt* statement = prepare("INSERT INTO \"%w\" (\"%w\", \"%w\") VALUES (?1, ?2)", config.table.c_str(),
        config.path.c_str(), config.content.c_str());
    if (!statement)
        return false;
    bindText(statement, 1, path);
    sqlite3_bind_blob64(statement, 2, content.data(), content.size(), SQLITE_STATIC);
    return run(statement);
}

std::vector<std::string> SqliteWrapper::getFileListByType(std::string_view text)
{
    std::vector<std::string> paths;
    sqlite3_stmt* statement = prepare("SELECT \"%w\" FROM \"%w\"", config.path.c_str(), config.table.c_str());
    while (statement && sqlite3_step(statement) == SQLITE_ROW)
        if (const auto* path = reinterpret_cast<const char*>(sqlite3_column_text(statement, 0));
            path && std::string_view(path).find(text) != std::string_view::npos)
            paths.emplace_back(path);
    sqlite3_finalize(statement);
    return paths;
}

bool SqliteWrapper::createIndex()
{
    // There is no IF NOT EXISTS, so SQLite refuses a second index of this name and run() gives
    // false.
    return checkTable()
        && run(prepare("CREATE INDEX FILEINDEX ON \"%w\" (\"%w\")", config.table.c_str(), config.path.c_str()));
}

bool SqliteWrapper::checkTable()
{
    if (!tableReady)
        tableReady = run(prepare("CREATE TABLE IF NOT EXISTS \"%w\" (\"%w\" TEXT NOT NULL,\"%w\" BLOB NOT NULL)",
            config.table.c_str(), config.path.c_str(), config.content.c_str()));
    return tableReady && database;
}
