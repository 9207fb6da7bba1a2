/*
 * Counts the users of sprite sheets and drops a sheet when its count runs out. The sheet goes at
 * once, but its texture may still be in use; the name then waits in a list that update() goes
 * through about twice a second until the texture is gone. Persisted sheets are listed apart, and
 * cleanUnusedTextures() spares them.
 */
#include "Game/Framework/ResourceManager.h"

#include "engine/file/PropertyList.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/picture/Texture.h"
#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <utility>

static constexpr float kRetrySeconds = 0.5f;

/// Empty when the sheet cannot be read or names none.
static std::string pictureOf(const std::string& sheet)
{
    const std::string file = engine::PropertyList::load(sheet)["metadata"]["textureFileName"].text();
    // The picture is sought in the sheet's own folder: "ui/a.plist" that names "a.png" gives
    // "ui/a.png". Without a slash rfind() gives npos, npos + 1 is 0, and the bare name is left.
    return file.empty() ? file : sheet.substr(0, sheet.rfind('/') + 1) + file;
}

void ResourceManager::addRef(const std::string& name)
{
    if (!name.empty())
        ++references[name];
}

void ResourceManager::decRef(const std::string& name)
{
    if (name.empty())
        return;
    // A sheet loaded without counting has no entry here, so its first release goes straight on to
    // the removal. After two counted loads the first release stops at 1 and the second removes.
    if (const auto counted = references.find(name); counted != references.end()) {
        if (--counted->second > 0)
            return;
        references.erase(counted);
    }
    engine::frames::removeSheet(name);
    if (!tryUnloadImage(name)) {
        addToDelayList(name);
        running = true;
    }
}

bool ResourceManager::loadImage(const std::string& name, bool counted)
{
    if (name.empty())
        return false;
    if (counted)
        addRef(name);
    // The reference above counts even if the sheet is already there. A fresh load takes the name
    // off the waiting list, because its texture is wanted again.
    if (!engine::frames::isSheetLoaded(name)) {
        engine::frames::addSheet(name);
        delFromDelayList(name);
    }
    return true;
}

void ResourceManager::decodeAhead(const std::string& name)
{
    if (!engine::frames::isSheetLoaded(name))
        engine::textures::loadAhead(pictureOf(name));
}

void ResourceManager::unLoadImage(const std::string& name, bool)
{
    if (name.find(".plist") != std::string::npos)
        decRef(name);
    else if (name.find(".png") != std::string::npos)
        engine::textures::removeIfUnused(name);
}

void ResourceManager::loadPersistedImage(const std::string& name)
{
    if (name.empty() || engine::frames::isSheetLoaded(name))
        return;
    engine::frames::addSheet(name);
    if (std::ranges::find(persisted, name) == persisted.end()) // it may have been released in between
        persisted.push_back(name);
}

void ResourceManager::unloadAllPersistedImage()
{
    for (const std::string& name : persisted)
        engine::frames::removeSheet(name);
    engine::textures::removeUnused();
    persisted.clear();
    pictures.clear(); // a patch may follow
}

void ResourceManager::reloadImages()
{
    // The names are taken before clear() empties the loaded sheets. The textures go too before a
    // sheet is added again, or the old pictures would be found in memory.
    const std::vector<std::string> sheets = engine::frames::getLoadedSheets();
    engine::frames::clear();
    engine::textures::clear();
    for (const std::string& name : sheets)
        engine::frames::addSheet(name);
}

void ResourceManager::cleanUnusedTextures()
{
    for (const std::string& name : engine::frames::getLoadedSheets()) {
        if (std::ranges::find(persisted, name) == persisted.end())
            engine::frames::removeSheet(name);
    }
    engine::textures::removeUnused();
    engine::glyphs::clearIfMany();
}

bool ResourceManager::loadImageAsync(const std::string& name, std::function<void(engine::Texture*)> callback)
{
    if (name.empty())
        return false;
    delFromDelayList(name);
    engine::textures::loadAsync(name, [callback = std::move(callback)](engine::Texture* texture) {
        if (callback)
            callback(texture);
    });
    return true;
}

bool ResourceManager::tryUnloadImage(const std::string& name)
{
    // The first try reads the picture's name from the sheet; it stays in the map while the texture
    // is in use and is erased on success. A sheet without a picture has nothing to wait for and
    // succeeds at once.
    const auto [known, isNew] = pictures.try_emplace(name);
    std::string& picture = known->second;
    if (isNew)
        picture = pictureOf(name);
    if (!picture.empty()) {
        engine::textures::setAsideIfUnused(picture); // a closed window is often opened again
        if (engine::textures::get(picture))
            return false;
    }
    pictures.erase(known);
    return true;
}

void ResourceManager::addToDelayList(const std::string& name)
{
    if (!name.empty() && std::ranges::find(delayed, name) == delayed.end())
        delayed.push_back(name);
}

void ResourceManager::delFromDelayList(const std::string& name)
{
    if (const auto found = std::ranges::find(delayed, name); found != delayed.end())
        delayed.erase(found);
}

void ResourceManager::update(float dt)
{
    if (!running)
        return;
    sinceRetry += dt;
    if (sinceRetry <= kRetrySeconds)
        return;
    sinceRetry = 0;
    // The call may change the map of pictures but must not touch this list while erase_if() walks
    // it.
    std::erase_if(delayed, [this](const std::string& name) { return tryUnloadImage(name); });
    if (delayed.empty())
        setRunning(false);
}

void ResourceManager::setRunning(bool on)
{
    running = on;
    if (on)
        return;
    // Names that still wait are forgotten here; update() itself stops only when none is left.
    delayed.clear();
    sinceRetry = 0;
}
