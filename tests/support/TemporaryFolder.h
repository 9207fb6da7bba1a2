#pragma once

#include "engine/file/Files.h"

#include <cstdlib>
#include <string>

/// An empty folder that is the writable path as long as this object lives, and is gone afterwards.
struct TemporaryFolder {
    std::string path; // ends with "/"

    TemporaryFolder()
        : before(engine::files::writablePath())
    {
        // In memory where there is such a place: files are written often, and wait for the disk each time.
        std::string name = engine::files::folderExists("/dev/shm") ? "/dev/shm" : "/tmp";
        name += "/game-test-XXXXXX";
        path = std::string(mkdtemp(name.data())) + "/";
        engine::files::setWritablePath(path);
    }
    ~TemporaryFolder()
    {
        engine::files::setWritablePath(before);
        engine::files::removeFolder(path);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

private:
    std::string before;
};
