/*
 * Runs a hero's card as a small state machine in which setStatus changes the status together with
 * the look and the messages that belong to it. Touches travel from layoutTouch to the onTouch
 * callback and come back through followTouch, which picks press, slide or letGo. Pressing selects
 * a skill that can be paid, sliding off and on again toggles the selection, and letting go casts.
 * update ends a requested cast and compares morale with the cached cost to switch the ready
 * effect.
 */
#include "Game/Ui/BattlePanel/UiBattleHeroItem.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/Hero.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Screen.h"

// Frames of the card's own timeline, on which setStatus and showDeath park it.
static constexpr int kIdleFrame = 0, kSelectedFrame = 5, kDeadFrame = 10;
// Marks the delayed hiding of the tips, so that showTips can cancel it.
static constexpr int kTipsGoneTag = 1;

UiBattleHeroItem::UiBattleHeroItem() = default;
UiBattleHeroItem::~UiBattleHeroItem() = default;

void UiBattleHeroItem::onInit()
{
    bind(nodeVisual, "node_visual");
    bind(imgSkill, "skillIcon");
    bind(imgBackground, "bg");
    bind(imgCost, "img_shiqi");
    bind(txtName, "txt_name");
    bindPart(head, "img_head");
    bindPart(tips, "node_tips", "ui/battlePanel/battleSkillTips.csb");
    bindPart(readyEffect, "effect", "ui/battlePanel/skillReadyEffect.csb");
    bindPart(deathEffect, "img_death", kDeathEffectLayout);
    setAllVisible(std::array { tips, readyEffect, deathEffect }, false);
    bind(layoutTouch, "layout_touch");
    layoutTouch->setTouchCallback(
        [this](engine::Widget*, engine::TouchPhase phase) { callCopy(onTouch, this, phase); });
    if (auto* portraitArea = head->getBoundNode()->find<engine::Widget>("layout_touch"))
        portraitArea->setTouchEnabled(false); // the card is one button
}

void UiBattleHeroItem::setHero(Hero* shown)
{
    hero = shown;
    refresh();
}

void UiBattleHeroItem::refresh()
{
    nodeVisual->setVisible(hero);
    if (!hero)
        return;
    // Kept because update compares it with the morale on each call.
    cost = skillCostOf(*hero);
    if (hero->config) {
        setText(txtName, hero->config->name);
        head->setCommonHero(hero->heroType, hero->grade, hero->level, hero->focusIndex);
        head->hideLevel();
        showFrame(imgBackground, g_DeployItemBG[hero->config->star]);
    }
    if (hero->skillConfig) {
        imgSkill->loadTexture(hero->skillConfig->typeIcon, engine::PictureKind::Frame); // a dead one's stays hidden
        // Costs start at 1 and the table at 0, so a cost of 3 reads entry 2.
        showFrame(imgCost, g_HeroMoraleNames[cost - 1]);
    }
}

void UiBattleHeroItem::setSkillIconVisible(bool visible) { imgSkill->setVisible(visible); }

// --- Status ---

void UiBattleHeroItem::setStatus(int newStatus, bool isSupport)
{
    // Stored first, so that whoever hears the messages below and asks getStatus gets the new
    // value.
    status = newStatus;
    if (status == kIdle || status == kSelected) {
        gotoFrameAndPause(status == kIdle ? kIdleFrame : kSelectedFrame);
        // Selecting posts the hero and going idle posts null. There is no test for an unchanged
        // status, so setting kIdle twice posts twice.
        post(isSupport ? kSupportHeroPrepared : kSkillHeroPrepared, status == kIdle ? nullptr : hero.get());
        head->setGray(false);
        deathEffect->hide();
    } else if (status == kDead) {
        showDeath();
    } else if (status == kCastRequested) {
        // A requested cast looks idle but posts nothing yet; the null follows when update sets
        // kIdle.
        showTips(false, false);
        gotoFrameAndPause(kIdleFrame);
    }
}

void UiBattleHeroItem::showDeath()
{
    showTips(false, false);
    gotoFrameAndPause(kDeadFrame);
    head->setGray(true);
    deathEffect->show();
    deathEffect->playUiAnimation("animation0", false);
    playUiAnimation("animation0", false);
    // The dead look needs no hero; the message and the sound do.
    if (!hero)
        return;
    post(kCardHeroDied, &hero->heroId);
    if (hero->config && hero->config->clientDeath > 0)
        playSound(hero->config->clientDeath);
}

void UiBattleHeroItem::processTroopCommand(int command)
{
    if (command == kTroopDeath)
        setStatus(kDead);
}

