/*
 * Gives the game its visual effects: animations from the manager, timeline playback, shader
 * programs on sprites, blend modes, stencil masks and the blur behind the panels. Grey, blur and
 * outline all use the one program a drawable has, so the last one set wins, and switching one off
 * brings back the plain program whichever was there. Grey, blur and additive walk the whole
 * subtree, while outline and the texture filter touch a single node. Both blur fades run as one
 * tagged action on the blur node, so a new fade replaces a running one.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/AnimationNode.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Program.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Timeline.h"
#include "engine/picture/Texture.h"
#include "engine/text/Label.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

#include <memory>

static constexpr int kBlurFadeTag = 24;
static constexpr float kBlurStep = 0.08f; // of the radius, every 0.01 s
// Shared end of both ramps: the fade-out stops here and the fade-in starts here.
static constexpr float kBlurLeast = 0.1f;

AnimationNode* HelperUtils::getAnimObject(int templateId)
{
    return AnimationManager::getInstance()->getFreeNode(templateId, false);
}

// The manager may have no node to give; the null is then passed on, so callers have to check the
// result.
AnimationNode* HelperUtils::playEffect(int templateId, bool loop, float speed)
{
    AnimationNode* effect = AnimationManager::getInstance()->getFreeNode(templateId, true);
    if (effect)
        effect->play(loop, speed);
    return effect;
}

void HelperUtils::gotoEndOfAnimation(engine::Timeline* timeline, const std::string& name)
{
    if (timeline)
        timeline->gotoFrameAndPause(timeline->getEndFrame(name));
}

// The frame difference becomes a float before the division, so 45 frames at 60 a second would give
// 0.75 and not 0. A null timeline counts as 0 seconds.
float HelperUtils::getTimelineAnimationDuration(const std::string& name, engine::Timeline* timeline)
{
    if (!timeline)
        return 0;
    return static_cast<float>(timeline->getEndFrame(name) - timeline->getStartFrame(name))
        / engine::Timeline::kFramesPerSecond;
}

void HelperUtils::playTimelineAnimationWithFrameEvent(
    const std::string& name, engine::Timeline* timeline, std::function<void(const std::string&)> callback)
{
    // On this early return the callback is dropped without a call, so nothing may wait for it.
    if (!timeline || name.empty())
        return;
    timeline->play(name, false);
    timeline->setFrameEventCallback(std::move(callback));
}

/// Null for the plain program, which needs no state.
static void setProgram(engine::Drawable* node, const char* name)
{
    // A node that already has the program keeps its state, so repeated calls build no new one.
    if (node->getProgram() != engine::programs::get(name))
        node->setProgramState(engine::ProgramState::createByName(name));
}

void HelperUtils::setSpriteGray(engine::Node* node, bool gray)
{
    if (!node)
        return;
    const char* program = gray ? engine::programs::kGrey : engine::programs::kPlain;
    // Widgets and render textures are not switched themselves; the part that draws for them goes
    // through the same function, whose null check covers a missing part.
    if (auto* drawable = dynamic_cast<engine::Drawable*>(node))
        setProgram(drawable, program);
    else if (auto* widget = dynamic_cast<engine::Widget*>(node))
        setSpriteGray(widget->getDrawnPart(), gray);
    else if (auto* baked = dynamic_cast<engine::RenderTexture*>(node))
        setSpriteGray(baked->getSprite(), gray);
    for (const auto& child : node->getChildren())
        setSpriteGray(child, gray);
}

// Reaches sprites only, unlike the grey effect: the drawn part of a widget is not asked for here.
void HelperUtils::setSpriteBlur(engine::Node* node, bool blur)
{
    if (!node)
        return;
    if (auto* sprite = dynamic_cast<engine::Sprite*>(node))
        setProgram(sprite, blur ? "textureBlurH" : engine::programs::kPlain);
    for (const auto& child : node->getChildren())
        setSpriteBlur(child, blur);
}

void HelperUtils::setSpriteOutline(engine::Node* node, engine::Color color, float width)
{
    // A null node passes both casts as null and ends at the sprite check.
    if (auto* image = dynamic_cast<engine::ImageView*>(node)) {
        setSpriteOutline(image->getDrawnPart(), color, width);
        return;
    }
    auto* sprite = dynamic_cast<engine::Sprite*>(node);
    if (!sprite)
        return;
    // Written as a negation so that NaN also takes the outline off, just like zero and negative
    // widths.
    if (!(width > 0)) {
        setProgram(sprite, engine::programs::kPlain);
        return;
    }
    engine::Program* outline = engine::programs::get("qyl_shader_outline");
    if (!outline || sprite->getProgram() == outline)
        return;
    engine::ProgramState* state = engine::ProgramState::create(outline);
    // The shader takes channels from 0 to 1, so a red of 51 becomes 0.2.
    state->setUniform("u_outlineColor",
        std::array {
            static_cast<float>(color.r) / 255, static_cast<float>(color.g) / 255, static_cast<float>(color.b) / 255 });
    sprite->setBlendFunc(engine::kBlendPremultiplied);
    sprite->setProgramState(state);
}

void HelperUtils::setAdditive(engine::Node* node, bool additive)
{
    if (!node)
        return;
    if (auto* sprite = dynamic_cast<engine::Sprite*>(node)) {
        const engine::Texture* texture = sprite->getTexture();
        // A sprite without a texture counts as not premultiplied.
        const bool premultiplied = texture && texture->isPremultiplied();
        if (additive) {
            sprite->setBlendFunc(engine::kBlendAdditive);
        } else {
            // The blend has to match how the pixels are stored: premultiplied colours already
            // contain their alpha, and a straight blend would apply it a second time and darken
            // soft edges.
            sprite->setBlendFunc(premultiplied ? engine::kBlendPremultiplied : engine::kBlendStraight);
            sprite->setDimmedByOpacity(premultiplied);
        }
    }
    for (const auto& child : node->getChildren())
        setAdditive(child, additive);
}

// The filter belongs to the texture, so every sprite that shares it changes too. A 64 by 64 frame
// on a 1024 by 1024 sheet therefore fails the size test and is left alone.
void HelperUtils::setAliasTexParameters(engine::Node* node)
{
    if (auto* image = dynamic_cast<engine::ImageView*>(node))
        node = image->getDrawnPart();
    const auto* sprite = dynamic_cast<engine::Sprite*>(node);
    engine::Texture* texture = sprite ? sprite->getTexture() : nullptr;
    // On a sheet, all its other pictures would change too.
    if (texture && sprite->getSpriteFrame()->getSize() == texture->getContentSize())
        texture->setLinearFilter(false);
}

engine::ClippingNode* HelperUtils::createStencilMask(
    engine::Node* content, engine::Node* stencil, bool inverted, float alphaThreshold)
{
    if (!content || !stencil)
        return nullptr;
    // Removing a node from its parent may drop the last reference to it. These two keep both nodes
    // alive until the mask has taken them over.
    const engine::RefPtr<engine::Node> keptContent = content;
    const engine::RefPtr<engine::Node> keptStencil = stencil;
    engine::ClippingNode* mask = engine::ClippingNode::create();
    mask->setCascadeOpacityEnabled(true);
    content->removeFromParent(false);
    mask->addChild(content);
    stencil->removeFromParent();
    // A stencil that was faded would bring less alpha to the threshold; at full opacity its
    // picture alone decides.
    stencil->setOpacity(255);
    mask->setStencil(stencil);
    mask->setInverted(inverted);
    mask->setAlphaThreshold(alphaThreshold);
    // The mask has no parent and no position yet. Content and stencil keep their own positions,
    // which now count from the mask, so the caller has to place it.
    return mask;
}

/// Changes the blur behind the panels step by step until `step` answers false.
static void rampBlur(float from, const std::function<bool(BlurNode* blur, float& radius)>& step)
{
    // An inactive blur is left alone, so a fade-in needs the blur to be switched on beforehand.
    BlurNode* blur = GameManager::getInstance()->getBlurNode();
    if (!blur || !blur->isActive())
        return;
    // Without this, a fade-in and a fade-out could run together and pull the radius both ways.
    blur->stopActionByTag(kBlurFadeTag);
    // The radius must outlive this call and carry over from one run of the lambda to the next,
    // hence the shared pointer.
    const auto radius = std::make_shared<float>(from);
    engine::Action* ramp = engine::repeatForever(engine::sequence(engine::call([blur, radius, step] {
        if (!step(blur, *radius))
            blur->stopActionByTag(kBlurFadeTag);
    }),
        engine::delay(0.01f)));
    // The lambda ends the endless repeat through this tag, so it has to be set before the action
    // runs.
    ramp->setTag(kBlurFadeTag);
    blur->runAction(ramp);
}

void HelperUtils::playBlurFadeOut()
{
    const float passes = GameOptions::GetInst()->blurPass;
    // With a radius of 2, the 23rd step still draws 0.16; the 24th reaches 0.08, which is below
    // the least value, and switches the blur off instead of drawing it.
    rampBlur(GameOptions::GetInst()->blurRadius, [passes](BlurNode* blur, float& radius) {
        radius -= kBlurStep;
        if (radius <= kBlurLeast) {
            blur->setActive(false);
            return false;
        }
        blur->setBlurPramas(radius, passes);
        return true;
    });
}

void HelperUtils::playBlurFadeIn()
{
    const float passes = GameOptions::GetInst()->blurPass;
    const float whole = GameOptions::GetInst()->blurRadius;
    // With a whole radius of 2, the 24th step reaches 2.02, is drawn as 2 and ends the ramp. Both
    // options are read once, so a change during the fade has no effect on it.
    rampBlur(kBlurLeast, [passes, whole](BlurNode* blur, float& radius) {
        radius += kBlurStep;
        blur->setBlurPramas(std::min(radius, whole), passes);
        return radius < whole;
    });
}
