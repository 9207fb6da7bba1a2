/*
 * Registers openings for the panels around a battle. The deploy entries only send a request in
 * prepare; the battle and watch entries name the country war stage, start a battle by request and
 * then open the panel through openOverBoard.
 */
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Framework/BattleStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BarbarianPanel/Kinds.h"
#include "Game/Ui/BarbarianPanel/UiBarbarianPanel.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "sample/openings/Opening.h"

static constexpr int kForeignCity = 202, kSlot = 2;

static void attackSlot()
{
    // The dispatch request names neither city nor slot, so the slot is asked about first.
    countryWar().requestSlotDefenseList(kForeignCity, kSlot);
    battle().requestCaptureDispatchFinish(1);
}

// Needs at least one bandit point, since the first one supplies the id.
static void attackBandits() { battle().requestBanditDispatchFinish(countryWar().banditPoints.begin()->banditId, 1); }

static void watchSlot()
{
    countryWar().requestSlotDefenseList(kForeignCity, kSlot);
    countryWar().requestWatcherEnterCaptureBattle(kForeignCity, kSlot);
}

/// The board has opened the panel already; opened again, it has to be told who stands there.
template <int Kind> static void openOverBoard()
{
    // The panel is opened before the posts, so that it is there to hear them. Side 0 is announced
    // as own hero, a troop of another side as enemy.
    openPanel(Kind);
    const auto* stage = static_cast<BattleStage*>(GameManager::getInstance()->getStage(kBattleStage));
    // Without a battlefield there are no troops to announce, and the panel stays as it opened.
    if (const Battlefield* field = stage->getBattlefield())
        field->getChessboard()->forEachTroop(
            [](const Troop& troop) { post(troop.side == 0 ? kOwnHeroEntered : kEnemyHeroEntered, troop.hero.get()); });
}

// The entries without designators follow the member order kind, name, stage, prepare, open.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiBattleBeforeDeployPanel,
        .name = "Arena",
        .prepare = [] { ArenaProcessor::sharedArenaProcessor()->requestChallenge(0); } },
    { .kind = kUiBattleBeforeDeployPanel,
        .name = "Stage",
        .prepare = [] { DuplicateProcessor::sharedDuplicateProcessor()->requestEnterDuplicate(); } },
    { kUiBattlePanel, "Capture", kCountryWarStage, attackSlot, openOverBoard<kUiBattlePanel> },
    { kUiBattlePanel, "Bandits", kCountryWarStage, attackBandits, openOverBoard<kUiBattlePanel> },
    { kUiBattleWatchPanel, "", kCountryWarStage, watchSlot, openOverBoard<kUiBattleWatchPanel> },
    { .kind = kUiBarbarianYDConfirmPanel, .open = [] { openPanel(&UiBarbarianYDConfirmPanel::setBarbarianCamp, 2); } },
};
