/*
 * Runs the pool of animation nodes against two small tables and follows nodes from being handed
 * out, through playing, to their return. A node is taken by its template id, put into the scene,
 * played and stepped; it goes back either by addFreeNode or by itself at its end, if it was taken
 * with autoCollect. The tests cover timeline, skeletal and frame nodes, and also the data, clips
 * and sheets that nodes of one template share.
 */
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/FrameAnimationNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/SpineAnimationNode.h"
#include "Game/Framework/TimelineAnimationNode.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/skeleton/Skeleton.h"
#include "tests/support/UiTest.h"

namespace {

struct AnimationManagerTest : UiTest {
    // The TypeID values of the rows written below.
    static constexpr int kTimeline = 1, kSkeletal = 2, kFrames = 3, kUnknown = 4, kWithoutFile = 5, kWithoutClips = 6;

    AnimationManagerTest()
    {
        // The wheel turns by 360 degrees in 60 frames, which last one second. The angle therefore
        // tells how far the animation has come: 0.1 seconds are 36 degrees.
        file("ui/test/effect.csb", R"(<layout size="100 100"><node name="wheel"/>
            <animation name="attack" length="60"><track node="wheel" rotate="0:0 60:360"/></animation></layout>)");
        // The Type column picks the class of the node: 0 gives a timeline, 1 a skeleton and 2
        // frames, while 5 is unknown. Row 3 lists a clip 9 that has no row in the clip table.
        table("animation.csv",
            "TypeID,Type,File,ImageFile,SoundID,Scale,Clips,AnimationName,SpecialEffect,Additive\n"
            "1,0,ui/test/effect.csb,,0,2,,,0,0\n"
            "2,1,dragonbones/hero/hero_101_ske.json,dragonbones/hero/hero_101_tex.json,0,0,,,0,0\n"
            "3,2,,animation/effects.plist,0,1,1|2|3|9,,0,0\n"
            "4,5,x,x,0,1,,,0,0\n"
            "5,0,,,0,1,,,0,0\n"
            "6,2,,,0,1,,,0,0\n");
        // Clips 1 and 3 share the name "run" but differ in length, 3 frames against 1, so a
        // duration shows which of them was found. Clip 2 has no name.
        table("animationClips.csv",
            "Type,AliasName,Prefix,Frame,Delay,ShakeDelay\n"
            "1,run,test/,3,0.1,0\n2,,test/,2,0.1,0\n3,run,test/,1,0.1,0\n");
        // Clips find their pictures by name, prefix and number together, as in test/1.png. These
        // frames need no texture for that.
        for (const char* name : { "test/1.png", "test/2.png", "test/3.png" })
            engine::frames::add(engine::SpriteFrame::create(nullptr, { 0, 0, 8, 8 }), name);
    }
    ~AnimationManagerTest() override { AnimationManager::purgeInstance(); }

    // Gives null when the pool has no node for the id or when the node is of another class. The
    // node is put into the scene so that `step` moves it.
    template <class Kind = AnimationNode> Kind* take(int id, bool autoCollect = false)
    {
        auto* node = dynamic_cast<Kind*>(pool->getFreeNode(id, autoCollect));
        if (node)
            GameManager::getInstance()->getRootScene()->addChild(node);
        return node;
    }

