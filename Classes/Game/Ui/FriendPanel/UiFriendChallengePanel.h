#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/FriendRecords.h"

/// The half minute in which a duel is agreed: a friend asks the player, or the player waits for a friend.
class UiFriendChallengePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void onInit() override;
    void bindMembers() override;

private:
    void handleOperate(const DuelMode& mode);
    void countTimeAway();
    void timeDown();
    void waitTimeDown();
    void accept();
    void refuse();
    void withdraw();

    engine::Node* timerPlate = nullptr;
    RichTextEx* txtChallenger = nullptr;
    int secondsLeft = 0;
    int endTime = 0; // by steadyTime()
};
