/*
 * Lets the player buy, sell, level and advance heroes for war coins. Offers from the server are
 * copied into a pool, filtered and sorted into the list that the grid shows, and one of them is
 * kept as the selection behind the card and the buttons. What the player owns is looked up in the
 * hero bag each time, by hero type. A deed just checks and sends a request; the changed hero comes
 * back through the observed events, which redraw its cell and the card.
 */
#include "Game/Ui/ShopPanel/UiShopWarcoinHeroPage.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Common/Cells/UiHeroCardItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Parts/HeroFilter.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"
#include "Game/Ui/ShopPanel/WarcoinRules.h"
#include "Game/Ui/ShowBookPanel/UiShowBookHeroPage.h"

static constexpr int kNoWarCoinsText = 24;
static constexpr int kAtCapText = 1570;
static constexpr engine::Color kUnownedColor { 156, 164, 183, 255 };

static const HeroEntry* findOwned(int heroType)
{
    // A type of zero or less, as when nothing is selected, counts as not owned and never reaches
    // the bag.
    return heroType > 0 ? heroBag().getHeroEntryBySupportId(heroType) : nullptr;
}

/// With the level and the grade that the player's own has; 1 without one.
static SupportHero asOwned(SupportHero hero)
{
    // Works on a copy, so the offer keeps its own level and grade, which serve as the caps. For an
    // offer at level 60 and an owned hero at 35, the copy says 35.
    const HeroEntry* own = findOwned(hero.heroType);
    hero.level = own ? own->level : 1;
    hero.grade = own ? own->grade : 1;
    return hero;
}

static WarcoinCosts costsOf(const SupportHero& hero)
{
    // Costs depend on how far the player's own hero has come, not on the level and grade of the
    // offer.
    const SupportHero own = asOwned(hero);
    return warcoinCostsOf(hero.heroType, own.level, own.grade);
}

static bool requireWarCoins(int price)
{
    if (shop::held(kWarCoins) < price)
        showMessageWarn(kNoWarCoinsText);
    // Holding exactly the price is enough. The message has been shown by now, so a caller just has
    // to return.
    return shop::held(kWarCoins) >= price;
}

// --- A cell

void UiShopWarcoinHeroSingleItem::onInit()
{
    bindPart(portrait, "head");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bindAll(unownedLook, { "bg_nomal", "ime_an" });
    bind(imgOwned, "img_sel");
    bind(imgChosen, "img_choose");
    bindTouchArea("touch", [this] { callCopy(onClick, this); }, kClickSound);
}

void UiShopWarcoinHeroSingleItem::setSupportData(const SupportHero& record)
{
    hero = record;
    const auto* config = findConfig<HeroConfig>(hero.heroType);
    const bool isOwned = findOwned(hero.heroType);
    setText(txtName, config ? config->name : "");
    txtName->setTextColor(isOwned ? kPaleBlue : kUnownedColor);
    setText(txtLevel, hero.level);
    setAllVisible(unownedLook, !isOwned);
    imgOwned->setVisible(isOwned);
    // The portrait gets the player's own level and grade, while the text above takes the level of
    // the record as it was passed in.
    portrait->setSupportData(asOwned(hero));
}

// --- The page

void UiShopWarcoinHeroPage::onInit()
{
    bindPool();
    bindCard();
    bindDeeds();
}

void UiShopWarcoinHeroPage::bindPool()
{
    // The index points into listed, so the grid's count has to be set again whenever that list
    // changes.
    const auto fill = [this](UiShopWarcoinHeroSingleItem* cell, int index) {
        cell->setSupportData(listed[index]);
        // Set at each fill, because a cell may have shown another hero before.
        cell->setSelected(listed[index].heroType == selected.heroType);
        // Passes on the hero's type and not the index, which a filter can shift.
        cell->setClickedEvent([this](const auto* chosen) { setHeroType(chosen->getSupportData().heroType); });
    };
    bindGrid(grid, "list_items", fill);
    HelperUtils::enableListViewScrollBar(grid->getListView());
    bind(txtOwned, "txt_number");
    const auto refilter = [this] { refreshPage(); };
    camps = keep(UiShowBookFilter::create(getBoundNode(), UiShowBookHeroPage::campFilter(kClickSound), refilter));
    degrees = keep(UiShowBookFilter::create(getBoundNode(), UiShowBookHeroPage::degreeFilter(kClickSound), refilter));
    camps->takeTurnsWith(degrees);
}