    AnimationManager* pool = AnimationManager::getInstance();
};

TEST_F(AnimationManagerTest, HandsOutTheOldestIdleNode)
{
    // None of these ids can give a node: they lie out of range, have no row, have an unknown type
    // or name no file.
    for (const int id : { -1, 0, 77, 1'024, kUnknown, kWithoutFile })
        EXPECT_EQ(pool->getFreeNode(id, true), nullptr) << id;
    AnimationNode* first = take(kFrames);
    AnimationNode* second = take(kFrames);
    ASSERT_TRUE(first && second && first != second);
    EXPECT_TRUE(first->isVisible());
    // `second` is given back before `first`, so it has been idle longer and must be handed out
    // before it.
    pool->addFreeNode(second);
    pool->addFreeNode(first);
    // Were it stored twice, the third take below would hand out a node that is still in use.
    pool->addFreeNode(first); // given back already
    pool->addFreeNode(nullptr);
    EXPECT_EQ(second->getParent(), nullptr);
    EXPECT_EQ(take(kFrames), second);
    EXPECT_EQ(take(kFrames), first);
    EXPECT_NE(take(kFrames), first);
    pool->removeNode(second);
    pool->clearAllFreeNode();
    pool->destroy();
}

// Shows the order of events for a node taken with autoCollect: it waits hidden, plays, calls back
// and leaves its parent.
TEST_F(AnimationManagerTest, ANodeComesBackByItselfWhenItEnds)
{
    auto* node = take<TimelineAnimationNode>(kTimeline, true);
    EXPECT_EQ(node->getScale(), 2);
    std::vector<std::string> calls;
    node->setAnimationCallBackFunc([&] { calls.emplace_back("first"); });
    // Replaces the first callback, which is not called. It must run while the node still has its
    // parent; otherwise it would record "too late".
    node->setAnimationCallBackFunc([&] { calls.emplace_back(node->getParent() ? "second" : "too late"); });
    // Half a second of delay: after 0.4 the node is still hidden, after 0.7 it plays. With the
    // last step 1.8 seconds have passed, beyond the end at 1.5.
    node->play(false, 0.5f);
    EXPECT_FALSE(node->isVisible()) << "it waits";
    step(0.4);
    EXPECT_FALSE(node->isVisible());
    step(0.3);
    EXPECT_TRUE(node->isVisible());
    EXPECT_TRUE(node->isPlaying(""));
    step(1.1);
    EXPECT_EQ(calls, std::vector<std::string> { "second" });
    EXPECT_EQ(node->getParent(), nullptr);
    EXPECT_EQ(take(kTimeline), node);
    node->play(true, 2);
    EXPECT_TRUE(node->isPlaying("")) << "a loop waits for nothing";
}

// The third argument of playWithName tells whether a running animation starts over. With false it
// goes on from where it is, but an animation that has ended starts again in either case.
TEST_F(AnimationManagerTest, TimelinesGoOnWhenTheSameIsAskedFor)
{
    auto* node = take<TimelineAnimationNode>(kTimeline);
    EXPECT_EQ(node->getDuration("attack"), 1);
    EXPECT_EQ(node->getDuration("nothing"), 0);
    EXPECT_TRUE(node->hasAnimation("attack"));
    const auto getRotation = [node] { return node->seekNodeByName("wheel")->getRotation(); };
    node->playWithName("attack", false, false, 0);
    step(0.5);
    node->playWithName("attack", false, false, 0);
    // Half a second has brought the wheel to about 180 degrees; a restart would have put it back
    // to 0.
    EXPECT_GT(getRotation(), 90);
    node->playWithName("attack", false, true, 0);
    step(0.1);
    EXPECT_LT(getRotation(), 90);
    // The number multiplies the speed: 0.2 seconds at 3 add 216 degrees to the 36 from before,
    // about 252.
    pool->slowDown(kTimeline, 3);
    step(0.2);
    EXPECT_NEAR(getRotation(), 250, 30);
    pool->pauseAll();
    step(1);
    EXPECT_NEAR(getRotation(), 250, 30);
    pool->resumeAll();
    step(1);
    EXPECT_FALSE(node->isPlaying(""));
    node->playWithName("attack", false, false, 0);
    EXPECT_TRUE(node->isPlaying("")) << "it had ended";
    // Frame 30 of 60 is half a turn.
    node->gotoFrameAndPause(30);
    EXPECT_NEAR(getRotation(), 180, 7);
}

TEST_F(AnimationManagerTest, FrameNodesChooseAmongTheirClips)
{
    auto* node = take<FrameAnimationNode>(kFrames, true);
    EXPECT_FALSE(node->hasAnimation("9")) << "it has no row";
    EXPECT_TRUE(node->hasAnimation("2")) << "a clip without a name goes by its number";
    EXPECT_FLOAT_EQ(node->getDuration("run"), 0.3f) << "the first of a name counts";
    // Neither 99 nor -1 is the index of a clip, yet a clip plays after both calls.
    node->playWithIndex(99, false, true, 0);
    EXPECT_EQ(node->getCurPlayingAnimaitonName(), "run");
    node->playWithIndex(-1, false, true, 0);
    EXPECT_EQ(node->getCurPlayingAnimaitonName(), "2");
    // Clip 2 has two frames of 0.1 seconds, so 0.25 seconds reach past its end.
    step(0.25);
    EXPECT_EQ(node->getParent(), nullptr) << "it went back to the pool";

    auto* kept = take<FrameAnimationNode>(kFrames);
    // This node was taken without autoCollect: it stays in the scene after its end and can be
    // played again.
    kept->playWithName("run", false, false, 0);
    step(0.5);
    EXPECT_FALSE(kept->isPlaying(""));
    kept->playWithName("run", false, false, 0);
    EXPECT_TRUE(kept->isPlaying("")) << "it had ended";

    // Two nodes share their frames; the end of one used to take them from the other.
    auto* other = take<FrameAnimationNode>(kFrames);
    pool->removeNode(take(kFrames));
    other->playWithName("run", true, true, 0);
    // More than three rounds of the loop of 0.3 seconds.
    step(1);
    EXPECT_TRUE(other->isPlaying(""));
    pool->destroy();
    // References that wait in the autorelease pool would keep the clips alive, so it is emptied
    // before the check.
    engine::drainAutoreleasePool();
    EXPECT_EQ(engine::animations::get("1"), nullptr) << "nobody uses them any more";
    // Row 6 names neither clips nor files. A frame node is handed out all the same, unlike the
    // timeline of row 5.
    EXPECT_TRUE(take(kWithoutClips));
}

TEST_F(AnimationManagerTest, SkeletonsOfATemplateShareTheirData)
{
    auto* first = take<SpineAnimationNode>(kSkeletal);
    auto* second = take<SpineAnimationNode>(kSkeletal);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(first->getScale(), 1) << "a scale of 0 is none";
    // Both nodes point to one set of skeleton data. It has to outlast the removal of `first`,
    // since `second` goes on to play from it.
    EXPECT_EQ(first->getData(), second->getData());
    pool->removeNode(first);
    const std::string name = second->getData()->getAnimationName(0);
    second->playWithName(name, false, true, 0);
    EXPECT_TRUE(second->isPlaying(""));
    second->pause();
    EXPECT_FALSE(second->isPlaying(""));
    second->playWithName(name, false, false, 0);
    EXPECT_TRUE(second->isPlaying("")) << "asking for it wakes it";

    // A node that was given back in the middle used to go on, and to end, in its next place.
    pool->addFreeNode(second);
    auto* again = take<SpineAnimationNode>(kSkeletal, true);
    ASSERT_EQ(again, second);
    // The node was given back while it played and is now taken with autoCollect. If the old
    // animation still ran, its end would take the node out of the scene.
    step(5);
    EXPECT_TRUE(again->getParent());
}

// Releasing covers the sheets of templates that have handed out a node. Preloading alone does not
// count, so the sheet outlives the first call and goes with the second.
TEST_F(AnimationManagerTest, ReleasesTheSheetsThatABattleUsed)
{
    const char* sheet = "animation/effects.plist";
    pool->preLoadAnimationImage(kFrames);
    EXPECT_TRUE(engine::frames::isSheetLoaded(sheet));
    pool->removeAllResourceData();
    EXPECT_TRUE(engine::frames::isSheetLoaded(sheet)) << "no node was handed out";
    pool->addFreeNode(take(kFrames));
    pool->removeAllResourceData();
    EXPECT_FALSE(engine::frames::isSheetLoaded(sheet));
}

// The callback takes a node of the same template while the pool is still busy with the one that
// ends. That one is not idle yet, so the pool must hand out another.
TEST_F(AnimationManagerTest, EffectsMayTakeNodesWhileThePoolMoves)
{
    auto* node = take<TimelineAnimationNode>(kTimeline, true);
    AnimationNode* next = nullptr;
    node->setAnimationCallBackFunc([&] { next = HelperUtils::playEffect(kTimeline, false, 0); });
    node->play(false, 0.1f);
    // The delay of 0.1 and the second of play end at 1.1.
    step(1.3);
    ASSERT_TRUE(next);
    EXPECT_NE(next, node);
    EXPECT_EQ(HelperUtils::playEffect(77, false, 0), nullptr);
}

} // namespace
