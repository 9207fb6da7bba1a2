#pragma once

#include "Game/Ui/ChangeCardPanel/UiExchangePage.h"

class UiItemChangeCardHolder;
struct S2CCommonAwardExtAllList;

/// An item goes back by one grade, and the copies that this advance used up return. It stays chosen for the next step.
class UiItemDegreeCardPage : public UiExchangePage {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemDegradePage.csb";

    void onInit() override;
    int checkInvalidType(int itemId, bool showTip) const override;
    void clearPage();
    void refreshUi();
    void onSelectItem(int itemId);
    void setItemSelectedById(int itemId);

private:
    void onOk() override;
    void onDegradeItemResult(const S2CCommonAwardExtAllList& answer);

    UiItemChangeCardHolder* before = nullptr;
    UiItemChangeCardHolder* after = nullptr;
    UiItemChangeCardHolder* copies = nullptr;
    int returnCount = 0; // the copies and the item itself
};
