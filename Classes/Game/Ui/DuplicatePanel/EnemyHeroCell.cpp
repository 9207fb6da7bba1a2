/*
 * Draws the parts that enemy cells share and leaves the explanation to the derived class. showHero
 * remembers the type, and a touch looks it up again, so a type set by setHeroId alone is explained
 * too.
 */
#include "Game/Ui/DuplicatePanel/EnemyHeroCell.h"

#include "Game/Data/HeroTables.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Screen.h"

void EnemyHeroCell::onInit()
{
    bind(imgPortrait, "img_item");
    bind(imgFrame, "img_frame");
    bind(imgSoldierBg, "img_soldier_bg");
    bind(imgSoldierKind, "img_soldier_kind");
    bind(imgRarity, "img_type");
    bind(txtLevel, "txt_level");
    bindAll(marks, "img_point_%d");
    bind(layoutTouch, "layout_touch");
    // The touch also goes on to what lies beneath, such as a list that scrolls.
    layoutTouch->setSwallowTouches(false);
    bindTouchBegan("layout_touch", [this] {
        if (const auto* hero = findConfig<HeroConfig>(heroType))
            explain(*hero);
    });
}

const HeroConfig* EnemyHeroCell::showHero(int type, int grade, int level)
{
    // Stored before the lookup: an unknown type replaces the old one, and touches then explain
    // nothing.
    heroType = type;
    const auto* hero = findConfig<HeroConfig>(type);
    if (!hero)
        return nullptr;
    const HeroRank place = rankOfGrade(grade);
    showFrame(imgFrame, heroFrame(hero->star, place.rank));
    showFile(imgPortrait, hero->rectangleHead);
    showFrame(imgSoldierBg, g_HeroSoldierBgRes[hero->star]);
    showFrame(imgSoldierKind, g_SoldierKindEnemyRes[hero->kind]);
    showFrame(imgRarity, g_HeroRarityResSmall[hero->degree]);
    setText(txtLevel, level);
    showMarks(marks, place.marks);
    return hero;
}
