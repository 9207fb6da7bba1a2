/*
 * Shows a grid of heroes or hero types to tick and passes the ticks on at OK. The panel type
 * decides whether a candidate is a held hero's id or a type from the tables; candidates and
 * selection hold whichever applies, so the two must not be mixed. Lists of sources appear within
 * setPanelType(), the others wait for refreshByType(). A tap goes through
 * onItemSelectedStageChange() to one of two setters, which mind the limit and the OK button, and
 * handOver() delivers the result to the server or to a page of the military panel.
 */
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectPanel.h"

#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectSingleItem.h"
#include "Game/Ui/ChangeCardPanel/UiHeroDeGradeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/Screen.h"

using Choice = UiHeroChangeCardSelectPanel;

static const RegisterUi<UiHeroChangeCardSelectPanel> kRegistration(kUiHeroChangeCardSelectPanel);

static constexpr int kEnoughChosenText = 1014;
static constexpr int kUnknownHeroFormat = 473;
static constexpr int kIdListFrame = 10;
static constexpr int kTypeListFrame = 20;
static constexpr int kSourceOrder = 4; // of the handler

// The panel type is the index, so the place of a row is its meaning. A row with limit 0 gets its
// list in setPanelType(); one with a limit starts its counter at 0 and is listed later.
static constexpr struct {
    const char* title;
    int text;
    int limit; // of the counter; 0 for a list of sources
} kTypes[] = {
    { "fnt_title_change", 700, 0 },
    { "fnt_title_change", 700, 1 },
    { "fnt_title_reborn", 1061, 0 },
    { "fnt_title_reborn", 1062, 1 },
    { "fnt_title_degrade", 1063, 0 },
    { "fnt_title_dream", 1096, Choice::kMaxPursued },
    { "fnt_title_change_new", 700, 0 },
    { "fnt_title_change_new", 700, 1 },
};

// A change takes gold-star heroes up to grade 2 who are neither locked nor deployed, a rebirth
// gold-star heroes from grade 2 on, so one of grade 2 can stand in both lists. A hero without a
// config is left out of any list.
static bool isSourceFor(int panelType, const HeroEntry& hero)
{
    const auto* config = findConfig<HeroConfig>(hero.heroType);
    if (!config)
        return false;
    switch (panelType) {
    case Choice::kChangeSource:
        return hero.isLocked != 1 && !heroBag().checkHeroIsDeployed(0, hero.heroId) && hero.grade <= 2
            && config->star == kGoldStar;
    case Choice::kRebirthSource:
        return hero.grade >= 2 && config->star == kGoldStar;
    case Choice::kDegradeSource:
        return hero.grade >= 2;
    default:
        return true;
    }
}

// Yields hero ids, not types: heroes of the source's degree and VIP class but of another type, up
// to grade 5. The source himself drops out by his type, and so do other copies of him.
static std::vector<int> listHeldHeroesLike(const HeroConfig& source)
{
    static constexpr int kTopGrade = 5;
    std::vector<int> ids;
    for (const HeroEntry& hero : heroBag().heroList) {
        const auto* config = findConfig<HeroConfig>(hero.heroType);
        if (hero.supportId <= 0 && hero.grade <= kTopGrade && config && config->breed == 0
            && config->degree == source.degree && config->vip == source.vip && config->id != source.id)
            ids.push_back(hero.heroId);
    }
    return ids;
}

void UiHeroChangeCardSelectPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiHeroChangeCardSelectPanel::bindMembers()
{
    // State starts empty here, so the setters must be called after the panel is open. The titles
    // are hidden together because setPanelType() reveals one and hides none.
    panelType = maxCanSelect = sourceHeroType = sourceHeroId = -1;
    candidates.clear();
    selection.clear();

    bindClose();
    bindClick(btnOk, "btn_ok", [this] { onClickedBtn(0); });
    btnOk->setEnabled(false);
    bind(txtTitle, "txt_title");
    bind(txtSelected, "txt_selected");
    bind(nodeCounter, "node_selectnum");
    for (const auto& type : kTypes)
        getWidget(type.title)->setVisible(false);
    const auto fill = [this](Cell* cell, int index) { fillCell(cell, candidates[index]); };
    bindGrid(grid, "list_heros", fill, { .gradual = true, .emptyNote = "node_blanck_page" });
}

void UiHeroChangeCardSelectPanel::onHide() { grid->getListView()->stopAutoScroll(); }

void UiHeroChangeCardSelectPanel::setPanelType(int type)
{
    panelType = type;
    if (!getRootNode() || type < 0 || type >= std::ssize(kTypes))
        return;
    getWidget(kTypes[type].title)->setVisible(true);
    setText(txtTitle, gameText(kTypes[type].text));
    // maxCanSelect is not set on this path; the opener gives it by setMaxCanSelected(), as the
    // change page does.
    if (kTypes[type].limit > 0)
        return setText(txtSelected, formatted("0/%d", kTypes[type].limit));
    maxCanSelect = 1;
    refreshById();
}

