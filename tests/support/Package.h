#pragma once

#include "Game/Runtime/SqliteWrapper.h"
#include "engine/file/Files.h"

#include <cstdio>
#include <openssl/evp.h>
#include <string>
#include <utility>
#include <vector>

/// The bytes of a resource package with these files (name, content); `folder` holds it while it is made.
inline std::string makePackage(
    const std::string& folder, const std::vector<std::pair<std::string, std::string>>& entries)
{
    const std::string path = folder + "made.pkg";
    engine::files::write(path, "");
    SqliteWrapper package;
    package.open(path);
    for (const auto& [name, content] : entries)
        package.insert(name, content);
    package.close();
    std::string bytes = engine::files::read(path);
    engine::files::removeFile(path);
    return bytes;
}

/// As the gateway announces a package.
inline std::string md5Of(const std::string& content)
{
    unsigned char digest[16];
    EVP_Digest(content.data(), content.size(), digest, nullptr, EVP_md5(), nullptr);
    std::string text;
    for (const unsigned char byte : digest) {
        char digits[3];
        snprintf(digits, sizeof(digits), "%2.2x", byte);
        text += digits;
    }
    return text;
}
