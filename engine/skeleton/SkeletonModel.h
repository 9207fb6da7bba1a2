#pragma once

#include "engine/picture/SpriteFrame.h"
#include "engine/skeleton/Skeleton.h"

#include <map>
#include <string>
#include <vector>

namespace engine {

/// What a data file says. It is XML text:
///
///     <skeleton>
///       <bone name="body" at="0 40"/>                       at, rotate, scale: in its parent bone
///       <bone name="arm" parent="body" at="12 30" rotate="20"/>
///       <image name="sword" frame="sword_1.png" at="0 20"/>  a frame of the atlas, placed on a bone by its middle
///       <slot name="hand" bone="arm" image="sword"/>         drawn in this order; image="none" is empty
///       <skin name="gold"> <image name="sword" frame="sword_2.png" at="0 20"/> </skin>
///       <animation name="attack" length="30">                60 frames a second
///         <bone name="arm" rotate="0:20 10:-80 30:20"/>      frame:value, evenly from key to key
///         <slot name="hand" image="0:sword 29:none" opacity="0:255 30:0"/>
///       </animation>
///     </skeleton>
///
/// The atlas is a property list like that of a sprite sheet.
struct SkeletonData::Model {
    struct Bone {
        std::string name;
        int parent = -1; // always an earlier one
        Vec2 position;
        float rotation = 0;
        Vec2 scale { 1, 1 };
    };
    struct Picture {
        RefPtr<SpriteFrame> frame;
        Transform toBone; // from the picture's lower left corner
    };
    using Skin = std::map<std::string, Picture, std::less<>>;
    struct Slot {
        std::string name;
        int bone = 0;
        std::string picture;
    };
    enum class Property { Position, Rotation, Scale, Opacity, Picture };
    struct Key {
        float time = 0;
        Vec2 value;
        std::string picture;
    };
    struct Track {
        Property property = Property::Position;
        int index = 0; // of the bone or the slot
        std::vector<Key> keys; // at least one, in order
    };
    struct Animation {
        std::string name;
        float duration = 0;
        std::vector<Track> tracks;
    };

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    Skin pictures;
    std::map<std::string, Skin, std::less<>> skins;
    std::vector<Animation> animations;

    bool read(std::string_view dataFile, std::string_view atlasFile, float scale);
};

/// The index of the element with this name, or -1.
template <class List> int indexOf(const List& list, std::string_view name)
{
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].name == name)
            return static_cast<int>(i);
    return -1;
}

Transform makeTransform(Vec2 position, float rotation, Vec2 scale);

} // namespace engine
