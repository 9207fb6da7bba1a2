/*
 * Shows the frames of a film in a sprite that is fitted into a black layer, and plays its sound
 * beside them. `play` opens the film and shows the first frame, `update` reads on as time passes,
 * and `stop` drops the film but leaves the picture. Whether `film` is set tells if it plays.
 */
#include "engine/device/VideoPlayer.h"

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"

#include <algorithm>

namespace engine {

static std::unique_ptr<Film> (*filmOpener)(const std::string& name) = nullptr;

void setFilmOpener(std::unique_ptr<Film> (*open)(const std::string& name)) { filmOpener = open; }

VideoPlayer* VideoPlayer::create()
{
    auto* player = make<VideoPlayer>();
    player->setColor({ 0, 0, 0 });
    player->picture = Sprite::create();
    player->addChild(player->picture);
    player->setCascadeOpacityEnabled(true);
    const auto bringAgain = [player](void*) { // it may be paused, or at its end
        if (Texture* shown = player->picture->getTexture())
            shown->setPixels(player->frame);
    };
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create(kRendererRecreatedEvent, bringAgain), player);
    return player;
}

VideoPlayer::~VideoPlayer() { audio::stop(sound); }

void VideoPlayer::play()
{
    if (film)
        return;
    film = filmOpener ? filmOpener(file) : nullptr;
    frameLeft = film ? film->read(frame) : 0;
    if (frameLeft <= 0) {
        film = nullptr;
        return log("Film: %s can't be played", file.c_str());
    }
    // `update` lets two frames of the game go by before the film's time runs, and starts the sound
    // on the second.
    framesToBegin = 2;
    picture->setTexture(Texture::create(frame));
    const Size size = getContentSize(), whole = picture->getContentSize();
    picture->setPosition(size.width / 2, size.height / 2);
    // The smaller ratio fits both ways: a film of 1280 by 720 in a layer of 800 by 480 gets 0.625
    // and shows as 800 by 450.
    picture->setScale(std::min(size.width / whole.width, size.height / whole.height));
    scheduleUpdate();
}

void VideoPlayer::stop()
{
    film = nullptr;
    audio::stop(sound);
    unscheduleUpdate();
}

void VideoPlayer::update(float seconds)
{
    if (framesToBegin > 0) { // one of them is as long as opening it took
        if (--framesToBegin == 0)
            sound = audio::play(std::move(film->sound));
        return;
    }
    frameLeft -= seconds;
    if (frameLeft > 0)
        return;
    constexpr int kMostAtOnce = 3; // what is read more slowly than it plays shows slowly, and the game goes on
    // The rest of the time carries over. With -0.09 seconds left and frames of 0.04, three reads
    // give 0.03, and the last of them is shown.
    for (int count = 0; frameLeft <= 0 && count < kMostAtOnce; ++count) {
        const float length = film->read(frame);
        if (length <= 0)
            return stop();
        frameLeft += length;
    }
    picture->getTexture()->setPixels(frame);
    picture->markChanged();
}

void VideoPlayer::pause()
{
    ColorLayer::pause();
    audio::pause(sound);
}

void VideoPlayer::resume()
{
    ColorLayer::resume();
    audio::resume(sound);
}

} // namespace engine
