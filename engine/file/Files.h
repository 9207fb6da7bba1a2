#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Every file of the game comes through here, from any thread. A relative name is looked up in the resource packages
/// first, then along the search paths; an absolute path is a file on disk.
namespace engine::files {

/// Resource packages answer before the disk does. Called from any thread.
class PackageHook {
public:
    virtual ~PackageHook() = default;
    virtual bool isEnabled() = 0;
    /// Exactly this name.
    virtual bool exists(const std::string& name) = 0;
    /// May answer a picture with a compressed variant of it. Empty = not there.
    virtual std::string read(const std::string& name) = 0;
};
void setPackageHook(PackageHook* hook); // borrowed; null takes it back

/// The folder that ships with the application: relative search paths start there. Resets the search paths to itself.
/// A file is the application as a phone installs it, a zip archive; the folder is then `assets/` inside it.
void setResourceRoot(std::string place);
std::string resourceRoot();
/// Where the game may write; ends with "/". Empty until the host has set it.
void setWritablePath(std::string folder);
std::string writablePath();
void setSearchPaths(const std::vector<std::string>& folders);
std::vector<std::string> searchPaths();

/// Empty when nothing has this name. A file inside a package has its own relative name as its path. Remembered.
std::string fullPath(std::string_view name);
/// Forgets the remembered paths. Writing and removing through this header does so by itself.
void purgeCache();
/// Changes whenever the cache is purged: what was read before may have been replaced.
unsigned lookupGeneration();

/// The whole file, text and bytes alike; empty when it is missing.
std::string read(std::string_view name);
bool exists(std::string_view name);
int64_t size(std::string_view name); // -1 = missing

/// A path to write the file `name` to, wherever it was read from. Its folder exists afterwards.
std::string writablePathFor(std::string_view name);
/// Writes beside the old file and takes its place only when all is written.
bool write(const std::string& path, std::string_view content);
/// The same for what is made anew at each start: it waits for no disk.
bool writeTemporary(const std::string& path, std::string_view content);
/// Any readable file to a path on disk, piece by piece, with the same promise.
bool copy(std::string_view from, const std::string& to);
bool rename(const std::string& from, const std::string& to);
bool makeDirectories(const std::string& path); // with its parents; true also when it was there
bool folderExists(const std::string& path);
bool removeFile(const std::string& path);
bool removeFolder(const std::string& path); // with everything in it

/// A file written in pieces: it appears under its name at `commit()`, or not at all.
class Writer {
public:
    explicit Writer(std::string path);
    ~Writer(); // without a commit the old file stays
    Writer(const Writer&) = delete;
    Writer& operator=(const Writer&) = delete;

    bool isOpen() const { return descriptor >= 0; }
    bool write(std::string_view piece);
    /// False when any piece was not written.
    bool commit(bool isLasting = true);

private:
    std::string path;
    std::string temporary;
    int descriptor = -1;
    bool failed = false;
};

/// Adds the whole of a readable file; false when it is missing, empty or cannot be read to its end.
bool append(std::string_view from, Writer& to);

} // namespace engine::files
