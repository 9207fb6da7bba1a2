#pragma once

#include "engine/draw/Drawable.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// Bones, slots, pictures and animations of one data file and atlas; several skeletons share it.
class SkeletonData : public Ref {
public:
    static SkeletonData* create(std::string_view dataFile, std::string_view atlasFile, float scale = 1);
    ~SkeletonData() override;
    int getAnimationCount() const;
    std::string getAnimationName(int index) const;
    float getAnimationDuration(std::string_view name) const; // seconds, 0 for an unknown one
    struct Model;
    const Model& getModel() const { return *model; }

private:
    SkeletonData();
    std::unique_ptr<Model> model;
};

/// Plays one animation of a skeleton; moves on by itself while it is in the scene and not paused.
class Skeleton : public Drawable {
public:
    static Skeleton* create(SkeletonData* data);
    static Skeleton* create(std::string_view dataFile, std::string_view atlasFile, float scale = 1);
    ~Skeleton() override;

    SkeletonData* getData() const;
    bool setAnimation(int track, std::string_view name, bool loop);
    void resetPose();
    void clearTrack();
    void setTimeScale(float factor);
    bool setSkin(std::string_view name);
    bool setAttachment(std::string_view slot, std::string_view attachment); // empty = none
    void setCompletionCallback(std::function<void()> callback); // at the end of every pass
    /// The slot's bone and its ancestors added up as resetPose() places them; false for an unknown slot.
    bool getSlotPosition(std::string_view slot, Vec2& position) const;
    void update(float dt) override;
    void onEnter() override;
    void cleanup() override; // its own clock goes on
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    Skeleton();
    struct State;
    std::unique_ptr<State> state;
};

} // namespace engine
