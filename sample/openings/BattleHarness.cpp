#include "Game/Data/UiKind.h"
#include "Game/Framework/GameStage.h"
#include "sample/openings/Opening.h"

static const sample::RegisterOpenings kOpenings { { .kind = kUiBattleTestPanel, .stage = kTestBattleStage } };
