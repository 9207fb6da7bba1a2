/*
 * Fills one row with a group's name, place, soldiers, cost and heroes, and passes taps on to the
 * open GroupChoicePanel. The panel keeps what is picked; the row only shows a tick. For each group
 * the row is filled by setTarget, setInfo and showHeroes in turn, since setInfo reads the target
 * and a later tap reports the heroes that showHeroes noted.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveHeroListItem.h"

#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSetHeroItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

static constexpr int kTooManyHeroesFormat = 457;
static constexpr int kMostHeroes = 45; // before a further row is added

void UiCountryWarMoveHeroListItem::onInit()
{
    bindParts(cells, "item_%d");
    for (UiCountryWarSetHeroItem* cell : cells)
        cell->showBlood(true);
    bind(txtCity, "txt_pos");
    bind(txtName, "txt_zr");
    bind(txtCost, "txt_xhnum");
    bind(txtFighting, "txt_fight");
    bind(txtTroops, "txt_title_army_count");
    bindAll(backgrounds, { "img_bg_here_normal", "img_bg_here_click" });
    bind(checkBox, "check_box_select_whole_row");
    bindTouchArea("layout_check_box_select_whole_row", [this] { onTapped(); });
    handleCheckBoxWholeRowChange(-1);
    autoToRootSize();
}

void UiCountryWarMoveHeroListItem::setTarget(int cityId, int cost)
{
    targetCityId = cityId;
    setText(txtCost, cost);
}

void UiCountryWarMoveHeroListItem::setInfo(const CountryEncampInfo& group, bool selected)
{
    setText(txtName, war::groupName(group.groupId));
    setText(txtFighting, group.fighting);
    setText(txtCity, war::cityName(group.cityId));
    int64_t soldiers = 0, capacity = 0;
    for (const CountryGuardHero& hero : heroesOfGroup(group)) {
        soldiers += hero.soldiers;
        capacity += hero.maxSoldiers;
    }
    setText(txtTroops, std::to_string(soldiers) + "/" + std::to_string(capacity));
    handleCheckBoxWholeRowChange(selected ? 1 : -1);
    // With target 0 the cost from setTarget is replaced by that of the way from the capital, or by
    // an empty text if marchCost gives none.
    if (targetCityId == 0) {
        const auto cost = marchCost(player().getCapitalCityId(), group.cityId, -1);
        setText(txtCost, cost ? std::to_string(*cost) : "");
    }
}

void UiCountryWarMoveHeroListItem::showHeroes(const CountryEncampInfo& group, int displayType)
{
    heroIds.clear();
    // Rows are used again for other groups, so cells left from a larger group must be hidden
    // first.
    for (UiCountryWarSetHeroItem* cell : cells)
        cell->hide();
    for (const CountryGuardHero& hero : heroesOfGroup(group)) {
        // The number of heroes noted so far is the index of the next free cell. A group must not
        // have more heroes than the five cells.
        UiCountryWarSetHeroItem* cell = cells[heroIds.size()];
        heroIds.push_back(hero.heroId);
        cell->show();
        cell->setHeroType(displayType);
        cell->setHeroID(hero.heroId);
        cell->refresh();
    }
}

UiCountryWarSetHeroItem* UiCountryWarMoveHeroListItem::getItem(int index) const
{
    return index >= 0 && index < std::ssize(cells) ? cells[index] : nullptr;
}

void UiCountryWarMoveHeroListItem::handleCheckBoxWholeRowChange(int how)
{
    checkBox->setSelected(how == 0 ? !checkBox->isSelected() : how > 0);
    setBg();
}

void UiCountryWarMoveHeroListItem::setBg() { showOneOf(backgrounds, checkBox->isSelected()); }

GroupChoicePanel* UiCountryWarMoveHeroListItem::findPanel() const
{
    // Looked up at each use and not stored; the result is null when the panel is not open.
    return findOpenPanel<GroupChoicePanel>(moveType == kEscapeRow ? kUiCountryWarEscapePanel : kUiCountryWarMovePanel);
}

void UiCountryWarMoveHeroListItem::onTapped()
{
    const GroupChoicePanel* panel = findPanel();
    // The count is taken before this row is added: at 45 the row is still accepted, at 46 it is
    // refused. Dropping a row is not limited.
    if (panel && !checkBox->isSelected() && panel->getSelectedCount() > kMostHeroes)
        return showMessageWarnFormat(kTooManyHeroesFormat, panel->getSelectedCount());
    handleWholeRowSelected(!checkBox->isSelected());
}

void UiCountryWarMoveHeroListItem::handleWholeRowSelected(bool on)
{
    handleCheckBoxWholeRowChange(on ? 1 : -1);
    if (GroupChoicePanel* panel = findPanel()) {
        for (const int heroId : heroIds)
            panel->onHeroSelected(heroId, on);
        panel->onGroupSelected(getItemIndex(), on);
    }
}
