/*
 * Registers one opening: the battle test panel on the test battle stage.
 */
#include "Game/Framework/GameStage.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "sample/openings/Opening.h"

static const sample::RegisterOpenings kOpenings { { .kind = kUiBattleTestPanel, .stage = kTestBattleStage } };
