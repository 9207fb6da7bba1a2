/*
 * Reads a skeleton's XML file and its atlas into the model that skeletons share.
 * SkeletonData::create() makes the object and Model::read() fills it in a fixed order: bones,
 * slots, pictures, skins, animations. The order matters because names are turned into indexes on
 * the way, and an index can only be found for what has been read already. Unusable parts are
 * logged or skipped, while a missing document or atlas makes the whole read fail. Distances are
 * multiplied by the scale here, so playing and drawing need not know it.
 */
#include "engine/base/Log.h"
#include "engine/base/Words.h"
#include "engine/file/Files.h"
#include "engine/skeleton/SkeletonModel.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <pugixml.hpp>

namespace engine {

using Model = SkeletonData::Model;

// The rotation is in degrees. The first two numbers carry the x scale, the next two the y scale:
// 90 degrees with a scale of 2,3 gives 0, -2, 3, 0.
Transform makeTransform(Vec2 position, float rotation, Vec2 scale)
{
    const float angle = rotation * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(angle), sine = std::sin(angle);
    return { cosine * scale.x, -sine * scale.x, sine * scale.y, cosine * scale.y, position.x, position.y };
}

// "12,30" and "12 30" both give 12,30, and a single "5" gives 5,5, which is how one number scales
// both axes. Text without words gives `otherwise`.
static Vec2 toPair(std::string_view text, Vec2 otherwise = {})
{
    std::string spaced(text);
    std::replace(spaced.begin(), spaced.end(), ',', ' ');
    // The words are views into `spaced`, which must therefore live until they are converted.
    const std::vector<std::string_view> words = splitWords(spaced);
    return words.empty() ? otherwise : Vec2 { toFloat(words[0]), toFloat(words.back()) };
}

// --- The data file

static void readPictures(const pugi::xml_node& parent, const SheetFrames& atlas, float scale, Model::Skin& skin)
{
    // Takes direct children only, so reading the root doesn't pick up the pictures inside its
    // skins.
    for (const pugi::xml_node xml : parent.children("image")) {
        const std::string name = xml.attribute("name").value();
        // Without a frame attribute, the picture "sword" uses the frame "sword.png".
        const std::string frameName = xml.attribute("frame").as_string((name + ".png").c_str());
        const auto frame = atlas.find(frameName);
        // Left out of a skin, the picture is still found among the shared ones, if it is there.
        if (frame == atlas.end()) {
            log("Skeleton: the atlas has no %s", frameName.c_str());
            continue;
        }
        const Size size = frame->second->getSize();
        // The scale applies to both the offset and the size, so that the picture keeps its place
        // relative to the bones. A missing scale attribute counts as 1,1, not 0.
        const Transform place = makeTransform(toPair(xml.attribute("at").value()) * scale,
            toFloat(xml.attribute("rotate").value()), toPair(xml.attribute("scale").value(), { 1, 1 }) * scale);
        // The shift by half the size comes first, so the picture turns about its middle and `at`
        // places that middle: a frame of 40 by 20 moves by -20,-10. A repeated name replaces the
        // earlier picture.
        skin[name] = { frame->second, place * Transform { 1, 0, 0, 1, -size.width / 2, -size.height / 2 } };
    }
}

/// "0:20 10:-80"
static void addTrack(
    Model::Animation& animation, const pugi::xml_attribute& text, Model::Property property, int index, float scale)
{
    // Spaces part the keys, so a pair within a key needs a comma: "10:12,30" is the pair 12,30 at
    // frame 10.
    Model::Track track { property, index, {} };
    for (const std::string_view word : splitWords(text.value())) {
        const size_t colon = word.find(':');
        if (colon == word.npos)
            continue;
        const std::string_view value = word.substr(colon + 1);
        // Relies on toFloat() reading the number before the colon and ignoring the rest. The value
        // is kept as text too, because a picture track uses the name and not the number.
        track.keys.push_back({ toFloat(word) / 60, toPair(value) * scale, std::string(value) });
    }
    // Stable, so keys at the same time keep their written order. "0:0 10:50 10:0" rises to 50 and
    // then jumps to 0.
    std::stable_sort(track.keys.begin(), track.keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
    // applyAnimation() reads the last key without checking, so a track must have one. A missing
    // attribute ends here, too.
    if (!track.keys.empty())
        animation.tracks.push_back(std::move(track));
}

static void readAnimation(const pugi::xml_node& xml, float scale, Model& model)
{
    Model::Animation animation;
    animation.name = xml.attribute("name").value();
    // Frames become seconds at 60 a second: a length of 30 is 0.5. Negative lengths become 0.
    animation.duration = std::max(toFloat(xml.attribute("length").value()), 0.0f) / 60;
    for (const pugi::xml_node part : xml.children()) {
        const bool isBone = std::string_view(part.name()) == "bone";
        const std::string_view name = part.attribute("name").value();
        // Any element that isn't a bone is looked up as a slot.
        const int index = isBone ? indexOf(model.bones, name) : indexOf(model.slots, name);
        if (index < 0) {
            log("Skeleton: animation %s names no part: %s", animation.name.c_str(), part.attribute("name").value());
            continue;
        }
        if (isBone) {
            // Only positions are distances and take the scale; angles, factors and opacity don't.
            addTrack(animation, part.attribute("at"), Model::Property::Position, index, scale);
            addTrack(animation, part.attribute("rotate"), Model::Property::Rotation, index, 1);
            addTrack(animation, part.attribute("scale"), Model::Property::Scale, index, 1);
        } else {
            addTrack(animation, part.attribute("opacity"), Model::Property::Opacity, index, 1);
            addTrack(animation, part.attribute("image"), Model::Property::Picture, index, 1);
        }
    }
    model.animations.push_back(std::move(animation));
}

bool Model::read(std::string_view dataFile, std::string_view atlasFile, float scale)
{
    const std::string name(dataFile);
    const std::string text = files::read(name);
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    const pugi::xml_node root = document.child("skeleton");
    if (!result || !root) {
        log("Skeleton: %s %s", name.c_str(), text.empty() ? "is missing" : "is no skeleton");
        return false;
    }
    const SheetFrames atlas = readSheet(atlasFile);
    if (atlas.empty()) {
        log("Skeleton: %s has no atlas %s", name.c_str(), std::string(atlasFile).c_str());
        return false;
    }
    // The parent is looked up among the bones read so far, so it always has a lower index, as
    // draw() needs. A parent that is unknown or comes later gives -1, and the bone hangs on the
    // skeleton itself.
    for (const pugi::xml_node xml : root.children("bone"))
        bones.push_back({ xml.attribute("name").value(), indexOf(bones, xml.attribute("parent").value()),
            toPair(xml.attribute("at").value()) * scale, toFloat(xml.attribute("rotate").value()),
            toPair(xml.attribute("scale").value(), { 1, 1 }) });
    // Slots fall back to bone 0, so there has to be one.
    if (bones.empty())
        bones.emplace_back();
    // A slot without a bone or image attribute uses its own name for it; an unknown bone becomes
    // bone 0.
    for (const pugi::xml_node xml : root.children("slot"))
        slots.push_back({ xml.attribute("name").value(),
            std::max(indexOf(bones, xml.attribute("bone").as_string(xml.attribute("name").value())), 0),
            xml.attribute("image").as_string(xml.attribute("name").value()) });
    readPictures(root, atlas, scale, pictures);
    // Two skins with the same name are merged into one.
    for (const pugi::xml_node xml : root.children("skin"))
        readPictures(xml, atlas, scale, skins[xml.attribute("name").value()]);
    // Last, because tracks store the indexes of bones and slots.
    for (const pugi::xml_node xml : root.children("animation"))
        readAnimation(xml, scale, *this);
    return true;
}

// --- What is shared

SkeletonData::SkeletonData()
    : model(std::make_unique<Model>())
{
}

// Here, where Model is a complete type that the unique_ptr can delete.
SkeletonData::~SkeletonData() = default;

SkeletonData* SkeletonData::create(std::string_view dataFile, std::string_view atlasFile, float scale)
{
    auto* data = new SkeletonData;
    // Comes before reading, so an object whose files fail is released by the pool and needs no
    // delete.
    data->autorelease();
    return data->model->read(dataFile, atlasFile, scale) ? data : nullptr;
}

int SkeletonData::getAnimationCount() const { return static_cast<int>(model->animations.size()); }

std::string SkeletonData::getAnimationName(int index) const
{
    return index >= 0 && index < getAnimationCount() ? model->animations[index].name : std::string();
}

float SkeletonData::getAnimationDuration(std::string_view name) const
{
    // Of several animations with the same name the first one counts, as in setAnimation().
    const int index = indexOf(model->animations, name);
    return index < 0 ? 0 : model->animations[index].duration;
}

} // namespace engine
