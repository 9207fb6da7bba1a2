/*
 * Draws two things from a Hero: a card that keeps his data on display, and a notice that comes in,
 * holds and leaves on timers. Both get face and name from showFace, so a masked hero appears under
 * his mask's name in either place. The card is redrawn through setHero and greyed by the death
 * command. The notice keeps isDone false while it is up, and canShowNext hands that flag to
 * whoever queues the next one.
 */
#include "Game/Ui/BattlePanel/UiBattleEnemyItem.h"

#include "Game/Battle/Hero.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Ui/BattlePanel/UiBattleHeroItem.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Screen.h"

static constexpr int kFallenFormat = 36;
static constexpr float kNoticeDelay = 0.1f;

/// Shows the hero's face, or his mask's, and returns the name that goes with it; null for an unknown mask.
static const std::string* showFace(engine::ImageView* image, const Hero& hero)
{
    // Mask types start at 1; anything lower shows the hero's own face.
    if (hero.getMaskType() < 1) {
        showFile(image, hero.config->rectangleHead);
        return &hero.config->name;
    }
    const auto* mask = findConfig<EnemyMaskConfig>(hero.getMaskType());
    // With an unknown mask the image is left untouched too, and both callers then skip the text,
    // so face and name still match each other.
    if (!mask)
        return nullptr;
    showFile(image, mask->rectangleHead);
    return &mask->name;
}

UiBattleEnemyItem::UiBattleEnemyItem() = default;
UiBattleEnemyItem::~UiBattleEnemyItem() = default;

void UiBattleEnemyItem::onInit()
{
    bind(nodeVisual, "node_visual");
    bind(imgHead, "img_head");
    bind(imgSoldierBg, "img_soldier_bg");
    bind(imgSoldierKind, "img_soldier_kind");
    bind(imgFrame, "img_frame");
    bind(imgRarity, "img_type");
    bindAll(imgPoints, "img_point_%d");
    bind(imgTactic, "img_hero_tactic");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bindPart(deathEffect, "img_death", kDeathEffectLayout);
    deathEffect->hide();
}

void UiBattleEnemyItem::setHero(Hero* shown)
{
    hero = shown;
    refresh();
}

void UiBattleEnemyItem::refresh()
{
    // Without a hero the whole card disappears; a hero without config leaves it visible with its
    // former contents.
    nodeVisual->setVisible(hero);
    if (!hero || !hero->config)
        return;
    const HeroConfig& config = *hero->config;
    const HeroRank rank = rankOfGrade(hero->grade);
    if (const std::string* name = showFace(imgHead, *hero))
        setText(txtName, *name);
    setText(txtLevel, hero->level);
    showFrame(imgSoldierBg, g_HeroSoldierBgRes[config.star]);
    showFrame(imgSoldierKind, g_SoldierKindSelfRes[config.kind]);
    showFrame(imgFrame, heroFrame(config.star, rank.rank));
    showMarks(imgPoints, rank.marks);
    showFrame(imgRarity, g_HeroRarityResSmall[config.degree]);
    // focusIndex counts from 1 and the table from 0, so focus 1 reads entry 0.
    showFrame(imgTactic, g_HeroFocusImgRes[hero->focusIndex - 1]);
}

void UiBattleEnemyItem::processTroopCommand(int command)
{
    if (command != kTroopDeath || !hero)
        return;
    HelperUtils::setSpriteGray(imgHead, true);
    post(kCardHeroDied, &hero->heroId);
    deathEffect->show();
    deathEffect->playUiAnimation("animation0", false);
    playUiAnimation("animation0", false);
}

// --- The notice ---

void UiBattleNoticeItem::onInit()
{
    bind(imgFrame, "img_frame");
    bind(imgHead, "img_head");
    bind(imgBackground, "bg");
    bind(txtName, "txt_name");
}

void UiBattleNoticeItem::showHeroType(Hero* hero, float holdSeconds)
{
    if (!hero || !hero->config)
        return;
    if (const std::string* name = showFace(imgHead, *hero))
        setText(txtName, formatText(kFallenFormat, *name));
    showFrame(imgFrame, g_StarFrameEmptyRes[hero->config->star]);
    imgBackground->setVisible(false);
    // Set before the timers start, so that canShowNext answers false from this call on.
    isDone = false;
    const auto come = [this] {
        imgBackground->setVisible(true);
        playUiAnimation("animation_show", false);
    };
    // isDone turns true as the hide animation starts, not when it ends, so the next notice can
    // overlap this one's exit.
    const auto leave = [this] {
        hideNotice();
        isDone = true;
    };
    HelperUtils::performFuntionDelay(boundNode, come, kNoticeDelay);
    // Both delays count from now, hence the sum: with a hold of 0.4 the notice comes at 0.1 s and
    // leaves at 0.5 s.
    HelperUtils::performFuntionDelay(boundNode, leave, kNoticeDelay + holdSeconds);
}

void UiBattleNoticeItem::hideNotice()
{
    const auto end = [this] {
        hide();
        isDone = true;
    };
    playUiAnimation("animation_hide", false);
    // The node must stay visible until the animation has run, so hiding waits for its length.
    HelperUtils::performFuntionDelay(boundNode, end, getAnimationTime("animation_hide"));
}
