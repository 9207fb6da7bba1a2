#include "engine/picture/Texture.h"

#include "engine/base/Log.h"
#include "engine/draw/RenderTarget.h"
#include "engine/file/Files.h"
#include "engine/loop/Scheduler.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

namespace engine {

static unsigned createHandle()
{
    unsigned handle = 0;
    glGenTextures(1, &handle); // stays 0 without a GL context
    if (!handle)
        return 0;
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return handle;
}

Texture* Texture::create(const Image& image)
{
    auto* texture = new Texture;
    texture->autorelease();
    texture->handle = createHandle();
    texture->setPixels(image);
    return texture;
}

Texture* Texture::create(int pixelWidth, int pixelHeight, Size contentSize)
{
    Image empty { std::max(1, pixelWidth), std::max(1, pixelHeight), true };
    empty.pixels.resize(size_t(empty.width) * empty.height * 4);
    Texture* texture = create(empty);
    texture->contentSize = contentSize;
    return texture;
}

Texture::~Texture()
{
    if (handle)
        glDeleteTextures(1, &handle);
}

void Texture::setLinearFilter(bool linear)
{
    if (!handle)
        return;
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, linear ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, linear ? GL_LINEAR : GL_NEAREST);
}

void Texture::setPixels(const Image& image)
{
    if (image.width <= 0 || image.height <= 0 || image.pixels.size() < size_t(image.width) * image.height * 4) {
        log("Texture: refused an image of %d x %d pixels", image.width, image.height);
        return;
    }
    if (image.width != pixelWidth || image.height != pixelHeight)
        contentSize = { static_cast<float>(image.width), static_cast<float>(image.height) };
    pixelWidth = image.width;
    pixelHeight = image.height;
    premultiplied = image.premultiplied;
    transparent.clear();
    if (!handle)
        return;
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexImage2D(
        GL_TEXTURE_2D, 0, GL_RGBA, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
}

void Texture::setPixels(int x, int y, int width, int height, const uint8_t* rgba)
{
    if (!handle || x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > pixelWidth || y + height > pixelHeight)
        return;
    transparent.clear();
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}

bool Texture::isTransparentAt(int x, int y) const
{
    if (x < 0 || y < 0 || x >= pixelWidth || y >= pixelHeight)
        return true;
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

    static std::string keyOf(std::string_view file)
    {
        std::string path = files::fullPath(file);
        return path.empty() ? std::string(file) : path;
    }

    static std::optional<Image> readImage(const std::string& file)
    {
        const std::string data = files::read(file);
        return decodeImage({ reinterpret_cast<const uint8_t*>(data.data()), data.size() }, file);
    }

    /// Reads and decodes pictures one after the other, beside the main thread. It knows no Ref and no callback: those
    /// wait on the main thread, which comes to fetch what is ready.
    class Loader {
    public:
        struct Result {
            int ticket;
            std::optional<Image> image;
        };
        ~Loader()
        {
            {
                std::lock_guard lock(mutex);
                ending = true;
            }
            wakeUp.notify_all();
            if (thread.joinable())
                thread.join();
        }
        void add(int ticket, std::string file)
        {
            std::lock_guard lock(mutex);
            if (!thread.joinable())
                thread = std::thread([this] { run(); });
            waiting.emplace_back(ticket, std::move(file));
            wakeUp.notify_one();
        }
        void answerWithoutImage(int ticket)
        {
            std::lock_guard lock(mutex);
            ready.push_back({ ticket, {} });
        }
        std::vector<Result> takeReady()
        {
            std::lock_guard lock(mutex);
            return std::exchange(ready, {});
        }

    private:
        void run()
        {
            std::unique_lock lock(mutex);
            while (true) {
                wakeUp.wait(lock, [this] { return ending || !waiting.empty(); });
                if (ending)
                    return;
                const auto [ticket, file] = std::move(waiting.front());
                waiting.pop_front();
                lock.unlock();
                std::optional<Image> image = readImage(file);
                lock.lock();
                ready.push_back({ ticket, std::move(image) });
            }
        }

        std::mutex mutex;
        std::condition_variable wakeUp;
        std::deque<std::pair<int, std::string>> waiting;
        std::vector<Result> ready;
        bool ending = false;
        std::thread thread;
    };

    struct Request {
        std::string key;
        std::function<void(Texture*)> callback;
    };
    static std::map<int, Request> requests; // by ticket
    static Loader loader;

    static void finish(int ticket, const std::optional<Image>& image)
    {
        const auto found = requests.find(ticket);
        if (found == requests.end())
            return; // the cache was cleared meanwhile
        const Request request = std::move(found->second);
        requests.erase(found);
        RefPtr<Texture> texture = get(request.key);
        if (!texture && image) {
            texture = Texture::create(*image);
            cache()[request.key] = texture;
        }
        if (request.callback)
            request.callback(texture);
    }

    /// Once a frame, as long as anything is on its way.
    static void fetch(std::shared_ptr<bool> token)
    {
        for (const Loader::Result& result : loader.takeReady())
            finish(result.ticket, result.image);
        if (!requests.empty())
            Scheduler::performOnMainThread([token] { fetch(token); });
    }

    static void beginFetching()
    {
        static std::weak_ptr<bool> fetching; // gone when the queue that held it is gone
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

    Texture* load(std::string_view file)
    {
        if (file.empty())
            return nullptr;
        if (Texture* texture = get(file))
            return texture;
        const std::optional<Image> image = readImage(std::string(file));
        if (!image)
            return nullptr;
        Texture* texture = Texture::create(*image);
        cache()[keyOf(file)] = texture;
        return texture;
    }

    void loadAsync(std::string_view file, std::function<void(Texture*)> callback)
    {
        static int lastTicket = 0;
        const int ticket = ++lastTicket;
        requests[ticket] = { keyOf(file), std::move(callback) };
        if (get(file))
            loader.answerWithoutImage(ticket);
        else
            loader.add(ticket, std::string(file));
        beginFetching();
    }

    void remove(std::string_view file) { cache().erase(keyOf(file)); }

    void removeUnused()
    {
        std::erase_if(cache(), [](const auto& entry) { return entry.second->getReferenceCount() == 1; });
    }

    void removeIfUnused(std::string_view file)
    {
        if (Texture* texture = get(file); texture && texture->getReferenceCount() == 1)
            remove(file);
    }

    void clear()
    {
        requests.clear();
        cache().clear();
    }
}

} // namespace engine
