#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

/// A player who has entered the own code.
class UiActivityInvitedFriendListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityInviteFriendListItem.csb";
    void refreshUi();
};

/// All of them.
class UiActivityInvitedFriendsPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;

private:
    void recvInviteRoleList();

    UiList<UiActivityInvitedFriendListItem>* rows = nullptr;
};

/// The player enters the code of the one who invited him.
class UiActivityInputInviteCodePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { setStyle({ .stack = false }); }
    void bindMembers() override;
    void onShow() override;

private:
    void sendCode();

    engine::EditBox* editCode = nullptr;
};

/// The own code, to be passed on.
class UiActivityInviteMyCodePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { setStyle({ .stack = false }); }
    void bindMembers() override;

private:
    void copyCode();
};
