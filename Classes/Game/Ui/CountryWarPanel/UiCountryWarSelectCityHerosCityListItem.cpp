/*
 * Shows one of the player's groups as a row and starts its deployment to gather or to fight
 * bandits. bindData() keeps a copy of the group and draws from it; drawing the heroes also settles
 * isBusy, which deploy() reads later. State text and action force come from the shared list of own
 * groups instead, looked up by group id.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosCityListItem.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivateSetHeroItem.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarGatherBanditCityHerosPanel.h"
#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/WarPictures.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"

static constexpr int kHasFoughtText = 1391;

// Goes through all groups without stopping, so the last match gives the text. A group in plain
// mode counts only while its city is known; with no match the text is empty.
static std::string stateText(int groupId)
{
    std::string text;
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups)
        if (group.groupId == groupId
            && (group.groupMode != war::kPlainMode || countryWar().getCountryCityByCityId(group.cityId)))
            text = war::encampedText(group);
    return text;
}

// A single hero with action force below 1 holds back the whole group. It is checked in the shared
// list at the moment of the click, not in the row's copy; a group no longer listed there counts as
// not exhausted.
static bool isExhausted(int groupId)
{
    return std::ranges::any_of(countryWar().ownTroopGroups, [groupId](const CountryEncampInfo& group) {
        return group.groupId == groupId && std::ranges::any_of(heroesOfGroup(group), [](const CountryGuardHero& hero) {
            return hero.actionForce < 1;
        });
    });
}

void UiCountryWarSelectCityHerosCityListItem::onInit()
{
    bindParts(cells, "heroDeployItem_%d");
    for (UiCountryWarCityPrivateSetHeroItem* cell : cells)
        cell->clear();
    bindAll(deeds, { "txt_deploy_bandit", "txt_deploy_gather" });
    bind(imgCity, "img_city_icon");
    bind(fntCity, "fnt_city_name");
    bind(fntPower, "fnt_troop_fighting");
    bind(txtHeroCount, "txt_troop_num");
    bind(txtState, "txt_state");
    bindClick("btn_deploy", [this] { deploy(); });
    bindTouchArea("layout_lookup", [this] {
        // The copy fixes the group as it was at the touch, so the new panel gets the same one even
        // if this row is bound anew while it opens.
        const CityTroopItem shown = troop;
        if (auto* panel = openPanel<UiCountryWarGatherBanditCityHerosPanel>(kUiCountryWarGatherBanditCityHerosPanel))
            panel->bindData(shown);
    });
    autoToRootSize();
}

void UiCountryWarSelectCityHerosCityListItem::bindData(const CityTroopItem& item, bool gathers)
{
    troop = item;
    isGather = gathers;
    // The flag serves as the index: false picks the bandit label, true the gathering one.
    showOneOf(deeds, isGather);
    const auto* city = findConfig<CityConfig>(troop.cityId);
    setText(fntCity, city ? city->name : "");
    showFrame(imgCity, city ? cityPicture(*city) : "");
    showHeroes();
    setText(txtHeroCount, static_cast<int>(troop.heroes.size()));
    setText(fntPower, troop.power);
    setText(txtState, stateText(troop.groupId));
}

void UiCountryWarSelectCityHerosCityListItem::showHeroes()
{
    // Rows are bound again for other groups, so the mark of the last one must go before the heroes
    // are counted.
    isBusy = false;
    for (size_t i = 0; i < cells.size(); ++i) {
        cells[i]->setVisible(i < troop.heroes.size());
        if (i >= troop.heroes.size())
            continue;
        const int heroId = troop.heroes[i].heroId;
        // Only the bandit list cares about earlier fights; for gathering, no hero is grey and the
        // row is never busy.
        const bool hasFought = !isGather && std::ranges::count(countryWar().banditHeroIds, heroId) > 0;
        cells[i]->setHeroID(heroId);
        cells[i]->refresh();
        // Called for both outcomes, so that a reused cell loses the grey of its last hero.
        HelperUtils::setSpriteGray(cells[i]->getBoundNode(), hasFought);
        isBusy = isBusy || hasFought;
    }
}

void UiCountryWarSelectCityHerosCityListItem::deploy() const
{
    // Exhaustion is tested first, so a group that is both exhausted and busy gets only that
    // message.
    if (isExhausted(troop.groupId))
        return showMessageWarn(kExhaustedText);
    if (isBusy)
        return showMessageWarn(kHasFoughtText);
    auto* formation = openPanel<UiHeroDeployPanel>();
    if (!formation)
        return;
    if (isGather) {
        formation->bindData(kGatherMission, kCaptureBattle, troop.cityId, 0, 0, 0, troop.groupId);
    } else {
        // The bandits are those of the shared record at the time of the click, as the row doesn't
        // store their id.
        const int banditId = countryWar().banditInfo.banditId;
        formation->bindData(kBanditMission, kBanditBattle, troop.cityId, 0, banditId, 0, troop.groupId);
        formation->setActionButtonMode(UiHeroDeployPanel::kFightMode);
    }
    formation->refresh();
}
