#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

/// The arena: its opponents and the player's rank.
struct Arena : Feature {
    using Feature::Feature;

    void enterArena(const Request&);

    int ownRank = 40;
};

static constexpr Answer<Arena> kAnswers[] = {
    { 32, &Arena::enterArena },
};
static const RegisterFeature<Arena> kRegistration(kAnswers);

void Arena::enterArena(const Request&) { player.sendWords(54, ownRank); }

} // namespace sample
