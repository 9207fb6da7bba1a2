/*
 * Lists the groups that are cut off, lets the player pick some, and asks the server to bring them
 * home. Picks are kept twice: heroes by id, which set the price, and rows by position, which tell
 * the groups to send. The list's rows report both through onHeroSelected() and onGroupSelected(),
 * and each change redraws count, cost and button. The two static methods stand apart from this and
 * answer whether there is a hero to rescue at all.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarEscapePanel.h"

#include "Game/Data/Figure.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/CountryManager.h"

static const RegisterUi<UiCountryWarEscapePanel> kRegistration(kUiCountryWarEscapePanel);

static constexpr int kCoinsOfHero = 12; // of the constants

// Keeps one entry per city: heroes 7 and 8 in city 3 end up as a single troop { 3, { 7, 8 } }.
void UiCountryWarEscapePanel::addAHeroInCity(const HeroEntry& hero, std::vector<CityEncampTroop>& troops)
{
    if (hero.cityId == player().getCapitalCityId())
        return;
    const auto troop = std::ranges::find(troops, hero.cityId, &CityEncampTroop::cityId);
    if (troop == troops.end())
        troops.push_back({ hero.cityId, { hero.heroId } });
    else
        troop->heroIds.push_back(hero.heroId);
}

// Looks at encamped heroes only, gathers them by city, and then tests each city once. Heroes in
// the capital are never filed, so they cannot count as trapped.
bool UiCountryWarEscapePanel::IsThereTrapedHeros()
{
    const auto encamped = std::make_unique<S2CAllHeroList>();
    heroBag().getHeroListByCountryState(kHeroEncamped, *encamped);
    std::vector<CityEncampTroop> troops;
    for (const HeroEntry& hero : std::span(encamped->heroes, encamped->count))
        addAHeroInCity(hero, troops);
    return std::ranges::any_of(troops, isCutOff, &CityEncampTroop::cityId);
}

void UiCountryWarEscapePanel::bindMembers()
{
    pickedRows.clear();
    bindClose();
    bindClick(btnOk, "btn_ok", [this] { escape(); });
    bind(txtCount, "txt_selected_hero_count");
    bind(txtCost, "txt_cost_value");
    // The tick is taken from pickedRows and not from the row widget, so a row filled again for
    // another position shows the right state.
    const auto fill = [this](UiCountryWarMoveHeroListItem* row, int position) {
        row->setMoveType(UiCountryWarMoveHeroListItem::kEscapeRow);
        row->setInfo(groups[position], isPicked(position));
        row->showHeroes(groups[position], 1);
    };
    bindList(rows, "list_heros", fill, { .gradual = true, .emptyNote = "node_none_page" });
    auto* strip = bindPart<UiResourceItemNode>("res_bar");
    strip->setResType(0, kAwardMoney, kCoins, true);
    strip->setResType(1, kAwardMoney, kGold, true);
}

void UiCountryWarEscapePanel::refreshHeroList()
{
    if (!getRootNode())
        return;
    // Picked rows are positions in the old list. They must go before the groups are replaced, or
    // they would point at other groups.
    pickedHeroes.clear();
    pickedRows.clear();
    groups = cutOffGroups();
    // Cut to the limit here, so even picking every row stays within it.
    groups.resize(std::min<size_t>(groups.size(), kMaxSentGroups));
    rows->setCount(static_cast<int>(groups.size()));
    showPicks();
}

// Being a set, the picks count a hero once even if he is reported twice; a negative id is ignored.
void UiCountryWarEscapePanel::onHeroSelected(int heroId, bool on)
{
    if (heroId < 0)
        return;
    if (on)
        pickedHeroes.insert(heroId);
    else
        pickedHeroes.erase(heroId);
    showPicks();
}

void UiCountryWarEscapePanel::onGroupSelected(int position, bool on)
{
    if (position < 0 || position >= std::ssize(groups))
        return;
    // The value itself is erased, not the element at that index. Together with the test below, a
    // position stands in the list at most once.
    if (!on)
        std::erase(pickedRows, position);
    else if (!isPicked(position))
        pickedRows.push_back(position);
    showPicks();
}

// The price goes by heroes, not groups: at 10 coins a hero, two groups of three heroes cost 60.
int UiCountryWarEscapePanel::getCost() const
{
    return Figure::getInstance()->getInitValue(kCoinsOfHero) * getSelectedCount();
}

void UiCountryWarEscapePanel::showPicks()
{
    if (!getRootNode())
        return;
    setText(txtCount, static_cast<int>(pickedRows.size()));
    setText(txtCost, getCost());
    btnOk->setEnabled(!pickedRows.empty());
}

void UiCountryWarEscapePanel::escape()
{
    if (!CountryManager::getInstance()->isCountryWarStateHeroMoveable(-1))
        return;
    // Having exactly the price is enough.
    if (getCost() > player().getEconomyByType(kAwardMoney, kCoins))
        return showMessageWarn(kNoCoinsText);
    if (pickedHeroes.empty())
        return showMessageWarn(kNothingPickedText);
    std::vector<int> groupIds;
    // Turns positions into group ids, in the order of picking. The exchange also empties the
    // picks, and onShow() builds the list anew when it finds none.
    for (const int position : std::exchange(pickedRows, {}))
        groupIds.push_back(groups[position].groupId);
    beginWait();
    countryWar().requestEscape(groupIds);
    UiManager::getInstance()->closeNormalPanels();
}
