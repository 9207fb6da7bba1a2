/*
 * Drives the game manager through its stages, frame by frame, and checks the order of start,
 * preload and end. Recording stages take the place of real ones and write each call into one
 * string of the test, so that a single comparison shows the order across stages. loadStage goes
 * through the load stage and its preload, while startStage switches at once. Later tests cover a
 * lost connection, a tour of the real stages, and ending and starting the manager again.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/LoadStage.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "engine/draw/Program.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "tests/support/UiTest.h"

namespace {

/// Stages of the test's own in place of the home city and a battle.
struct GameManagerTest : UiTest {
    // A stage that writes its calls into the string of the test, marked with its own letter, and
    // counts its breaths.
    struct Stage : GameStage {
        Stage(GameManagerTest& test, std::string letter)
            : test(test)
            , letter(std::move(letter))
        {
        }
        void onStart(const void*, int, int) override { test.life += letter + "start "; }
        void onEnd() override { test.life += letter + "end "; }
        void breathe(float) override { ++breaths; }
        void startPreload() override { test.life += letter + "preload "; }
        bool preloadUpdate(float) override { return isReady; }
        void resumePreload() override { test.life += letter + "again "; }
        GameManagerTest& test;
        std::string letter;
        int breaths = 0;
        // Set to false, it holds the load stage back as a stage would that waits for its data.
        bool isReady = true;
    };
    ~GameManagerTest() override { GameManager::purgeInstance(); } // the stages speak to this test to the end
    Stage* add(int id, std::string letter)
    {
        const engine::RefPtr<Stage> stage = new Stage(*this, std::move(letter));
        // A new object starts with one reference and the RefPtr adds its own. Giving up the first
        // leaves the game manager as the owner once this method returns, so the plain pointer is
        // valid while the stage is registered.
        stage->release();
        if (GameStage* old = game->getStage(id))
            old->removeFromParent();
        game->addStage(id, stage);
        return stage;
    }
    // Empties the string as it returns it, so that each check sees what happened since the last
    // one.
    std::string heard() { return std::exchange(life, {}); }

    std::string life;
    GameManager* game = GameManager::getInstance();
};

TEST_F(GameManagerTest, TicksOnceASecondAndCatchesUp)
{
    // Leaves 0.9 of a second in the account. The 0.2 below make 1.1, one tick; the 2.4 make 2.5,
    // two ticks, of which the second comes a frame later.
    game->update(0.9f);
    forget();
    const auto ticksAfter = [this](float dt) {
        forget();
        game->update(dt);
        return posted(125);
    };
    EXPECT_EQ(ticksAfter(0.2f), 1);
    EXPECT_EQ(ticksAfter(2.4f), 1) << "one a frame, the rest in the next ones";
    EXPECT_EQ(ticksAfter(0.01f), 1);
    EXPECT_EQ(ticksAfter(0.01f), 0);

    Stage* stage = add(kManorStage, "m");
    game->startStage(kManorStage);
    // During a pause neither ticks nor breaths come, and the scheduler's time scale is 0.
    game->setPause(true);
    EXPECT_EQ(ticksAfter(5), 0);
    EXPECT_EQ(stage->breaths, 0);
    EXPECT_EQ(engine::Director::getInstance()->getScheduler()->getTimeScale(), 0);
    game->setPause(false);
    EXPECT_EQ(ticksAfter(5), 1);
    EXPECT_EQ(stage->breaths, 1);
}

// The previous stage is meant as a place to return to. The load stage and the battle do not count,
// so hegemony remains the answer after both.
TEST_F(GameManagerTest, RemembersThePlaceThatWasLeft)
{
    for (const int id : { kManorStage, kBattleStage, kHegemonyStage })
        add(id, std::to_string(id));
    game->startStage(kHegemonyStage);
    game->loadStage(kManorStage);
    EXPECT_EQ(game->getPrevStage(), kHegemonyStage);
    game->startStage(kBattleStage);
    game->startStage(kManorStage);
    EXPECT_EQ(game->getPrevStage(), kHegemonyStage) << "a battle is no place";
    // The letters are the ids here: 4 is hegemony, 3 the battle and 2 the home city. No preload
    // shows up, since loadStage was cut short by the next startStage.
    EXPECT_EQ(heard(), "4start 4end 3start 3end 2start ");
    EXPECT_TRUE(game->getStage(kManorStage)->isVisible());
    EXPECT_FALSE(game->getStage(kBattleStage)->isVisible());

    forget();
    // Unknown ids give null, post message 10 and leave the running stage untouched.
    for (const int none : { -1, 13 })
        EXPECT_EQ(game->startStage(none), nullptr);
    EXPECT_EQ(allPosted(), (std::vector { 10, 10 }));
    EXPECT_TRUE(game->isInStage(kManorStage));
    EXPECT_EQ(heard(), "");
}

// Follows one loading process: a frame for the loading screen, then the preload, then waiting
// until the stage is ready, then its start and message 11.
TEST_F(GameManagerTest, LoadsTheNextStage)
{
    Stage* next = add(kManorStage, "m");
    next->isReady = false;
    // The second argument names the stage that was left, and the load stage keeps it.
    game->loadStage(kManorStage, kLoginStage);
    EXPECT_EQ(static_cast<LoadStage*>(game->getCurrentStage())->getPrevStageId(), kLoginStage);
    step(1.0 / 60);
    EXPECT_EQ(heard(), "") << "the loading screen is drawn first";
    step(2.0 / 60);
    EXPECT_EQ(heard(), "mpreload ");
    step(3);
    EXPECT_EQ(heard(), "") << "it waits for its data";
    next->isReady = true;
    forget();
    step();
    EXPECT_EQ(heard(), "mstart ");
    EXPECT_EQ(allPosted().back(), 11);
    EXPECT_TRUE(game->isInStage(kManorStage));
    EXPECT_FALSE(isOpen(kUiStageLoadingPanel));
}

TEST_F(GameManagerTest, TellsOfALostConnectionWhereItMatters)
{
    // The layouts of these panels may not be drawn yet: the test brings its own.
    file("ui/loseConnectPanel/loseConnectPanel.csb", R"(<layout size="1334 750"><button name="btn_sure"/></layout>)");
    Stage* next = add(kManorStage, "m");
    add(kLoginStage, "l");
    // On the login stage a lost connection is not even noted.
    game->startStage(kLoginStage);
    game->NetLoseConnected();
    EXPECT_FALSE(game->isNetLosed());

    // While the stage loads, nothing is said at first.
    game->loadStage(kManorStage);
    // The loss is noted at once, but the panel waits until the home city has started.
    game->NetLoseConnected();
    EXPECT_TRUE(game->isNetLosed());
    EXPECT_FALSE(isOpen(kUiLoseConnectPanel));
    step(0.5);
    EXPECT_TRUE(game->isInStage(kManorStage));
    EXPECT_TRUE(isOpen(kUiLoseConnectPanel));
    UiManager::getInstance()->closeUi(kUiLoseConnectPanel);

    // A stage that waits for an answer used to wait for good.
    game->setNetLosed(false);
    // This time the stage never gets ready by itself, so the panel has to open while the load
    // stage is still waiting.
    next->isReady = false;
    game->loadStage(kManorStage);
    step(0.5);
    game->NetLoseConnected();
    // Throws away the calls recorded so far, among them the preload, so that the checks below see
    // just the reaction to message 170.
    heard();
    step(0.1);
    EXPECT_TRUE(isOpen(kUiLoseConnectPanel));
    // An answer of 1 changes nothing; an answer of 0 resumes the preload.
    receive(170, { 1 });
    EXPECT_EQ(heard(), "");
    receive(170, { 0 });
    EXPECT_EQ(heard(), "magain ") << "the list is asked for again, not the whole preload";
    UiManager::getInstance()->closeUi(kUiLoseConnectPanel);
    game->setNetLosed(false);
    next->isReady = true;
    step(0.1);
    EXPECT_TRUE(game->isInStage(kManorStage));
    game->NetLoseConnected();
    EXPECT_TRUE(isOpen(kUiLoseConnectPanel)) << "at once in a stage that runs";
}

// Uses the real stages. Those marked as waiting must still be in the load stage after 0.6 seconds
// and go on when the message for the city list is posted by hand.
TEST_F(GameManagerTest, GoesThroughAllStagesAndHome)
{
    static constexpr int kCityList = 315;
    static constexpr struct {
        int id;
        bool waits; // for its list of cities
    } kTour[] = { { kLoginStage, false }, { kManorStage, false }, { kBattleStage, false }, { kManorStage, false },
        { kCountryWarStage, true }, { kBattleStage, false }, { kCountryWarStage, true }, { kHegemonyStage, false },
        { kManorStage, false }, { kVersusStage, true }, { kManorStage, true }, { kTestBattleStage, false },
        { kCountryWarEditStage, false }, { kCountryWarEditRoadStage, false }, { kCountryWarEditResourceStage, false },
        { kCountryWarEditAmbushStage, false }, { kCountryWarEditCityStage, false }, { kManorStage, false },
        { kLoginStage, false } };
    for (const auto& [id, waits] : kTour) {
        SCOPED_TRACE("stage " + std::to_string(id));
        game->loadStage(id, game->getcurrStage());
        step(0.6);
        if (waits) {
            EXPECT_TRUE(game->isInStage(kLoadStage));
            MessageCenter::sharedMessageCenter()->postMessage(kCityList);
            step(0.1);
        }
        EXPECT_TRUE(game->isInStage(id));
        EXPECT_TRUE(game->getStage(id)->isVisible());
        // Longer than a second, so that the stage also lives through a tick of the clock.
        step(1.2);
    }
    // The tour ends on the login stage, entered from the home city.
    EXPECT_EQ(game->getPrevStage(), kManorStage);
}

TEST_F(GameManagerTest, AStageMaySwitchInTheMiddleOfAFrame)
{
    struct Restless : Stage {
        using Stage::Stage;
        // Switches stages from inside the update of the running stage, which the manager must
        // survive without calling the old stage again.
        void breathe(float) override { test.game->startStage(kBattleStage); }
    };
    const engine::RefPtr<Restless> restless = new Restless(*this, "r");
    restless->release();
    game->addStage(kCountryWarStage, restless);
    Stage* battle = add(kBattleStage, "b");
    game->startStage(kCountryWarStage);
    step(2.0 / 60);
    EXPECT_EQ(heard(), "rstart rend bstart ");
    // Two frames have passed: the first made the switch, the second belongs to the battle.
    EXPECT_EQ(battle->breaths, 1);
}

// A second loadConfigs does nothing, and a reload posts 9 in place of 7.
TEST_F(GameManagerTest, LoadsItsTablesOnce)
{
    forget();
    game->loadConfigs();
    EXPECT_EQ(posted(7), 0) << "the fixture did it";
    game->reloadConfigs();
    EXPECT_EQ(posted(7), 0);
    EXPECT_EQ(posted(9), 1);
}

TEST_F(GameManagerTest, CanStartAgain)
{
    // Held here so that the old scene can still be examined after the end. Its two references are
    // this one and the director's.
    const engine::RefPtr<engine::Scene> root = game->getRootScene();
    game->end();
    EXPECT_EQ(root->countChildren(), 0);
    EXPECT_EQ(root->getReferenceCount(), 2) << "the director still shows it";
    // Ending twice in a row must do no harm. The start after it builds a new root scene and a new
    // blur node.
    game->end();
    game->start();
    EXPECT_NE(game->getRootScene(), root);
    EXPECT_TRUE(game->getBlurNode());
    step(0.1);
}

TEST_F(GameManagerTest, IsPlayedWithoutABlurWhereADriverRefusesOneOfItsPrograms)
{
    game->end();
    // Programs that are already built would be used again, so they are cleared before the shader
    // file is replaced by text that cannot compile.
    engine::programs::clear();
    file("shader/uiBlurH.fsh", "no program");
    GameOptions::GetInst()->LoadCfg();
    game->start();
    // The start has made a new root scene, and the director must be told to show it.
    engine::Director::getInstance()->runScene(game->getRootScene());
    game->loadConfigs();
    // Without a blur node, the stages and panels opened below must run all the same; reaching the
    // end without a crash is the check.
    ASSERT_FALSE(game->getBlurNode());
    game->startStage(kLoginStage);
    open(kUiLoginPanel);
    open(kUiLoginServerListPanel);
    UiManager::getInstance()->closeUi(kUiLoginServerListPanel);
    game->startStage(kBattleStage);
    step(0.1);
    game->startStage(kLoginStage);
}

} // namespace
