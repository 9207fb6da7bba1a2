/*
 * Resolves names to paths, and reads and writes the files behind them. A lookup asks the package
 * hook, then the search paths, and remembers what it found in the shared state until a purge.
 * Reader hides whether bytes come from the application archive or the disk; Writer collects them
 * in a neighbouring temporary file and renames it into place at commit. The state's mutex is not
 * recursive and several helpers take it themselves, so code that holds it must not call those
 * helpers, the hook or purgeCache.
 */
#include "engine/file/Files.h"

#include "engine/base/Log.h"
#include "engine/file/AppPackage.h"
#include "engine/file/ZipReader.h"

#include <atomic>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <sys/stat.h>
#include <unistd.h>
#include <unordered_map>

namespace engine::files {

namespace {

    // Caps one read from the archive, which takes its length as an unsigned int, and sizes the
    // buffer in append: 2^18 = 262144 bytes.
    constexpr size_t kChunk = 1 << 18;

    struct State {
        std::mutex lock;
        std::string root;
        std::shared_ptr<const AppPackage> app; // null: the root is a folder on disk
        std::string writable;
        // Until paths are set, names are tried as they stand, relative to the working directory.
        std::vector<std::string> searchPaths { "" };
        std::unordered_map<std::string, std::string> found; // name -> full path
        unsigned generation = 0; // grows with each purge: a lookup that began before it is not remembered
    };

    State& state()
    {
        static State instance;
        return instance;
    }

    std::atomic<PackageHook*> packageHook = nullptr;

    PackageHook* enabledHook()
    {
        // Loaded once, so that the check and the call concern the same hook even if another thread
        // replaces it in between.
        PackageHook* hook = packageHook;
        return hook && hook->isEnabled() ? hook : nullptr;
    }

    bool isAbsolute(std::string_view path) { return path.starts_with('/'); }

    std::string asFolder(std::string path)
    {
        // An empty path stays empty, because a slash would turn it into the root of the disk.
        if (!path.empty() && path.back() != '/')
            path += '/';
        return path;
    }

    /// Null when the path can only be on disk.
    std::shared_ptr<const AppPackage> appFor(std::string_view path)
    {
        // The shared pointer is copied under the lock, so setResourceRoot can replace the
        // application while a reader still uses the old one.
        const std::lock_guard guard(state().lock);
        return isAbsolute(path) ? nullptr : state().app;
    }

    int64_t sizeOnDisk(const std::string& path)
    {
        struct stat info {};
        // Folders and other things that are no regular files count as missing.
        return stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode) ? info.st_size : -1;
    }

    /// One readable place: inside the application or on disk.
    class Reader {
    public:
        // Expects a path that is already resolved. The member `path` must be declared before
        // `app`, which is initialised from it.
        explicit Reader(std::string fullPath)
            : path(std::move(fullPath))
            , app(appFor(path))
        {
            // If the application lacks the path, the length becomes -1 here and the disk is tried.
            // An entry that is listed but cannot be opened does not fall back to the disk: its
            // length stays, nothing can be read, and for an entry with content isWhole then
            // reports damage.
            if (app && (length = app->size(path)) >= 0) {
                packed = app->open(path);
                return;
            }
            length = sizeOnDisk(path);
            if (length >= 0)
                descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
            if (descriptor < 0)
                length = -1;
        }
        ~Reader()
        {
            if (descriptor >= 0)
                close(descriptor);
        }
        Reader(const Reader&) = delete;
        Reader& operator=(const Reader&) = delete;

        int64_t size() const { return length; }

        /// Less than asked for only at the end or after a failure.
        size_t read(char* buffer, size_t wanted)
        {
            size_t done = 0;
            while (done < wanted) {
                const ssize_t part = packed ? packed->read(buffer + done, unsigned(std::min(wanted - done, kChunk)))
                                            : ::read(descriptor, buffer + done, wanted - done);
                // errno says nothing about a read from the archive, so an interruption is retried
                // for disk reads alone.
                if (part < 0 && errno == EINTR && !packed)
                    continue;
                if (part <= 0)
                    break;
                done += size_t(part);
            }
            position += int64_t(done);
            return done;
        }

        /// Whether all of it has been read, and is what was once packed; the log tells when not.
        bool isWhole()
        {
            // The length is compared first because minizip checks the checksum at closing only if
            // the entry was read to its end.
            const bool whole = position == length && (!packed || packed->closeEntry());
            if (!whole)
                log("files: %s is damaged", path.c_str());
            return whole;
        }

    private:
        std::string path;
        std::shared_ptr<const AppPackage> app; // holds what `packed` reads
        std::unique_ptr<ZipReader> packed;
        int descriptor = -1;
        int64_t length = -1;
        int64_t position = 0;
    };

    bool existsAt(const std::string& path)
    {
        const auto app = appFor(path);
        return (app && app->size(path) >= 0) || sizeOnDisk(path) >= 0;
    }

