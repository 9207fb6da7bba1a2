/*
 * Shows the large hero card, either for an owned hero by id or for any hero type at a given level
 * and grade. Both ways hide the whole card when the hero is unknown, draw the common part through
 * drawHero, and then set lock and passives, which differ between them.
 */
#include "Game/Ui/Common/Cells/UiHeroCardItem.h"

#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Screen.h"

#include <numeric>

void UiHeroCardItem::onInit()
{
    bindFace("hero_portrait");
    bind(imgInDeploy, "img_inDeploy");
    bind(imgLock, "img_lock");
    bind(txtStrength, "txt_strength");
    bind(txtWise, "txt_wise");
    bind(txtArmy, "txt_army");
    bindAll(txtPassives, "txt_passive_name_%d");
    bindAll(sprPassives, "spr_label_%d");
}

void UiHeroCardItem::setHeroID(int id)
{
    heroId = id;
    const HeroEntry* entry = heroBag().getHeroEntryById(id);
    const auto* hero = entry ? findConfig<HeroConfig>(entry->heroType) : nullptr;
    getBoundNode()->setVisible(hero);
    if (!hero)
        return;
    drawHero(*hero, entry->totalFighting, entry->level, entry->grade, entry->tactic);
    // Has to follow drawHero, which puts in the large card's frame.
    if (isSmallCard)
        showFrame(imgFrame, g_HeroListStarFrameRes[hero->star]);
    imgLock->setVisible(entry->isLocked == 1);

    int slot = 0; // an owned hero's passives fill the labels from the last one on
    // Passives 5, 0, 7, 0 put 7 in label 0 and 5 in label 1; the loop below then hides labels 2
    // and 3. Zeros take no label, and there may be no more than four positive ids.
    for (int i = static_cast<int>(std::ssize(hero->passive)) - 1; i >= 0; --i)
        if (hero->passive[i] > 0)
            showPassive(slot++, hero->passive[i]);
    while (slot < std::ssize(sprPassives))
        showPassive(slot++, 0);
}

void UiHeroCardItem::refreshWithType(int heroType, int level, int grade)
{
    const auto* hero = heroType > 0 ? findConfig<HeroConfig>(heroType) : nullptr;
    getBoundNode()->setVisible(hero);
    if (!hero)
        return;
    const auto attributes = Figure::getInstance()->calculateHeroBaseAttribute(heroType, level, grade);
    // A bare type has no stored fighting value, so the sum of its calculated base attributes
    // stands in for it.
    drawHero(*hero, std::accumulate(attributes.begin(), attributes.end(), 0), level, grade, 0);
    imgLock->setVisible(false);
    // Here each passive keeps its own position, so a zero leaves a gap between labels.
    for (int i = 0; i < std::ssize(sprPassives); ++i)
        showPassive(i, hero->passive[i]);
}

void UiHeroCardItem::drawHero(const HeroConfig& hero, int fighting, int level, int grade, int tactic)
{
    drawFace(hero, fighting, level, grade, tactic, { g_HeroCardFrameRes, g_HeroCardRankPlates });
    // These three come from the config row, so level and grade do not change them.
    setText(txtStrength, hero.power);
    setText(txtWise, hero.intel);
    setText(txtArmy, hero.milit);
    imgInDeploy->setVisible(heroBag().checkHeroIsDeployed(0, heroId));
}

void UiHeroCardItem::showPassive(int slot, int passiveId)
{
    const auto* passive = passiveId > 0 ? findConfig<PassiveConfig>(passiveId) : nullptr;
    sprPassives[slot]->setVisible(passive);
    if (passive)
        setText(txtPassives[slot], passive->name);
}
