#include "sample/server/Player.h"

namespace sample {

/// The campaign's chapters and their stages.
struct Campaign : Feature {
    using Feature::Feature;

    void sendChapters(const Request&);
};

static constexpr Answer<Campaign> kAnswers[] = {
    { 28, &Campaign::sendChapters },
};
static const RegisterFeature<Campaign> kRegistration(kAnswers);

void Campaign::sendChapters(const Request&) { player.sendList(52, std::vector<std::array<int32_t, 57>>(2)); }

} // namespace sample
