#include "host/Sample.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "host/DatedTables.h"

#include <filesystem>

namespace fs = std::filesystem;

std::string sampleFolder()
{
    std::error_code error;
    return (fs::read_symlink("/proc/self/exe", error).parent_path() / "sample/").string();
}

bool useSample(const std::string& writableFolder, std::time_t now)
{
    if (!engine::files::folderExists(writableFolder)) { // names and passwords will lie in it
        std::error_code error;
        engine::files::makeDirectories(writableFolder);
        fs::permissions(writableFolder, fs::perms::owner_all, error);
    }
    engine::files::setWritablePath(writableFolder);
    engine::files::setResourceRoot(sampleFolder());
    for (const char* name : { "predata.pkg", "data1.pkg", "data2.pkg" }) {
        std::error_code error;
        const std::string copy = engine::files::writablePath() + "res/" + name;
        const auto built = fs::last_write_time(sampleFolder() + "res_release_ad/" + name, error);
        if (const auto copied = fs::last_write_time(copy, error); !error && copied < built)
            engine::files::removeFile(copy);
    }
    engine::files::makeDirectories(engine::files::writablePath() + "res/");
    const bool isWritable = writeDatedTables(engine::files::writablePath() + "res/dated.pkg", now);
    if (!isWritable)
        engine::log("The folder %s can't be written", writableFolder.c_str());
    return isWritable;
}
