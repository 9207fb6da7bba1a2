#pragma once

#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/GuildWorkRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// What the college has researched. A running research is a work in the guild handler's queue.
class CollegeProcessor : public SharedProcessor<CollegeProcessor> {
public:
    static CollegeProcessor* sharedCollegeProcessor();

    virtual int init();
    void clear();

    /// `atOnce`: 1 finishes it for gold.
    void requestResearchSubject(int subjectId, int atOnce);
    /// Modes as for buildings. Nothing is sent while no research runs.
    void requestResearchSubjectAccel(int mode, int propId, int count);
    void requestResearchSubjectAccelBuy(int propId);
    void requestResearchSubjectCancel();

    /// Subject id -1 when it is not in the list.
    CollegeSubject getSubjectById(int subjectId) const;
    /// Work id -1 when nothing is researched.
    GuildWorkEntry getColleageStudyinEntry() const;
    bool isColleageStudying() const;
    int getLeftResearchTime() const;
    float getLeftReseachPercent() const; // how much is done
    bool isSubjectUpgradable(int subjectId) const;
    /// Tells the player once that a research has ended. Called again and again.
    void updateFinishState();
    void forgetResearch() { watchedResearch = -1; } // it was cancelled

    int subjectCount = 0;
    CollegeSubject subjects[200] {};

private:
    void processCollegeSubjectListSync(unsigned, const void*, unsigned);
    void processCollegeCourseResearchFinish(unsigned, const void*, unsigned);

    int watchedResearch = -1; // the subject whose research runs

    static const Incoming<CollegeProcessor> kIncoming[];
};

inline CollegeProcessor& homeCollege() { return *CollegeProcessor::sharedCollegeProcessor(); }
