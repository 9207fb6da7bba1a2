#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

/// One open resource package.
class IDBWrapper {
public:
    virtual ~IDBWrapper() = default;
    virtual const std::string& getDBName() const = 0; // without folders
    virtual bool open(const std::string& name) = 0;
    /// Nothing when the package has no such file.
    virtual std::optional<std::string> get(std::string_view path) = 0;
    virtual bool insert(std::string_view path, std::string_view content) = 0;
    virtual void close() = 0;
    virtual bool exist(std::string_view path) = 0;
    /// Every path that contains this text anywhere.
    virtual std::vector<std::string> getFileListByType(std::string_view text) = 0;
};

/// A package as an SQLite file with one row for each file in it.
class SqliteWrapper : public IDBWrapper {
public:
    struct SqliteConfig {
        std::string table = "Files";
        std::string path = "Path";
        std::string content = "Content";
    };

    ~SqliteWrapper() override { close(); }
    void setConfig(const SqliteConfig& names) { config = names; }
    bool isConfigValid() const;

    const std::string& getDBName() const override { return packageName; }
    /// A package inside the installed application is copied into the writable folder first. One that is found nowhere
    /// opens empty: a list of packages may name a patch that has not come yet. A damaged one does not open.
    bool open(const std::string& name) override;
    void close() override;
    std::optional<std::string> get(std::string_view path) override;
    bool exist(std::string_view path) override;
    bool insert(std::string_view path, std::string_view content) override;
    std::vector<std::string> getFileListByType(std::string_view text) override;
    /// Makes lookups in a large package fast. False when there is one already.
    bool createIndex();
    /// Makes the table when it is missing.
    bool checkTable();

private:
    bool openFile(const std::string& path);
    bool isDamaged();
    /// `%w` stands for a name inside quotes. Null when closed.
    sqlite3_stmt* prepare(const char* format, ...);

    SqliteConfig config;
    std::string packageName;
    sqlite3* database = nullptr;
    sqlite3_stmt* select = nullptr; // prepared once: the game reads thousands of files
    sqlite3_stmt* find = nullptr;
    bool tableReady = false;
};
