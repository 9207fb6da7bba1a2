#include "Game/Framework/GameManager.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "sample/openings/Opening.h"

static void challengeArena() { ArenaProcessor::sharedArenaProcessor()->requestChallenge(0); }
static void enterStage() { DuplicateProcessor::sharedDuplicateProcessor()->requestEnterDuplicate(); }

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiBattleBeforeDeployPanel, .name = "Arena", .prepare = challengeArena },
    { .kind = kUiBattleBeforeDeployPanel, .name = "Stage", .prepare = enterStage },
};