void UiShopWarcoinHeroPage::bindCard()
{
    details = keep(UiHeroDetails::create(getBoundNode(), UiShowBookHeroPage::kDetailsStyle));
    bind(txtLevel, "txt_level");
    bind(txtTroops, "txt_tongbing");
    bind(imgRank, "img_grade");
    bind(imgPlate, "img_quality_0");
    bindAll(gradeMarks, "spr_grade_%d");
    bindPart(effect, "lvlupeffect", "ui/common/levelUpAndAdavnceEffect.csb");
    // Stays hidden until onRaised shows it for one run of an animation.
    effect->hide();
}

void UiShopWarcoinHeroPage::bindDeeds()
{
    bindClick(btnBuy, "btn_buy", [this] { buy(); });
    bind(txtPrice, "cost_gm");
    bindClick(btnSell, "btn_sell", [this] {
        if (selected.heroType >= 0)
            mall().requestWarcoinHeroSell(selected.heroType);
    });
    bind(txtSellValue, "cost_cs");

    // The button, the price and the cap texts form the same set for levels and for grades. The
    // flag tells raise which is meant: true for a level, false for a grade.
    bindClick(levels.button, "btn_getway", [this] { raise(true); });
    bind(levels.nodePrice, "node_res_level");
    bind(levels.txtPrice, "cost_sj");
    bind(levels.txtCap, "max_sj");
    bind(levels.txtAtCap, "txt_ji_max");

    bindClick(grades.button, "btn_advance", [this] { raise(false); });
    bind(grades.nodePrice, "node_res_grade");
    bind(grades.txtPrice, "cost_jj");
    bind(grades.txtCap, "max_jj");
    bind(grades.txtAtCap, "txt_jie_max");
}

void UiShopWarcoinHeroPage::onShow()
{
    UiBindComponent::onShow();
    observeAnswer(kSupportersArrived, &UiShopWarcoinHeroPage::onReveiceHero);
    observe(kScreenTouched, &UiShopWarcoinHeroPage::onTopTouchEvent);
    observeAnswer(kHeroesChanged, &UiShopWarcoinHeroPage::onRefreshHero);
    observe(kHeroUpgraded, &UiShopWarcoinHeroPage::onLvUp);
    observe(kHeroAdvanced, &UiShopWarcoinHeroPage::onGradeUp);
    // Sent after the subscriptions, so that the answer finds its handler in place.
    mall().requestWarcoinHeroList();
}

void UiShopWarcoinHeroPage::onHide()
{
    UiBindComponent::onHide();
    // The counterpart of onShow: a hidden page doesn't react to touches or to heroes changed
    // elsewhere.
    stopObserving();
}

// --- The list

void UiShopWarcoinHeroPage::onReveiceHero()
{
    const auto& arrived = countryWar().supporters;
    // Replaces the whole pool, so a pointer from findInPool must not be held across an arrival.
    pool.assign(arrived.begin(), arrived.end());
    refreshPage();
}

void UiShopWarcoinHeroPage::refreshPage()
{
    const HeroFilter filter { camps->getValue(), degrees->getValue() };
    listed.clear();
    for (const SupportHero& hero : pool)
        if (filter.admits(hero.heroType) && findConfig<HeroConfig>(hero.heroType)->appear > 0)
            listed.push_back(hero);
    // False sorts before true, which puts the owned heroes first.
    sortBy(listed, [](const SupportHero& hero) { return !findOwned(hero.heroType); });
    // The first hero is taken just when nothing is selected yet. A filter that hides the selected
    // hero therefore leaves the card as it is.
    if (selected.heroType < 0 && !listed.empty())
        selected = listed.front();
    showHero();
    grid->setCount(static_cast<int>(listed.size()));
}

