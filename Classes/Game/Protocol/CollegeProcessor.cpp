/*
 * Keeps the subject levels that the server sends and answers questions about the running research.
 * That research is not stored here: each question looks it up anew in the guild handler's works,
 * and the speed-up and cancel requests take their subject id from there. Levels arrive as a whole
 * list or singly when a research finishes. updateFinishState compares the clock with the subject
 * it remembers in watchedResearch to notice the end.
 */
#include "Game/Protocol/CollegeProcessor.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Runtime/Post.h"

const Incoming<CollegeProcessor> CollegeProcessor::kIncoming[] = {
    { 208, &CollegeProcessor::processCollegeSubjectListSync },
    { 209, &CollegeProcessor::processCollegeCourseResearchFinish },
};

CollegeProcessor* CollegeProcessor::sharedCollegeProcessor() { return shared(); }

int CollegeProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void CollegeProcessor::clear()
{
    // Otherwise a research seen before the reset would be announced as finished after it.
    watchedResearch = -1;
    unregisterIncoming(kIncoming);
}

// --- Requests ---

void CollegeProcessor::requestResearchSubject(int subjectId, int atOnce) { sendWords(242, subjectId, atOnce); }

void CollegeProcessor::requestResearchSubjectAccel(int mode, int propId, int count)
{
    if (const GuildWorkEntry research = getColleageStudyinEntry(); research.workId != -1)
        sendWords(243, research.subjectId, mode, propId, count);
}

void CollegeProcessor::requestResearchSubjectAccelBuy(int propId)
{
    // Same fields as request 243, with mode and count left at 0.
    if (const GuildWorkEntry research = getColleageStudyinEntry(); research.workId != -1)
        sendWords(244, research.subjectId, 0, propId, 0);
}

void CollegeProcessor::requestResearchSubjectCancel()
{
    if (const GuildWorkEntry research = getColleageStudyinEntry(); research.workId != -1)
        sendWords(245, research.subjectId, 0);
}

// --- Answers ---

void CollegeProcessor::processCollegeSubjectListSync(unsigned, const void* record, unsigned length)
{
    // Count and message follow only a successful copy; listeners of kSubjectsArrived therefore
    // find the new list with its matching count.
    if (const std::optional<int> count = copyEntries<CollegeSubject>(record, length, subjects, { .isLoose = true })) {
        subjectCount = *count;
        post(kSubjectsArrived);
    }
}

void CollegeProcessor::processCollegeCourseResearchFinish(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readHead<S2CResearchFinished>(record, length);
    if (!arrived)
        return;
    for (CollegeSubject& subject : subjects) {
        // If no entry has this id, neither a level nor the guide's flags change.
        if (subject.subjectId != arrived->subject.subjectId)
            continue;
        subject.level = arrived->subject.level;
        NewGuideManager& guide = *NewGuideManager::sharedNewGuideManager();
        // The free speed-up flag covers one finish: it skips the guide's step and the reset of
        // isResearching, and is used up below.
        if (!guide.isResearchSpeedUpFree) {
            guide.breathe(0); // as for a building
            guide.isResearching = false;
        }
        guide.isResearchSpeedUpFree = false;
        return;
    }
}

// --- The running research ---

GuildWorkEntry CollegeProcessor::getColleageStudyinEntry() const
{
    static constexpr int kResearch = 1;
    // Other kinds of work share the list; the first of kind 1 counts.
    for (const GuildWorkEntry& work : guild().works)
        if (work.kind == kResearch)
            return work;
    return { .workId = -1, .buildingId = -1, .subjectId = -1 };
}

int CollegeProcessor::getLeftResearchTime() const
{
    const GuildWorkEntry research = getColleageStudyinEntry();
    // Start 1000 and duration 600 leave 400 at time 1200, and 0 instead of -100 at 1700.
    return research.workId == -1 ? 0 : std::max(research.start + research.duration - serverNow(), 0);
}

bool CollegeProcessor::isColleageStudying() const { return getLeftResearchTime() > 0; }

float CollegeProcessor::getLeftReseachPercent() const
{
    const GuildWorkEntry research = getColleageStudyinEntry();
    const int elapsed = std::max(serverNow() - research.start, 0);
    // Also keeps a duration of 0 out of the division. Start 1000, duration 600 and time 1150 give
    // 25; no research gives 100.
    if (research.workId == -1 || research.duration <= 0 || elapsed > research.duration)
        return 100;
    return static_cast<float>(elapsed) * 100 / static_cast<float>(research.duration);
}

void CollegeProcessor::updateFinishState()
{
    // Goes by the clock, so the end is noticed even while the work is still listed.
    if (isColleageStudying()) {
        if (watchedResearch == -1)
            watchedResearch = getColleageStudyinEntry().subjectId;
        return;
    }
    // -1 stands for nothing watched, also after forgetResearch; a cancelled research thus ends
    // without the message.
    if (watchedResearch < 1)
        return;
    if (const auto* subject = findConfig<CollegeTreeConfig>(watchedResearch))
        showMessageWarnFormat(428, subject->name.c_str());
    // Reset even if the subject has no config, so the end is handled once.
    watchedResearch = -1;
}

// --- Subjects ---

CollegeSubject CollegeProcessor::getSubjectById(int subjectId) const
{
    // Stops at subjectCount: a shorter list may leave old entries behind it.
    for (const CollegeSubject& subject : std::span(subjects, static_cast<size_t>(subjectCount)))
        if (subject.subjectId == subjectId)
            return subject;
    return { .subjectId = -1, .level = 0 };
}

bool CollegeProcessor::isSubjectUpgradable(int subjectId) const
{
    const CollegeSubject subject = getSubjectById(subjectId);
    if (subject.subjectId == -1 || !findConfig<BuildingTypeConfig>(kCollege))
        return true;
    // The conditions stand in the row of the level to be reached: a subject at level 4 reads row
    // 5.
    const auto* next = findConfig<CollegeLevelConfig>(subjectId, subject.level + 1);
    if (!next)
        return true;
    for (size_t i = 0; i < std::size(next->previousID); ++i) {
        const CollegeSubject previous = getSubjectById(next->previousID[i]);
        // A previous subject blocks only if it has a config, is in the list and is too low: level
        // 2 fails a required 3, level 3 passes.
        if (findConfig<CollegeTreeConfig>(next->previousID[i]) && previous.subjectId != -1
            && previous.level < next->previousLevel[i])
            return false;
    }
    return homeCity().getCollegeEntry().level >= next->collegeLevel;
}
