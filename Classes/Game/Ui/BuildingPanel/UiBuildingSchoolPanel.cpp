/*
 * Fills the school's page with the soldier counts, the barracks' storage, the campaign team and
 * the saved groups. onInit builds the list and the single team row, and refreshUi fills them
 * before it lets the base page draw the upgrade. The economy signal renews the two soldier counts
 * without touching the rest.
 */
#include "Game/Ui/BuildingPanel/UiBuildingSchoolPanel.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/BattleArrayPanel/UiBattleArrayListItem.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingSchoolPanel> kRegistration(kUiBuildingSchoolPanel);

static constexpr int kSavedGroups = 16; // also those that are not open yet

void UiBuildingSchoolPage::onInit()
{
    bindList(teams, "list_deploys", [](UiBattleArrayListItem* row, int index) { row->refreshUi(index); },
        { .gradual = true });
    campaignTeam = makeComponent<UiBattleArrayListItem>();
    campaignTeam->autoToRootSize();
    campaignTeam->setAnchorPoint({});
    // The campaign row is made in code and replaces whatever the layout holds in this node. With
    // its anchor at zero, its corner and not its centre lies on the node's origin.
    engine::Node* place = getWidget("node_duplicate_array");
    place->removeAllChildren();
    place->addChild(campaignTeam);
    bindBlock(kSchool, "building_upgrade_info");
    observe(kEconomyChanged, &UiBuildingSchoolPage::refreshSoldierInfoList);
}

void UiBuildingSchoolPage::refreshUi()
{
    refreshSoldierInfoList();
    refreshDuplicateItem();
    refreshTeamList();
    showCount("txt_barracks_storage", BuildingUtils::getBarrackCapcity());
    UiBuildingBlockPage::refreshUi();
}

void UiBuildingSchoolPage::showCount(std::string_view name, int count)
{
    setText(getWidget<engine::Text>(name), shortNumber(count));
}

void UiBuildingSchoolPage::refreshSoldierInfoList()
{
    showCount("txt_soldier_count", player().getSoldierCount());
    showCount("txt_soldier_injured_num", player().getInjureSoldierCount());
}

void UiBuildingSchoolPage::refreshDuplicateItem() { campaignTeam->refreshUiByDuplicate(); }

// The count is the same at each refresh, so the rows take the indexes 0 to 15.
void UiBuildingSchoolPage::refreshTeamList() { teams->setCount(kSavedGroups); }