// --- The list ---

void UiHeroChangeCardSelectPanel::setChangeHeroType(int heroType, int heroId)
{
    sourceHeroType = heroType;
    sourceHeroId = heroId;
    refreshByType();
}

void UiHeroChangeCardSelectPanel::refreshByType()
{
    if (!getRootNode())
        return;
    if (panelType == kPursued) {
        for (const int type : heroBag().pursueList.heroTypes)
            if (findConfig<HeroConfig>(type)) // one who isn't listed could not be unticked
                setTicked(type, true);
        showCount(kMaxPursued);
    }
    std::vector<int> listed = listByType();
    // The list for a new hero holds hero ids, which must not be sorted as types. For a change the
    // list is already in order of weight, and this sort keeps equals in place: classes 1, 3, 3
    // become 3, 3, 1, with the two of class 3 still by weight.
    if (!isForNewHero())
        sortHeroTypesByVip(listed);
    showCandidates(std::move(listed), true);
}

std::vector<int> UiHeroChangeCardSelectPanel::listByType() const
{
    if (panelType == kPursued)
        return listHeroesToPursue();
    const auto* source = findConfig<HeroConfig>(sourceHeroType);
    const HeldHero held = findHeldHero(sourceHeroId);
    if (!source || (isForChange() && !held))
        return {};
    if (isForNewHero())
        return listHeldHeroesLike(*source);
    std::vector<int> types = listHeroTargets(*source);
    if (isForChange())
        sortByChangeWeight(kAwardHero, held.config->vip, types);
    return types;
}

void UiHeroChangeCardSelectPanel::refreshById()
{
    if (getRootNode())
        showCandidates(
            listHeroes(kSourceOrder, [this](const HeroEntry& hero) { return isSourceFor(panelType, hero); }), false);
}

void UiHeroChangeCardSelectPanel::showCandidates(std::vector<int> listed, bool isTypeList)
{
    gotoFrameAndPause(isTypeList ? kTypeListFrame : kIdListFrame);
    nodeCounter->setVisible(isTypeList);
    candidates = std::move(listed);
    grid->setCount(static_cast<int>(candidates.size()));
}

void UiHeroChangeCardSelectPanel::fillCell(Cell* cell, int candidate) const
{
    drawCandidate(cell, candidate);
    cell->setSelected(isSelected(candidate));
    cell->setVipLevelVisible(panelType < kDegradeSource);
}

/// A target is shown as the source would become.
void UiHeroChangeCardSelectPanel::drawCandidate(Cell* cell, int candidate) const
{
    // The branches tell ids from types. Without a source type a candidate is a hero id, save in
    // the pursued list; with one it is a type, save for a new hero, where the last branch draws
    // the held hero with his own values. A rebirth whose source is no longer held falls to the
    // fourth branch and is drawn without level or grade.
    const HeroEntry* source = heroBag().getHeroEntryById(sourceHeroId);
    if (sourceHeroType <= 0 && panelType != kPursued) {
        cell->setHeroId(candidate);
    } else if (isForChange()) {
        cell->setHeroType(candidate, false, source ? source->level : 1, source ? source->grade : 1, 0, -1);
        cell->setGray(checkInvalidType(candidate, false) != kTargetUsable);
    } else if (isForRebirth() && source) {
        cell->setHeroType(candidate, false, source->level, source->grade, source->tactic, -1);
    } else if (!isForNewHero()) {
        cell->setHeroType(candidate, panelType == kPursued, 0, 0, 0, -1);
    } else if (const HeroEntry* held = heroBag().getHeroEntryById(candidate)) {
        cell->setHeroType(held->heroType, false, held->level, held->grade, held->tactic, candidate);
    }
}

Choice::Cell* UiHeroChangeCardSelectPanel::getHeroItemByType(int heroType) const
{
    return findCell(grid, &Cell::getHeroType, heroType);
}

Choice::Cell* UiHeroChangeCardSelectPanel::getHeroItemById(int heroId) const
{
    return findCell(grid, &Cell::getHeroID, heroId);
}

// --- Ticks ---

bool UiHeroChangeCardSelectPanel::isSelected(int candidate) const
{
    return std::ranges::count(selection, candidate) > 0;
}
// While maxCanSelect is still -1 this is true even of an empty selection, which is why
// setHeroSelectedByType() also asks for a limit of 1 or more.
bool UiHeroChangeCardSelectPanel::isFull() const { return std::ssize(selection) >= maxCanSelect; }

