/*
 * Keeps pictures as GL textures, shares them by file, and fills them either at once or when their
 * decoding is done. A texture can exist with only its size; getHandle() brings in the coming
 * pixels and also rebuilds a texture whose handle was lost. Loading goes through find(), which
 * asks the list of missing files, the cache and the spares before it reads a file. Requests and
 * textures loaded ahead go to the worker, and fetch() hands over the results once a frame on the
 * main thread, until both queues are empty.
 */
#include "engine/picture/Texture.h"

#include "engine/base/Log.h"
#include "engine/draw/Drawn.h"
#include "engine/draw/RenderTarget.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/picture/Decoding.h"
#include "engine/picture/MissingFiles.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <deque>
#include <map>

namespace engine {

// The pixels of all living textures at 4 bytes each, whether uploaded yet or not. setPixelSize()
// and the destructor keep it in step.
static size_t livingBytes = 0;

static size_t bytesOfPixels(int width, int height) { return size_t(width) * height * 4; }

static void setFilter(bool isLinear)
{
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isLinear ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isLinear ? GL_LINEAR : GL_NEAREST);
}

static unsigned createHandle(bool isLinear)
{
    unsigned handle = 0;
    glGenTextures(1, &handle); // stays 0 without a GL context
    if (!handle)
        return 0;
    glBindTexture(GL_TEXTURE_2D, handle);
    setFilter(isLinear);
    // GLES 2 draws textures whose sides are no powers of two only when they are clamped and use no
    // mipmaps.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return handle;
}