void UiBattleHeroItem::showTips(bool shown, bool animate)
{
    engine::Node* box = tips->getBoundNode();
    // Tips that are playing their exit count as gone, so they can be called back halfway. Repeated
    // calls, such as those from slide, end here and do not restart the animation.
    if (shown == (box->isVisible() && !areTipsLeaving))
        return;
    areTipsLeaving = !shown;
    // Without this, tips reopened during their exit would still be hidden when the old timer ran
    // out.
    box->stopActionByTag(kTipsGoneTag);
    tips->show();
    if (!shown) {
        tips->playUiAnimation("animation_hide", false);
        const float seconds = tips->getAnimationTime("animation_hide");
        // An animation without length needs no timer, so the tips go at once.
        if (seconds <= 0)
            return tips->hide();
        HelperUtils::performFuntionDelay(box, [this] { tips->hide(); }, seconds, kTipsGoneTag);
    } else if (animate) {
        tips->playUiAnimationOnceThenLoop("animation_show", "animation_play");
    } else {
        tips->playUiAnimation("animation_play", false);
    }
}

// Drops the effects at once, without the exit animation that showTips plays; setting kIdle also
// tells listeners that nothing is selected.
void UiBattleHeroItem::clearSkillEffect()
{
    readyEffect->hide();
    tips->hide();
    setStatus(kIdle);
}

void UiBattleHeroItem::update(float)
{
    // A requested cast lasts only until the next update.
    if (status == kCastRequested)
        setStatus(kIdle);
    // A dead hero gets here even without a skill, so that his ready effect is switched off. For
    // the living, a cost of 3 is ready at 3 morale and not at 2.
    if (hero && (isDeath() || hero->skillConfig))
        showReady(!isDeath() && moralePoints() >= cost);
}

void UiBattleHeroItem::showReady(bool isReady)
{
    // Only a change passes, so the guide is triggered once each time the skill becomes ready, not
    // on each update.
    if (isReady == readyEffect->getShow())
        return;
    readyEffect->setVisible(isReady);
    if (!isReady)
        return readyEffect->gotoFrameAndPause(0);
    readyEffect->playUiAnimation("animation0", true);
    NewGuideManager* guide = NewGuideManager::sharedNewGuideManager();
    guide->triggerNewGuide(kGuideOnSkillReady, hero->heroType);
    guide->triggerDuplicateDynamicSkill(hero->heroType);
}

// --- Casting ---

void UiBattleHeroItem::castSkill()
{
    // Returns without touching the status, so a missing target leaves the card as it was.
    if (status != kSelected || !hero || !hero->targetValid)
        return;
    battle().requestCastHeroSkill(hero->heroId);
    setStatus(kCastRequested);
}

// The one check for a missing hero or a dead card: press, slide and letGo use the hero without
// asking. Any phase other than Began and Moved counts as letting go.
void UiBattleHeroItem::followTouch(engine::TouchPhase phase)
{
    if (!hero || isDeath())
        return;
    if (phase == engine::TouchPhase::Began)
        press();
    else if (phase == engine::TouchPhase::Moved)
        slide();
    else
        letGo();
}

void UiBattleHeroItem::press()
{
    // A card that stayed selected for want of a target is not selected again here, but letting go
    // of it tries the cast once more.
    if (status != kIdle || !canPaySkill(*hero))
        return;
    setStatus(kSelected);
    showTips(true, true);
    post(kSkillCardPressed, &hero->heroType);
}

void UiBattleHeroItem::slide()
{
    if (!canPaySkill(*hero))
        return showTips(false, false);
    // The rectangle starts at the node's own origin, so the finger's position has to be brought
    // into that node's space before the test.
    const engine::Rect area { {}, layoutTouch->getContentSize() };
    const bool isInside = area.containsPoint(layoutTouch->toNodeSpace(layoutTouch->getTouchMovePosition()));
    // Outside the card the tips stay up; isInside decides only whether they would open with an
    // animation.
    showTips(true, isInside);
    // True only when the finger has crossed the edge: idle and now inside, or selected and now
    // outside. So each crossing changes the status and posts once.
    if (status == (isInside ? kIdle : kSelected))
        setStatus(isInside ? kSelected : kIdle);
}

void UiBattleHeroItem::letGo()
{
    showTips(false, false);
    // A finger lifted outside the card has already made it idle, which is how the player calls a
    // cast off.
    if (status != kSelected)
        return;
    // Asked again because the skill may have become too dear while the card was held.
    if (!canPaySkill(*hero))
        return setStatus(kIdle);
    castSkill(); // without a target the card stays selected
    // Posted whether or not castSkill sent a request.
    post(kSkillCardReleased, &hero->heroType);
}
