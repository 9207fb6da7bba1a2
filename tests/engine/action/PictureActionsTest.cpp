/*
 * Runs the actions that change what a sprite shows, its frame or the percentage of a progress bar,
 * and steps the engine by given times to see each value when it is due.
 */
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"
#include "tests/support/EngineTest.h"

namespace {

using namespace engine;
using PictureActionsTest = EngineTest;

TEST_F(PictureActionsTest, ShowEveryFrameForItsTime)
{
    Image strip { 4, 1 };
    // 4 by 1 pixels with four bytes each; the frames are told apart by object, so the colours do
    // not matter.
    strip.pixels.resize(16);
    const RefPtr<Texture> texture = Texture::create(strip);
    std::vector<RefPtr<SpriteFrame>> frames;
    for (int i = 0; i < 4; ++i)
        frames.emplace_back(SpriteFrame::create(texture, { static_cast<float>(i), 0, 1, 1 }));
    Sprite* sprite = Sprite::create();
    scene->addChild(sprite);
    sprite->runAction(animate(frames, 0.1f));
    // Begins the action without using up time, so picture i is seen at i * 0.1 s.
    step(0);
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(sprite->getSpriteFrame(), frames[static_cast<size_t>(i)]) << i;
        step(0.1f);
    }
    EXPECT_EQ(sprite->getSpriteFrame(), frames[3]); // the last one stays
    EXPECT_EQ(sprite->countActions(), 0);

    ProgressSprite* bar = ProgressSprite::create(frames[0]);
    scene->addChild(bar);
    bar->runAction(progressFromTo(1, 20, 80));
    step(0);
    EXPECT_EQ(bar->getPercentage(), 20);
    // Half of the second from 20 to 80 gives 50.
    step(0.5f);
    EXPECT_NEAR(bar->getPercentage(), 50, 0.01);
    scene->runAction(progressFromTo(0, 0, 1)); // a node without a picture is left alone
    step(0.5f);
    EXPECT_EQ(bar->getPercentage(), 80);
}

} // namespace