    /// The names that may stand in for a picture: a/b.png -> a/b.pvr.ccz, a/b.pkm
    std::vector<std::string> withPictureVariants(const std::string& name)
    {
        std::vector<std::string> names { name };
        if (name.find(".png") != std::string::npos) {
            // `a/b.png` has 7 characters, so the first 4 remain: `a/b.` with its dot.
            const std::string stem = name.substr(0, name.size() - 3);
            names.push_back(stem + "pvr.ccz");
            names.push_back(stem + "pkm");
        }
        return names;
    }

    std::string findPackaged(const std::vector<std::string>& names)
    {
        if (PackageHook* hook = enabledHook())
            for (const std::string& candidate : names)
                if (hook->exists(candidate))
                    return candidate;
        return {};
    }

    std::string findUnpacked(const std::vector<std::string>& names, const std::vector<std::string>& folders)
    {
        // The name counts more than the folder: with the folders x/ and y/, `y/b.png` is chosen
        // before `x/b.pkm`.
        for (const std::string& candidate : names)
            for (const std::string& folder : folders)
                if (std::string path = folder + candidate; existsAt(path))
                    return path;
        return {};
    }

    /// A path that needs no search: absolute, or inside the resource root already. With the lock held.
    bool isComplete(std::string_view path)
    {
        return isAbsolute(path) || (!state().root.empty() && path.starts_with(state().root));
    }

} // namespace

// The atomic guards the pointer, not the object behind it: a hook that is taken back must live on
// until calls already running in other threads have ended.
void setPackageHook(PackageHook* hook)
{
    packageHook = hook;
    purgeCache();
}

void setResourceRoot(std::string place)
{
    // A regular file is opened as an archive, and everything else is taken for a folder. This
    // happens before locking, since listing a large archive would hold up other threads.
    const auto app = sizeOnDisk(place) < 0 ? nullptr : std::make_shared<const AppPackage>(place);
    {
        const std::lock_guard guard(state().lock);
        state().app = app;
        state().root = app ? "assets/" : asFolder(std::move(place));
        state().searchPaths = { state().root };
    }
    purgeCache();
}

std::string resourceRoot()
{
    const std::lock_guard guard(state().lock);
    return state().root;
}

void setWritablePath(std::string folder)
{
    const std::lock_guard guard(state().lock);
    state().writable = asFolder(std::move(folder));
}

std::string writablePath()
{
    const std::lock_guard guard(state().lock);
    return state().writable;
}

void setSearchPaths(const std::vector<std::string>& folders)
{
    {
        const std::lock_guard guard(state().lock);
        std::vector<std::string> paths;
        for (const std::string& folder : folders) {
            // With the root `assets/`, `fonts` becomes `assets/fonts/`, while `/data/x` becomes
            // `/data/x/`.
            paths.push_back(asFolder(isComplete(folder) ? folder : state().root + folder));
        }
        state().searchPaths = std::move(paths);
    }
    purgeCache();
}

std::vector<std::string> searchPaths()
{
    const std::lock_guard guard(state().lock);
    return state().searchPaths;
}

unsigned lookupGeneration()
{
    const std::lock_guard guard(state().lock);
    return state().generation;
}

void purgeCache()
{
    const std::lock_guard guard(state().lock);
    state().found.clear();
    ++state().generation;
}

std::string fullPath(std::string_view name)
{
    const std::string key(name);
    std::vector<std::string> folders;
    unsigned generation = 0;
    {
        // The lock is released before the search, because existsAt takes it again and the hook may
        // run for long.
        const std::lock_guard guard(state().lock);
        if (name.empty() || isComplete(name))
            return key;
        if (const auto known = state().found.find(key); known != state().found.end())
            return known->second;
        folders = state().searchPaths;
        generation = state().generation;
    }
    const std::vector<std::string> names = withPictureVariants(key);
    std::string path = findPackaged(names);
    if (path.empty())
        path = findUnpacked(names, folders);
    if (!path.empty()) {
        const std::lock_guard guard(state().lock);
        // If a purge came during the search, say from generation 4 to 5, the path may be outdated:
        // it is returned but not stored. A name that was not found is not stored either, so it is
        // searched anew next time.
        if (generation == state().generation)
            state().found.emplace(key, path);
    }
    return path;
}

std::string read(std::string_view name)
{
    if (name.empty())
        return {};
    if (PackageHook* hook = enabledHook())
        if (std::string content = hook->read(std::string(name)); !content.empty())
            return content;
    std::string path = fullPath(name);
    if (!isAbsolute(path) && !existsAt(path)) // a package has an empty file of this name: the disk may have a real one
        path = findUnpacked(withPictureVariants(std::string(name)), searchPaths());
    Reader reader(path);
    if (reader.size() <= 0)
        return {};
    std::string content(size_t(reader.size()), '\0');
    reader.read(content.data(), content.size());
    // Part of a file is not handed out: damaged content reads as empty.
    if (!reader.isWhole())
        content.clear();
    return content;
}

