/*
 * Lets the player take a hero back by one grade and shows beforehand what he becomes, what returns
 * and what it costs. A tap in the list goes through setSrcHeroID, which checks the hero, makes him
 * the source and fills the cards through refreshPanel. OK sends the request, and the answer
 * rebuilds the list before the cards, since the list step may drop the source.
 */
#include "Game/Ui/ChangeCardPanel/UiHeroDeGradeCardPage.h"

#include "Game/Data/Figure.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/Screen.h"

static constexpr int kOneMaterialFrame = 10;
static constexpr int kTwoMaterialsFrame = 20;
static constexpr size_t kCaptionBytes = 31;

static void showStack(UiHeroRectangeItem* cell, const CardStack& stack)
{
    const auto* hero = findConfig<HeroConfig>(stack.type);
    // A stack whose type has no hero config empties its cell.
    if (!hero)
        return cell->reset();
    cell->setCommonHero(stack.type, stack.grade, stack.level, 0);
    // The byte limit applies to the name and the count together, as in "Name X3".
    const std::string caption = formatted("%s X%d", hero->name, stack.count);
    cell->showName(std::string(engine::cutText(caption, kCaptionBytes)).c_str());
}

void UiHeroDeGradeCardPage::onInit()
{
    bindHeroGrid(kHeroTappedToDegrade, [this](int heroId) { setSrcHeroID(heroId); }, true);
    bindSourceArea();
    bindPart(before, "srcCard");
    bindPart(after, "desCard");
    before->showHeroName(true);
    after->showHeroName(true);
    bindPart(material, "holder_0");
    bindPart(ownCopy, "holder_1");
    material->enableTouchTips(true);
    ownCopy->enableTouchTips(true);
    observe(kHeroDegradeAnswered, &UiHeroDeGradeCardPage::onDegradeHeroResult);
    observe(kEconomyChanged, &UiHeroDeGradeCardPage::refreshPanel);
}

int UiHeroDeGradeCardPage::checkInvalidType(int heroId, bool warn) const { return checkHeroToDegrade(heroId, warn); }
int UiHeroDeGradeCardPage::getMaterialCardType(int degree) { return materialCardType(degree); }

void UiHeroDeGradeCardPage::clearPage()
{
    setSrcHeroID(-1);
    doRefresh();
}

void UiHeroDeGradeCardPage::setSrcHeroID(int heroId)
{
    if (checkInvalidType(heroId, true) == 0) {
        setSource(heroId);
        refreshPanel();
    }
    // This runs after a refusal too, so the mark returns to the hero who is still the source.
    markCell(getSource());
}

void UiHeroDeGradeCardPage::doRefresh()
{
    // Grade 1 is the lowest, so a hero who has just gone from 2 to 1 stops being the source, while
    // one who went from 3 to 2 stays for another step.
    if (const HeroEntry* hero = heroBag().getHeroEntryById(getSource()); hero && hero->grade == 1)
        setSource(-1);
    showCards(listHeroesToDegrade());
}

void UiHeroDeGradeCardPage::refreshPanel()
{
    const HeroEntry* hero = heroBag().getHeroEntryById(getSource());
    if (!hero)
        return;
    before->setHeroID(hero->heroId);
    // No held hero has the lower grade yet, so the second card is built from values, with the
    // fighting strength worked out for that grade. A hero of grade 3 is previewed at 2; at grade 1
    // the result would be 0 and the card is left alone.
    if (const int grade = hero->grade - 1; grade > 0) {
        const int fighting = Figure::getInstance()->calculateHeroLevelAttribute(hero->heroId, hero->level, grade).total;
        after->setHeroTypeParam(hero->heroType, fighting, hero->level, grade, hero->tactic);
    }
    if (const auto* grade = findConfig<HeroGradeConfig>(hero->grade))
        showGoldPrice(grade->degrade);
    showMaterial();
}

void UiHeroDeGradeCardPage::showMaterial()
{
    const std::optional<GradeRefund> refund = refundOfDegrade(getSource());
    if (!refund)
        return;
    // The frame depends on whether the refund includes copies of the hero himself, and both cells
    // are filled either way.
    gotoFrameAndPause(refund->ownCopy.type > 0 ? kTwoMaterialsFrame : kOneMaterialFrame);
    showStack(material, refund->material);
    showStack(ownCopy, refund->ownCopy);
}

void UiHeroDeGradeCardPage::onOk()
{
    if (!requireHeroRoom(0))
        return;
    // The hero is looked up again at this moment, because the source is only an id and he may have
    // left the bag since he was tapped.
    const HeroEntry* hero = heroBag().getHeroEntryById(getSource());
    const auto* grade = hero ? findConfig<HeroGradeConfig>(hero->grade) : nullptr;
    if (!grade || !requireGold(grade->degrade))
        return;
    beginWait();
    heroBag().requestDegradeHero(hero->heroId);
}

void UiHeroDeGradeCardPage::onDegradeHeroResult()
{
    doRefresh();
    refreshPanel();
}