void UiHeroChangeCardSelectPanel::setTicked(int candidate, bool on)
{
    if (!on)
        std::erase(selection, candidate);
    else if (!isSelected(candidate))
        selection.push_back(candidate);
    grid->refreshRows();
}

void UiHeroChangeCardSelectPanel::untickAll()
{
    selection.clear();
    grid->refreshRows();
}

void UiHeroChangeCardSelectPanel::showCount(int limit)
{
    setText(txtSelected, formatted("%d/%d", selection.size(), limit));
}

int UiHeroChangeCardSelectPanel::checkInvalidType(int heroType, bool warn) const
{
    return panelType >= kRebirthSource ? kTargetUsable : judgeHeroTarget(sourceHeroId, heroType, warn);
}

void UiHeroChangeCardSelectPanel::onItemSelectedStageChange(Cell* cell)
{
    if (!cell)
        return;
    if (sourceHeroType > 0 ? panelType == kNewHeroMaterial : panelType != kPursued) {
        setHeroSelectedById(cell->getHeroID(), !cell->getSelected());
    } else if (maxCanSelect == 1) {
        // With a limit of 1 a tap moves the tick instead of toggling it, so tapping the ticked
        // type again leaves it ticked.
        untickAll();
        setHeroSelectedByType(cell->getHeroType(), true);
    } else if (!cell->getSelected() && isFull()) {
        showMessageWarn(kEnoughChosenText);
    } else {
        setHeroSelectedByType(cell->getHeroType(), !cell->getSelected());
    }
}

// The checks that warn come before any tick changes. A rebirth replaces its former target, while a
// full list of another kind ignores a further tick without a word, as the tap handler has its own
// warning for that.
void UiHeroChangeCardSelectPanel::setHeroSelectedByType(int heroType, bool on)
{
    if (!getRootNode() || (isForChange() && checkInvalidType(heroType, true) != kTargetUsable))
        return;
    if (panelType == kPursued && !isHeroTypeOpen(heroType))
        return showMessageWarnFormat(kUnknownHeroFormat, nameOfHeroType(heroType));
    if (isForRebirth())
        untickAll();
    if (on && maxCanSelect >= 1 && isFull())
        return;
    setTicked(heroType, on);

    if (panelType == kPursued) {
        showCount(kMaxPursued);
        // OK is on even with nothing ticked, so that an emptied list can be sent as well.
        btnOk->setEnabled(true);
    } else if (isForChange() || isForRebirth()) {
        showCount(1);
        btnOk->setEnabled(std::ssize(selection) == (isForChange() ? maxCanSelect : 1));
    }
}

void UiHeroChangeCardSelectPanel::setHeroSelectedById(int heroId, bool on)
{
    if (!getRootNode() || !heroBag().getHeroEntryById(heroId))
        return;
    // A full list is emptied before the tick. With a limit of 1 and hero 7 ticked, a tap on 9
    // leaves 9 alone; a second tap on 9 empties the list and switches OK off.
    if (isFull())
        untickAll();
    setTicked(heroId, on);

    isForNewHero() ? showCount(1) : setText(txtSelected, selection.size());
    btnOk->setEnabled(std::ssize(selection) == (isForNewHero() ? 1 : maxCanSelect));
}

// --- OK ---

void UiHeroChangeCardSelectPanel::onClickedBtn(int button)
{
    // The ticks are handed over before the panel closes; button 1 closes it without that.
    if (button == 0)
        handOver();
    if (button == 0 || button == 1)
        closeWithAniamtionIfPosssible();
}

void UiHeroChangeCardSelectPanel::handOver() const
{
    if (panelType == kPursued)
        return heroBag().requestPursueHero(selection);
    if (panelType == kDegradeSource) {
        const auto* panel = openPanel<UiMilitaryPanel>();
        if (panel && panel->m_pHeroDegradePage && !selection.empty())
            panel->m_pHeroDegradePage->setHeroSelectedById(selection.front());
        return;
    }

    const UiMilitaryPanel* panel = findMilitaryPanel();
    if (!panel || (panelType != kChangeTarget && panelType != kRebirthTarget))
        return;
    UiHeroChangeCardPage* page = panelType == kChangeTarget ? panel->m_pHeroChangePage : panel->m_pHeroRebornPage;
    if (!page)
        return;
    // Must come before the loop: selectHero() fills just an empty holder, and it adds to the
    // targets of lastChoice, which are to hold this choice alone.
    page->clearAll();
    page->clearLastHeroInfo();
    const HeroEntry* source = heroBag().getHeroEntryById(sourceHeroId);
    for (const int type : selection) {
        if (panelType == kChangeTarget)
            page->selectHero(type, source ? source->level : 1, source ? source->grade : 1);
        else
            page->updateRebonHeroCard(type);
    }
}
