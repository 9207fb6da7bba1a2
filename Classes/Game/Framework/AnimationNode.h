#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

#include <functional>
#include <map>
#include <string>

struct AnimationTemplate;

/// Plays one row of the animation table. Nodes come from the animation manager's pool and go back to it, by themselves
/// at the end of an animation when auto-collect is on.
class AnimationNode : public engine::Node {
public:
    ~AnimationNode() override;

    virtual void play(bool loop, float delay); // the delay counts only without loop
    virtual void stop() { }
    virtual bool isPlaying(const std::string&) { return false; }
    virtual void setSpeed(float) { }
    /// Without `restart` an animation that is already the current one goes on.
    virtual void playWithName(const std::string& name, bool loop, bool restart, float soundVolume);
    virtual void playWithIndex(int index, bool loop, bool restart, float soundVolume);
    virtual void setAnimationCallBackFunc(std::function<void()> callback) { finished = std::move(callback); }
    virtual float getDuration(const std::string&) { return 0; } // seconds
    virtual std::string getCurPlayingAnimaitonName() { return currentName; }
    virtual void breathe(float dt);
    virtual void setAnimScale(float) { }
    virtual void reset();
    virtual bool hasAnimation(const std::string&) { return false; }
    virtual bool getAutoCollect() { return autoCollect; }
    virtual void setAutoCollect(bool collect) { autoCollect = collect; }
    virtual int getID() { return id; }
    void pause() override { }
    void resume() override { }

    bool isInUse = false; // set by the manager while the node is handed out

protected:
    AnimationNode() = default;
    virtual void startAtOnce(bool /*loop*/) { }
    virtual bool isCurrent(const std::string& name, bool /*loop*/) const { return name == currentName; }
    virtual bool isBuilt() const { return false; }
    virtual void startNamed(const std::string& /*name*/, bool /*loop*/) { }
    virtual std::string getAnimationName(int /*index*/) const { return {}; }
    bool takeTemplate(int templateId);
    void playSound(float volume) const;
    virtual void onAnimationFinished();

    AnimationTemplate* getTemplate() const; // null after its table was reloaded without it
    bool autoCollect = true;
    int id = 0;
    std::string currentName;
    bool isLoop = false;
    float delayLeft = 0;
    std::function<void()> finished;
};

/// A layout file with its timeline.
class TimelineAnimationNode : public AnimationNode {
public:
    static TimelineAnimationNode* create(int templateId);
    virtual bool init(int templateId);
    void play(bool loop, float delay) override;
    void stop() override;
    bool isPlaying(const std::string&) override;
    void setSpeed(float speed) override;
    float getDuration(const std::string& name) override;
    void setAnimScale(float scale) override;
    bool hasAnimation(const std::string& name) override;
    void pause() override;
    void resume() override;

    void gotoFrameAndPause(int frame);
    int getAnimationStartFrameIdx(const std::string& name) const;
    int getAnimationEndFrameIdx(const std::string& name) const;
    int getAnimationCount() const;
    engine::Node* seekNodeByName(const std::string& name) const;

private:
    using engine::Node::init;
    void startAtOnce(bool loop) override;
    bool isCurrent(const std::string& name, bool loop) const override;
    bool isBuilt() const override { return rootNode && timeline; }
    void startNamed(const std::string& name, bool loop) override;
    std::string getAnimationName(int index) const override;
    void runTimeline();

    engine::RefPtr<engine::Node> rootNode;
    engine::RefPtr<engine::Timeline> timeline;
};

/// A skeleton. All nodes of a template share its data.
class SpineAnimationNode : public AnimationNode {
public:
    static SpineAnimationNode* create(int templateId);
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
    bool isBuilt() const override { return skeleton; }
    void startNamed(const std::string& name, bool loop) override;
    std::string getAnimationName(int index) const override;
    void setSkeletonPaused(bool paused);

    engine::RefPtr<engine::Skeleton> skeleton;
    bool skeletonPaused = false;
};

/// Sprite frames, grouped into clips.
class FrameAnimationNode : public AnimationNode {
public:
    static FrameAnimationNode* create(int templateId);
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
    bool isBuilt() const override { return sprite; }
    void startNamed(const std::string& name, bool loop) override;
    std::string getAnimationName(int index) const override;
    void onAnimationFinished() override;
    void addClip(int clipId);
    void shakeWithClip(const std::string& name);

    std::map<std::string, engine::RefPtr<engine::FrameAnimation>> clips; // each user keeps the shared ones alive
    engine::RefPtr<engine::Sprite> sprite;
    engine::RefPtr<engine::Speed> running;
    float speed = 1;
};
