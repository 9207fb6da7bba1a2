/*
 * Checks how a Skeleton plays its animations, by reading pixels of the drawn scene and by counting
 * completion callbacks. The fixture writes a small atlas and skeleton file, creates the skeleton
 * from them and puts it into the scene; the tests then move time on with step and run and look at
 * the result. Positions add up from skeleton to body to arm, so at rest the picture is centred on
 * (100 + 0 + 10, 100 + 40 + 20) = (110, 160).
 */
#include "engine/skeleton/Skeleton.h"
#include "tests/support/EngineTest.h"

using namespace engine;

/// One red picture of 10 x 10 on an arm that hangs on a body; "swing" takes half a second.
class SkeletonTest : public EngineTest {
protected:
    SkeletonTest()
    {
        writePicture("hero/atlas.png", 20, 10, { 255, 0, 0, 255 });
        writeFile("hero/hero.atlas",
            "<plist><dict><key>frames</key><dict><key>arm.png</key><string>0 0 10 10</string>"
            "<key>gold.png</key><string>0 0 20 10</string></dict>"
            "<key>metadata</key><dict><key>textureFileName</key><string>atlas.png</string></dict></dict></plist>");
        writeFile("hero/hero.skel", R"(<skeleton>
            <bone name="body" at="0 40"/> <bone name="arm" parent="body" at="10 20"/>
            <image name="arm"/> <skin name="gold"><image name="arm" frame="gold.png"/></skin>
            <slot name="hand" bone="arm" image="arm"/>
            <animation name="swing" length="30"><bone name="arm" at="0:10,20 30:70,20"/></animation>
            <animation name="vanish" length="0"><slot name="hand" image="0:none"/></animation>
        </skeleton>)");
        skeleton = Skeleton::create("hero/hero.skel", "hero/hero.atlas");
        skeleton->setPosition(100, 100);
        scene->addChild(skeleton);
    }
    bool isRedAt(float x, float y) { return pixel(x, y).r > 200; }
    Skeleton* skeleton;
};

TEST_F(SkeletonTest, MovesItsPicturesWithTheirBones)
{
    EXPECT_TRUE(isRedAt(110, 160));
    EXPECT_TRUE(skeleton->setAnimation(0, "swing", false));
    step();
    // After 15 of 30 frames the arm has gone from 10 to about 40, so the picture covers roughly
    // 135 to 145 and leaves 110 bare.
    run(0.25f);
    EXPECT_TRUE(isRedAt(141, 160));
    EXPECT_FALSE(isRedAt(110, 160));
    skeleton->resetPose();
    skeleton->clearTrack();
    EXPECT_TRUE(isRedAt(110, 160));

    // The normal picture ends at 115 and the gold one, 20 wide, at 120, so 118 tells the skins
    // apart.
    EXPECT_FALSE(isRedAt(118, 160));
    EXPECT_TRUE(skeleton->setSkin("gold")); // is wider
    EXPECT_TRUE(isRedAt(118, 160));
    EXPECT_TRUE(skeleton->setAttachment("hand", ""));
    EXPECT_FALSE(isRedAt(110, 160));
}

TEST_F(SkeletonTest, TellsTheEndOfEveryPass)
{
    int ends = 0;
    skeleton->setCompletionCallback([&] { ++ends; });
    skeleton->setAnimation(0, "swing", true);
    // Passes end at 0.5, 1.0 and 1.5 seconds; the fourth is still under way when the next
    // animation replaces it.
    run(1.6f);
    EXPECT_EQ(ends, 3);
    skeleton->setAnimation(0, "swing", false);
    run(2);
    EXPECT_EQ(ends, 4);
    // Even an animation of length 0 reports its end, and once only when it does not loop.
    skeleton->setAnimation(0, "vanish", false);
    run(1);
    EXPECT_EQ(ends, 5);

    // The skeleton leaves the scene from inside its own callback. No expectation follows: the test
    // is that run comes back.
    skeleton->setCompletionCallback([this] { skeleton->removeFromParent(); });
    skeleton->setAnimation(0, "swing", true);
    run(1);
}

TEST_F(SkeletonTest, MovesOnWhileItIsInTheSceneAndNotPaused)
{
    int ends = 0;
    skeleton->setCompletionCallback([&] { ++ends; });
    skeleton->setAnimation(0, "swing", true);
    skeleton->cleanup();
    run(0.6f);
    EXPECT_EQ(ends, 1) << "cleaning up does not end its own clock";
    skeleton->pause();
    run(2);
    EXPECT_EQ(ends, 1);
    skeleton->resume();
    skeleton->setTimeScale(2);
    // The clock stood at 0.6 seconds; 0.5 at double speed brings it to 1.6, past the ends at 1.0
    // and 1.5.
    run(0.5f);
    EXPECT_EQ(ends, 3);
}

TEST_F(SkeletonTest, AnswersWhatTheDataSays)
{
    Vec2 position;
    EXPECT_TRUE(skeleton->getSlotPosition("hand", position));
    // In the skeleton's own space: its position of (100, 100) is not part of the answer.
    EXPECT_EQ(position, (Vec2 { 10, 60 }));
    EXPECT_FALSE(skeleton->getSlotPosition("tail", position));
    EXPECT_EQ(skeleton->getData()->getAnimationCount(), 2);
    EXPECT_EQ(skeleton->getData()->getAnimationName(0), "swing");
    EXPECT_EQ(skeleton->getData()->getAnimationDuration("swing"), 0.5f);
    EXPECT_FALSE(skeleton->setAnimation(0, "fly", true));
    EXPECT_FALSE(skeleton->setSkin("silver"));
    EXPECT_EQ(Skeleton::create("hero/absent.skel", "hero/hero.atlas"), nullptr);
    EXPECT_EQ(Skeleton::create("hero/hero.skel", "hero/absent.atlas"), nullptr);
}
