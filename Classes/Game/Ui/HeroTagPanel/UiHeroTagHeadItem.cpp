/*
 * Shows the heroes whom a tag names, using the player's own best one where he has any. A head
 * searches the bag by family and returns the type it found, which its caller passes on to
 * setHeroType for the name. A bar wraps such a head and lights its four bonuses by the grade of
 * the best hero of exactly that type. Grades count for nothing until the tag is active.
 */
#include "Game/Ui/HeroTagPanel/UiHeroTagHeadItem.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroNames.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Screen.h"

// The grade that each of the four stages needs, in rising order; the first also opens the bar's
// lock.
static constexpr int kStageGrades[] = { 3, 6, 10, 14 };
static constexpr engine::Color kDimBonus = kDimBlue;
static constexpr engine::Color kLitBonus { 21, 218, 21, 255 };

static void light(engine::Node* node, bool isLit) { node->setOpacity(isLit ? 255 : 80); }

/// The first of the highest grade; null when nobody fits.
template <class Test> static const HeroEntry* findBestHero(Test fits)
{
    const HeroEntry* best = nullptr;
    for (const HeroEntry& hero : heroBag().heroList)
        if ((!best || hero.grade > best->grade) && fits(hero))
            best = &hero;
    return best;
}

// --- A head

void UiHeroTagHeadItem::onInit()
{
    bind(txtName, "txt_name");
    bind(tipsAnchor, "layout_touch");
    bindPart(portrait, "head");
}

void UiHeroTagHeadItem::setHeroType(int type)
{
    heroType = type;
    // An unknown type, such as -1 for an unused slot, is stored but leaves the old name in the
    // label.
    if (const auto* hero = findConfig<HeroConfig>(type))
        setText(txtName, hero->name);
}

int UiHeroTagHeadItem::UpdateItemInfo(int originType)
{
    // Compares the origin type, so differing types of one family match. supportId plays no part
    // here, unlike in updateTrainInfo.
    const HeroEntry* best = findBestHero(
        [originType](const HeroEntry& hero) { return heroBag().getOriginType(hero.heroType) == originType; });
    if (best) {
        portrait->setHeroID(best->heroId);
        return best->heroType;
    }
    // Without such a hero the plain type is drawn, after the former hero has been taken out.
    portrait->clear();
    portrait->setCommonHero(originType, 1, 1, 0);
    return originType;
}

void UiHeroTagHeadItem::setGray(bool gray) { light(getBoundNode(), !gray); }

// --- A bar

void UiHeroTagSpecialBar::onInit()
{
    bindPart(head, "icon");
    bind(imgLock, "img_Lock");
    bindAll(stages, { "img_zhen", "img_gui", "img_shen", "img_shen4" });
    bindAll(arrows, "img_arrow_%d");
    bindAll(firstBonuses, "txt_addtion_desc_%d");
    bindAll(secondBonuses, "txt_addtion_%d");
}

void UiHeroTagSpecialBar::setData(int tagId, int which)
{
    const auto* tag = findConfig<HeroTagConfig>(tagId);
    if (!tag)
        return;
    const bool second = which != 0;
    // The second bar hides when the tag has no second extra hero. A hidden bar is not filled, and
    // its head keeps its former type.
    setVisible(!second || tag->extHero2 >= 1);
    if (!getShow())
        return;
    // The name has to follow the portrait, which may show another type than the table names.
    head->setHeroType(head->UpdateItemInfo(second ? tag->extHero2 : tag->extHero1));
    updateTrainInfo(*tag, head->getHeroType(), second);
}

void UiHeroTagSpecialBar::updateTrainInfo(const HeroTagConfig& tag, int heroType, bool second)
{
    const HeroEntry* best
        = findBestHero([heroType](const HeroEntry& hero) { return hero.heroType == heroType && hero.supportId <= 0; });
    // With an active tag, grade 7 lights the stages for 3 and 6 and leaves 10 and 14 dim. With an
    // inactive tag the grade is taken as 0, so all stay dim and the lock shows.
    const int grade = best && HelperUtils::isHeroTagActivied(tag.id) ? best->grade : 0;
    imgLock->setVisible(grade < kStageGrades[0]);
    for (int stage = 0; stage < kStages; ++stage) {
        const bool isReached = grade >= kStageGrades[stage];
        const auto showBonus = [&](engine::Text* label, int attribute, const int(&bonuses)[kStages]) {
            setText(label, formatted("%s+%d", nameIn(g_HeroAttributeNames, attribute), bonuses[stage]));
            label->setTextColor(isReached ? kLitBonus : kDimBonus);
        };
        showBonus(firstBonuses[stage], tag.attribute1, second ? tag.extAdditionB1 : tag.extAdditionA1);
        showBonus(secondBonuses[stage], tag.attribute2, second ? tag.extAdditionB2 : tag.extAdditionA2);
        light(stages[stage], isReached);
        // An arrow leads into its stage and is lit with it; the first stage has none before it.
        if (stage > 0)
            light(arrows[stage - 1], isReached);
    }
}
