#pragma once

#include "engine/audio/Decoder.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Image.h"

namespace engine {

/// A film as the host's codec reads it: once, from its beginning to its end.
class Film {
public:
    virtual ~Film() = default;
    /// The next frame, and for how many seconds it shows; 0 at the end.
    virtual float read(Image& frame) = 0;
    std::unique_ptr<audio::Decoder> sound; // null when it is silent
};
/// How the host opens a film by its name; null when it can't. No film plays until this is set.
void setFilmOpener(std::unique_ptr<Film> (*open)(const std::string& name));

/// Shows a film as large as it fits in; the rest is black, and all of it without a film.
class VideoPlayer : public ColorLayer {
public:
    static VideoPlayer* create();
    ~VideoPlayer() override;

    void setFileName(std::string_view name) { file = name; }
    void play();
    void stop(); // the last frame stays
    bool isPlaying() const { return film != nullptr; }

    void update(float seconds) override;
    void pause() override;
    void resume() override;

private:
    std::string file;
    std::unique_ptr<Film> film;
    Image frame;
    float frameLeft = 0; // seconds
    int framesToBegin = 0; // the game's
    int sound = -1;
    Sprite* picture = nullptr;
};

} // namespace engine
