/*
 * Offers one set of cell operations over two stores: the edited copy of a saved group while
 * `editor` is set, and the player's mission otherwise. The formation keeps no team of its own, so
 * a change is visible at once to whoever reads the same store. Cells become rows and columns on
 * the way: cell 5 is row 1, column 2.
 */
#include "Game/Ui/HeroDeployPanel/Formation.h"

#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/HeroProcessor.h"

bool Formation::isNeedDrag() const
{
    return (mission == kContestMission && battleType == kContendBattle)
        || (mission == kMainMission && battleType == kStageBattle);
}

int Formation::getIdAt(int cell) const
{
    const int row = cell / kColumns, column = cell % kColumns;
    return editor ? editor->getHeroGroupHeroIdByPos(selectedGroup, row, column)
                  : user().getMissionHeroIdByPos(row, column, mission);
}

bool Formation::holds(int id) const
{
    return editor ? editor->checkHeroIsDeployed(selectedGroup, id) : heroBag().checkHeroIsDeployed(mission, id);
}

bool Formation::hasPartner(int heroType) const
{
    if (editor)
        return editor->hasHeroTypeInHeroGroup(selectedGroup, heroType);
    // Contest ids are hero types already, so holding the id answers the question.
    return mission == kContestMission ? holds(heroType) : heroBag().checkHeroTypeIsDeployed(mission, heroType);
}

bool Formation::add(int id, int cell)
{
    const int row = cell / kColumns, column = cell % kColumns;
    return editor ? editor->addHeroGroupHeroIdAtPos(selectedGroup, id, row, column)
                  : user().addMissionHeroIdAtPos(id, row, column);
}

void Formation::remove(int id)
{
    if (editor)
        editor->removeHeroGroupHeroId(selectedGroup, id);
    else
        user().removeMissionHeroId(id);
}

bool Formation::place(int id, int cell)
{
    // The occupant goes first, which also frees his place: a full team can still exchange one
    // member.
    if (const int occupant = getIdAt(cell); occupant > 0)
        remove(occupant);
    return add(id, cell);
}

void Formation::swapCells(int from, int to)
{
    if (from == to)
        return;
    // Both ids are read before anything changes, and both are removed before either is added, so
    // that a full team has room for them.
    const int moved = getIdAt(from), displaced = getIdAt(to);
    remove(moved);
    remove(displaced);
    add(moved, to);
    add(displaced, from); // nobody is not added
}

void Formation::replaceAll(std::span<const Placement> team)
{
    if (editor)
        editor->clearGroup(selectedGroup);
    else
        user().clearMission(mission);
    // add does not clear a cell, so the team must not name one twice.
    for (const auto& [id, cell] : team)
        add(id, cell);
}
