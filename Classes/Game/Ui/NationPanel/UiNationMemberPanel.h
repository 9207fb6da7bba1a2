#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

struct NationMemberEntry;
struct S2CCommonResult;

class UiNaitonMemberListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationMemberListItem.csb";

    void onInit() override;
    /// From the member at the row's index.
    void refreshListItem();
    void refreshPropCount();

private:
    void showPresence(const NationMemberEntry& member);
    void askToLock() const;
    void unlock() const;

    engine::ImageView* imgHead = nullptr;
    engine::Text* txtTickets = nullptr;
    int playerId = 0;
};

/// Everybody of the player's nation. The ruler locks members out, and lets them in again.
class UiNationMemberPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void refreshUi();
    void onRecvNationMemberLock(const S2CCommonResult& result);
    void onRecvNationMemberOpen(const S2CCommonResult& result);
    void updateMemberListItem();
    void onRecvNationMemberList() { refreshUi(); }

    UiList<UiNaitonMemberListItem>* rows = nullptr;
};
