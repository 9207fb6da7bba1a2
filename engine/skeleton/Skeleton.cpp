/*
 * Plays keyed animations over a tree of bones and draws the pictures that hang on them. update()
 * moves the clock, has applyAnimation() write the values for that moment into the bones and slots,
 * then calls the completion callback; draw() turns those local values into transforms and quads.
 * The shared model is only read here. What changes lives in State, whose bones and slots match the
 * model's by index, so resetPose() must have filled them before anything is played or drawn.
 */
#include "engine/skeleton/Skeleton.h"

#include "engine/draw/Renderer.h"
#include "engine/picture/Texture.h"
#include "engine/skeleton/SkeletonModel.h"

#include <algorithm>
#include <cmath>

namespace engine {

using Model = SkeletonData::Model;

// Limits the callbacks after a long frame: a loop of 0.1 seconds that gets 1 second at once tells
// 4 ends, not 10.
static constexpr int kMostPassesInAFrame = 4;

// `skin` and `animation` point into the model that `data` holds, so they are valid only as long as
// `data` stays the same.
struct Skeleton::State {
    struct Bone {
        Vec2 position;
        float rotation;
        Vec2 scale;
        // Worked out anew by draw(), so it is out of date between a change of the pose and the
        // next drawing.
        Transform toSkeleton;
    };
    struct Slot {
        std::string picture; // empty or "none": nothing
        float opacity = 1;
    };

    RefPtr<SkeletonData> data;
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    const Model::Skin* skin = nullptr;
    const Model::Animation* animation = nullptr;
    // Shared, so that update() can keep the function alive while it runs, even if it sets another
    // callback.
    std::shared_ptr<std::function<void()>> completionCallback;
    float elapsed = 0;
    float timeScale = 1;
    bool loop = false;

