#pragma once

#include "engine/file/Files.h"

#include <minizip/zip.h>
#include <string>
#include <utility>
#include <vector>

/// The bytes of a zip archive with these entries (name, content); `folder` holds it while it is made.
inline std::string makeZip(const std::string& folder, const std::vector<std::pair<std::string, std::string>>& entries)
{
    const std::string path = folder + "made.zip";
    void* zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    for (const auto& [name, content] : entries) {
        zipOpenNewFileInZip(zip, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
        zipWriteInFileInZip(zip, content.data(), unsigned(content.size()));
        zipCloseFileInZip(zip);
    }
    zipClose(zip, nullptr);
    std::string archive = engine::files::read(path);
    engine::files::removeFile(path);
    return archive;
}