/// A filter may hide him.
const SupportHero* UiShopWarcoinHeroPage::findInPool(int heroType) const
{
    const auto found = std::ranges::find(pool, heroType, &SupportHero::heroType);
    return found == pool.end() ? nullptr : &*found;
}

std::vector<UiShopWarcoinHeroSingleItem*> UiShopWarcoinHeroPage::shownCells() const
{
    std::vector<UiShopWarcoinHeroSingleItem*> cells;
    // Hidden cells in a visible row are skipped, as a last row can have more cells than heroes.
    // Rows out of view need no update here, for they are marked when they are filled.
    for (const UiShopWarcoinHeroListItem* row : grid->getVisibleRows())
        std::ranges::copy_if(row->cells, std::back_inserter(cells), &UiBindComponent::getShow);
    return cells;
}

void UiShopWarcoinHeroPage::setHeroType(int heroType)
{
    if (heroType == selected.heroType)
        return;
    const SupportHero* offered = findInPool(heroType);
    // A hero who isn't on offer can be selected too. Only his type is set then, and without caps
    // showDeeds lets him rise no further.
    selected = offered ? *offered : SupportHero { .heroType = heroType };
    // Moves the mark among the cells in view without filling the list again.
    for (UiShopWarcoinHeroSingleItem* cell : shownCells())
        cell->setSelected(cell->getSupportData().heroType == heroType);
    showHero();
}

void UiShopWarcoinHeroPage::setHeroCountryKind(int country, bool showsTitle)
{
    // Countries count from 1, so 0 and negative numbers select all of them, as does a number past
    // kAllCountries.
    const int value = country < 1 ? HeroFilter::kAllCountries : std::min(country, HeroFilter::kAllCountries);
    camps->setValue(value, showsTitle);
}

void UiShopWarcoinHeroPage::setHeroGradeKind(int grade, bool showsTitle)
{
    // Unlike a country, 0 is a grade to filter by, so just negative numbers and those past
    // kAllGrades select all.
    const int value = grade < 0 ? HeroFilter::kAllGrades : std::min(grade, HeroFilter::kAllGrades);
    degrees->setValue(value, showsTitle);
}

void UiShopWarcoinHeroPage::onTopTouchEvent(const engine::Vec2& point)
{
    camps->onScreenTouched(point);
    degrees->onScreenTouched(point);
}

// --- The selected hero

void UiShopWarcoinHeroPage::showHero()
{
    // Counts within the filtered list, so both numbers change with the filters: 3 owned among 12
    // listed reads 3/12.
    const auto owned = std::ranges::count_if(listed, [](const SupportHero& hero) { return findOwned(hero.heroType); });
    setText(txtOwned, formatted("%d/%d", owned, listed.size()));
    const auto* hero = findConfig<HeroConfig>(selected.heroType);
    if (!hero)
        return;
    const HeroEntry* own = findOwned(hero->id);
    details->showHero(*hero);
    // An owned hero's values are calculated from the player's own entry, by heroId and not by
    // type; otherwise the figures of the offer are shown.
    details->showAttributes(own ? Figure::getInstance()->calculateHeroAttribute(own->heroId)
                                : std::array<int, 3> { selected.strength, selected.wisdom, selected.army });
    setText(txtTroops, own ? own->armyCapacity : selected.soldiers);
    showGrowth(*hero);
    // The pointer becomes the flag isOwned: null means that the player doesn't have him.
    showDeeds(own);
}

