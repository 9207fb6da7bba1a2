/*
 * Feeds enemies from the stage table or from a deployed troop into the same showEnemy, which puts
 * the mask's face over the hero's. The mask number is kept for explain, which hides the name in
 * the same way.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateEnemyItem.h"

#include "Game/Data/BattleTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Protocol/DeployRecords.h"
#include "Game/Ui/Common/Tips/UiHeroTipsPanel.h"
#include "Game/Ui/Screen.h"

static const EnemyMaskConfig* findMask(int maskId)
{
    return maskId > 0 ? findConfig<EnemyMaskConfig>(maskId) : nullptr;
}

void UiDuplicateEnemyItem::updateItem(const StageEnemyConfig* enemy)
{
    showEnemy(enemy->heroType, enemy->maskType, enemy->heroGrade, enemy->heroLevel);
}

void UiDuplicateEnemyItem::setDeployItem(const DeployHeroItem& troop)
{
    showEnemy(troop.heroType, troop.maskId, troop.grade, troop.level);
}

void UiDuplicateEnemyItem::setClickedEvent(const ClickCallback& callback)
{
    bindClick(layoutTouch, [this, callback] { callback(this); }, kNoSound);
}

void UiDuplicateEnemyItem::showEnemy(int type, int mask, int grade, int level)
{
    maskId = mask;
    // The base writes the portrait too, so the mask's must come after it. A hero whom the table
    // lacks gets no mask either.
    if (const EnemyMaskConfig* worn = showHero(type, grade, level) ? findMask(mask) : nullptr)
        showFile(imgPortrait, worn->rectangleHead);
}

void UiDuplicateEnemyItem::explain(const HeroConfig& hero)
{
    // The tips are filled by the real hero's type, then renamed.
    auto* tips = openPanel(&UiHeroTipsPanel::setHeroType, hero.id, false);
    if (!tips)
        return;
    tips->setTipsPosition(boundNode);
    if (const EnemyMaskConfig* mask = findMask(maskId))
        tips->renameHero(mask->name.c_str());
}
