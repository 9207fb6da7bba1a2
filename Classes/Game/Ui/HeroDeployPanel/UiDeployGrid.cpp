/*
 * Draws the team on nine cells and turns drags into changes of it. The shared formation holds who
 * stands where; refreshDeployHeroes() draws the cells from it and throws out whoever may not stay.
 * A drop reaches onDropped() and a refused drag onDraggedOut(); they move single heroes or deploy
 * a whole saved group, depending on the mode, and then have the panel refresh the team.
 */
#include "Game/Ui/HeroDeployPanel/UiDeployGrid.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/HeroDeployPanel/DeployMessages.h"
#include "Game/Ui/HeroDeployPanel/DeployStrength.h"
#include "Game/Ui/HeroDeployPanel/UiDeployGroups.h"
#include "Game/Ui/HeroDeployPanel/UiDeployHeroList.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"

static constexpr int kNobodyReadyText = 1041;
static constexpr int kFewReadyFormat = 472;
static constexpr int kNotOfferedFormat = 506;
static constexpr int kMovedSound = 1134;
static constexpr int kPlacedSound = 1142;
static constexpr int kRemovedSound = 1143;
static constexpr int kGarrisonHelp = 1;
static constexpr const char* kGuideShownKey = "mTouchGuide";

void showMarks(UiHeroDeployItem* slot, const HeroMarks& marks)
{
    slot->showForce(marks.hasForce, marks.hasForce);
    slot->showBlackMask(marks.isDark);
    slot->setGray(marks.isGray);
}

engine::Node* createDragImage(const UiHeroDeployItem* slot, const HeroMarks& marks)
{
    engine::Node* image = slot->createDragImage();
    // The image carries the item that draws it as its user object, so the marks go on that copy. A
    // null image is passed on to the caller.
    if (image)
        showMarks(static_cast<UiHeroDeployItem*>(image->getUserObject()), marks);
    return image;
}

int shownId(const UiHeroDeployItem* slot)
{
    return slot->getHeroID() > 0        ? slot->getHeroID()
        : slot->getMercenarykeyID() > 0 ? slot->getMercenarykeyID()
                                        : slot->getHeroType();
}

// --- A cell

void UiHeroDeloyPanelDragItem::onInit()
{
    UiHeroDeployItem::onInit();
    getTouchNode()->setTouchCallback([this](engine::Widget* area, engine::TouchPhase phase) {
        const int id = shownId(this);
        // An empty cell ignores the touch, so no drag can begin there.
        if (id < 1)
            return;
        followTouch(area, phase);
        // The details are asked for as the finger goes down, so a plain tap shows them too.
        if (phase == engine::TouchPhase::Began)
            post(kShowHeroDetail, &id);
    });
}

void UiHeroDeloyPanelDragItem::attach(UiDeployGrid* owner, int cell)
{
    grid = owner;
    // With three columns, cell 5 becomes row 1 and column 2, and getCell() turns them back into 1
    // * 3 + 2 = 5.
    setRow(cell / Formation::kColumns);
    setCol(cell % Formation::kColumns);
}

// The leading colons are needed: the base class has a member of the same name, which would hide
// the free function.
engine::Node* UiHeroDeloyPanelDragItem::createDragObject() { return ::createDragImage(this, grid->getMarks()); }

void UiHeroDeloyPanelDragItem::onAcceptObject(UiDragCreater* source, int) { grid->onDropped(source, getCell()); }

void UiHeroDeloyPanelDragItem::onEndDrag(int isAccepted)
{
    if (isAccepted)
        return playSound(kMovedSound);
    // onStartDrag() hid the content. When nothing accepted the hero he is shown again, and the
    // drag counts as taking him off the grid.
    showContent(true);
    grid->onDraggedOut(getCell());
}

// --- The grid

void UiDeployGrid::onInit()
{
    bindParts(cells, "deployItem_%d", 1);
    for (int cell = 0; cell < Formation::kCells; ++cell)
        cells[cell]->attach(this, cell);
    UiDragManager::getInstance()->clear();
}

void UiDeployGrid::reset()
{
    for (auto* cell : cells)
        cell->clear();
}

void UiDeployGrid::acceptDrops()
{
    for (auto* cell : cells)
        UiDragManager::getInstance()->addAccepter(cell);
}

int UiDeployGrid::countHeroes() const
{
    // Counts what the cells show, so a change in the formation counts after the next
    // refreshDeployHeroes().
    return static_cast<int>(std::ranges::count_if(cells, [](const auto* cell) { return cell->getHeroID() > 0; }));
}

void UiDeployGrid::refreshDeployHeroes()
{
    int placed = 0;
    for (auto* cell : cells) {
        const int id = formation.getIdAt(cell->getCell());
        cell->showHeroGroupInfo(formation.mission != kContestMission);
        cell->onShowEnter(false);
        // The order matters: showOnCell() draws, so the rules are asked first. It can still refuse
        // a contest hero, who then leaves like any other invalid one.
        if (id > 0 && isDeployHeroValid(formation, id) && showOnCell(cell, id)) {
            showMarks(cell, getMarks());
            ++placed;
        } else {
            cell->clear();
            // Reached for empty cells as well, so remove() has to cope with an id that belongs to
            // nobody.
            formation.remove(id);
        }
    }
    if (user().isInCountryWarMission())
        reportMissingMembers(placed);
}

