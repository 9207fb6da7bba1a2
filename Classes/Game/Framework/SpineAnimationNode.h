/*
 * Declares the skeleton-based kind of AnimationNode: the overrides serve code that knows only the
 * base, while skins, attachments and slot positions need this type.
 */
#pragma once

#include "Game/Framework/AnimationNode.h"

/// A skeleton. All nodes of a template share its data.
class SpineAnimationNode : public AnimationNode {
public:
    static SpineAnimationNode* create(int templateId);
    // The inherited init overloads are private in this class, so outside code has to give a
    // template number.
    virtual bool init(int templateId);
    void stop() override;
    bool isPlaying(const std::string&) override;
    void setSpeed(float speed) override;
    float getDuration(const std::string& name) override;
    void setAnimScale(float scale) override;
    bool hasAnimation(const std::string& name) override;
    void pause() override;
    void resume() override;

    void setSkin(const std::string& name);
    void setAttachment(const std::string& slot, const std::string& attachment);
    float getSlotPositionX(const std::string& slot) const;
    float getSlotPositionY(const std::string& slot) const;
    void gotoFrameAndPause(int frame);
    engine::SkeletonData* getData() const;

private:
    using engine::Node::init;
    void startAtOnce(bool loop) override;
    void wake() override;
    bool isBuilt() const override { return skeleton; }
    void startNamed(const std::string& name, bool loop) override;
    std::string getAnimationName(int index) const override;
    void setSkeletonPaused(bool paused);

    // Also added as a child. Empty until init succeeds, which is what isBuilt reports.
    engine::RefPtr<engine::Skeleton> skeleton;
    // Mirrors the skeleton's pause state for isPlaying, so pause and resume only through
    // setSkeletonPaused.
    bool skeletonPaused = false;
};
