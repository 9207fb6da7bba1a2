#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"

struct MesssageInfo;

/// Gained resources, one line each: they rise a second apart, in five places used in turn.
class UiMessageAwardTipPanel : public UiTemplate {
public:
    void addMessage(const MesssageInfo& message);
    void clearAllMsg();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onHide() override;
    void onClose() override;

private:
    class Line;

    void showLine(int index);
    void closeWhenDone();

    std::array<Line*, 5> lines {};
    int nextLine = 0;
    int pendingLines = 0; // waiting, or in their first second
};
