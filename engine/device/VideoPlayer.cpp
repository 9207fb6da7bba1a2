#include "engine/device/VideoPlayer.h"

namespace engine {

VideoPlayer* VideoPlayer::create()
{
    auto* player = make<VideoPlayer>();
    if (player)
        player->setColor({ 0, 0, 0 });
    return player;
}

void VideoPlayer::change(bool toPlaying)
{
    if (std::exchange(playing, toPlaying) == toPlaying || !listener)
        return;
    const RefPtr<VideoPlayer> alive = this;
    const auto callback = listener; // it may set another one
    callback(this, toPlaying ? Event::Playing : Event::Stopped);
}

} // namespace engine
