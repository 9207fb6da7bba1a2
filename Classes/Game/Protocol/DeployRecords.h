#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#pragma pack(push, 4)

/// One troop as it stands on the battle board.
struct DeployHeroItem {
    int32_t heroId; // above 0: the place is taken
    int32_t heroType;
    int32_t grade;
    int32_t level;
    int32_t soldierLevel;
    int32_t fighting;
    int32_t tactic; // 0 none, 1 to 8
    int32_t attributes[3]; // copied into the troop as they are
    int32_t troopId; // commands, damage and buffs name the troop by it
    int32_t soldiers;
    int32_t maxLife;
    int32_t life;
    int32_t speed;
    int32_t maskId; // above 0: another portrait, for an enemy
    int32_t row; // 0 to 2, -1 on no cell
    int32_t column; // 0 to 10, -1 on no cell
    int32_t isRevived;
    int32_t reviveCount;
    int32_t reviveValue;
    int32_t scaleId;
};
static_assert(sizeof(DeployHeroItem) == 88 && offsetof(DeployHeroItem, troopId) == 40
    && offsetof(DeployHeroItem, row) == 64 && offsetof(DeployHeroItem, scaleId) == 84);

/// Turns the board round: the other side sees the same troop there.
void mirror(DeployHeroItem& item);

/// A cell of the board and who stands there.
struct DeployCell {
    int32_t row;
    int32_t column;
    DeployHeroItem item;
};
static_assert(sizeof(DeployCell) == 96);

/// One side of the battle board: nine fixed cells.
struct DeployHeroList {
    DeployCell cells[9] {};

    /// Fixes the cells: rows from the front (2) to the back (0), three columns from firstColumn on.
    void placeCells(int firstColumn);
    /// Takes the troops away and keeps the cells.
    void clear();
    /// Puts the troop on the cell that it names; one that fits no cell is ignored.
    void store(const DeployHeroItem& item);
    /// Puts the troop on the first free cell, whatever it names; one that stands nowhere is ignored.
    void add(const DeployHeroItem& item);
    /// The troops of a counted record take the place of the old ones. False, and no change, without any troop.
    bool replace(const void* record, unsigned length, bool isMirrored = false, bool isLoose = false);
    DeployHeroItem* getItem(int row, int column); // null for a cell of the other side
    int getTotalFighting() const;
};
static_assert(sizeof(DeployHeroList) == 864);

#pragma pack(pop)