bool exists(std::string_view name) { return size(name) >= 0; }

int64_t size(std::string_view name)
{
    const std::string path = fullPath(name);
    if (path.empty())
        return -1;
    if (const int64_t length = Reader(path).size(); length >= 0)
        return length;
    // The hook offers no size, so the content is read in full to measure it.
    if (PackageHook* hook = isAbsolute(path) ? nullptr : enabledHook(); hook && hook->exists(path))
        return int64_t(hook->read(path).size());
    return -1;
}

std::string writablePathFor(std::string_view name)
{
    const std::string writable = writablePath();
    const std::string found = fullPath(name);
    // A file already below the writable folder keeps its path. Otherwise, with `/w/` as that
    // folder, `a/b.png` goes to `/w/res/a/b.png`.
    std::string path = isAbsolute(found) && found.starts_with(writable) ? found : writable + "res/" + std::string(name);
    makeDirectories(path.substr(0, path.rfind('/')));
    return path;
}

bool write(const std::string& path, std::string_view content)
{
    Writer writer(path);
    // If writing fails, commit is skipped and the destructor removes the temporary file.
    return writer.write(content) && writer.commit();
}

bool writeTemporary(const std::string& path, std::string_view content)
{
    Writer writer(path);
    return writer.write(content) && writer.commit(false);
}

bool append(std::string_view from, Writer& to)
{
    const std::string path = fullPath(from);
    Reader reader(path);
    if (path.empty() || reader.size() < 0) { // a file inside a resource package has no place of its own
        const std::string content = read(from);
        return !content.empty() && to.write(content);
    }
    std::string buffer(kChunk, '\0');
    // A count of zero ends the loop both at the end and after a failure; isWhole below tells the
    // two apart.
    while (const size_t part = reader.read(buffer.data(), buffer.size()))
        if (!to.write(std::string_view(buffer).substr(0, part)))
            return false;
    return reader.isWhole() && reader.size() > 0;
}

bool copy(std::string_view from, const std::string& to)
{
    Writer writer(to);
    return append(from, writer) && writer.commit();
}

bool rename(const std::string& from, const std::string& to)
{
    if (::rename(from.c_str(), to.c_str()) != 0) {
        log("files: cannot rename %s to %s: %s", from.c_str(), to.c_str(), strerror(errno));
        return false;
    }
    purgeCache();
    return true;
}

bool makeDirectories(const std::string& path)
{
    std::error_code error;
    // The return value is false when the folder was already there, so the result comes from
    // looking at the folder afterwards.
    std::filesystem::create_directories(path, error);
    return folderExists(path);
}

bool folderExists(const std::string& path)
{
    std::error_code error;
    return std::filesystem::is_directory(path, error);
}

bool removeFile(const std::string& path)
{
    const bool removed = unlink(path.c_str()) == 0;
    purgeCache();
    return removed;
}

bool removeFolder(const std::string& path)
{
    std::error_code error;
    // A folder that does not exist is no error here, so removing it succeeds.
    std::filesystem::remove_all(path, error);
    purgeCache();
    return !error;
}

// The members must stay declared in this order, as each is made from the one before. The target
// `a.txt` is written as `a.txt.part`, so two writers for one target must not be open at the same
// time.
Writer::Writer(std::string target)
    : path(std::move(target))
    , temporary(path + ".part")
    , descriptor(open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644))
{
    if (descriptor < 0)
        log("files: cannot write %s: %s", path.c_str(), strerror(errno));
}

Writer::~Writer()
{
    if (descriptor < 0)
        return;
    close(descriptor);
    unlink(temporary.c_str());
}

bool Writer::write(std::string_view piece)
{
    while (descriptor >= 0 && !failed && !piece.empty()) {
        // The system may take less than it was offered; the rest is offered again in the next
        // round.
        const ssize_t part = ::write(descriptor, piece.data(), piece.size());
        if (part > 0)
            piece.remove_prefix(size_t(part));
        else if (errno != EINTR) {
            log("files: cannot write %s: %s", path.c_str(), strerror(errno));
            failed = true;
        }
    }
    return descriptor >= 0 && !failed;
}

bool Writer::commit(bool isLasting)
{
    if (descriptor < 0)
        return false;
    // The data must reach the disk before the rename, or a power failure could leave incomplete
    // content under the final name. The descriptor is closed even when this step has failed.
    failed |= isLasting && fdatasync(descriptor) != 0;
    failed |= close(descriptor) != 0;
    // Marks the writer as finished: the destructor then leaves the files alone, and a further
    // write or commit returns false.
    descriptor = -1;
    if (!failed && files::rename(temporary, path))
        return true;
    unlink(temporary.c_str());
    return false;
}

} // namespace engine::files
