/*
 * Lets minizip read an archive that already lies in memory, through file functions that copy from
 * those bytes and move a position. Entries are visited with `next` or reached with `goTo`; an
 * entry must be opened before its content is read, and closing it after a full read tells whether
 * the checksum matched. A reader has one position and one current entry, so threads must not share
 * it.
 */
#include "engine/file/ZipReader.h"

#include <algorithm>
#include <cstring>
#include <minizip/unzip.h>

namespace engine {

/// The archive's bytes as the file that minizip reads.
struct ZipMemory {
    static void* open(void* reader, const void*, int) { return reader; }
    static uLong read(void*, void* stream, void* buffer, uLong length)
    {
        auto* reader = static_cast<ZipReader*>(stream);
        // Gives less than asked for at the end of the archive. The subtraction cannot wrap,
        // because seek refuses a target beyond the end.
        const size_t part = std::min<size_t>(length, reader->archive.size() - reader->position);
        std::memcpy(buffer, reader->archive.data() + reader->position, part);
        reader->position += part;
        return part;
    }
    static uLong write(void*, void*, const void*, uLong) { return 0; }
    static ZPOS64_T tell(void*, void* stream) { return static_cast<ZipReader*>(stream)->position; }
    static long seek(void*, void* stream, ZPOS64_T offset, int origin)
    {
        auto* reader = static_cast<ZipReader*>(stream);
        const uint64_t base = origin == ZLIB_FILEFUNC_SEEK_SET ? 0
            : origin == ZLIB_FILEFUNC_SEEK_CUR                 ? reader->position
                                                               : reader->archive.size();
        // From position 100, a step of -30 arrives as 2^64 - 30 and the sum wraps to 70. From
        // position 10 it becomes a huge number, which the check below refuses.
        const uint64_t target = base + offset; // a step back wraps around to where it should
        if (target > reader->archive.size())
            return -1;
        reader->position = target;
        return 0;
    }
    static int close(void*, void*) { return 0; }
    static int error(void*, void*) { return 0; }
};

ZipReader::ZipReader(std::string_view content)
    : archive(content)
{
    // minizip hands `this` to `open` and keeps it as the stream, so the object must stay at its
    // address while the handle is open.
    zlib_filefunc64_def memory { ZipMemory::open, ZipMemory::read, ZipMemory::write, ZipMemory::tell, ZipMemory::seek,
        ZipMemory::close, ZipMemory::error, this };
    handle = unzOpen2_64("", &memory);
}

ZipReader::~ZipReader()
{
    if (handle)
        unzClose(handle);
}

std::optional<uint64_t> ZipReader::entryCount() const
{
    unz_global_info64 info {};
    if (!handle || unzGetGlobalInfo64(handle, &info) != UNZ_OK)
        return {};
    return info.number_entry;
}

std::optional<ZipReader::Entry> ZipReader::entry() const
{
    unz_file_info64 info {};
    if (!handle || unzGetCurrentFileInfo64(handle, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK)
        return {};
    // The first query gives the length of the name, and the second fills exactly that many
    // characters.
    Entry entry { std::string(info.size_filename, '\0'), info.uncompressed_size };
    if (unzGetCurrentFileInfo64(handle, &info, entry.name.data(), entry.name.size(), nullptr, 0, nullptr, 0) != UNZ_OK)
        return {};
    return entry;
}

bool ZipReader::next() { return handle && unzGoToNextFile(handle) == UNZ_OK; }
uint64_t ZipReader::place() const { return unzGetOffset64(handle); }
bool ZipReader::goTo(uint64_t place) { return unzSetOffset64(handle, place) == UNZ_OK; }
bool ZipReader::openEntry() { return handle && unzOpenCurrentFile(handle) == UNZ_OK; }
int ZipReader::read(char* buffer, unsigned length) { return unzReadCurrentFile(handle, buffer, length); }
bool ZipReader::closeEntry() { return unzCloseCurrentFile(handle) == UNZ_OK; }

} // namespace engine
