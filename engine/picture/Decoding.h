#pragma once

#include "engine/picture/Image.h"

#include <atomic>
#include <memory>
#include <mutex>

namespace engine {

/// One picture on its way from a file to pixels. The work is done once, by the thread that comes first.
class Decoding {
public:
    /// Without `content` it reads the file too.
    explicit Decoding(std::string file, std::string content = {});

    bool isDone() const { return done; }
    /// Decodes now, or waits for the thread that does. Nothing when the picture is missing or broken.
    const std::optional<Image>& finish();

private:
    std::string file;
    std::string content;
    std::optional<Image> image;
    std::once_flag once;
    std::atomic<bool> done = false;
};

/// One worker finishes them in their order, and skips those that nobody holds any more.
void decodeOnWorker(std::weak_ptr<Decoding> decoding);

inline std::span<const uint8_t> bytesOf(const std::string& content)
{
    return { reinterpret_cast<const uint8_t*>(content.data()), content.size() };
}

} // namespace engine
