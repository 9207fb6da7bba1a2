#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ShopPanel/ShopCells.h"

struct S2CCommonAwardResult;

class UiRechargeAwardItem : public UiShopAwardCell {
public:
    static constexpr const char* kLayout = "ui/rechargePanel/rechargeAwardItem.csb";
};

/// The gift for the first recharge: before it the way to the shop, afterwards the gift itself.
class UiRechargePanel : public UiTemplate {
public:
    enum Button { kRechargeButton, kReceiveButton, kCloseButton };

    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene }); }
    void bindMembers() override;
    void onShow() override;
    void onClickedBtn(int button);

private:
    void showGift();
    void newActivityAwardReceive(const S2CCommonAwardResult& result);

    engine::Widget* btnRecharge = nullptr;
    engine::Widget* btnReceive = nullptr;
    std::array<UiRechargeAwardItem*, 4> awards {};
    int activityId = -1; // without a row of the table there is nothing to claim
};
