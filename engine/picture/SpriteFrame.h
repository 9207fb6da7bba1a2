#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Texture;

/// A rectangle of a texture: from the upper left corner, in the texture's content units.
class SpriteFrame : public Ref {
public:
    static SpriteFrame* create(Texture* texture, const Rect& rect);
    /// The whole picture of a file; null when it is missing.
    static SpriteFrame* createWithFile(std::string_view file);
    ~SpriteFrame() override;

    Texture* getTexture() const { return texture; }
    const Rect& getRect() const { return rect; }
    Size getSize() const { return rect.size; }

private:
    SpriteFrame() = default;
    RefPtr<Texture> texture;
    Rect rect;
};

/// The frames of a sheet by name; none without its picture. A sheet is a property list: "metadata" / "textureFileName"
/// names the picture beside it, "frames" holds a text for each name: "x y width height" in pixels, from the upper left
/// corner.
using SheetFrames = std::map<std::string, RefPtr<SpriteFrame>, std::less<>>;
SheetFrames readSheet(std::string_view plist);

/// The frames of the loaded sheets. A frame on the screen stays whole when its sheet is unloaded.
namespace frames {
    bool addSheet(std::string_view plist); // harmless when missing or no sheet
    void removeSheet(std::string_view plist);
    bool isSheetLoaded(std::string_view plist);
    std::vector<std::string> getLoadedSheets(); // the names as they were passed in
    SpriteFrame* get(std::string_view name); // exact name; null unless loaded
    void add(SpriteFrame* frame, std::string_view name);
    void clear();
}

/// Frame animations that several nodes share, by key. Every user holds a reference.
class FrameAnimation : public Ref {
public:
    static FrameAnimation* create(std::vector<RefPtr<SpriteFrame>> frames, float secondsPerFrame);
    std::vector<RefPtr<SpriteFrame>> frames;
    float secondsPerFrame = 0;
};
namespace animations {
    FrameAnimation* get(std::string_view key);
    void add(FrameAnimation* animation, std::string_view key);
    void remove(std::string_view key);
    void clear();
}

/// How a picture setter shall read its name: the caller knows.
enum class PictureKind { File, Frame };
/// Null for an empty or unknown name.
SpriteFrame* findPicture(std::string_view name, PictureKind kind);

} // namespace engine
