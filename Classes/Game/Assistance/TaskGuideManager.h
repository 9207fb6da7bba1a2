#pragma once

#include "engine/base/Ref.h"

inline constexpr int kTaskGuideStepped = 576; // payload: TaskGuideStep

/// The step of a guide that lies behind the player.
struct TaskGuideStep {
    int guideId;
    int step;
};

/// Points at what a task needs next.
// Not built yet.
class TaskGuideManager : public engine::Ref {
public:
    static TaskGuideManager* getInstance();
    static void purgeInstance();

    bool tryTriggerGuide(int /*guideId*/) { return false; }
    bool tryTriggerGuide(int /*specialId*/, int /*guideId*/) { return false; }
    int getSpecialId() const { return -1; } // the city or the point that the guide leads to
    int getCurrentTaskGuideType() const { return -1; } // what the present step points at
    void clearGuide() { }
    void forgetSavedGuide() { } // the one that waits for the return from the map
    void doContinue() { }
    void tryContinueStep(float) { }
    /// Resumes a guide that was saved when the player left the map.
    void tryRestoreGuideFromCoutnryWar() { }
    bool isGuiding() const { return false; } // the hand is shown

private:
    TaskGuideManager() = default;
    static TaskGuideManager* m_pInstance;
};
