/*
 * Offers the saved groups and makes the chosen one the mission's team. `groupIds` feeds the
 * buttons and, from kButtons on, the pop-up, whose entries answer with a kHeroGroupChosen message.
 * Unless a group is being edited, a choice ends in tryQuickDeployHeroGroup(), which hands the team
 * to the user and has the panel redraw. Ids here start at 1 and indexes at 0, with -1 for no
 * group, so nearly every handover adds or takes away 1.
 */
#include "Game/Ui/HeroDeployPanel/UiDeployGroups.h"

#include "Game/Data/Columns.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/HeroDeployPanel/DeployMessages.h"
#include "Game/Ui/HeroDeployPanel/DeployRules.h"
#include "Game/Ui/HeroDeployPanel/UiDeployHeroList.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/HeroDeployPanel/UiHeroGroupReNamePanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kTiredText = 483;
static constexpr int kEmptyGroupText = 1042;
static constexpr int kNoGroupText = 1382;
static constexpr float kPopUpMargin = 20;

// --- An entry of the pop-up

void UiHeroDeployGroupSelectItem::onInit()
{
    bind(txtName, "txt_team_name");
    bind(imgSelected, "img_team_select_flag");
    bindTouchArea("layout_touch", [this] { onClicked(); }, kClickSound);
    autoToRootSize();
}

void UiHeroDeployGroupSelectItem::refreshItem(int id)
{
    // Sixteen is the last real group, with index 15. A higher id turns the entry into the quick
    // choice, which keeps its name text and stores no group.
    isQuickEntry = id > HeroGroupEditComponent::kGroups;
    if (isQuickEntry)
        return;
    groupId = id;
    setText(txtName, savedGroupName(id - 1));
}

void UiHeroDeployGroupSelectItem::setItemSelect(bool selected) { imgSelected->setVisible(selected); }

void UiHeroDeployGroupSelectItem::onClicked()
{
    const int index = groupId - 1; // the choice replaces this entry
    if (!isQuickEntry)
        post(kHeroGroupChosen, &index);
    else if (auto* panel = findOpenPanel<UiHeroDeployPanel>())
        panel->tryQuickDeploy();
}

// --- Offering the groups

void UiDeployGroups::onInit()
{
    bindClicks(buttons, "btn_team_%d", [this](int place) {
        // A button without a group behind it does nothing.
        if (place < std::ssize(groupIds))
            tryQuickDeployHeroGroup(groupIds[place] - 1);
    });
    bindAll(names, "teamName%d");
    bindClick(btnMore, "btn_team", [this] { togglePopUp(); });
    bindClick(btnFirst, "btn_quick_first", [this] { deployFirst(); });
    bindClick(btnQuick, "btn_quick_deploy", [this] { panel.tryQuickDeploy(); });
    bindClick(btnRename, "btn_rename_team_name", [this] { rename(); });
    bindClick("layout_title_rename", [this] { rename(); });
    bind(popUp, "img_team_select");
    bind(listMore, "list_teamgroup");
    bind(txtName, "txt_current_team_name");
    panel.popUps->addPopUp(popUp);
}

void UiDeployGroups::reset()
{
    // Emptied before showButtons(), which draws the buttons and the pop-up from it.
    groupIds.clear();
    showButtons();
    showPlaced(-1);
    setAllVisible({ btnFirst, btnQuick }, true);
}

/// Of hired heroes nobody stands in a group.
bool UiDeployGroups::offersGroups() const
{
    return formation.boundGroup == -1 && formation.mission != kMercenaryMission;
}

void UiDeployGroups::loadHeroGroupInfo()
{
    btnFirst->setVisible(offersGroups());
    // The handler for a rename answer also serves as the general refresh of the offered groups.
    if (offersGroups())
        return onRecvHeroGroupRenameResult();
    groupIds.clear();
    showButtons();
    // A bound group leaves no choice and is deployed at once. What remains is the mercenary
    // mission, where the quick button goes as well.
    if (formation.boundGroup != -1)
        tryQuickDeployHeroGroup(formation.boundGroup - 1);
    else
        btnQuick->setVisible(false);
}

void UiDeployGroups::onRecvHeroGroupRenameResult()
{
    // Guards against a call while the formation is out of use, or in a mode that offers no groups.
    if (!offersGroups() || !formation.isInUse())
        return;
    groupIds = listTroopGroups(formation);
    showButtons();
    btnQuick->setVisible(formation.isEditingGroup() || user().isInCountryWarMission()
        || formation.mission == kMainMission || formation.mission == kExpeditionMission);
}

void UiDeployGroups::showButtons()
{
    btnRename->setVisible(formation.isEditingGroup());
    for (int place = 0; place < kButtons; ++place) {
        const bool isUsed = place < std::ssize(groupIds);
        buttons[place]->setVisible(isUsed);
        setText(names[place], isUsed ? savedGroupName(groupIds[place] - 1) : "");
    }
    fillPopUp();
    // Filling the pop-up renewed its entries, so the mark must be set again. Outside editing
    // selectedGroup is put back to -1 after a deployment, and showing that would wipe the name of
    // the placed group.
    if (formation.isEditingGroup())
        showPlaced(formation.selectedGroup);
}

/// By its name beside the title, and by the mark in the pop-up.
void UiDeployGroups::showPlaced(int index)
{
    setText(txtName, savedGroupName(index));
    for (int i = 0; i < listMore->getItemCount(); ++i) {
        auto* entry = rowAt<UiHeroDeployGroupSelectItem>(listMore, i);
        // Index 3 marks the entry with id 4. An index of -1 leaves the name empty.
        entry->setItemSelect(entry->getGroupId() == index + 1);
    }
}

