/*
 * Draws a single hero of the draw map and runs the short animations on top of him. Binding a table
 * row sets the hero, picks his light from the hero bag and bakes the widgets into a picture, which
 * is redone when the light changes. The glow runs its actions on nodeCache while lights and bursts
 * hang under a separate node, so either can be stopped without the other. As cells go back to a
 * pool, onGivenBack has to undo what one use left behind.
 */
#include "Game/Ui/DrawCardPanel/UiDrawCardHeroCell.h"

#include "Game/Data/EditorTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Ui/Common/Cells/CellCache.h"
#include "Game/Ui/Common/Tips/UiHeroTipsPanel.h"
#include "Game/Ui/DrawCardPanel/DrawRules.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static constexpr int kGlowTag = 10240;
static constexpr int kFocusZ = 100'000; // and the degree
static constexpr float kGlowDelay = 0.2f;
static constexpr float kEffectSeconds = 1;
static constexpr int kHalfLitVeil = 193, kDarkVeil = 214;
static constexpr engine::Color kClosedName { 108, 109, 120, 255 };

// Indexed by the hero's degree, from 0 for the C frame to 5 for S+, so the order of the rows
// matters.
static constexpr struct DegreeLook {
    const char* frame;
    const char* focus;
    const char* unfocus;
    const char* glow;
    float scale;
} kLooks[] = {
    { "drawCardPanel/hero_frame_C.png", "animation_focus_c", "animation_unfocus_c",
        "ui/drawCardPanel/drawCardHeroCampEffect_C.csb", 0.75f },
    { "drawCardPanel/hero_frame_B.png", "animation_focus_b", "animation_unfocus_b",
        "ui/drawCardPanel/drawCardHeroCampEffect_B.csb", 0.75f },
    { "drawCardPanel/hero_frame_A.png", "animation_focus_a", "animation_unfocus_a",
        "ui/drawCardPanel/drawCardHeroCampEffect_A.csb", 0.75f },
    { "drawCardPanel/hero_frame_A+.png", "animation_focus_aa", "animation_unfocus_aa",
        "ui/drawCardPanel/drawCardHeroCampEffect_AA.csb", 0.92f },
    { "drawCardPanel/hero_frame_S.png", "animation_focus_s", "animation_unfocus_s",
        "ui/drawCardPanel/drawCardHeroCampEffect_S.csb", 0.92f },
    { "drawCardPanel/hero_frame_S+.png", "animation_focus_ss", "animation_unfocus_ss",
        "ui/drawCardPanel/drawCardHeroCampEffect_SS.csb", 1.05f },
};

// Degrees outside the table take the nearest row: 7 gives row 5, and -1 gives row 0.
static const DegreeLook& lookOf(int degree) { return kLooks[std::clamp<int>(degree, 0, std::size(kLooks) - 1)]; }

std::string_view drawCellFrame(int degree) { return lookOf(degree).frame; }

void UiDrawCardHeroCell::onInit()
{
    bind(nodeHead, "node_head");
    bind(nodeCell, "node_cell");
    bind(nodeCache, "node_ui_cache");
    bind(nodeVisual, "nodeVisual");
    bind(sprMask, "sp_mask");
    bind(imgLock, "img_lock");
    bind(txtName, "txt_hero_name");
    bind(imgHead, "img_head");
    bind(imgFrame, "img_frame");
    bindTouchArea(touchArea, "layout_touch", [this] { callCopy(onClick, this); });
    bindTouchBegan("layout_touch", [this] { showTips(); });
    sprMask->setVisible(false);
    effects = engine::Node::create();
    addChild(effects);
    setHeroType(-1);
}

// Null marks a blank cell; the methods below test for it before they use a hero.
const HeroConfig* UiDrawCardHeroCell::findHero() const { return findConfig<HeroConfig>(heroType); }

void UiDrawCardHeroCell::showTips()
{
    if (auto* tips = findHero() ? openPanel(&UiHeroTipsPanel::setHeroType, heroType, false) : nullptr)
        tips->setTipsPosition(touchArea);
}

// --- The look

void UiDrawCardHeroCell::setHeroType(int type)
{
    const auto* hero = findConfig<HeroConfig>(type);
    heroType = hero ? type : -1;
    // The picture still shows the former hero, so the next refreshUi must bake even if the light
    // comes out the same.
    bakedLight = kUnbaked;
    setText(txtName, hero ? hero->name : "");
    for (engine::Node* node : { nodeHead, sprMask })
        node->setScale(hero ? lookOf(hero->degree).scale : 1);
    getRootNode()->setVisible(hero && hero->drawRate > 0); // the picture of a blank cell would be its last hero's
    if (!hero)
        return;
    showFrame(imgHead, formatted("drawCardPanel/heros/%s_L.png", hero->clientIcon));
    showFrame(imgFrame, drawCellFrame(hero->degree));
    imgLock->setVisible(hero->drawRate == 0);
}

void UiDrawCardHeroCell::bindData(const EditorDrawCardConfig* row)
{
    if (!row)
        return;
    setHeroType(row->heroType);
    refreshUi();
}

