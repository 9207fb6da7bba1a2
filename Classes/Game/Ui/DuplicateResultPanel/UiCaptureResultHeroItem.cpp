/*
 * Fills a small cell with a hero's picture, name and remaining life, and passes the level-up
 * effect on to the picture.
 */
#include "Game/Ui/DuplicateResultPanel/UiCaptureResultHeroItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Screen.h"

void UiCaptureResultHeroItem::onInit()
{
    bind(txtName, "txt_name");
    bind(blood, "blood");
    bindPart(hero, "hero_rectangle_item");
}

void UiCaptureResultHeroItem::loadData(int heroType, int grade, int level, int focus, int maxLife, int life)
{
    const auto* config = findConfig<HeroConfig>(heroType);
    // An unknown hero type leaves the cell as it was.
    if (!config)
        return;
    hero->setCommonHero(heroType, grade, level, focus);
    setText(txtName, config->name);
    // A life of 300 out of 1200 gives 25 percent. More life than the maximum stops at 100, and a
    // maximum of 0 gives an empty bar instead of a division by zero.
    blood->setPercent(maxLife > 0 ? std::min(static_cast<float>(life) * 100 / static_cast<float>(maxLife), 100.0f) : 0);
}

void UiCaptureResultHeroItem::playLevelUpEffect() { hero->playLevelUpEffect(); }
