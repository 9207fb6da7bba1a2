/*
 * Maps an archive into memory once and records where its entries lie, so that a later request
 * jumps straight to an entry instead of searching for it. The table is filled in the constructor
 * and stays unchanged afterwards. Each opened file gets a ZipReader of its own over the shared
 * bytes, and that reader must not outlive the package.
 */
#include "engine/file/AppPackage.h"

#include "engine/base/Log.h"
#include "engine/file/ZipReader.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::files {

/// Empty when it cannot be read.
static std::string_view map(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat info {};
    void* bytes = MAP_FAILED;
    if (file >= 0 && fstat(file, &info) == 0)
        bytes = mmap(nullptr, size_t(info.st_size), PROT_READ, MAP_PRIVATE, file, 0);
    // The mapping stays valid after its descriptor is closed.
    if (file >= 0)
        close(file);
    return bytes == MAP_FAILED ? "" : std::string_view(static_cast<char*>(bytes), size_t(info.st_size));
}

AppPackage::AppPackage(const std::string& path)
    : archive(map(path))
{
    ZipReader zip(archive);
    // When two entries have the same name, the first one stays, because emplace does not replace.
    for (bool more = zip.isOpen(); more; more = zip.next())
        if (auto entry = zip.entry())
            entries.emplace(std::move(entry->name), Entry { zip.place(), int64_t(entry->size) });
    if (entries.empty())
        log("files: %s is neither a folder nor an installed application", path.c_str());
}

AppPackage::~AppPackage()
{
    if (!archive.empty())
        munmap(const_cast<char*>(archive.data()), archive.size());
}

int64_t AppPackage::size(const std::string& name) const
{
    const auto found = entries.find(name);
    return found == entries.end() ? -1 : found->second.size;
}

std::unique_ptr<ZipReader> AppPackage::open(const std::string& name) const
{
    const auto found = entries.find(name);
    auto zip = found == entries.end() ? nullptr : std::make_unique<ZipReader>(archive);
    return zip && zip->goTo(found->second.place) && zip->openEntry() ? std::move(zip) : nullptr;
}

} // namespace engine::files
