#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

#include <functional>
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
    int useCount = 0; // how often it has been: tells one use from the next

protected:
    AnimationNode() = default;
    virtual void startAtOnce(bool /*loop*/) { }
    virtual void wake() { setVisible(true); }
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
