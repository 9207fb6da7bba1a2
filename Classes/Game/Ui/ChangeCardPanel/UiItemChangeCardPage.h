#pragma once

#include "Game/Ui/ChangeCardPanel/UiExchangePage.h"

class UiChangeVipPropComponent;
class UiItemChangeCardHolder;
struct S2CCommonAwardResult;
struct S2CCommonResult;

/// Turns an item into another type. The low change, up to grade 5, and the high change have a page each.
class UiItemChangeCardPage : public UiExchangePage {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemChangePage.csb";

    void onInit() override;
    int checkInvalidType(int itemId, bool showTip) const override;
    void setPageType(int type); // an ItemChangeType
    void refreshUi();
    void setItemSelectedById(int itemId);
    void setTargetItemType(int itemType);

private:
    void onSelectItem(int itemId);
    void chooseTarget() const;
    void refreshChangeProp();
    void onOk() override;
    void onChangeItemResult(const S2CCommonAwardResult& answer);
    void onRebornItemResult(const S2CCommonResult& answer);
    void finish(int result);

    UiItemChangeCardHolder* source = nullptr;
    UiItemChangeCardHolder* target = nullptr;
    UiChangeVipPropComponent* cost = nullptr;
    int pageType = 1;
};
