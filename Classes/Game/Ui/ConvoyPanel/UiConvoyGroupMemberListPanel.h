#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"

class UiHeroRectangeItem;
class UiPlayerItemCircle;
struct S2CCommonResult;

/// A member with his heroes and his means.
class UiConvoyGroupMemberListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/convoy/convoyGroupMemberListItem.csb";

    void onInit() override;
    void updateItemInfo(int groupLeaderId, const GroupMemberInfo& shown);
    ConvoyGroupOp getBtnState() const;

private:
    void refreshItemInfo();
    void showPlayer();

    int leaderId = -1;
    GroupMemberInfo info {};
    UiPlayerItemCircle* portrait = nullptr;
    std::array<UiHeroRectangeItem*, 5> heroes {};
    std::array<engine::Text*, 3> txtMeans {};
};

/// The members of a convoy group. Its opener asks for them. The group list below it stays, and hears the same results.
class UiConvoyGroupMemberListPanel : public UiTemplate {
private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;
    void onRefreshPanel(const S2CGroupMembers& arrived);
    void refreshPanel();
    void onRecvGroupInfoSync() const;
    void onRecvGroupOpResult(const S2CCommonResult& result);
    void join() const;
    bool listsPlayer() const;

    S2CGroupMembers group {};
    UiList<UiConvoyGroupMemberListItem>* rows = nullptr;
    engine::Widget* btnJoin = nullptr;
};
