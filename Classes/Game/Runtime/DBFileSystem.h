#pragma once

#include "engine/file/Files.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class IDBWrapper;

/// The open resource packages. Once enabled, they answer every file of the game before the disk does; the package
/// opened last is asked first, so a patch lies over what came before it. Opened and closed on the main thread, read
/// from any.
class DBFileSystem : private engine::files::PackageHook {
public:
    static DBFileSystem* getInstance();

    bool openDB(const std::string& name);
    void closeDB(std::string_view name);
    void close();
    void setEnable(bool on);
    bool isEnable() const { return enabled; }

    /// A picture x.png may be answered by x.pvr.ccz or x.pkm of the same package.
    std::optional<std::string> getFileData(std::string_view path);
    std::optional<std::string> getFileDataFromGivenDB(std::string_view package, std::string_view path);
    /// Exactly this name.
    bool exist(std::string_view path);
    /// Also while disabled.
    std::vector<std::string> getLuaFileListFromDB(std::string_view package);

private:
    DBFileSystem();
    ~DBFileSystem() override;

    bool isEnabled() override { return enabled; }
    bool exists(const std::string& name) override { return exist(name); }
    std::string read(const std::string& name) override { return getFileData(name).value_or(std::string()); }

    std::mutex lock; // the list, and each package in it
    std::vector<std::unique_ptr<IDBWrapper>> packages; // the latest first
    std::atomic<bool> enabled = false;
};
