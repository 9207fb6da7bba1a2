/*
 * Parses a cell into drop stages: "1_2_3|1_4" gives { 1, 2, 3 } and { 1, 4, 0 }.
 */
#include "Game/Data/DropStages.h"

#include "Game/Data/Columns.h"

std::vector<DropPieceDuplicateInfo> readDropStages(const char* cell)
{
    constexpr size_t kMostStages = 20;
    std::vector<DropPieceDuplicateInfo> stages;
    for (const std::string& piece : splitCell(cell, '|')) {
        const std::vector<std::string> numbers = splitCell(piece, '_');
        // Pieces without numbers do not count towards the limit; those after the twentieth stage
        // are dropped silently.
        if (numbers.empty() || stages.size() == kMostStages)
            continue;
        const auto numberAt = [&](size_t i) { return i < numbers.size() ? toInt(numbers[i].c_str()) : 0; };
        stages.push_back({ numberAt(0), numberAt(1), numberAt(2) });
    }
    return stages;
}
