/*
 * Answers questions about college subjects from the config tables and the player's college.
 * Nothing is stored here, so each answer follows the data of the moment.
 */
#include "Game/Ui/BuildingPanel/Subjects.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"

#include <algorithm>

const CollegeSubjectConfig* findSubjectEffect(int subjectId)
{
    // Takes two steps: the subject's row in the tree names a type, and that type is the key of the
    // effect.
    const auto* subject = findConfig<CollegeTreeConfig>(subjectId);
    return subject ? findConfig<CollegeSubjectConfig>(subject->subjectType) : nullptr;
}

void showSubjectEffect(engine::Text* text, const CollegeSubjectConfig& effect, int value)
{
    BuildingUtils::setStateAttr(text, static_cast<state_attribute_value_type>(effect.datatype), effect.name, value,
        state_attribute_symbol_plus);
}

bool isSubjectLocked(const CollegeTreeConfig& subject)
{
    return std::ranges::any_of(subject.previousID, [](int id) {
        const CollegeSubject previous = homeCollege().getSubjectById(id);
        // Ids of 0 or less are skipped. One unlearnt predecessor is enough: levels 3 and 0 lock
        // the subject.
        return id > 0 && exists(previous) && previous.level <= 0;
    });
}

bool isBeingResearched(int subjectId)
{
    const GuildWorkEntry research = homeCollege().getColleageStudyinEntry();
    // The entry has to exist first, so that the id in an empty one can't match.
    return exists(research) && research.subjectId == subjectId;
}
