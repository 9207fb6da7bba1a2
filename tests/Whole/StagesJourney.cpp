/*
 * Leads the client through its stages in one run and checks that each shows its own screen and
 * that the screen before it is gone. Most stages are loaded directly, the battle begins with the
 * server's answer, and the login is started without a look at the loading panel. The order of the
 * table matters, since each row is also checked against the one before.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "tests/support/Journey.h"

using StagesJourney = Journey;

TEST_F(StagesJourney, AllThirteenRunOneAfterAnotherEachWithItsOwnScreen)
{
    constexpr struct {
        GameStageId stage;
        int screen;
    } kTour[] = { { kHegemonyStage, kUiCountryWarMainPanel }, { kCountryWarEditStage, kUiCountryWarEditPanel },
        { kCountryWarStage, kUiCountryWarMainPanel }, { kCountryWarEditRoadStage, kUiCountryWarEditPanel },
        { kVersusStage, kUiCountryWarMainPanel }, { kCountryWarEditResourceStage, kUiCountryWarEditPanel },
        { kTestBattleStage, kUiBattleTestPanel }, { kCountryWarEditAmbushStage, kUiCountryWarEditPanel },
        { kManorStage, kUiMainPanel }, { kCountryWarEditCityStage, kUiCountryWarEditPanel },
        { kManorStage, kUiMainPanel }, { kBattleStage, kUiBattleBeforeDeployPanel }, { kLoginStage, kUiLogoPanel } };
    GameManager& game = *GameManager::getInstance();
    VersusProcessor::sharedVersusProcessor()->requestVersusInfo();
    look();

    std::set<int> seen;
    // Neighbours in the table must have different screens, or the check that the old one has
    // closed would fail. That is why the manor stands between two editors and comes twice.
    int before = kUiMainPanel;
    for (const auto& [stage, shown] : kTour) {
        SCOPED_TRACE(stage);
        if (stage == kBattleStage) { // the server's answer begins it
            ArenaProcessor::sharedArenaProcessor()->requestChallenge(0);
        } else if (stage == kLoginStage) {
            game.startStage(stage);
        } else {
            game.loadStage(stage, game.getcurrStage());
            EXPECT_TRUE(isOpen(kUiStageLoadingPanel));
            seen.insert(game.getcurrStage());
        }
        ASSERT_TRUE(waitForStage(stage));
        EXPECT_TRUE(waitForPanel(shown));
        EXPECT_FALSE(isOpen(std::exchange(before, shown)));
        seen.insert(game.getcurrStage());
    }
    // The 13 rows name only 12 stages, as the manor is there twice; the thirteenth is the one that
    // runs while another loads.
    EXPECT_EQ(seen.size(), 13u);
}
