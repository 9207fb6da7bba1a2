/*
 * Formats a line on the calling thread, then writes it and passes it to the observer under one
 * lock, which also guards changes of file and observer.
 */
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <string>

namespace engine {

static std::recursive_mutex mutex; // an observer may log
static std::function<void(std::string_view)> logObserver;
static std::FILE* logFile = stderr;

void log(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    va_list again;
    va_copy(again, arguments);
    // The first pass only measures, and uses up its arguments; the second needs the copy. A format
    // error gives -1 and so an empty line.
    std::string line(static_cast<size_t>(std::max(0, std::vsnprintf(nullptr, 0, format, arguments))), '\0');
    std::vsnprintf(line.data(), line.size() + 1, format, again);
    va_end(again);
    va_end(arguments);

    std::lock_guard lock(mutex);
    std::fprintf(logFile, "%s\n", line.c_str());
    if (logObserver)
        logObserver(line);
}

void setLogFile(std::FILE* file)
{
    std::lock_guard lock(mutex);
    logFile = file;
}

void setLogObserver(std::function<void(std::string_view)> observer)
{
    std::lock_guard lock(mutex);
    logObserver = std::move(observer);
}

} // namespace engine
