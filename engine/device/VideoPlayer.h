#pragma once

#include "engine/draw/Sprite.h"

#include <functional>
#include <string>

namespace engine {

/// A film in the scene. No decoder is built in: it is a black area that remembers what it was told, and its film ends
/// when it is stopped.
class VideoPlayer : public ColorLayer {
public:
    enum class Event { Playing, Stopped };
    static VideoPlayer* create();

    void setFileName(std::string_view name) { file = name; }
    void setFullScreenEnabled(bool on) { fullScreen = on; }
    void addEventListener(std::function<void(VideoPlayer*, Event)> callback) { listener = std::move(callback); }

    void play() { change(true); }
    void stop() { change(false); }
    bool isPlaying() const { return playing; }

private:
    void change(bool toPlaying);

    std::string file;
    std::function<void(VideoPlayer*, Event)> listener;
    bool fullScreen = false;
    bool playing = false;
};

} // namespace engine
