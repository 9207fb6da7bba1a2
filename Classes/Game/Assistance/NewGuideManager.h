#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"

/// Leads a new player step by step.
// Not built yet.
class NewGuideManager : public engine::Ref {
public:
    static NewGuideManager* sharedNewGuideManager();
    static void purgeInstance();

    void breathe(float) { }
    void build() { }
    /// True when a step was shown.
    bool triggerNewGuide(int /*type*/, int /*value*/) { return false; }
    bool triggerDuplicateDynamicSkill(int /*heroType*/) { return false; }
    void triggerDuplicateSuccess() { }
    void onCloseUi(int /*kind*/) { }
    void countryStageClear() { }
    /// Tells the server that the group is done, and remembers it. Nothing happens without the row.
    void finishGroup(int group, int frame);
    void setNewGuideAndShow(int /*group*/, int /*frame*/) { }
    void finishGroupCurPeerage() { }
    void hideNewGuide() { }
    void skipFrame() { }
    void showNewGuide(int /*group*/, int /*frame*/) { }
    int getCurrentGroupID() const { return -1; }
    int getCurrentFrameID() const { return -1; }
    engine::Node* getFocusNode(int /*group*/, int /*frame*/) const { return nullptr; }
    bool isInGuide() const { return false; }
    void playGuideVoide(int /*sound*/) { }
    void clear() { }

    bool isBuildingUpgrading = false;
    bool isBuildingSpeedUpFree = false; // a free speed-up was asked for
    bool isTraining = false;
    bool isHealing = false;
    bool isResearching = false;
    bool isResearchSpeedUpFree = false; // a free speed-up was asked for

private:
    NewGuideManager() = default;
    static NewGuideManager* m_pInstance;
};
