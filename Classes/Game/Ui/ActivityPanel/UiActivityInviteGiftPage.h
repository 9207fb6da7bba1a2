#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ActivityPanel/UiActivityPage.h"

class UiAwardItem;
struct InvitationConfig;
struct S2CCommonAwardResult;
struct S2CInviteCodeBind;

/// The award for entering a code, or one for the players who have entered the own.
class UiActivityInviteGiftListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityInviteListItem.csb";

    void onInit() override;
    void refreshUi(const InvitationConfig* invitation);

private:
    void showConditions(const InvitationConfig& invitation);
    void showButtons(const InvitationConfig& invitation);
    void receive() const;

    int invitationId = -1;
    UiAwardItem* award = nullptr;
    std::array<engine::Node*, 2> checks {}; // enough players, a peerage high enough
    engine::Text* txtAwardName = nullptr;
    engine::Text* txtInvited = nullptr;
    engine::Text* txtPeerage = nullptr;
    engine::Text* txtPeerageName = nullptr;
    engine::Text* txtInviter = nullptr;
    engine::Widget* btnReceive = nullptr;
    engine::Widget* btnReceived = nullptr;
    engine::Widget* btnEnterCode = nullptr;
};

/// A player's id is his code. Who enters one gets an award, and so does its owner.
class UiActivityInviteGiftPage : public UiActivityListPage {
public:
    static constexpr const char* kLayout = "ui/activity/activityInviteGiftPage.csb";

    void onInit() override;
    void refreshUi(bool animate) override;

private:
    void recvInviteList();
    void recvInviteAwardResult(const S2CCommonAwardResult& result);
    void recvInviteCodeInputResult(const S2CInviteCodeBind& result);

    std::vector<int> invitationIds; // as they are listed
    UiList<UiActivityInviteGiftListItem>* rows = nullptr;
    RichTextEx* description = nullptr;
};
