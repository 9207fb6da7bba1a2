#pragma once

#include "tests/support/TemporaryFolder.h"

/// As long as it lives, the key of the saved passwords is there and cannot be read.
struct UnreadableKey {
    std::string place;

    explicit UnreadableKey(const TemporaryFolder& folder)
        : place(folder.path + ".settings.key")
    {
        engine::files::rename(place, place + ".away");
        engine::files::makeDirectories(place); // opens, but holds nothing to read
    }
    ~UnreadableKey()
    {
        engine::files::removeFolder(place);
        engine::files::rename(place + ".away", place);
    }
    UnreadableKey(const UnreadableKey&) = delete;
    UnreadableKey& operator=(const UnreadableKey&) = delete;
};
