#include "Game/Protocol/DeployRecords.h"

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
