#pragma once

#include "engine/Forward.h"

struct CollegeSubjectConfig;
struct CollegeTreeConfig;

// What the college's screens ask about a subject.

/// What it raises; null when a table lacks its row.
const CollegeSubjectConfig* findSubjectEffect(int subjectId);
/// "Attack of riders +4%"
void showSubjectEffect(engine::Text* text, const CollegeSubjectConfig& effect, int value);

/// Some subject before it in the tree has no level yet. Those that the player's list lacks don't count.
bool isSubjectLocked(const CollegeTreeConfig& subject);
bool isBeingResearched(int subjectId);