void UiDeployGroups::fillPopUp()
{
    // The size is made signed before the subtraction; unsigned, fewer groups than buttons would
    // wrap round to a huge count instead of ending at 0.
    const int count = std::max(static_cast<int>(groupIds.size()) - kButtons, 0);
    btnMore->setVisible(count > 0 && formation.mission != kContestMission);
    fillList<UiHeroDeployGroupSelectItem>(listMore, count,
        [this](UiHeroDeployGroupSelectItem* entry, int index) { entry->refreshItem(groupIds[kButtons + index]); });
    // The height below is taken from the first entry, so there must be one.
    if (count == 0)
        return;
    const float width = popUp->getContentSize().width;
    // Three entries of height 40 make a list of 120 and a pop-up of 140.
    const float height = listMore->getItem(0)->getContentSize().height * static_cast<float>(count);
    popUp->setContentSize({ width, height + kPopUpMargin });
    listMore->setContentSize({ width, height });
}

void UiDeployGroups::togglePopUp()
{
    if (listMore->getItemCount() == 0)
        showMessageWarn(kNoGroupText);
    else
        panel.popUps->toggle(popUp);
}

void UiDeployGroups::rename()
{
    // With no group selected the lookup gives null and the click has no effect.
    if (const HeroGroupRecord* group = findSavedGroup(formation.selectedGroup))
        openPanel(&UiHeroGroupReNamePanel::setGroupId, int { group->groupId });
}

// --- Choosing one

void UiDeployGroups::deployFirst()
{
    if (groupIds.empty())
        panel.tryQuickDeploy();
    else
        tryQuickDeployHeroGroup(groupIds.front() - 1);
}

void UiDeployGroups::onRecvHeroGroupSelect(int index)
{
    // The value 100 lies beyond the indexes 0 to 15, so it can't be mistaken for a group.
    if (index == kNoGroupChosen)
        return showPlaced(formation.selectedGroup); // the quick choice is no group; one that is edited stays
    setSelPlayerTeam(index);
    panel.popUps->hideAll();
}

void UiDeployGroups::setSelPlayerTeam(int index)
{
    const HeroGroupRecord* group = findSavedGroup(index);
    if (!group)
        return onRecvHeroGroupRenameResult();
    const bool isEditing = formation.isEditingGroup();
    // Choosing the edited group again must not reload it.
    if (isEditing && index == formation.selectedGroup)
        return;
    // The total is the number of open groups: with 4, the indexes 0 to 3 pass quietly and index 4
    // brings the message.
    if (index >= truncate(player().getTotalAttribute(kTotalHeroGroups)))
        showMessageWarn(kTeamLockedText); // he may look at it all the same
    // An empty group can't be deployed, but it can be opened for editing, which is how it gets its
    // heroes.
    if (!isEditing && group->count == 0)
        return showMessageWarn(kEmptyGroupText);
    // Set before the deployment, which reads it through the panel's refresh and then resets it.
    formation.selectedGroup = index;
    panel.list->rewind();
    if (!isEditing)
        return tryQuickDeployHeroGroup(index);
    // While editing, a choice changes which group is on show: buttons, title and data are redrawn,
    // and no team is sent to the mission from here.
    onRecvHeroGroupRenameResult();
    panel.showGroupTitle();
    panel.refreshUiData();
}

static DTOHeroMission teamOf(const HeroGroupRecord& group)
{
    DTOHeroMission team {};
    team.count = group.count;
    // All places are copied, not just the first `count`, so the team mirrors the record place by
    // place.
    for (int i = 0; i < Formation::kPlaces; ++i) {
        team.heroIds[i] = group.heroIds[i];
        team.rows[i] = group.rows[i];
        team.columns[i] = group.columns[i];
    }
    return team;
}

/// On the map the group is who marches under its id. False when one of them is too tired.
static bool takeTroop(int groupId, DTOHeroMission& team)
{
    for (const CountryEncampInfo& troop : countryWar().ownTroopGroups) {
        // If no troop marches under this id the saved heroes stay as they are, and the result is
        // true.
        if (troop.groupId != groupId)
            continue;
        for (int i = 0; i < std::min<int>(troop.heroCount, Formation::kPlaces); ++i) {
            // Just the ids are replaced; rows and columns remain those of the saved group.
            team.heroIds[i] = troop.heroes[i].heroId;
            const HeroEntry* hero = heroBag().getHeroEntryById(team.heroIds[i]);
            // One hero without action force turns down the whole group. The team is partly
            // overwritten by then, so the caller must drop it.
            if (hero && hero->actionForce < 1)
                return false;
        }
        break;
    }
    return true;
}

void UiDeployGroups::tryQuickDeployHeroGroup(int index)
{
    const HeroGroupRecord* group = findSavedGroup(index);
    // An index outside gives an empty team, which is how the grid clears the formation with -1.
    DTOHeroMission team = group ? teamOf(*group) : DTOHeroMission {};
    if (group && user().isInCountryWarMission() && !takeTroop(index + 1, team)) {
        // Leaves before anything is handed over, so the team that stood there before stays.
        formation.selectedGroup = -1;
        return showMessageWarn(kTiredText);
    }
    // Kept as an id from 1, with 0 for no group: index 2 becomes 3, and -1 becomes 0.
    formation.requestGroup = group ? index + 1 : 0;
    showPlaced(index);
    // The user must have the new team before the panel redraws from it.
    user().flushMission(formation.mission, team);
    panel.refreshUiData();
    // Cleared after the refresh and not before, because the grid's reportMissingMembers() looks
    // the group up by this index. While editing it stays, as it names the group being changed.
    if (!formation.isEditingGroup())
        formation.selectedGroup = -1;
}
