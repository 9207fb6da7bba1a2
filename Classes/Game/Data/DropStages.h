#pragma once

#include <vector>

/// A campaign stage that drops pieces of an item.
struct DropPieceDuplicateInfo {
    int kind = 0;
    int chapter = 0;
    int stage = 0;
};

/// The same for the souls of a hero.
using DropSoulDuplicateInfo = DropPieceDuplicateInfo;

/// "kind_chapter_stage" joined with "|", at most twenty of them. A number that is missing is 0.
std::vector<DropPieceDuplicateInfo> readDropStages(const char* cell);
