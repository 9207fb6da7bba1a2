#pragma once

#include "engine/action/Action.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// The named animations of one layout file, at 60 frames a second. Run it on the root of a copy of that file's nodes;
/// its tracks find their nodes by layout id inside that copy.
class Timeline : public Action {
public:
    static constexpr float kFramesPerSecond = 60;

    /// Names that are unknown do nothing.
    void play(std::string_view animation, bool loop);
    void playAll(bool loop);
    void playRange(int start, int current, int end, bool loop);
    void playFrom(int frame, bool loop = true); // and on to the end
    /// The whole pose of that frame, before the call returns: below 0 = 0, past the end = the last.
    void gotoFrameAndPause(int frame);
    void pause();
    void resume(); // only what pause() interrupted
    bool isPlaying() const;
    void setTimeSpeed(float factor);

    int getAnimationCount() const;
    std::string getAnimationName(int index) const;
    bool hasAnimation(std::string_view name) const;
    int getStartFrame(std::string_view name) const; // 0 for an unknown one
    int getEndFrame(std::string_view name) const;
    int getDurationInFrames() const;
    int getCurrentFrame() const;

    /// The text of each event that is passed, once a pass.
    void setFrameEventCallback(std::function<void(const std::string& event)> callback);
    /// At the end of every pass of this animation; null takes it back.
    void setAnimationEndCallback(std::string_view name, std::function<void()> callback);
    /// At the last frame of whatever plays.
    void setLastFrameCallback(std::function<void()> callback);

    void start(Node* node) override;
    float step(float dt) override;
    void stop() override;

    struct File; // the tracks, shared by all copies
    static Timeline* create(std::shared_ptr<const File> file);
    ~Timeline() override;

private:
    Timeline();
    struct State;
    std::unique_ptr<State> state;
};

} // namespace engine
