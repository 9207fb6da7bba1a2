/*
 * Checks the effects that HelperUtils puts on nodes: shader programs, blending, texture filters,
 * masks and the blur of the screen. Most tests compare the state that a node holds with the
 * engine's programs and blend functions and need no picture. The filter test asks OpenGL, since a
 * filter belongs to the texture and so to every sprite that shows it. The blur test advances time
 * and reads the radius between the steps.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "tests/support/UiTest.h"

#include <GLES2/gl2.h>

namespace {

using HelperUtilsEffectsTest = UiTest;

TEST_F(HelperUtilsEffectsTest, GreyGoesThroughTheWholeTree)
{
    engine::Button* button = engine::Button::create();
    engine::Sprite* icon = engine::Sprite::create();
    button->addChild(icon);
    HelperUtils::setSpriteGray(button, true);
    // The effect was set on the button and is read from its child, so it has gone down the tree.
    EXPECT_EQ(icon->getProgram(), engine::programs::get(engine::programs::kGrey));
    HelperUtils::setSpriteGray(button, false);
    EXPECT_EQ(icon->getProgram(), engine::programs::get(engine::programs::kPlain));
    HelperUtils::setSpriteBlur(button, true);
    EXPECT_EQ(icon->getProgram(), engine::programs::get("textureBlurH"));
    // A null node is accepted and nothing happens.
    HelperUtils::setSpriteGray(nullptr, true);
}

TEST_F(HelperUtilsEffectsTest, AnOutlineAndAddedLight)
{
    engine::Sprite* sprite = engine::Sprite::create();
    HelperUtils::setSpriteOutline(sprite, { 255, 0, 0, 255 }, 0);
    // A width of 0 on a sprite without an outline changes nothing: it does not even get a program
    // state. On a sprite with an outline the same width, further below, brings the plain program
    // back.
    EXPECT_EQ(sprite->getProgramState(), nullptr);
    HelperUtils::setSpriteOutline(sprite, { 255, 0, 0, 255 }, 2);
    EXPECT_EQ(sprite->getProgram(), engine::programs::get("qyl_shader_outline"));
    EXPECT_EQ(sprite->getBlendFunc(), engine::kBlendPremultiplied);
    HelperUtils::setSpriteOutline(sprite, {}, 0);
    EXPECT_EQ(sprite->getProgram(), engine::programs::get(engine::programs::kPlain));
    HelperUtils::setAdditive(sprite, true);
    EXPECT_EQ(sprite->getBlendFunc(), engine::kBlendAdditive);
    HelperUtils::setAdditive(sprite, false);
    EXPECT_EQ(sprite->getBlendFunc(), engine::kBlendStraight);
}

bool isSmooth(const engine::ImageView& image)
{
    int filter = 0;
    // The query refers to the bound texture, so binding comes first. The cast requires that the
    // image draws a single Sprite.
    glBindTexture(GL_TEXTURE_2D, static_cast<engine::Sprite*>(image.getDrawnPart())->getTexture()->getHandle());
    glGetTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, &filter);
    return filter == GL_LINEAR;
}

TEST_F(HelperUtilsEffectsTest, SharpPixelsAreForPicturesThatNoOtherScreenShows)
{
    constexpr int kPortrait = 1, kNobody = 100;
    // The image is in no scene, so this reference is what keeps it alive.
    const engine::RefPtr image = engine::ImageView::create("common/TY_Pic_VIP1.png", engine::PictureKind::Frame);
    // No portrait has this id, so a placeholder appears. Its sheet serves other pictures too, and
    // a sharp filter would change them all.
    showPortrait(image, kNobody);
    HelperUtils::setAliasTexParameters(image);
    EXPECT_TRUE(isSmooth(*image)) << "the placeholder lies on the common sheet";
    showPortrait(image, kPortrait);
    // No second call to setAliasTexParameters() is needed after the picture has changed.
    EXPECT_FALSE(isSmooth(*image));
    showSquarePortrait(image, kPortrait);
    // The role gets the portrait that the image already shows. When the panel opens, two places
    // use one texture, and it has to be smooth again.
    PlayerProcessor::sharedPlayerProcessor()->role.portraitId = kPortrait;
    open(kUiNationPeeragePortraitSetPanel);
    EXPECT_TRUE(isSmooth(*image)) << "the home city shows it too";
}

TEST_F(HelperUtilsEffectsTest, AMaskTakesItsContent)
{
    engine::Node* parent = engine::Node::create();
    engine::Node* content = engine::Node::create();
    engine::Node* stencil = engine::Sprite::create();
    parent->addChild(content);
    // Without a stencil there is no mask, and the content must stay with its parent.
    EXPECT_EQ(HelperUtils::createStencilMask(content, nullptr, false, 0), nullptr);
    EXPECT_EQ(content->getParent(), parent);
    // The content moves from its parent into the mask. The mask is not put back into the tree
    // here, so the reference holds it.
    const engine::RefPtr<engine::ClippingNode> mask = HelperUtils::createStencilMask(content, stencil, false, 0.1f);
    EXPECT_EQ(content->getParent(), mask);
}

TEST_F(HelperUtilsEffectsTest, TheBlurFadesInTwelveSteps)
{
    GameOptions::GetInst()->blurRadius = 1;
    BlurNode* blur = GameManager::getInstance()->getBlurNode();
    // A blur that is not active has nothing to fade, so no action may be started.
    HelperUtils::playBlurFadeOut();
    step(0.1);
    EXPECT_EQ(blur->countActions(), 0) << "it is off";
    blur->addRef();
    HelperUtils::playBlurFadeIn();
    step(0.05);
    // Shortly after the start the radius is still well below its goal. Later it equals blurRadius
    // exactly, so the last step must not fall short or overshoot.
    EXPECT_LT(blur->getBlurRadius(), 0.6f);
    step(0.3);
    EXPECT_EQ(blur->getBlurRadius(), 1);
    HelperUtils::playBlurFadeOut();
    step(0.3);
    EXPECT_FALSE(blur->isActive());
    // An action left behind would go on changing a blur that is already off.
    EXPECT_EQ(blur->countActions(), 0);
}

} // namespace
