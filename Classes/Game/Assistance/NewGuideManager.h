#pragma once

#include "Game/Assistance/GuideKinds.h"
#include "Game/Runtime/Message.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"

#include <span>
#include <string>

struct GuideConfig;

inline constexpr Message<> kOneOffGuideStarts { 228 };

/// Leads a new player through the groups of steps in "newguide.csv". A step is either shown on the guide layer, or
/// waits for its trigger; the server remembers the last finished group.
class NewGuideManager : public engine::Ref {
public:
    static NewGuideManager* sharedNewGuideManager();
    static void purgeManager();
    void clear();

    int getCurrentGroupID() const { return currentGroup; } // -1 for none
    int getCurrentFrameID() const { return currentFrame; }
    bool isInGuide() const;
    bool isGuideFinishByGuideStep(int step) const;
    int getNextGuideGoupId(int group) const; // -1 after the last ordinary one

    // --- What starts a step (NewGuideTriggers.cpp). True when one was shown, or the guide moved on.

    /// After a login: goes on behind the last finished group.
    void build();
    bool triggerNewGuide(int kind, int value); // a GuideTrigger
    bool triggerOpenUi(int kind);
    bool triggerDuplicateDynamicSkill(int heroType);
    bool triggerDuplicateSuccess();
    void countryStageClear();

    // --- Showing (NewGuideSteps.cpp)

    void showNewGuide(int group, int frame);
    void setNewGuideAndShow(int group, int frame);
    void hideNewGuide();
    void onCloseUi(int kind);
    void playGuideVoide(int soundId);

    // --- Moving on

    void breathe(float dt);
    void nextFrame(bool skipsTrigger);
    /// To the next step of the group that has a trigger.
    void skipFrame();
    void nextGroup();
    /// Tells the server that the group is done, and remembers it. Nothing happens without the row.
    void finishGroup(int group, int frame);
    /// All of the hundred groups among which the current one is.
    void finishGroupCurPeerage();

    // --- What a step points at (GuideNodes.cpp). Lists scroll to it; null when it isn't there.

    engine::Widget* getFocusNode(int group, int frame) const;
    engine::Node* getDropNode(int group, int frame) const;
    /// One part of a reference: names, each below the one before, and a token such as "End" or "List2".
    static engine::Node* parseNode(const std::string& part, engine::Node* root);
    /// Each part below what the one before has found.
    static engine::Widget* parseParts(std::span<const std::string> parts, engine::Node* root);
    static void getNoEquipHeroListIndex(engine::ListView* list, int& row, int& column);
    static void getPeerageItemIndex(engine::ListView* list, int taskId, int& row, int& side);

    static bool isUnusableButton(const engine::Widget* widget);

    /// Seconds; 0 for a number that is no GuideWork.
    static int getWorkTimeLeft(int work);

    bool isBuildingUpgrading = false;
    bool isBuildingSpeedUpFree = false; // a free speed-up was asked for
    bool isTraining = false;
    bool isHealing = false;
    bool isResearching = false;
    bool isResearchSpeedUpFree = false; // a free speed-up was asked for

private:
    NewGuideManager() = default;
    GuideConfig* getCurrentRow() const;
    static int getFocusCity(const GuideConfig& row);
    bool* findWorkFlag(int work);
    void showCurrent() { showNewGuide(currentGroup, currentFrame); }

    bool acceptsTriggers() const;
    bool trigger(int& group, int frame);
    bool showOrPassGroup(int& group, int frame, bool isDone);

    void showTap(const GuideConfig& row);
    void showDrag(const GuideConfig& row);
    void showSkill(const GuideConfig& row);
    void showDeploymentDrag(const GuideConfig& row);
    void arm(const GuideConfig& row, engine::Widget* focus);
    void complete(int group, int frame);
    void enterCity(const GuideConfig& row);
    void passOneOffStep(const GuideConfig& row);
    bool hasPeerageTaskRested(float dt);

    static NewGuideManager* m_pInstance;
    int currentGroup = -1;
    int currentFrame = -1;
    int voiceId = -1;
    float peerageTaskWait = 0; // seconds
};
