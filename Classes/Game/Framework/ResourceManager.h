#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/base/Ref.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {
class Texture;
}

/// Decides when sprite sheets and their textures are loaded and dropped. The same name loads and releases a sheet.
class ResourceManager : public engine::Ref, public Singleton<ResourceManager> {
public:
    bool init() { return true; }

    void addRef(const std::string& name);
    void decRef(const std::string& name);
    /// Counted sheets stay until as many releases came; the others until the first.
    bool loadImage(const std::string& name, bool counted);
    /// Lets the worker decode the picture of a sheet that is about to be loaded. For the time of a loading screen.
    static void decodeAhead(const std::string& name);
    void unLoadImage(const std::string& name, bool = false);
    /// For sheets that outlive the stages.
    void loadPersistedImage(const std::string& name);
    void unloadAllPersistedImage();
    /// After an update: whatever is loaded comes from the new files. What is on the screen keeps its pictures.
    void reloadImages();
    /// Drops every sheet that is not persisted, and every texture that nobody uses.
    void cleanUnusedTextures();
    void cleanup() { cleanUnusedTextures(); }
    bool loadImageAsync(const std::string& name, std::function<void(engine::Texture*)> callback);

    void update(float dt);
    void setRunning(bool on);
    /// True when nothing is left to wait for.
    bool tryUnloadImage(const std::string& name);
    void addToDelayList(const std::string& name);
    void delFromDelayList(const std::string& name);

private:
    friend Singleton;
    ResourceManager() = default;

    std::vector<std::string> delayed; // sheets whose texture was still in use
    std::map<std::string, std::string> pictures; // of those, so that a retry reads no file
    std::vector<std::string> persisted;
    std::map<std::string, int> references;
    float sinceRetry = 0;
    bool running = false;
};