static void upload(unsigned handle, const Image& image)
{
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexImage2D(
        GL_TEXTURE_2D, 0, GL_RGBA, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
}

static Image transparentImage(int width, int height)
{
    return { width, height, true, std::vector<uint8_t>(bytesOfPixels(width, height)) };
}

Texture::Texture()
    : handle(createHandle(true))
{
}

Texture* Texture::create(const Image& image)
{
    auto* texture = new Texture;
    texture->autorelease();
    texture->setPixels(image);
    return texture;
}

Texture* Texture::create(int pixelWidth, int pixelHeight, Size contentSize)
{
    // At least 1 x 1, because setPixels() refuses an empty image. The content size is set
    // afterwards, since setPixelSize() overwrites it with the size in pixels.
    Texture* texture = create(transparentImage(std::max(1, pixelWidth), std::max(1, pixelHeight)));
    texture->contentSize = contentSize;
    return texture;
}

Texture* Texture::create(int pixelWidth, int pixelHeight, std::shared_ptr<Decoding> pixels)
{
    auto* texture = new Texture;
    texture->autorelease();
    texture->setPixelSize(pixelWidth, pixelHeight);
    // Without a handle there is nothing to fill, so the decoding is let go.
    if (texture->handle)
        texture->coming = std::move(pixels);
    return texture;
}

Texture::~Texture()
{
    livingBytes -= bytesOfPixels(pixelWidth, pixelHeight);
    if (const unsigned name = handle)
        glDeleteTextures(1, &name);
}

void Texture::setPixelSize(int width, int height)
{
    if (width == pixelWidth && height == pixelHeight)
        return;
    // The difference may wrap below zero, and the sum still comes out right: from 100 x 100 to 50
    // x 50 it takes 30000 bytes off.
    livingBytes += bytesOfPixels(width, height) - bytesOfPixels(pixelWidth, pixelHeight);
    // A texture that gets its first size can't have been drawn yet, so nothing has to be
    // forgotten.
    if (pixelWidth > 0)
        Drawn::forgetAll(); // who draws a part of it finds that elsewhere now
    pixelWidth = width;
    pixelHeight = height;
    contentSize = { static_cast<float>(width), static_cast<float>(height) };
}

void Texture::takeComingPixels() const
{
    // Emptied first, so the pixels are taken only once. finish() decodes here if the worker hasn't
    // begun, or waits for it. A broken picture becomes transparent, so that the texture still has
    // storage of its size.
    const std::shared_ptr<Decoding> decoding = std::exchange(coming, nullptr);
    if (const std::optional<Image>& image = decoding->finish())
        upload(handle, *image);
    else
        upload(handle, transparentImage(pixelWidth, pixelHeight));
}

// A copy as of this call. After a loss getHandle() prefers it to the file.
void Texture::keepPixels() { kept = readPixels(*this); }

unsigned Texture::getHandle() const
{
    // Refills a new handle from the best source there is: the kept copy, the decoding still under
    // way, the file, or else transparent pixels.
    if (handle.isLost()) {
        handle = createHandle(isLinear);
        if (!kept.pixels.empty())
            upload(handle, kept);
        else if (!coming && !file.empty())
            coming = std::make_shared<Decoding>(file);
        else if (!coming)
            upload(handle, transparentImage(pixelWidth, pixelHeight));
    }
    // This may wait for a whole picture, which is why fillNextTexture() asks isDone() before it
    // comes here.
    if (coming)
        takeComingPixels();
    return handle;
}

void Texture::setLinearFilter(bool linear)
{
    isLinear = linear;
    if (!handle)
        return;
    glBindTexture(GL_TEXTURE_2D, handle);
    setFilter(linear);
}

void Texture::setPixels(const Image& image)
{
    // Refused before anything changes, so the texture keeps its old pixels. GL would read past the
    // end of a buffer that is too short.
    if (image.width <= 0 || image.height <= 0 || image.pixels.size() < size_t(image.width) * image.height * 4) {
        log("Texture: refused an image of %d x %d pixels", image.width, image.height);
        return;
    }
    setPixelSize(image.width, image.height);
    premultiplied = image.premultiplied;
    transparent.clear();
    // Dropped before getHandle(), which would otherwise decode and upload the old picture only to
    // have it replaced.
    coming = nullptr;
    if (getHandle())
        upload(handle, image);
}

void Texture::setPixels(int x, int y, int width, int height, const uint8_t* rgba)
{
    // getHandle() comes first because it brings in the coming pixels; later they would overwrite
    // this part. A rectangle that reaches outside is refused whole, not cut.
    if (!getHandle() || x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > pixelWidth
        || y + height > pixelHeight)
        return;
    transparent.clear();
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}

bool Texture::isTransparentAt(int x, int y) const
{
    if (x < 0 || y < 0 || x >= pixelWidth || y >= pixelHeight)
        return true;
    // Reading back from GL is slow, so the first question stores one flag for each pixel, and
    // setPixels() clears them. In a picture 100 wide, (5, 2) is flag 205. If nothing can be read,
    // the flags stay false and the picture counts as opaque.
    if (transparent.empty()) {
        const Image image = readPixels(*this);
        transparent.resize(size_t(pixelWidth) * pixelHeight);
        for (size_t i = 0; i < image.pixels.size(); i += 4)
            transparent[i / 4] = image.pixels[i + 3] == 0;
    }
    return transparent[size_t(y) * pixelWidth + x];
}

namespace textures {

    static std::map<std::string, RefPtr<Texture>, std::less<>>& cache()
    {
        static std::map<std::string, RefPtr<Texture>, std::less<>> textures;
        return textures;
    }

    // The full path makes different spellings of one file share a texture. A file that isn't found
    // goes by the name itself.
    static std::string keyOf(std::string_view file)
    {
        std::string path = files::fullPath(file);
        return path.empty() ? std::string(file) : path;
    }

    static Texture* keep(std::string_view file, Texture* texture)
    {
        // The name lets getHandle() read the file again after the handle is lost.
        texture->setFile(file);
        return cache()[keyOf(file)] = texture;
    }

    struct Request {
        std::string file;
        RefPtr<Texture> loaded; // when it was asked for
        std::shared_ptr<Decoding> decoding; // otherwise
        std::function<void(Texture*)> callback;
    };
    static std::deque<Request> requests;
    static std::deque<WeakPtr<Texture>> unfilled; // loaded ahead, in the worker's order
    static MissingFiles missing;

    static constexpr size_t kMostSpareBytes = 8 << 20; // the largest sheet of a window, and some small ones
    struct Spare {
        std::string key;
        RefPtr<Texture> texture;
    };
    static std::deque<Spare> spares; // the oldest first

    // The spare leaves the list, so the caller's reference may be the last one.
    static RefPtr<Texture> takeSpare(const std::string& key)
    {
        const auto found = std::ranges::find(spares, key, &Spare::key);
        if (found == spares.end())
            return nullptr;
        RefPtr<Texture> texture = found->texture;
        spares.erase(found);
        return texture;
    }

    static void answerRequests()
    {
        // What a callback asks for is answered in a later frame; it may also clear the cache.
        for (size_t left = requests.size(); left > 0 && !requests.empty(); --left) {
            // Answers come in the order of the requests: one that isn't decoded yet holds back
            // those behind it.
            if (requests.front().decoding && !requests.front().decoding->isDone())
                return;
            // Taken off the queue before the callback runs, because that may add requests or clear
            // them.
            const Request request = std::move(requests.front());
            requests.pop_front();
            // Asked again, since the file may have been cached after the request was made; a
            // second texture for it would replace the first.
            RefPtr<Texture> texture = request.loaded ? request.loaded.get() : get(request.file);
            if (!texture && request.decoding->finish())
                texture = keep(request.file, Texture::create(*request.decoding->finish()));
            // Null when the file is missing or broken. The local reference keeps the texture alive
            // even if the callback clears the cache.
            if (request.callback)
                request.callback(texture);
        }
    }

    /// One a frame, since handing a sheet to GL takes some milliseconds too.
    static void fillNextTexture()
    {
        // Drops textures that are gone or have their pixels already. The one filled below stays at
        // the front until the next frame finds it done.
        while (!unfilled.empty() && !(unfilled.front() && unfilled.front()->getComingPixels()))
            unfilled.pop_front();
        if (!unfilled.empty() && unfilled.front()->getComingPixels()->isDone())
            unfilled.front()->getHandle();
    }

    /// Once a frame, as long as anything is on its way.
    static void fetch(const std::shared_ptr<bool>& token)
    {
        answerRequests();
        fillNextTexture();
        // The token travels from frame to frame. When nothing is left, it dies with the last call,
        // and beginFetching() can start anew.
        if (!requests.empty() || !unfilled.empty())
            Scheduler::performOnMainThread([token] { fetch(token); });
    }

    static void beginFetching()
    {
        static std::weak_ptr<bool> fetching; // gone when the queue that held it is gone
        // One chain of calls is enough: a callback that asks for more while fetch() runs finds the
        // token alive, and fetch() then sees the longer queue.
        if (!fetching.expired())
            return;
        const auto token = std::make_shared<bool>(true);
        fetching = token;
        Scheduler::performOnMainThread([token] { fetch(token); });
    }

    Texture* get(std::string_view file)
    {
        const auto found = cache().find(keyOf(file));
        return found == cache().end() ? nullptr : found->second.get();
    }

    /// From the cache, or as `make` makes it of the file's name.
    static Texture* find(std::string_view file, Texture* (*make)(const std::string& file))
    {
        // contains() has to run before missing.add() below, as it first drops names that are out
        // of date.
        if (file.empty() || missing.contains(file))
            return nullptr;
        if (Texture* texture = get(file))
            return texture;
        // A spare comes back as it was set aside, without reading the file. This reference holds
        // it until keep() has put it into the cache.
        const RefPtr<Texture> spare = takeSpare(keyOf(file));
        Texture* texture = spare ? spare.get() : make(std::string(file));
        if (texture)
            return keep(file, texture);
        missing.add(file);
        return nullptr;
    }

    Texture* load(std::string_view file)
    {
        if (!Director::getInstance()->getRenderer()) // the pixels may never be needed
            return loadAhead(file);
        return find(file, [](const std::string& name) {
            const std::optional<Image> image = decodeImage(bytesOf(files::read(name)), name);
            return image ? Texture::create(*image) : nullptr;
        });
    }

    Texture* loadAhead(std::string_view file)
    {
        return find(file, [](const std::string& name) -> Texture* {
            std::string content = files::read(name);
            const std::optional<Image> size = measureImage(bytesOf(content), name);
            if (!size)
                return nullptr;
            // The content moves along, so that the file isn't read a second time for the pixels.
            const auto decoding = std::make_shared<Decoding>(name, std::move(content));
            Texture* texture = Texture::create(size->width, size->height, decoding);
            if (Director::getInstance()->getRenderer()) { // else the pixels may never be needed
                decodeOnWorker(decoding);
                unfilled.emplace_back(texture);
                beginFetching();
            }
            return texture;
        });
    }

    void loadAsync(std::string_view file, std::function<void(Texture*)> callback)
    {
        // A cached texture needs no decoding, but its callback still waits for its turn in a later
        // frame.
        Request& request
            = requests.emplace_back(Request { std::string(file), get(file), nullptr, std::move(callback) });
        if (!request.loaded) {
            request.decoding = std::make_shared<Decoding>(request.file);
            decodeOnWorker(request.decoding);
        }
        beginFetching();
    }

    void waitForWorker()
    {
        // Decodes here what the worker hasn't begun. The callbacks don't run now; fetch() still
        // makes them.
        for (const Request& request : requests)
            if (request.decoding)
                request.decoding->finish();
    }

    // Whoever holds the texture keeps it, but the next load makes a new one.
    void remove(std::string_view file)
    {
        cache().erase(keyOf(file));
        takeSpare(keyOf(file));
    }

    void removeUnused()
    {
        spares.clear();
        // A count of 1 is the cache's own reference.
        std::erase_if(cache(), [](const auto& entry) { return entry.second->getReferenceCount() == 1; });
    }

    void removeIfUnused(std::string_view file)
    {
        if (Texture* texture = get(file); texture && texture->getReferenceCount() == 1)
            remove(file);
    }

    void setAsideIfUnused(std::string_view file)
    {
        const auto sizeOf
            = [](const Texture* one) { return bytesOfPixels(one->getPixelWidth(), one->getPixelHeight()); };
        const RefPtr<Texture> texture = get(file);
        if (!texture || texture->getReferenceCount() > 2) // the cache's and this one
            return;
        // This also drops an older spare under the same key, so a key is in the list only once.
        remove(file);
        // Such a texture would push out all the others and then itself.
        if (sizeOf(texture) > kMostSpareBytes)
            return;
        spares.push_back({ keyOf(file), texture });
        size_t bytes = 0;
        for (const Spare& spare : spares)
            bytes += sizeOf(spare.texture);
        // Drops the oldest until the rest fits. Two textures of 1024 x 1024 fill the 8 MB, and a
        // third pushes out the first.
        for (; bytes > kMostSpareBytes; spares.pop_front())
            bytes -= sizeOf(spares.front().texture);
    }

    size_t getBytes() { return livingBytes; }

    void keepShown()
    {
        // Textures that only the cache holds are passed over, which saves the memory of their
        // copies.
        for (const auto& [key, texture] : cache())
            if (texture->getReferenceCount() > 1)
                texture->keepPixels();
    }

    void clear()
    {
        // The callbacks of these requests are never called, and the worker skips decodings that
        // nobody else holds. A texture still held elsewhere keeps its own decoding and gets its
        // pixels from getHandle().
        requests.clear();
        unfilled.clear();
        missing = {};
        spares.clear();
        cache().clear();
    }
}

} // namespace engine
