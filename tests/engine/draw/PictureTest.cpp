/*
 * Puts a red sprite from a file and an outlined text in Chinese and English into one scene and
 * looks at two pixels: the sprite's middle and a corner that has to stay black.
 */
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "tests/support/EngineTest.h"

using namespace engine;

using PictureTest = EngineTest;

TEST_F(PictureTest, ShowsASpriteAndAText)
{
    writePicture("a.png", 100, 50, { 255, 0, 0, 255 });
    Sprite* sprite = Sprite::create("a.png");
    ASSERT_TRUE(sprite);
    sprite->setPosition(200, 300);
    scene->addChild(sprite);
    TextStyle style;
    style.size = 30;
    style.outlineSize = 2;
    Label* label = Label::create("一行中文字 and English, 123", style);
    label->setPosition(600, 400);
    scene->addChild(label);
    EXPECT_EQ(pixel(200, 300), (Color { 255, 0, 0, 255 }));
    EXPECT_EQ(pixel(10, 10), (Color { 0, 0, 0, 255 }));
}
