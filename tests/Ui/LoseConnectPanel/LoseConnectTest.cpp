/*
 * Drives the panel for a lost connection: the game is put into a stage, told that its connection
 * is gone, and the sure button is tapped. The cases then answer as the server would, or stay
 * silent, and look at where the game goes next. The stages are empty ones under real ids, so a
 * change of stage can be followed without a city or a battle.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/LoadStage.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "engine/widget/Widget.h"
#include "tests/support/UiTest.h"

namespace {

/// A place to be, with nothing in it.
struct EmptyStage : GameStage {
    void onStart(const void*, int, int) override { }
    void onEnd() override { }
};

struct LoseConnectTest : UiTest {
    GameManager* game = GameManager::getInstance();

    void start(int stage)
    {
        GameStage* empty = new EmptyStage;
        game->addStage(stage, empty);
        empty->release();
        game->startStage(stage);
    }
    // Needs a started stage. What was sent before the tap is forgotten, so the one request 174
    // belongs to this attempt; result 0 lets the game go on, 1 refuses.
    void loseAndReconnect(int result)
    {
        game->NetLoseConnected();
        step(0.1);
        forget();
        tap("btn_sure");
        step(0.2);
        EXPECT_EQ(sentCount(174), 1);
        receive(S2CPlayerValue { .id = 170, .value = result });
    }
    // Minus one means that the current stage is no LoadStage.
    int nextStage() const
    {
        const auto* load = dynamic_cast<LoadStage*>(game->getCurrentStage());
        return load ? load->getNextStageId() : -1;
    }
};

TEST_F(LoseConnectTest, GoesOnInTheCity)
{
    start(kManorStage);
    loseAndReconnect(0);
    EXPECT_FALSE(isOpen(kUiLoseConnectPanel));
    EXPECT_FALSE(game->isNetLosed());
    for (const int bag : { 11, 62, 72, 74, 76 }) // what they hold may have changed unheard
        EXPECT_EQ(sentCount(bag), 1) << bag;
    step(1);
    EXPECT_TRUE(game->isInStage(kManorStage));
}

TEST_F(LoseConnectTest, ARefusalLeadsToTheLogin)
{
    start(kManorStage);
    loseAndReconnect(1);
    step(0.3);
    EXPECT_EQ(nextStage(), kLoginStage);
}

TEST_F(LoseConnectTest, TheButtonWorksAgainWhenNoAnswerComes)
{
    start(kManorStage);
    game->NetLoseConnected();
    step(0.1);
    tap("btn_sure");
    EXPECT_FALSE(canTap("btn_sure"));
    EXPECT_TRUE(isShown("img_loadingIcon")) << "connecting holds up the frames";
    EXPECT_EQ(sentCount(174), 0);
    step(0.2);
    EXPECT_EQ(sentCount(174), 1);
    // Silence must not lock the panel: 8 seconds later the button takes a second tap, which brings
    // the count to two.
    step(8);
    tap("btn_sure");
    step(0.2);
    EXPECT_EQ(sentCount(174), 2);
}

TEST_F(LoseConnectTest, LeavesABattleForThePlaceWhereItBegan)
{
    static constexpr struct {
        int battle, request, stage;
    } kBattles[] = { { 0, 5, kManorStage }, { 1, 27, kManorStage }, { 2, 39, kManorStage }, { 14, 440, kManorStage },
        { 4, 260, kCountryWarStage }, { 5, 184, kCountryWarStage }, { 6, 196, kCountryWarStage },
        { 7, 257, kCountryWarStage }, { 8, 268, kCountryWarStage }, { 10, 272, kCountryWarStage },
        { 13, 430, kCountryWarStage }, { 11, 360, kManorStage } };
    start(kManorStage); // where the contest began
    // Battle 4, for example, must send request 260 once and then load kCountryWarStage. The counts
    // start afresh in each round because loseAndReconnect forgets the earlier ones.
    for (const auto& [battle, request, stage] : kBattles) {
        SCOPED_TRACE(battle);
        start(kBattleStage);
        User::sharedUser()->setCurrentBattleType(battle);
        loseAndReconnect(0);
        EXPECT_EQ(sentCount(request), 1);
        step(0.25);
        EXPECT_EQ(nextStage(), stage);
    }
}

/// From the city one can watch a contest.
TEST_F(LoseConnectTest, WhoeverWatchesABattleGoesBackToWhereHeCameFrom)
{
    start(kManorStage);
    start(kBattleStage);
    User::sharedUser()->setCurrentBattleType(1024);
    loseAndReconnect(0);
    step(0.25);
    EXPECT_EQ(nextStage(), kManorStage);
}

} // namespace
