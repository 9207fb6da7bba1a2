/*
 * Shows one hero of the country war in a cell whose look is chosen by timeline frame: with a troop
 * bar, without one, or empty. Both kinds of record are brought to one percentage and end in draw,
 * which also keeps the type for the touch. Since draw goes to the frame with the bar,
 * setBloodVisible(false) has to follow setSlotData.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarSlotHeroItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Screen.h"

#include <cmath>

enum Frame { kWithBlood = 0, kWithoutBlood = 5, kEmpty = 10 };

void UiCountryWarSlotHeroItem::onInit()
{
    bindPart(head, "head");
    bind(barBlood, "blood");
    bind(txtName, "txt_name");
    bindTouchArea(layoutTouch, "touch", [] { });
    bindTouchBegan("touch", [this] { explainAward({ kAwardHero, heroType, 1 }, layoutTouch); });
}

void UiCountryWarSlotHeroItem::setSlotData(const CountrySlotHero& hero)
{
    // This record holds a fraction, so 0.5 becomes 50 percent.
    draw(hero.heroType, hero.grade, hero.level, hero.tactic, hero.blood * 100);
}

void UiCountryWarSlotHeroItem::setSlotData(const CountryGuardHero& hero)
{
    draw(hero.heroConfigId, hero.grade, hero.level, hero.tactic, troopPercent(hero.soldiers, hero.maxSoldiers));
}

void UiCountryWarSlotHeroItem::draw(int type, int grade, int level, int tactic, float percent)
{
    const auto* hero = findConfig<HeroConfig>(type);
    // Leaves before heroType changes, so that a touch goes on explaining the hero who is still
    // drawn.
    if (!hero)
        return;
    heroType = type;
    setAllVisible({ txtName, layoutTouch }, true);
    gotoFrameAndPause(kWithBlood);
    head->setCommonHero(type, grade, level, tactic);
    // Fractions are dropped: 0.7 percent draws an empty bar.
    barBlood->setPercent(percent > 0 ? std::trunc(percent) : 0);
    setText(txtName, hero->name);
}

void UiCountryWarSlotHeroItem::clear()
{
    setAllVisible({ txtName, layoutTouch }, false);
    gotoFrameAndPause(kEmpty);
    head->clear();
}

void UiCountryWarSlotHeroItem::setBloodVisible(bool visible)
{
    gotoFrameAndPause(visible ? kWithBlood : kWithoutBlood);
}
void UiCountryWarSlotHeroItem::setTouchEnable(bool enabled) { layoutTouch->setTouchEnabled(enabled); }
