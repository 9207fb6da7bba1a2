#pragma once

#include "Game/Framework/UiTemplate.h"

/// The player's own works, then those of other members who ask for help.
class UiOthersHelpPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    void onRecvGuildWorkHelpList();
    static void onRecvHelpNotify();

    engine::ListView* list = nullptr;
    engine::Node* emptyNote = nullptr;
    engine::Widget* btnHelpAll = nullptr;
};
