#pragma once

#include "Game/Framework/UiTemplate.h"

struct NationEntry;

/// The nation's home screen: how the player's country stands, and the ways to all its other screens.
class UiNationMainPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
    void onClose() override;

private:
    void bindButtons();
    void refreshPanel();
    void showStanding(const NationEntry& entry);
    void refreshTips();
    void showCounter(const char* number, engine::Node* badge, int count);
    void onRecvNationMsgList();
    void onGuildTaskListResponse() { refreshTips(); }

    RichTextEx* txtLetters = nullptr;
    engine::Node* noLetters = nullptr;
    engine::Text* txtOwnPost = nullptr;
    std::string noPostText; // the layout's
};
