#pragma once

#include "Game/Ui/Common/Cells/UiAwardItem.h"

#include <span>

/// The awards of a record's three parallel arrays, of five slots, or of a row of the award table, without the empty
/// ones.
std::vector<AwardTriple> awardsOf(std::span<const int> types, std::span<const int> ids, std::span<const int> counts);
std::vector<AwardTriple> awardsOf(const AwardSlots& slots);
std::vector<AwardTriple> awardsOfRow(int awardId);

/// Each award that has a type goes into the next cell; the cells left over hide. Returns how many are filled.
int showAwards(std::span<UiAwardItem* const> cells, std::span<const AwardTriple> awards);
/// The same with a label for each cell.
int showAwards(
    std::span<UiAwardItem* const> cells, std::span<engine::Text* const> names, std::span<const AwardTriple> awards);
/// Each label names the award of its cell, and hides with it.
void showAwardNames(std::span<UiAwardItem* const> cells, std::span<engine::Text* const> names);
/// The label that a layout has put into the cell itself, or null.
engine::Text* findAwardName(const UiAwardItem* cell);
/// One cell, hidden for an award without a type.
void showAward(UiAwardItem* cell, const AwardTriple& award);
