#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/draw/GlName.h"
#include "engine/picture/Image.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Decoding;

/// Pixels on the graphics side.
class Texture : public Ref {
public:
    static Texture* create(const Image& image);
    /// Empty pixels to draw into.
    static Texture* create(int pixelWidth, int pixelHeight, Size contentSize);
    /// Its pixels are still to be decoded. Nobody notices: whoever needs them first waits for them.
    static Texture* create(int pixelWidth, int pixelHeight, std::shared_ptr<Decoding> pixels);
    ~Texture() override;

    unsigned getHandle() const; // with the pixels in it
    /// Its pixels went with the GL context. What has no file is transparent then, until it is drawn or set anew.
    bool isLost() const { return handle.isLost(); }
    void setFile(std::string_view name) { file = name; } // where its pixels come from again
    void keepPixels(); // its file will hold others
    /// Null once the pixels are here.
    const Decoding* getComingPixels() const { return coming.get(); }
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
    Texture();
    void setPixelSize(int width, int height);
    void takeComingPixels() const;

    mutable GlName handle;
    std::string file; // or empty
    Image kept; // or empty: its pixels, when the file holds others
    bool isLinear = true;
    int pixelWidth = 0;
    int pixelHeight = 0;
    Size contentSize;
    bool premultiplied = false;
    mutable std::shared_ptr<Decoding> coming;
    mutable std::vector<bool> transparent; // empty until asked for
};

/// Pictures by file name; the relative name and the full path find the same one.
namespace textures {
    Texture* get(std::string_view file); // null unless loaded
    Texture* load(std::string_view file); // null when missing or broken, and a log line the first time
    /// Like load(), but it only reads the picture's size, and leaves the decoding to a worker. A picture that proves to
    /// be broken further on is logged then, and transparent.
    Texture* loadAhead(std::string_view file);
    /// Decoded on a worker; the callback comes on the main thread in a later frame, with null on failure.
    void loadAsync(std::string_view file, std::function<void(Texture*)> callback);
    /// For runs that have to be the same each time: the next frame calls back for all that loadAsync() was asked for.
    void waitForWorker();
    void remove(std::string_view file);
    void removeUnused(); // all that only this cache holds
    void removeIfUnused(std::string_view file);
    /// The same for all who ask, but the last few megabytes are kept until removeUnused(): loading one of them again
    /// costs nothing.
    void setAsideIfUnused(std::string_view file);
    /// Before newer files take the place of those that were read: what is on the screen looks the same in the next GL
    /// context.
    void keepShown();
    void clear();
    size_t getBytes(); // of all textures that live, also those without a file
}

} // namespace engine
