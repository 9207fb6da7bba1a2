#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Parts/InviteCooldown.h"

class UiConvoyAwardListItem;
class UiConvoyGroupPlayerItem;
class UiConvoySelectItem;

/// The player's convoy group, and below it the kinds of convoy to choose from, or the one that is under way.
class UiConvoyGroupPanel : public UiTemplate {
public:
    /// The city whose name heads the panel: at each opening his capital.
    void setConvoyCity(int cityId);

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void bindButtons();
    void onShow() override;

    void refreshGroupInfo();
    void refreshConvoyListInfo();
    static int calculateFrameType();
    void onRecvGroupInfo() { refreshGroupInfo(); }
    void onRecvConvoyInfoList();
    void askForGroup();
    void onRefreshTimer();
    void onRefrechNoticeContent();

    void invite();
    static void onClickedConvoyItem(int kind);

    int convoyCity = 0;
    bool isGroupOutdated = false;
    int askTime = 0; // server time
    InviteCooldown inviteCooldown;
    std::array<UiConvoyGroupPlayerItem*, 5> members {};
    std::array<UiConvoySelectItem*, 4> kinds {};
    UiList<UiConvoyAwardListItem>* rows = nullptr;
    engine::Widget* btnInvite = nullptr;
    engine::Node* txtInvite = nullptr;
    engine::Text* txtInviteClock = nullptr;
};
