#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiAwardItem;
struct PeerageTaskConfig;
struct PeerageTaskEntry;

/// One task of the player's rank: how far he is, what it pays, and the button that fits.
class UiNationPeerageTaskListSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeerageTaskListSingleItem.csb";

    void onInit() override;
    /// Nothing changes for a task that is not in the player's list.
    void refreshUi(int id);
    void handleNationOfficial(const PeerageTaskConfig* task);
    int getTaskId() const { return taskId; } // -1 until one is shown

private:
    void showCount(const PeerageTaskConfig& task, const PeerageTaskEntry& entry);
    void showControl(const PeerageTaskConfig& task, const PeerageTaskEntry& entry);
    void lineUpLabels();
    void go() const;
    void receive() const;

    engine::Text* txtTitle = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtExp = nullptr;
    engine::Node* txtGo = nullptr;
    engine::Node* txtHelp = nullptr;
    engine::Node* imgExp = nullptr;
    engine::Node* imgFinished = nullptr;
    engine::Button* btnGo = nullptr;
    engine::Button* btnReceive = nullptr;
    std::array<UiAwardItem*, 2> awards {};
    int taskId = -1;
};

/// Two tasks side by side.
class UiNationPeerageTaskListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeerageTaskListItem.csb";

    void onInit() override;
    UiNationPeerageTaskListSingleItem* getSingleItem(int i) const { return i == 0 || i == 1 ? cells[i] : nullptr; }

    std::array<UiNationPeerageTaskListSingleItem*, 2> cells {};
};