void UiShopWarcoinHeroPage::showGrowth(const HeroConfig& hero)
{
    const SupportHero now = asOwned(selected);
    const HeroRank rank = rankOfGrade(now.grade);
    setText(txtLevel, now.level);
    showFrame(imgRank, g_HeroGradeRes[rank.rank]);
    const std::string_view plate = PictureTable(g_HeroCardRankPlates)[hero.star];
    // Ranks count from 0 but the picture files from 1, so rank 2 takes the file ending in 3.png. A
    // star without a plate gives an empty name.
    showFrame(imgPlate, plate.empty() ? "" : formatted("%s%d.png", plate, rank.rank + 1));
    showMarks(gradeMarks, rank.marks);
}

void UiShopWarcoinHeroPage::showDeeds(bool isOwned)
{
    const WarcoinCosts costs = costsOf(selected);
    const SupportHero now = asOwned(selected);
    // The offer's level and grade are the limits for raising: at level 40 of 60 the hero can rise,
    // at 60 he can't. A hero outside the pool has no limits to compare with and counts as unable
    // to rise.
    const SupportHero* caps = findInPool(selected.heroType);
    btnBuy->setEnabled(!isOwned);
    btnSell->setEnabled(isOwned);
    setText(txtPrice, costs.price);
    setText(txtSellValue, costs.sellValue);
    levels.show(costs.nextLevel, caps && now.level < caps->level, isOwned);
    grades.show(costs.nextGrade, caps && now.grade < caps->grade, isOwned);
    if (!caps)
        return;
    const auto* topGrade = findConfig<SupportGradeConfig>(caps->grade);
    setText(levels.txtCap, caps->level);
    setText(grades.txtCap, topGrade ? topGrade->name : "");
}

void UiShopWarcoinHeroPage::Growth::show(int price, bool isBelowCap, bool isOwned) const
{
    // A price of 0 is treated as having no next step, just like a reached cap.
    const bool canRise = price != 0 && isBelowCap;
    setText(txtPrice, price);
    nodePrice->setVisible(canRise);
    txtAtCap->setVisible(!canRise);
    // A hero who isn't owned still shows what the next step costs, but the button stays disabled.
    button->setEnabled(canRise && isOwned);
}

void UiShopWarcoinHeroPage::buy() const
{
    // The price is tested before the wait begins, so a refusal leaves nothing waiting. With no
    // selection the test stops at its first half.
    if (selected.heroType < 0 || !requireWarCoins(costsOf(selected).price))
        return;
    beginWait();
    mall().requestWarcoinHeroBuy(selected.heroType);
}

void UiShopWarcoinHeroPage::raise(bool isLevel) const
{
    const int type = selected.heroType;
    if (type < 0)
        return;
    const HeroEntry* own = findOwned(type);
    const SupportHero* caps = findInPool(type);
    // Tests the caps again with the values at the tap, since the hero may have risen after the
    // button was drawn. At a cap of 60, level 59 goes on and level 60 is refused.
    if (own && caps && (isLevel ? own->level >= caps->level : own->grade >= caps->grade))
        return showMessageWarn(kAtCapText);
    // Comes after the cap test, so a hero at his cap gets that message and not the one about war
    // coins.
    if (!requireWarCoins(isLevel ? costsOf(selected).nextLevel : costsOf(selected).nextGrade))
        return;
    beginWait();
    if (isLevel)
        mall().requestWarcoinHeroLevelup(type);
    else
        mall().requestWarcoinHeroGradeUp(type);
}

/// His cell is found by type: the one that was tapped may hold another hero by now.
void UiShopWarcoinHeroPage::onRefreshHero()
{
    for (UiShopWarcoinHeroSingleItem* cell : shownCells())
        if (cell->getSupportData().heroType == selected.heroType)
            cell->setSupportData(asOwned(selected));
    showHero();
}

void UiShopWarcoinHeroPage::onRaised(const char* animation)
{
    // Shown first because the effect is hidden at rest, and it hides itself again after one run.
    // The figures are redrawn at once, without waiting for the animation to end.
    effect->show();
    effect->playUiAnimationOnceThenHide(animation);
    onRefreshHero();
}
