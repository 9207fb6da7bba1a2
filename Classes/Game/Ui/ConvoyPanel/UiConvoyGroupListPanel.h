#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"

class UiHeroRectangeItem;
class UiPlayerItemCircle;
struct S2CCommonResult;

/// A group with its leader and his heroes. A tap on it shows its members.
class UiConvoyGroupListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/convoy/convoyGroupListItem.csb";

    void onInit() override;
    void updateItemIndex(int index); // of the handler's groups
    ConvoyGroupOp getBtnState() const;
    bool isInTeam(int playerId) const;

private:
    void refreshItemInfo();
    void operate() const;

    GroupEntry group {};
    UiPlayerItemCircle* leader = nullptr;
    std::array<UiHeroRectangeItem*, 5> heroes {};
};

/// The convoy groups that can be joined.
class UiConvoyGroupListPanel : public UiTemplate {
public:
    /// The top row, unless the player is in that group; or null.
    UiConvoyGroupListItem* getTopFightingJoinBtn() const;

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void refreshPanel();
    static void onGroupOperate(const S2CCommonResult& result);

    UiList<UiConvoyGroupListItem>* rows = nullptr;
};
