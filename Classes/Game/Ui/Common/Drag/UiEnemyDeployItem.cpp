/*
 * Draws the enemy troop that stands at a row and column. Setting either number calls refresh,
 * which looks up the troop in the hero bag and its type in the hero table, and hands both to draw.
 * It also stores emptiness and soldier kind, on which the animation and the getters rely. The
 * troop is not kept, so a change in the enemy's line-up shows only after another refresh.
 */
#include "Game/Ui/Common/Drag/UiEnemyDeployItem.h"

#include "Game/Data/BattleTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Screen.h"

void UiEnemyDeployItem::onInit()
{
    bind(nodeVisual, "node_visual");
    bind(imgPortrait, "img_item");
    bind(imgFrame, "img_frame");
    bind(imgEmptyFrame, "img_base_frame");
    bind(imgSoldierBg, "img_soldier_bg");
    bind(imgSoldierKind, "img_soldier_kind");
    bindAll(imgPoints, "img_point_%d");
    bind(imgBackground, "bg");
    bind(imgRarity, "img_card_type");
    bind(imgTactic, "img_hero_tactic");
    bind(imgBloodBg, "img_blood_bg");
    bind(barBlood, "progress_blood");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bindTouchArea("layout_touch", [this] { callCopy(onClick, this); });
    restraint.init(getWidget("node_restainEffect"), "ui/battleBeforeDeployPanel/battleBeforeRestainEnemyEffect.csb");
    nodeVisual->setVisible(false);
}

// Draws at once with the column as it stands: moving a cell from (0, 1) to (2, 3) by setRow and
// then setCol shows (2, 1) in between. In a new cell the column is still -1, so nothing is drawn
// until it is set.
void UiEnemyDeployItem::setRow(int number)
{
    row = number;
    refresh();
}

void UiEnemyDeployItem::setCol(int number)
{
    column = number;
    refresh();
}

const DeployHeroItem* UiEnemyDeployItem::findTroop() const
{
    return row < 0 || column < 0 ? nullptr : heroBag().getEnemyDeployHeroItem(row, column);
}

int UiEnemyDeployItem::getFighting() const
{
    // Asked of the bag at each call, so it can be newer than what the cell shows; 0 when nobody
    // stands there.
    const DeployHeroItem* troop = findTroop();
    return troop ? troop->fighting : 0;
}

void UiEnemyDeployItem::refresh()
{
    // Stops a soldier-kind animation that may still loop for the previous troop.
    gotoFrameAndPause(0);
    if (row < 0 || column < 0)
        return;
    const DeployHeroItem* troop = findTroop();
    const auto* hero = troop ? findConfig<HeroConfig>(troop->heroType) : nullptr;
    // A troop whose type the table lacks counts as empty too, so draw needs no check of its own.
    isEmpty = !hero;
    soldierKind = hero ? hero->kind : -1;
    nodeVisual->setVisible(!isEmpty);
    if (hero)
        draw(*troop, *hero);
}

void UiEnemyDeployItem::draw(const DeployHeroItem& troop, const HeroConfig& hero)
{
    // A mask replaces name and portrait only; level, frame, rarity, soldier kind and tactic stay
    // those of the troop.
    const auto* mask = troop.maskId > 0 ? findConfig<EnemyMaskConfig>(troop.maskId) : nullptr;
    setText(txtName, mask ? mask->name : hero.name);
    showFile(imgPortrait, mask ? mask->rectangleHead : hero.rectangleHead);
    setText(txtLevel, troop.level);
    // Star, degree and kind are used as indices as they are, so the table's values must fit these
    // arrays.
    showFrame(imgBackground, g_DeployItemBG[hero.star]);
    showFrame(imgRarity, g_HeroRarityResSmall[hero.degree]);
    showFrame(imgSoldierBg, g_HeroSoldierBgRes[hero.star]);
    showFrame(imgSoldierKind, g_SoldierKindEnemyRes[hero.kind]);
    // Tactics count from 1 and the array from 0: tactic 1 takes entry 0.
    showFrame(imgTactic, g_HeroFocusImgRes[troop.tactic - 1]);

    // One grade gives two things: the rank, which picks the frame together with the star, and the
    // number of marks.
    const HeroRank place = rankOfGrade(troop.grade);
    imgEmptyFrame->setVisible(false);
    showFrame(imgFrame, heroFrame(hero.star, place.rank));
    showMarks(imgPoints, place.marks);

    const int battle = user().getCurrentBattleType();
    const bool hasLosses = battle == kCaptureBattle || battle == kVersusBattle; // of earlier fights
    // Called for false as well, because the cell may have shown the bar for an earlier troop.
    showBlood(hasLosses);
    if (hasLosses)
        setBlood(troopPercent(troop.life, troop.maxLife));
}

void UiEnemyDeployItem::playSoldierKindEffect(bool play)
{
    // An empty place ignores the call even for stopping, as refresh has already paused the
    // animation.
    if (!isEmpty)
        play ? playUiAnimation("animation0", true) : gotoFrameAndPause(0);
}

void UiEnemyDeployItem::playRestainEffect(bool play) { play ? restraint.play(true) : restraint.stop(); }
void UiEnemyDeployItem::showBlood(bool shown) { imgBloodBg->setVisible(shown); }
void UiEnemyDeployItem::setBlood(float percent) { barBlood->setPercent(percent); }
