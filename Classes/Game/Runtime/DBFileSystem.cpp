/*
 * Keeps a list of open packages and answers the engine's file requests from it through a hook.
 * setEnable() installs the hook, and the switch then decides whether look-ups are answered. A read
 * holds the lock from search to result, so a package can't be closed in the middle of it. Whatever
 * changes the answers also purges the engine's file cache, after the lock is released.
 */
#include "Game/Runtime/DBFileSystem.h"

#include "Game/Runtime/SqliteWrapper.h"

#include <algorithm>

DBFileSystem* DBFileSystem::getInstance()
{
    static DBFileSystem instance;
    return &instance;
}

DBFileSystem::DBFileSystem() = default;

// The engine must not keep a pointer to the destroyed object.
DBFileSystem::~DBFileSystem() { engine::files::setPackageHook(nullptr); }

bool DBFileSystem::openDB(const std::string& name)
{
    auto package = std::make_unique<SqliteWrapper>();
    if (!package->open(name)) // without the lock: it looks the name up, which asks the other packages
        return false;
    {
        const std::lock_guard guard(lock);
        packages.insert(packages.begin(), std::move(package));
    }
    engine::files::purgeCache();
    return true;
}

void DBFileSystem::closeDB(std::string_view name)
{
    {
        const std::lock_guard guard(lock);
        const auto found
            = std::ranges::find_if(packages, [&](const auto& package) { return package->getDBName() == name; });
        if (found == packages.end())
            return;
        packages.erase(found);
    }
    engine::files::purgeCache();
}

void DBFileSystem::close()
{
    {
        const std::lock_guard guard(lock);
        packages.clear();
    }
    engine::files::purgeCache();
}

void DBFileSystem::setEnable(bool on)
{
    engine::files::setPackageHook(this);
    // Purges only when the switch really changes; setting the same value again costs nothing.
    if (enabled.exchange(on) != on)
        engine::files::purgeCache();
}

static std::optional<std::string> readPicture(IDBWrapper& package, std::string_view path)
{
    std::optional<std::string> content = package.get(path);
    if (content || path.find(".png") == std::string_view::npos)
        return content;
    // Cuts off "png" but keeps the dot: "ui/a.png" becomes "ui/a." and then "ui/a.pvr.ccz" or
    // "ui/a.pkm".
    const std::string stem(path.substr(0, path.size() - 3));
    content = package.get(stem + "pvr.ccz");
    return content ? content : package.get(stem + "pkm");
}

std::optional<std::string> DBFileSystem::getFileData(std::string_view path)
{
    if (!enabled || path.empty())
        return {};
    const std::lock_guard guard(lock);
    // All spellings are tried in one package before the next is asked, so x.pkm in a later package
    // wins over x.png in an earlier one.
    for (const auto& package : packages)
        if (std::optional<std::string> content = readPicture(*package, path))
            return content;
    return {};
}

std::optional<std::string> DBFileSystem::getFileDataFromGivenDB(std::string_view name, std::string_view path)
{
    if (!enabled || path.empty())
        return {};
    const std::lock_guard guard(lock);
    // If several open packages bear the name, the search goes on until one has the file.
    for (const auto& package : packages)
        if (package->getDBName() == name)
            if (std::optional<std::string> content = readPicture(*package, path))
                return content;
    return {};
}

bool DBFileSystem::exist(std::string_view path)
{
    if (!enabled || path.empty())
        return false;
    const std::lock_guard guard(lock);
    // May say no to x.png although getFileData() would answer it with x.pkm.
    return std::ranges::any_of(packages, [&](const auto& package) { return package->exist(path); });
}

std::vector<std::string> DBFileSystem::getLuaFileListFromDB(std::string_view name)
{
    const std::lock_guard guard(lock);
    for (const auto& package : packages)
        if (package->getDBName() == name)
            return package->getFileListByType(".lua");
    return {};
}
