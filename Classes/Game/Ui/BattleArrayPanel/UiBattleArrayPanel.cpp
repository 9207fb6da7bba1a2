/*
 * Gathers the player's teams on one screen: the campaign's team, the saved groups, the heroes he
 * pursues, and the soldiers with their injured. Everything is drawn once on opening, and
 * afterwards messages redraw the parts they concern. The rows are UiBattleArrayListItem objects
 * that read the shared hero data themselves, while the soldier list is filled from the panel's own
 * cities. Editing a group leads from a row back through jumpToEditHeroGroup to the deploy panel.
 */
#include "Game/Ui/BattleArrayPanel/UiBattleArrayPanel.h"

#include "Game/Data/Features.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/BattleArrayPanel/Kinds.h"
#include "Game/Ui/BattleArrayPanel/UiBattleArrayListItem.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/UiBuildingBarrackPanel.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectPanel.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"

static const RegisterUi<UiBattleArrayPanel> kRegistration(kUiBattleArrayPanel);

static void openHospital()
{
    // The feature is tested before the barrack opens, so a player without it stays on this screen.
    if (!requireFeature(kHospitalFeature))
        return;
    if (auto* barrack = openPanel<UiBuildingBarrackPanel>(kUiBuildingBarrackPanel))
        barrack->setUiType(kHospitalMode);
}

static void chooseDreamHeroes()
{
    if (auto* choice = openPanel<UiHeroChangeCardSelectPanel>()) {
        // The limit and the type are set before refreshByType, which thus finds both in place.
        choice->setMaxCanSelected(UiHeroChangeCardSelectPanel::kMaxPursued);
        choice->setPanelType(UiHeroChangeCardSelectPanel::kPursued);
        choice->refreshByType();
    }
}

void UiBattleArrayPanel::bindMembers()
{
    bindClose();
    bindClick(btnCure, "btn_cure", openHospital);
    bindClick("btn_dream_hero", chooseDreamHeroes);
    bindParts(dreamHeroes, "dream_item_%d");
    bind(txtSoldiers, "txt_total_soldier_count");
    bind(txtInjured, "txt_soldier_injured_num");

    hold(campaignTeam, keep(makeComponent<UiBattleArrayListItem>()));
    campaignTeam->autoToRootSize();
    // With a zero anchor the row's lower left corner lies on the origin of its holder node.
    campaignTeam->setAnchorPoint({});
    getWidget("node_duplicate_array")->addChild(campaignTeam);
    bindList(teams, "list_deploys", [](UiBattleArrayListItem* row, int index) { row->refreshUi(index); });
    bindList(soldierRows, "list_soldier",
        [this](UiBattleArraySoldierListItem* row, int index) {
            // The callback reads cities by row number, so cities must be filled before the row
            // count is set, and must be no shorter than that count.
            row->refreshUi(cities[index]);
            row->refreshBg(index);
        },
        { .emptyNote = "node_no_soldier_info" });
    for (engine::ListView* list : { teams->getListView(), soldierRows->getListView() })
        list->setScrollBarEnabled(false);
}

void UiBattleArrayPanel::onShow()
{
    observe(kHeroGroupChanged, [this] {
        refreshTeamList();
        refreshDuplicateItem(); // its heroes bear their groups' names
    });
    observe(kPursueListChanged, &UiBattleArrayPanel::refreshPursueHero);
    observe(kEconomyChanged, &UiBattleArrayPanel::refreshSoldierInfoList);
    // The observers report later changes, so the present state has to be drawn by hand here.
    refreshPursueHero();
    refreshDuplicateItem();
    refreshTeamList();
    refreshSoldierInfoList();
    engine::settings::setBool("SCHOOLPANEL_TIPS", false); // he has seen the team that his new peerage opened
    engine::settings::flush();
}

// Needs no panel object, so a row can call it directly. The index counts the saved groups from 0.
void UiBattleArrayPanel::jumpToEditHeroGroup(int index)
{
    openPanel(&UiHeroDeployPanel::enableEditHeroGroupMode, index);
}

void UiBattleArrayPanel::refreshPursueHero()
{
    // Without a layout the cells are not bound, and the loop ends at once. heroTypes must have an
    // entry for each cell.
    for (size_t i = 0; getRootNode() && i < dreamHeroes.size(); ++i) {
        const int type = heroBag().pursueList.heroTypes[i];
        dreamHeroes[i]->clear();
        dreamHeroes[i]->setCommonHero(type, 1, 1, 0);
        // A type without a row in the hero table gets no name.
        if (const auto* hero = findConfig<HeroConfig>(type))
            dreamHeroes[i]->showName(hero->name.c_str());
    }
}

void UiBattleArrayPanel::refreshDuplicateItem()
{
    if (getRootNode())
        campaignTeam->refreshUiByDuplicate();
}

void UiBattleArrayPanel::refreshTeamList()
{
    if (getRootNode())
        teams->setCount(std::ssize(heroBag().heroGroupList.groups));
}

void UiBattleArrayPanel::refreshSoldierInfoList()
{
    if (!getRootNode())
        return;
    const int capital = countryWar().getCapitalCityConfigId(player().getCountryWarSide());
    // The list has one row, the capital of the player's side with his forage and soldiers. It is
    // replaced before setCount, because the rows read from it.
    cities = { { capital, player().getResourceByType(kForage), player().getResourceByType(kSoldiers) } };
    soldierRows->setCount(static_cast<int>(cities.size()));
    setText(txtSoldiers, shortNumber(player().getSoldierCount()));
    setText(txtInjured, shortNumber(player().getInjureSoldierCount()));
    // The way to the hospital is offered only while somebody is injured.
    btnCure->setVisible(player().getInjureSoldierCount() > 0);
}
