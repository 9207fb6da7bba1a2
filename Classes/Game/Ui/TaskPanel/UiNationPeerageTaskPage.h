/*
 * Declares a page that registers for its own server messages in onInit and redraws itself as a
 * whole through refreshUi.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

class UiAwardItem;
class UiNationPeerageAdvanceRankingItem;
class UiNationPeeragePortraitItem;

/// The tasks of the player's rank, and the button that raises him when all are done.
class UiNationPeerageTaskPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeerageTaskPage.csb";

    void onInit() override;
    void refreshUi();
    void refreshPeerageTasks();
    void refreshUpAwards();

private:
    void onPeerageRaised();

    UiList<UiNationPeerageAdvanceRankingItem>* ladder = nullptr;
    UiNationPeeragePortraitItem* currentBadge = nullptr;
    UiNationPeeragePortraitItem* nextBadge = nullptr;
    engine::ListView* listTasks = nullptr;
    engine::Node* imgTaskInfo = nullptr;
    // Takes the place of imgTaskInfo when the rank has no tasks.
    engine::Node* nodeMaxLevel = nullptr;
    // What rising from the current rank brings, looked up by that rank.
    std::array<UiAwardItem*, 5> upAwards {};
    engine::Widget* btnRise = nullptr;
};