bool UiDeployGrid::showOnCell(UiHeroDeloyPanelDragItem* cell, int id)
{
    if (formation.mission == kMercenaryMission) {
        cell->setMercenarykeyID(id);
    } else if (formation.mission != kContestMission) {
        cell->setHeroID(id);
    } else if (heroBag().isHaveHeroType(id) || contest().getSelectableHeroByType(id).heroType == id) {
        // A type is allowed when the player owns it or the contest offers it; an offer counts as
        // found when it carries the same type. Level and grade are the contest's common ones, not
        // those of an owned hero.
        cell->setHeroWithParams(id, contest().commonLevel, contest().commonGrade, 0);
    } else {
        showMessageWarnFormat(kNotOfferedFormat, nameOfRow<HeroConfig>(id));
        return false;
    }
    return true;
}

void UiDeployGrid::reportMissingMembers(int placed)
{
    // Without a selected group there is nothing to compare with and no message. With a group of
    // five, three placed heroes bring the message with a 3, and none at all the garrison guide.
    const HeroGroupRecord* group = findSavedGroup(formation.selectedGroup);
    if (group && placed == 0) {
        showGarrisonTroopsGuide();
        showMessageWarn(kNobodyReadyText);
    } else if (group && placed < group->count) {
        showMessageWarnFormat(kFewReadyFormat, placed);
    }
}

/// Once on a device, at the second occasion in a row.
void UiDeployGrid::showGarrisonTroopsGuide()
{
    // The count goes up before the test, so exactly the second call gets past it; later ones stop
    // here until resetGuideCount().
    if (++guideCount != 2 || engine::settings::getBool(kGuideShownKey))
        return;
    // Stored before the panel opens, so the guide counts as shown even if opening gives null.
    engine::settings::setBool(kGuideShownKey, true);
    if (auto* help = openPanel<UiCountryWarHelpPanel>(kUiCountryWarHelpPanel))
        help->setHelpType(kGarrisonHelp);
}

void UiDeployGrid::refreshRelations(bool animate)
{
    for (auto* cell : cells)
        cell->refreshRelations(animate);
}

// --- Drops

void UiDeployGrid::onDropped(UiDragCreater* source, int cell)
{
    if (!panel.isOpen())
        return;
    const auto* from = dynamic_cast<UiHeroDeloyPanelDragItem*>(source);
    if (from)
        formation.swapCells(from->getCell(), cell);
    else if (const auto* row = dynamic_cast<UiHeroDeloyPanelListItem*>(source))
        dropFromList(row->getShownId(), cell);
    // A swap between cells keeps the same heroes and passes false; a drop from elsewhere passes
    // true.
    panel.refreshTeam(!from);
}

static void playPlacedSounds(const Formation& formation, int id)
{
    const std::optional<Fighter> fighter = findFighter(formation, id);
    // A hero with a positive clientDeploy has a sound of his own, played in addition to the common
    // one.
    if (const auto* hero = fighter ? findConfig<HeroConfig>(fighter->heroType) : nullptr;
        hero && hero->clientDeploy > 0)
        playSound(hero->clientDeploy);
    playSound(kPlacedSound);
}

void UiDeployGrid::dropFromList(int id, int cell)
{
    if (!checkDrop(formation, id))
        return;
    const bool belongsToNoGroup = formation.mission == kMercenaryMission || formation.mission == kContestMission;
    // Heroes are placed one by one when they belong to no group, when a group is being edited or
    // when the formation asks for dragging. Otherwise a dropped hero brings his whole group.
    if (belongsToNoGroup || formation.isEditingGroup() || formation.isNeedDrag()) {
        if (formation.place(id, cell))
            playPlacedSounds(formation, id);
    } else if (const int group = heroBag().getHeroGroupId(id);
        group != heroBag().getHeroGroupId(formation.getIdAt(cell))) {
        // Group ids start at 1 and indexes at 0, so group 4 passes 3. A hero dropped on a member
        // of his own group changes nothing, since both ids are equal.
        panel.groups->tryQuickDeployHeroGroup(group - 1);
    }
}

void UiDeployGrid::onDraggedOut(int cell)
{
    // The main team may not be emptied. The refresh at the end runs in this case too.
    if (formation.mission == kMainMission && user().getDeployCountByMission(kMainMission) <= 1) {
        showMessageWarn(kKeepOneText);
    } else {
        // A hero leaves alone where heroes are placed one by one. Otherwise the index -1 matches
        // no saved group and clears the whole team.
        if (formation.isEditingGroup() || formation.isNeedDrag())
            formation.remove(formation.getIdAt(cell));
        else
            panel.groups->tryQuickDeployHeroGroup(-1);
        playSound(kRemovedSound);
    }
    panel.refreshTeam(true);
}