    void applyAnimation();
    const Model::Picture* findPicture(const std::string& name) const;
};

Skeleton::Skeleton()
    : state(std::make_unique<State>())
{
}

// Defined here because the unique_ptr needs the complete State to delete it.
Skeleton::~Skeleton() = default;

Skeleton* Skeleton::create(SkeletonData* data)
{
    if (!data)
        return nullptr;
    auto* skeleton = new Skeleton;
    skeleton->autorelease();
    skeleton->init();
    // Has to come before resetPose(), which reads the model through it.
    skeleton->state->data = data;
    skeleton->resetPose();
    return skeleton;
}

Skeleton* Skeleton::create(std::string_view dataFile, std::string_view atlasFile, float scale)
{
    // When the files cannot be read, a null pointer goes through to the other create(), which
    // returns null in turn.
    return create(SkeletonData::create(dataFile, atlasFile, scale));
}

SkeletonData* Skeleton::getData() const { return state->data; }

// --- Its pose

void Skeleton::resetPose()
{
    // Skin, animation and clock stay as they are, so an animation that is still playing writes its
    // own values over this pose at the next update().
    const Model& model = state->data->getModel();
    state->bones.clear();
    for (const Model::Bone& bone : model.bones)
        state->bones.push_back({ bone.position, bone.rotation, bone.scale, {} });
    state->slots.resize(model.slots.size());
    for (size_t i = 0; i < model.slots.size(); ++i)
        state->slots[i] = { model.slots[i].picture, 1 };
    markChanged();
}

// Writes only the properties that have a track. The others keep what resetPose(), setAttachment()
// or an earlier animation left there.
void Skeleton::State::applyAnimation()
{
    if (!animation)
        return;
    for (const Model::Track& track : animation->tracks) {
        // The first key later than now; the one before it is where the current stretch began. Of
        // several keys at the same time the last one counts from that time on.
        const auto after = std::find_if(
            track.keys.begin(), track.keys.end(), [this](const Model::Key& key) { return key.time > elapsed; });
        // Before the first key and after the last one, both ends are the same key, so its value
        // holds and the division by zero is avoided. With "0:20 10:-80" at frame 5, `way` is 0.5
        // and the value 20 + (-100) * 0.5 = -30.
        const Model::Key& next = after == track.keys.end() ? track.keys.back() : *after;
        const Model::Key& key = after == track.keys.begin() ? next : *(after - 1);
        const float way = next.time > key.time ? (elapsed - key.time) / (next.time - key.time) : 0;
        const Vec2 value = key.value + (next.value - key.value) * std::clamp(way, 0.0f, 1.0f);
        switch (track.property) {
        case Model::Property::Position:
            bones[track.index].position = value;
            break;
        case Model::Property::Rotation:
            // A plain number between the keys, not the shorter way round: from 350 to 10 it turns
            // back through 180.
            bones[track.index].rotation = value.x;
            break;
        case Model::Property::Scale:
            bones[track.index].scale = value;
            break;
        case Model::Property::Opacity:
            slots[track.index].opacity = std::clamp(value.x / 255, 0.0f, 1.0f);
            break;
        case Model::Property::Picture:
            // Names cannot be blended: a picture stays until the next key's time is reached. The
            // first key's picture shows even before its time.
            slots[track.index].picture = key.picture;
            break;
        }
    }
}

bool Skeleton::setSkin(std::string_view name)
{
    const auto& skins = state->data->getModel().skins;
    const auto found = skins.find(name);
    // An unknown name changes nothing. An empty one goes back to the shared pictures, unless the
    // data has a skin with an empty name.
    if (found == skins.end() && !name.empty())
        return false;
    state->skin = found == skins.end() ? nullptr : &found->second;
    // The slots hold names, not pictures, so the next draw() finds the new skin's pictures without
    // any change to them.
    markChanged();
    return true;
}

bool Skeleton::setAttachment(std::string_view slot, std::string_view attachment)
{
    const int index = indexOf(state->data->getModel().slots, slot);
    // The picture may come from the current skin or from the shared ones. A later update()
    // replaces it if the animation has a picture track for this slot.
    if (index < 0 || (!attachment.empty() && !state->findPicture(std::string(attachment))))
        return false;
    state->slots[index].picture = attachment;
    markChanged();
    return true;
}

bool Skeleton::getSlotPosition(std::string_view slot, Vec2& position) const
{
    const Model& model = state->data->getModel();
    const int index = indexOf(model.slots, slot);
    if (index < 0)
        return false;
    // Cleared only once the slot is known, so the caller's value survives a failure.
    position = {};
    // Reads the model, not the current pose, and leaves out rotation and scale: an arm at 12,30 on
    // a body at 0,40 gives 12,70.
    for (int bone = model.slots[index].bone; bone >= 0; bone = model.bones[bone].parent)
        position = position + model.bones[bone].position;
    return true;
}

// --- Its time

bool Skeleton::setAnimation(int track, std::string_view name, bool loop)
{
    const Model& model = state->data->getModel();
    const int index = indexOf(model.animations, name);
    // There is just one track, number 0. On a failure the current animation plays on.
    if (track != 0 || index < 0)
        return false;
    state->animation = &model.animations[index];
    state->elapsed = 0;
    state->loop = loop;
    // Shows the first moment at once instead of leaving the old pose until the next update().
    state->applyAnimation();
    markChanged();
    return true;
}

// The pose stays where it was, and no callback is called.
void Skeleton::clearTrack() { state->animation = nullptr; }

// Negative and non-finite factors become 0, which holds the animation still; time never runs
// backwards.
void Skeleton::setTimeScale(float factor) { state->timeScale = std::isfinite(factor) ? std::max(factor, 0.0f) : 0; }

void Skeleton::setCompletionCallback(std::function<void()> callback)
{
    // An empty function becomes a null pointer, so update() has a single thing to test.
    state->completionCallback = callback ? std::make_shared<std::function<void()>>(std::move(callback)) : nullptr;
}

void Skeleton::update(float dt)
{
    const Model::Animation* const animation = state->animation;
    // An animation that doesn't loop rests at its end and is not told again. One without length is
    // let through, so that its end can be told once.
    if (!animation || (!state->loop && state->elapsed >= animation->duration && animation->duration > 0))
        return;
    const RefPtr<Skeleton> self = this; // the callback may remove it
    state->elapsed += std::max(dt, 0.0f) * state->timeScale;
    int passes = 0;
    if (state->elapsed >= animation->duration) {
        passes = 1;
        if (!state->loop)
            state->elapsed = animation->duration;
        else if (animation->duration > 0) {
            // With a length of 0.5 and 1.8 seconds elapsed this is 3.6, so 3 passes, and 0.3
            // seconds remain. The limit is applied before the cast, which keeps a huge quotient
            // within an int.
            passes = static_cast<int>(
                std::min(state->elapsed / animation->duration, static_cast<float>(kMostPassesInAFrame)));
            state->elapsed = std::fmod(state->elapsed, animation->duration);
        } else
            state->elapsed = 0;
    }
    // Before the callbacks, so that they find the new pose and may change it or start another
    // animation.
    state->applyAnimation();
    markChanged();
    // Also before the callbacks: afterwards it would wipe out an animation that one of them had
    // just set.
    if (passes > 0 && !state->loop && animation->duration <= 0)
        state->animation = nullptr; // it told its end
    for (; passes > 0 && state->completionCallback; --passes) {
        // Fetched anew for each pass, as the last call may have replaced or removed it.
        const auto callback = state->completionCallback;
        (*callback)();
        // The remaining passes belong to an animation that the callback has replaced or cleared.
        if (state->animation != animation)
            break;
    }
}

void Skeleton::onEnter()
{
    Drawable::onEnter();
    scheduleUpdate();
}

void Skeleton::cleanup()
{
    Drawable::cleanup();
    // The update is scheduled again after the base class has cleaned up, but only while running;
    // otherwise onEnter() does it.
    if (isRunning())
        scheduleUpdate();
}

// --- Its picture

const Model::Picture* Skeleton::State::findPicture(const std::string& name) const
{
    // A skin needs to name only the pictures that differ; the rest come from the shared ones.
    if (skin)
        if (const auto found = skin->find(name); found != skin->end())
            return &found->second;
    const Model::Skin& pictures = data->getModel().pictures;
    const auto found = pictures.find(name);
    return found == pictures.end() ? nullptr : &found->second;
}

void Skeleton::draw(Renderer& renderer, const Transform& toWorld)
{
    const Model& model = state->data->getModel();
    // One pass is enough, because a parent always has a lower index and its toSkeleton is ready by
    // then.
    for (size_t i = 0; i < state->bones.size(); ++i) {
        State::Bone& bone = state->bones[i];
        const Transform toParent = makeTransform(bone.position, bone.rotation, bone.scale);
        const int parent = model.bones[i].parent;
        bone.toSkeleton = parent < 0 ? toParent : state->bones[parent].toSkeleton * toParent;
    }
    // The order of the slots is the order of drawing, so later ones cover earlier ones.
    for (size_t i = 0; i < state->slots.size(); ++i) {
        const State::Slot& slot = state->slots[i];
        const Model::Picture* picture = slot.picture.empty() ? nullptr : state->findPicture(slot.picture);
        // "none" ends here as well, as long as no picture has that name.
        if (!picture || slot.opacity <= 0)
            continue;
        // Read from right to left: from the picture to its bone, to the skeleton, to the world.
        const Transform place = toWorld * state->bones[model.slots[i].bone].toSkeleton * picture->toBone;
        const Rect& rect = picture->frame->getRect();
        const Size whole = picture->frame->getTexture()->getContentSize();
        Color color = getVertexColor();
        color.a = static_cast<uint8_t>(static_cast<float>(color.a) * slot.opacity);
        // The frame's part of the whole texture, as fractions: 32 wide at x 64 in a texture of 256
        // gives 0.25 and 0.125.
        const Rect texCoords { rect.minX() / whole.width, rect.minY() / whole.height, rect.size.width / whole.width,
            rect.size.height / whole.height };
        renderer.addQuad(
            place, picture->frame->getTexture(), programState, blendFunc, { { {}, rect.size }, color, texCoords });
    }
}

} // namespace engine
