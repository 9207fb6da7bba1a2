/*
 * Fills and reads the nine-cell grid of one battle side. The cells must be placed before troops
 * are stored, since a troop finds its cell by comparing row and column with the placed ones.
 */
#include "Game/Protocol/DeployRecords.h"

#include "Game/Runtime/ProtocolProcessor.h"

static constexpr int kLastRow = 2, kLastColumn = 10;

// Row 2, column 0 becomes row 0, column 10. A troop on no cell (-1, -1) turns into (3, 11), which
// matches no placed cell either.
void mirror(DeployHeroItem& item)
{
    item.row = kLastRow - item.row;
    item.column = kLastColumn - item.column;
}

void DeployHeroList::placeCells(int firstColumn)
{
    for (int i = 0; i < 9; ++i) {
        cells[i].row = 2 - i / 3;
        cells[i].column = firstColumn + i % 3;
    }
}

void DeployHeroList::clear()
{
    for (DeployCell& cell : cells)
        cell.item = {};
}

void DeployHeroList::store(const DeployHeroItem& item)
{
    if (DeployHeroItem* place = getItem(item.row, item.column))
        *place = item;
}

void DeployHeroList::add(const DeployHeroItem& item)
{
    if (item.row == -1 || item.column == -1)
        return;
    // Free means a heroId of 0 or less. The troop keeps its own row and column, which may differ
    // from those of the cell.
    const auto place = std::find_if(
        std::begin(cells), std::end(cells), [](const DeployCell& cell) { return cell.item.heroId <= 0; });
    if (place != std::end(cells))
        place->item = item;
}

bool DeployHeroList::replace(const void* record, unsigned length, bool isMirrored, bool isLoose)
{
    std::vector<DeployHeroItem> troops;
    copyEntries(record, length, troops, { .isLoose = isLoose });
    if (troops.empty())
        return false;
    // Clearing waits until troops have been read, so an empty or unreadable record leaves the old
    // ones standing.
    clear();
    for (DeployHeroItem& troop : troops) {
        if (isMirrored)
            mirror(troop);
        store(troop);
    }
    return true;
}

DeployHeroItem* DeployHeroList::getItem(int row, int column)
{
    for (DeployCell& cell : cells)
        if (cell.row == row && cell.column == column)
            return &cell.item;
    return nullptr;
}

int DeployHeroList::getTotalFighting() const
{
    int total = 0;
    for (const DeployCell& cell : cells)
        if (cell.item.heroId > 0)
            total += cell.item.fighting;
    return total;
}
