#include "sample/server/Player.h"

namespace sample {

/// The player's guild.
struct Guild : Feature {
    using Feature::Feature;

    void sendTechnologies(const Request&);
    void sendGifts(const Request&);
};

static constexpr Answer<Guild> kAnswers[] = {
    { 277, &Guild::sendTechnologies },
    { 295, &Guild::sendGifts },
};
static const RegisterFeature<Guild> kRegistration(kAnswers);

void Guild::sendTechnologies(const Request&)
{
    player.sendList(249, std::vector<std::array<int32_t, 4>> { { 1, 2, 30, 1 }, { 2, 1, 10, 0 } });
}

void Guild::sendGifts(const Request&) { player.sendWords(258, 0, 0, 0, 0); }

} // namespace sample
