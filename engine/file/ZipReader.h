#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Walks through the entries of a zip archive that lies in memory. It stands on the first one after opening.
class ZipReader {
public:
    explicit ZipReader(std::string_view archive); // borrowed
    ~ZipReader();
    ZipReader(const ZipReader&) = delete;
    ZipReader& operator=(const ZipReader&) = delete;

    bool isOpen() const { return handle; }
    /// Nothing when the archive's directory is damaged.
    std::optional<uint64_t> entryCount() const;

    struct Entry {
        std::string name; // as the archive has it: check it before it becomes a path
        uint64_t size; // as announced, not as true
    };
    std::optional<Entry> entry() const;
    bool next();
    /// Where it stands, to come back to with any reader of this archive.
    uint64_t place() const;
    bool goTo(uint64_t place);

    // Reading piece by piece: open, read until 0 (the end) or below (damaged), close (false: the check value differs).
    bool openEntry();
    int read(char* buffer, unsigned length);
    bool closeEntry();

private:
    std::string_view archive;
    uint64_t position = 0;
    void* handle = nullptr;
    friend struct ZipMemory;
};

} // namespace engine