// The list of open heroes is asked first, so a hero in both lists is bright. A linked hero also
// needs a drawRate of at least 1 to be half-lit.
void UiDrawCardHeroCell::refreshUi()
{
    const HeroConfig* hero = findHero();
    if (!hero)
        return;
    Light light = kDark;
    if (std::ranges::count(heroBag().openHeroTypes, heroType) > 0)
        light = kBright;
    else if (hero->drawRate >= 1 && std::ranges::count(heroBag().linkedHeroTypes, heroType) > 0)
        light = kHalfLit;
    // exchange stores the new light and returns the old one, so a refresh that changes nothing
    // skips the bake. After setHeroType the old value is kUnbaked, which equals none of the three
    // lights.
    if (std::exchange(bakedLight, light) == light)
        return;
    // Dark cells are both gray and veiled at 214; half-lit ones keep their colours under the
    // thinner veil of 193. The bake comes last, to catch these changes.
    HelperUtils::setSpriteGray(nodeCell, light == kDark);
    sprMask->setVisible(light != kBright);
    sprMask->setOpacity(light == kHalfLit ? kHalfLitVeil : kDarkVeil);
    txtName->setTextColor(light == kBright ? kPureWhite : kClosedName);
    buildCache();
}

void UiDrawCardHeroCell::buildCache() { bakeCell(baked, nodeCache, getRootNode()->getContentSize(), nodeVisual); }

// --- The glow

void UiDrawCardHeroCell::playFocusScaleAnim(float, int degree, float delay)
{
    if (!findHero())
        return;
    const auto rise = [this, degree] {
        playUiAnimation(lookOf(degree).focus, false);
        // Higher degrees end up on top: degree 5 gets z 100005, degree 2 gets 100002.
        setLocalZOrder(kFocusZ + degree);
    };
    // The sequence runs on nodeCache, where stopFocusScaleAnim can cancel it at whatever step it
    // has reached. With a delay of 0.5 the cell rises at 0.5 s and the glow appears at 0.7 s.
    nodeCache->runAction(engine::sequence(engine::delay(delay), engine::call(rise), engine::delay(kGlowDelay),
        engine::call([this, degree] { addGlow(lookOf(degree).glow); })));
}

void UiDrawCardHeroCell::addGlow(const char* layout)
{
    UiComponent* glow = UiComponent::create(layout);
    glow->setPosition(getMiddle());
    // The tag lets stopFocusScaleAnim find the glow, and tell a cell that has one from a cell that
    // has merely risen.
    nodeCache->addChild(glow, -1, kGlowTag);
    glow->playUiAnimation("animation0", true);
}

void UiDrawCardHeroCell::stopFocusScaleAnim()
{
    const HeroConfig* hero = findHero();
    if (!hero)
        return;
    // Cancelled first, or a waiting step could still add a glow after the cell has been reset.
    nodeCache->stopAllActions();
    if (engine::Node* glow = nodeCache->getChildByTag(kGlowTag)) {
        glow->removeFromParent();
        playUiAnimation(lookOf(hero->degree).unfocus, false);
    } else {
        gotoFrameAndPause(0); // it may have risen already
    }
}

// --- Effects

void UiDrawCardHeroCell::playEffect(int drawKind)
{
    // Two kinds share a pool, so kind / 2 is the index: kinds 0 and 1 play animation0, 2 and 3
    // animation2, 4 and 5 animation1.
    static constexpr const char* kByPool[] = { "animation0", "animation2", "animation1" };
    if (const HeroConfig* hero = findHero(); hero && hero->drawRate > 0)
        addEffect("ui/drawCardPanel/drawCardHeadLightEffect.csb", lookOf(hero->degree).scale * nodeCache->getScale(),
            isDrawKind(drawKind) ? kByPool[drawKind / 2] : nullptr);
}

void UiDrawCardHeroCell::playActiveEffect()
{
    if (const HeroConfig* hero = findHero())
        addEffect("ui/drawCardPanel/drawCardActivation.csb", lookOf(hero->degree).scale, "animation0");
}

// Puts an effect in the middle of the cell and has it remove itself after kEffectSeconds, so
// callers keep no pointer to it. With a null animation the layout is shown without playing one.
void UiDrawCardHeroCell::addEffect(const char* layout, float scale, const char* animation)
{
    UiComponent* effect = UiComponent::create(layout);
    effect->setPosition(getMiddle());
    effect->getRootNode()->setScale(scale);
    effects->addChild(effect);
    if (animation)
        effect->playUiAnimation(animation, false);
    effect->runAction(engine::sequence(engine::delay(kEffectSeconds), engine::removeSelf()));
}

void UiDrawCardHeroCell::clearEffects() { effects->removeAllChildren(); }

engine::Vec2 UiDrawCardHeroCell::getMiddle() const
{
    const engine::Size size = getRootNode()->getContentSize();
    return { size.width / 2, size.height / 2 };
}

void UiDrawCardHeroCell::onGivenBack()
{
    stopFocusScaleAnim();
    // The call above does nothing on a blank cell and may have just started the unfocus animation,
    // so the frame is reset here in either case.
    gotoFrameAndPause(0);
    clearEffects();
    // The glow and the flash of a draw raise the cell, and stopping them does not lower it.
    setLocalZOrder(0);
    // The callback may capture its borrower, which the pooled cell can outlive.
    onClick = nullptr;
}
