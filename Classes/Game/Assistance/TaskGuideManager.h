#pragma once

#include "Game/Runtime/Message.h"
#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"

struct TaskGuideConfig;
struct TaskGuideStep;

inline constexpr Message<TaskGuideStep> kTaskGuideStepped { 576 };

// Guides to what their opener names.
inline constexpr int kResearchGuide = 1000; // the target is a subject
inline constexpr int kBuildingGuide = 1001; // the target is a building type

/// The step of a guide that lies behind the player.
struct TaskGuideStep {
    int guideId;
    int step;
};

/// Leads the player, when he asks, to where a task is done. It has no timer: each panel that opens or closes, and the
/// end of the map's opening flight, lets it try its next step.
class TaskGuideManager : public engine::Ref, public Singleton<TaskGuideManager> {
public:
    void tryTriggerGuide(int guideId) { tryTriggerGuide(-1, guideId); }
    void tryTriggerGuide(int targetId, int guideId);
    void tryContinueStep(float);
    void doContinue();
    void clearGuide();
    /// Resumes a guide that first had to lead the player home.
    void tryRestoreGuideFromCoutnryWar();
    void forgetSavedGuide() { savedGroup = savedTarget = -1; }

    int getSpecialId() const { return specialId; } // the building, subject, city or point that the guide leads to
    void setSpecialId(int id) { specialId = id; }
    int getCurrentTaskGuideType() const; // what the present step points at; -1 for none
    bool isGuiding() const; // a hand is shown
    engine::Widget* getFocusNode(int guideId, int stepId) const;

    // Each shows a step of the present guide; false when it can't.
    bool triggerGuideNormal(int stepId);
    bool triggerGuideMainUi(int stepId);
    bool triggerGuideManorDynamicBuilding(int stepId);
    bool triggerGuideManorStaticBuilding(int stepId);
    bool triggerGuideSelectCountryCity(int stepId);
    bool triggerGuideSelectResPoint(int stepId);
    bool triggerGuideSelectBanditPoint(int stepId);
    bool triggerGuideSelectPracticeCity(int stepId);
    bool triggerGuideSelectPracticeResPoint(int stepId);
    bool triggerGuideSelectPracticeBanditPoint(int stepId);
    bool triggerGuideFocusUi(int /*stepId*/) { return false; }

private:
    enum class Outcome { Shown, Waits, Ends, Skips, GoesHome };
    enum class Place { City, Resource, Bandits };

    friend Singleton;
    TaskGuideManager() = default;
    Outcome tryStep(const TaskGuideConfig& row);
    const TaskGuideConfig* findStep(int stepId) const;
    int buildingOf(const TaskGuideConfig& row) const;
    engine::Widget* findPanelFocus(const TaskGuideConfig& row) const;
    bool moveMapTo(int stepId, Place place, int id) const;

    int group = -1;
    int step = 0; // the last that was shown
    int specialId = -1;
    int savedGroup = -1;
    int savedTarget = -1;
};
