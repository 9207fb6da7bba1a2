/*
 * Declares an animation node that plays clips of sprite frames, one at a time, on a single child
 * sprite. Until init has succeeded there is no sprite, and calls that touch it from outside do
 * nothing.
 */
#pragma once

#include "Game/Framework/AnimationNode.h"

#include <map>

/// Sprite frames, grouped into clips.
class FrameAnimationNode : public AnimationNode {
public:
    static FrameAnimationNode* create(int templateId);
    ~FrameAnimationNode() override;
    virtual bool init(int templateId);
    void stop() override;
    bool isPlaying(const std::string&) override;
    void setSpeed(float speed) override;
    float getDuration(const std::string& name) override;
    void setAnimScale(float scale) override;
    bool hasAnimation(const std::string& name) override;
    void pause() override;
    void resume() override;
    void setSpriteAchorPoint(engine::Vec2 point);

private:
    using engine::Node::init;
    void startAtOnce(bool loop) override;
    // init sets the sprite after it has gathered the clips, so a built node has them all.
    bool isBuilt() const override { return sprite; }
    void startNamed(const std::string& name, bool loop) override;
    std::string getAnimationName(int index) const override;
    void onAnimationFinished() override;
    void addClip(int clipId);
    void shakeWithClip(const std::string& name);

    // By alias, or by id where there is none.
    std::map<std::string, engine::RefPtr<engine::FrameAnimation>> clips;
    std::vector<std::string> sharedKeys; // of what others may use too
    engine::RefPtr<engine::Sprite> sprite;
    // Null after stop, and after an end at which the callback started nothing new.
    engine::RefPtr<engine::Speed> running;
    float speed = 1;
};
