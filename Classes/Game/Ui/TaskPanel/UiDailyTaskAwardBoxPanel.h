#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;

/// What one box of the activity bar holds.
class UiDailyTaskAwardBoxPanel : public UiTemplate {
public:
    void setAwardId(int number); // from 1

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

    std::array<UiAwardItem*, 6> awards {};
    engine::Text* txtTips = nullptr;
    engine::Node* imgReceived = nullptr;
    engine::Widget* btnConfirm = nullptr;
};
