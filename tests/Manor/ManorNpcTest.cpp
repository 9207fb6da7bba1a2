/*
 * Builds a ManorNpc from a settings file written by the test and checks how he walks, rests, talks
 * and hands out a present. make() has to come first, as it writes the file, then builds, activates
 * and puts him on the scene. After that breathe() moves him along his road, while refreshBySec()
 * decides whether his bubble shows a present.
 */
#include "Game/Manor/ManorNpc.h"

#include "Game/Framework/AnimationNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "tests/support/UiTest.h"

namespace {

struct ManorNpcTest : UiTest {
    // The settings are appended before [BornPosition], so they belong to [Config]. Stop 2 is
    // unreadable on purpose and has to be skipped, which leaves a road from (100,100) over
    // (105,100) to (105,200).
    ManorNpc* make(const std::string& settings, int speed = 20, int stops = 3)
    {
        file("config/npc/test.ini",
            "[Config]\nAnimation = 5\nSpeed = " + std::to_string(speed) + "\nNumRoad = " + std::to_string(stops) + "\n"
                + settings + "\n[BornPosition]\n1 = 100,100\n[Road]\n1 = 2,105,100\n2 = nonsense\n3 = 3,105,200\n");
        npc = ManorNpc::create();
        npc->build("config/npc/test.ini");
        npc->activate();
        GameManager::getInstance()->getRootScene()->addChild(npc);
        // The bubble is a node apart from the figure, so it needs its own place on the scene.
        if (npc->getTips())
            GameManager::getInstance()->getRootScene()->addChild(npc->getTips());
        return npc;
    }
    // The walking figure is the first child. animation() casts the same child, so both depend on
    // that order.
    engine::Vec2 place() const { return npc->getChildren()[0]->getPosition(); }
    std::string animation() const
    {
        return static_cast<AnimationNode*>(npc->getChildren()[0].get())->getCurPlayingAnimaitonName();
    }

    engine::RefPtr<ManorNpc> npc;
};

TEST_F(ManorNpcTest, WalksItsRoad)
{
    make("IdleInterval = 0");
    // Half a second at speed 20 is 10 units: 5 to the corner at (105,100) and the other 5 upwards.
    npc->breathe(0.5f);
    EXPECT_EQ(place(), (engine::Vec2 { 105, 105 })) << "round the corner in one frame";
    EXPECT_EQ(animation(), "animation_walk_B_U");
    EXPECT_EQ(npc->getTips()->getPosition(), place());
    // 100 units: 95 finish the road at (105,200), and the last 5 lead from the birthplace
    // (100,100) to the first stop again.
    npc->breathe(5);
    EXPECT_EQ(place(), (engine::Vec2 { 105, 100 })) << "5 units of the second round, from its beginning";
}

TEST_F(ManorNpcTest, RestsNowAndThen)
{
    make("IdleInterval = 1");
    // 1.5 seconds in small steps, which passes the interval of 1 and brings him to a rest.
    for (int i = 0; i < 6; ++i)
        npc->breathe(0.25f);
    const engine::Vec2 resting = place();
    npc->breathe(0.25f);
    EXPECT_EQ(place(), resting);
    EXPECT_EQ(animation(), "animation_idle_B_U");
    for (int i = 0; i < 20; ++i)
        npc->breathe(0.25f);
    EXPECT_NE(place(), resting);
}

TEST_F(ManorNpcTest, StandsAndTalksWithoutSpeedOrRoad)
{
    // Either a speed of 0 or a road without stops must keep him at his birthplace, even when
    // fastRun() asks for 500.
    for (const auto& [speed, stops] : { std::pair { 0, 3 }, std::pair { 20, 0 } }) {
        SCOPED_TRACE(speed);
        make("ClickAnimationTime = 3", speed, stops);
        npc->fastRun(500);
        EXPECT_EQ(place(), (engine::Vec2 { 100, 100 }));
        // Twice, so that a bubble that has closed is seen to open again.
        for (int time = 0; time < 2; ++time) {
            ASSERT_TRUE(npc->findByName("click"));
            tap(npc->findByName("click"));
            EXPECT_TRUE(npc->getTips()->isVisible());
            // His own time and the game's both pass the 3 seconds of ClickAnimationTime.
            npc->breathe(4.1f);
            step(4.1);
            EXPECT_FALSE(npc->getTips()->isVisible());
        }
        npc->removeFromParent();
    }
}

TEST_F(ManorNpcTest, GivesItsPresentOnce)
{
    PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    make("Reward = 1");
    player->attributes.level = 5;
    player->attributes.counters[kCounterSurprise + 1] = 1;
    npc->refreshBySec();
    EXPECT_FALSE(npc->getTips()->isVisible()) << "from level 6 on";
    player->attributes.level = 6;
    npc->refreshBySec();
    ASSERT_TRUE(npc->getTips()->isVisible());
    tap("touch");
    EXPECT_EQ(allSent().size(), 1U);
    // The counter still says 1 here, so it is the tap that hides the bubble and not an empty
    // counter.
    npc->refreshBySec();
    EXPECT_FALSE(npc->getTips()->isVisible());

    player->attributes.counters[kCounterSurprise + 1] = 0;
    npc->onClicked(); // he has nothing left but words
    ASSERT_TRUE(npc->getTips()->isVisible());
    tap("touch");
    EXPECT_FALSE(npc->getTips()->isVisible());
    EXPECT_EQ(allSent().size(), 1U);
}

TEST_F(ManorNpcTest, IsNobodyWithoutItsFile)
{
    // Not through make(), which would write a file. Without one he has no bubble, and the calls
    // below have to cope with that.
    npc = ManorNpc::create();
    npc->build("config/npc/none.ini");
    npc->activate();
    npc->breathe(1);
    npc->refreshBySec();
    EXPECT_EQ(npc->getTips(), nullptr);
}

} // namespace
