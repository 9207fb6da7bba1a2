/*
 * Cuts textures into named frames and keeps the frames and animations that are in use by name.
 * readSheet() turns a property list and the picture beside it into frames; addSheet() puts these
 * into one table for all sheets and also remembers which sheet brought which frame, so that
 * removeSheet() can take back its own. Lookups by frame name see only that table and load nothing.
 * The tables hold references, so whoever else holds a frame or an animation keeps it after
 * removal.
 */
#include "engine/picture/SpriteFrame.h"

#include "engine/base/Log.h"
#include "engine/file/PropertyList.h"
#include "engine/picture/MissingFiles.h"
#include "engine/picture/Texture.h"

#include <algorithm>
#include <cstdio>
#include <unordered_map>

namespace engine {

// The rectangle is taken as given; readSheet() checks it against the picture before it calls this.
SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& rect)
{
    auto* frame = new SpriteFrame;
    frame->autorelease();
    frame->texture = texture;
    frame->rect = rect;
    return frame;
}

SpriteFrame* SpriteFrame::createWithFile(std::string_view file)
{
    // The size is known before the pixels are decoded, so the rectangle is right from the start.
    Texture* texture = textures::loadAhead(file);
    return texture ? create(texture, { {}, texture->getContentSize() }) : nullptr;
}

SpriteFrame::~SpriteFrame() = default;

FrameAnimation* FrameAnimation::create(std::vector<RefPtr<SpriteFrame>> frames, float secondsPerFrame)
{
    auto* animation = new FrameAnimation;
    animation->autorelease();
    animation->frames = std::move(frames);
    animation->secondsPerFrame = secondsPerFrame;
    return animation;
}

// A file is loaded when it is asked for, but a frame has to come from a sheet or an add() made
// earlier.
SpriteFrame* findPicture(std::string_view name, PictureKind kind)
{
    if (name.empty())
        return nullptr;
    if (kind == PictureKind::File)
        return SpriteFrame::createWithFile(name);
    SpriteFrame* frame = frames::get(name);
    if (!frame)
        log("SpriteFrame: no frame %.*s is loaded", int(name.size()), name.data());
    return frame;
}

SheetFrames readSheet(std::string_view plist)
{
    const PropertyList list = PropertyList::load(plist);
    const std::string& picture = list["metadata"]["textureFileName"].text();
    // Keeps the slash: "ui/menu.plist" gives "ui/". Without a slash npos + 1 wraps to 0 and the
    // folder is empty.
    const std::string folder(plist.substr(0, plist.rfind('/') + 1));
    Texture* texture = picture.empty() ? nullptr : textures::loadAhead(folder + picture);
    SheetFrames frames;
    if (!texture)
        return frames;
    const Size whole = texture->getContentSize();
    for (const auto& [name, place] : list["frames"].entries()) {
        float x = 0, y = 0, width = 0, height = 0;
        // Numbers that are absent or unreadable stay 0, so "10 20 30" leaves the height at 0 and
        // the frame is refused below. One bad entry doesn't stop the others.
        std::sscanf(place.text().c_str(), "%f %f %f %f", &x, &y, &width, &height);
        if (x >= 0 && y >= 0 && width > 0 && height > 0 && x + width <= whole.width && y + height <= whole.height)
            frames[name] = SpriteFrame::create(texture, { x, y, width, height });
        else
            log("SpriteFrame: %.*s: no place in the picture for %s", int(plist.size()), plist.data(), name.c_str());
    }
    return frames;
}

// With is_transparent here and in the comparison, find() takes a string_view without building a
// string for each lookup.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view> {}(text); }
};
template <class Value> using ByName = std::unordered_map<std::string, Value, TextHash, std::equal_to<>>;

namespace frames {

    static ByName<RefPtr<SpriteFrame>>& all()
    {
        static ByName<RefPtr<SpriteFrame>> frames;
        return frames;
    }

    struct Sheet {
        std::string name; // as it was passed in
        SheetFrames frames;
    };
    static std::vector<Sheet> sheets;
    static MissingFiles missing;

    // Compares the name as it was passed in, so two spellings of one path count as two sheets.
    static auto findSheet(std::string_view plist) { return std::ranges::find(sheets, plist, &Sheet::name); }

    bool isSheetLoaded(std::string_view plist) { return findSheet(plist) != sheets.end(); }

    bool addSheet(std::string_view plist)
    {
        if (isSheetLoaded(plist))
            return true;
        // contains() also forgets names that are out of date, so it has to run before the
        // missing.add() below.
        if (!plist.ends_with(".plist") || missing.contains(plist))
            return false;
        SheetFrames frames = readSheet(plist);
        if (frames.empty()) {
            missing.add(plist);
            return false;
        }
        // A name that is taken already goes to this newer sheet. The frames are moved into the
        // list of sheets only after this loop has read them.
        for (const auto& [name, frame] : frames)
            add(frame, name);
        sheets.push_back({ std::string(plist), std::move(frames) });
        return true;
    }

    void removeSheet(std::string_view plist)
    {
        const auto sheet = findSheet(plist);
        if (sheet == sheets.end())
            return;
        // With "ok" in sheets A and then B, the table holds B's frame, and removing A must leave
        // it there.
        for (const auto& [name, frame] : sheet->frames)
            if (get(name) == frame) // another sheet may have this name too
                all().erase(name);
        sheets.erase(sheet);
    }

    std::vector<std::string> getLoadedSheets()
    {
        std::vector<std::string> names;
        std::ranges::transform(sheets, std::back_inserter(names), &Sheet::name);
        return names;
    }

    SpriteFrame* get(std::string_view name)
    {
        const auto found = all().find(name);
        return found == all().end() ? nullptr : found->second.get();
    }

    // Replaces a frame of the same name; null is ignored and leaves the old one.
    void add(SpriteFrame* frame, std::string_view name)
    {
        if (frame)
            all().insert_or_assign(std::string(name), frame);
    }

    void clear()
    {
        all().clear();
        sheets.clear();
        // Lets sheets that failed before be searched for again.
        missing = {};
    }
}

namespace animations {

    static ByName<RefPtr<FrameAnimation>>& all()
    {
        static ByName<RefPtr<FrameAnimation>> animations;
        return animations;
    }

    FrameAnimation* get(std::string_view key)
    {
        const auto found = all().find(key);
        return found == all().end() ? nullptr : found->second.get();
    }

    // A new animation under a used key replaces the old one, which lives on with those who hold
    // it.
    void add(FrameAnimation* animation, std::string_view key)
    {
        if (animation)
            all().insert_or_assign(std::string(key), animation);
    }

    void remove(std::string_view key)
    {
        // Erased by its iterator, since before C++23 the map can't erase by a string_view.
        if (const auto found = all().find(key); found != all().end())
            all().erase(found);
    }

    void clear() { all().clear(); }
}

} // namespace engine
