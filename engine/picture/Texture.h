#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/picture/Image.h"

#include <functional>
#include <string>
#include <string_view>

namespace engine {

/// Pixels on the graphics side.
class Texture : public Ref {
public:
    static Texture* create(const Image& image);
    /// Empty pixels to draw into.
    static Texture* create(int pixelWidth, int pixelHeight, Size contentSize);
    ~Texture() override;

    unsigned getHandle() const { return handle; }
    int getPixelWidth() const { return pixelWidth; }
    int getPixelHeight() const { return pixelHeight; }
    Size getContentSize() const { return contentSize; } // may differ from the pixels
    void setContentSize(Size size) { contentSize = size; }
    bool isPremultiplied() const { return premultiplied; }
    void setLinearFilter(bool linear);
    /// New content of the same size or another.
    void setPixels(const Image& image);
    void setPixels(int x, int y, int width, int height, const uint8_t* rgba);
    /// Whether a pixel (from the upper left corner) lets touches through. The first question reads the texture back.
    bool isTransparentAt(int x, int y) const;

private:
    Texture() = default;

    unsigned handle = 0;
    int pixelWidth = 0;
    int pixelHeight = 0;
    Size contentSize;
    bool premultiplied = false;
    mutable std::vector<bool> transparent; // empty until asked for
};

/// Pictures by file name; the relative name and the full path find the same one.
namespace textures {
    Texture* get(std::string_view file); // null unless loaded
    Texture* load(std::string_view file); // null and a log line when missing or broken
    /// Decoded on a worker; the callback comes on the main thread in a later frame, with null on failure.
    void loadAsync(std::string_view file, std::function<void(Texture*)> callback);
    void remove(std::string_view file);
    void removeUnused(); // all that only this cache holds
    void removeIfUnused(std::string_view file);
    void clear();
}

} // namespace engine
