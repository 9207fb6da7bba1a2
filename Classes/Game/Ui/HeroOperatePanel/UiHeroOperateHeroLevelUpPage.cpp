/*
 * Feeds the heroes in the slots to the one shown, for copper. A tapped row or the quick button
 * fills slots, and refresh then works out the forecast of level and cost, which the gauge, the
 * summary and levelUp read. levelUp checks for an ally, for copper and for material, asks the
 * player if there is a question, and sends the ids. The answer plays the effects, and the slots
 * are cleared when these call back.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroLevelUpPage.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroListItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/HeroOperatePanel/UiHeroSummary.h"
#include "Game/Ui/Screen.h"

static constexpr int kNothingToPutText = 478;
static constexpr int kHighestLevelText = 639;
static constexpr int kAllyText = 1486;
static constexpr int kLeastValuableFirst = 1; // an order of the handler

void UiHeroOperateHeroLevelUpPage::onInit()
{
    bindMaterialPage(UiHeroOperateHeroListItem::kLevelUpList, "node_empty");
    gauge = keep(make<UiExperienceGauge>(getBoundNode(), ""));
    bind(levelRow, "node_lv");
    bindClick(btnLevelUp, "btn_lvlup", [this] { onClickedBtn(kLevelUp); });
    bindClick(btnQuickPut, "btn_quick_levelup", [this] { onClickedBtn(kQuickPut); });
    observe(kHeroUpgraded, &UiHeroOperateHeroLevelUpPage::onUpgradeHeroResult);
    observe(kLevelMaterialChosen, &UiHeroOperateHeroLevelUpPage::onClickedHero);
    observe(kHeroLevelUp, &UiHeroOperateHeroLevelUpPage::onHeroUpGradeSuccess);
    observe(kEconomyChanged, &UiHeroOperateHeroLevelUpPage::onEconomyChange);
}

void UiHeroOperateHeroLevelUpPage::onShow()
{
    UiHeroMaterialPage::onShow();
    gauge->empty();
}

void UiHeroOperateHeroLevelUpPage::refresh()
{
    if (const HeldHero hero = findHeldHero(heroId)) {
        const int level = hero.entry->level;
        btnQuickPut->setEnabled(level < kHighestLevel);
        gotoFrameAndPause(level < kHighestLevel ? 0 : kHighestFrame);
        // Must come before the lines below: it renews the forecast, from which the summary and the
        // end level are taken.
        refreshExp();
        showHero(hero, previewLevel(level, forecast.level), hero.entry->grade);
        setTextBelow(levelRow, "txt_begin", level);
        setTextBelow(levelRow, "txt_end", forecast.level);
        refreshHeroList();
    }
    // One positive id is enough, so slots of -1, 57, -1, -1, -1 turn the button on.
    btnLevelUp->setEnabled(std::ranges::max(getSlotIds()) > 0);
}

void UiHeroOperateHeroLevelUpPage::refreshExp()
{
    if (const HeroEntry* hero = heroBag().getHeroEntryById(heroId)) {
        forecast = forecastHeroLevel(*hero, getSlotIds());
        gauge->showForecast(forecast);
    }
}

void UiHeroOperateHeroLevelUpPage::refreshHeroList()
{
    if (heroId < 0)
        return;
    showMaterials(listHeroes(kLeastValuableFirst,
        [this](const HeroEntry& hero) { return isAvailable(hero) && !heroBag().checkHeroIsDeployed(0, hero.heroId); }));
}

// Spare means a level and grade of at most 1, not the hero being raised, no ally, in no group, and
// accepted by the bag as a cost. A hero of level 2 is passed over.
std::vector<int> UiHeroOperateHeroLevelUpPage::getQuickPutHeros(hero_star star) const
{
    return listHeroes(kLeastValuableFirst, [this, star](const HeroEntry& hero) {
        const auto* config = findConfig<HeroConfig>(hero.heroType);
        return config && config->star == star && hero.level <= 1 && hero.grade <= 1 && hero.heroId != heroId
            && hero.supportId <= 0 && heroBag().canUseAsCost(hero.heroId) && heroBag().getHeroGroupId(hero.heroId) <= 0;
    });
}

// --- What the player does ---

bool UiHeroOperateHeroLevelUpPage::requireRoomToGrow() const
{
    // A hero who is not held is refused without a message. What runs after this check may count on
    // an entry, as levelUp does.
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    if (hero && hero->level >= kHighestLevel)
        showMessageWarn(kHighestLevelText);
    return hero && hero->level < kHighestLevel;
}

void UiHeroOperateHeroLevelUpPage::onClickedHero(const int& row)
{
    const HeroEntry* material = requireRoomToGrow() ? takeFromRow(row) : nullptr;
    if (material && putIntoSlot(material->heroId, kMaterialSlots))
        refresh();
}

void UiHeroOperateHeroLevelUpPage::onClickedBtn(int action)
{
    if (!requireRoomToGrow())
        return;
    if (action == kLevelUp)
        levelUp();
    else if (action == kQuickPut)
        quickPut();
}

/// Only heroes of the lowest number of stars that the player has to spare.
void UiHeroOperateHeroLevelUpPage::quickPut()
{
    // The first number of stars with candidates ends the search, even if slots stay empty: with
    // two heroes of one star and ten of two, only the two go in. Those already in a slot are
    // skipped but still count as candidates, so a second press does not move on to more stars.
    for (const hero_star star : { kOneStar, kTwoStars, kThreeStars }) {
        const std::vector<int> candidates = getQuickPutHeros(star);
        for (const int candidate : candidates)
            if (!isInSelected(candidate) && !putIntoSlot(candidate, kMaterialSlots))
                break;
        if (!candidates.empty())
            return refresh();
    }
    showMessageWarn(kNothingToPutText);
}

void UiHeroOperateHeroLevelUpPage::levelUp()
{
    if (heroBag().getHeroEntryById(heroId)->supportId > 0)
        return showMessageWarn(kAllyText);
    if (!requireCopper(forecast.cost))
        return;
    LevelOfferingsList list {};
    list.count = packIds(getSlotIds(), list.heroIds, -1);
    if (list.count == 0)
        return showMessageWarn(kNoMaterialText);
    // Hero and list are copied, since the player may answer the question after the page has
    // changed; the request carries what he was asked about.
    const auto send = [id = heroId, list] {
        beginWait();
        heroBag().requestUpgradeHero(id, &list);
    };
    const std::string question = levelUpQuestion(list.heroIds);
    question.empty() ? send() : confirm(question, send);
}

// --- Answers ---

void UiHeroOperateHeroLevelUpPage::onUpgradeHeroResult()
{
    // The slots keep their ids until the effects call back, so refresh runs twice: once for the
    // answer, and again with the slots empty.
    gauge->playEffects(getSlotIds(), [this] {
        clearSlots();
        refresh(); // the hero's update may have come first, and none follows
    });
    gauge->empty();
    refresh();
}

void UiHeroOperateHeroLevelUpPage::onHeroUpGradeSuccess()
{
    playSound(kLevelUpSound);
    summary->getCard()->playLvlupEffect();
    post(kHeroDotsChanged);
}
