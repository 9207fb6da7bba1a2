/*
 * Draws a scene of many kinds of nodes, throws the graphics context away, has the director renew
 * it and expects the same picture again. Textures from files, texts, a mask and a baked picture
 * stand side by side, since their pixels reach the context by different ways. The order matters:
 * the picture for comparison comes first, then the loss, then the renewal, and drawing goes on
 * after that.
 */
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Program.h"
#include "engine/draw/RenderTexture.h"
#include "engine/input/EventDispatcher.h"
#include "engine/picture/Texture.h"
#include "engine/text/Label.h"
#include "tests/support/EngineTest.h"

using namespace engine;

using ContextTest = EngineTest;

TEST_F(ContextTest, AllIsThereAgainInANewContext)
{
    const auto add = [this](Node* node, float x, float y) {
        node->setPosition(x, y);
        scene->addChild(node);
    };
    writePicture("hidden.png", 30, 30, { 255, 0, 0, 255 });
    Sprite* hidden = Sprite::create("hidden.png");
    hidden->setVisible(false);
    add(hidden, 900, 300);
    for (int i = 0; i < 60; ++i) { // a crowd, which is drawn at once
        const int sheet = i % 5;
        const std::string file = "sheet" + std::to_string(sheet) + ".png";
        // True for the first five sprites alone, so a file exists before its first use and is not
        // written again.
        if (i == sheet)
            writePicture(file, 30, 30, { static_cast<uint8_t>(50 * sheet), 200, 100, 255 });
        Sprite* sprite = Sprite::create(file);
        if (i % 3 == 0)
            sprite->setProgramState(ProgramState::createByName(programs::kGrey));
        add(sprite, 50 + 20 * static_cast<float>(i), 100);
    }
    const std::vector<uint8_t> halves = encodePng({ 2, 1, false, { 255, 0, 0, 255, 0, 0, 255, 255 } });
    writeFile("halves.png", { reinterpret_cast<const char*>(halves.data()), halves.size() });
    Sprite* sharp = Sprite::create("halves.png");
    // The filter is a setting of the texture in the context. Were it not set again, red and blue
    // would blur into each other at this scale.
    sharp->getTexture()->setLinearFilter(false);
    sharp->setScale(50);
    add(sharp, 900, 500);
    add(Label::create("文字 text"), 200, 300);
    ClippingNode* content = ClippingNode::create(ColorLayer::create({}, { 60, 30 }));
    content->addChild(Label::create("baked"));
    content->setVisible(false);
    add(content, 50, 25);
    RenderTexture* baked = RenderTexture::create(100, 50);
    baked->bake(content);
    add(baked, 600, 300);
    const Image before = picture();

    int events = 0;
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create("event_renderer_recreated", [&](void*) { ++events; }), 1);
    OffscreenSurface::loseContext();
    Director::getInstance()->renewContext();
    EXPECT_EQ(events, 1);
    EXPECT_TRUE(picture().pixels == before.pixels);

    // A new context hands out texture names afresh. Deleting by a name from the old one would take
    // the pixels of a texture still in use.
    hidden->removeFromParent();
    textures::remove("hidden.png");
    EXPECT_TRUE(picture().pixels == before.pixels) << "another texture has the old name of this one";
    EXPECT_EQ(events, 1);
}
