#pragma once

#include "Game/Framework/UiTemplate.h"

class UiItemSelectListItem;
class UiItemSelectSingleItem;
struct S2CCommonResult;

/// A grid in which the player marks items, to sell or to lock. It sends nothing: its opener, who sets it up after
/// opening it, gets the marks.
class UiItemSelectPanel : public UiTemplate {
public:
    enum Style { kSelling, kLocking };
    enum Button { kOk, kClose, kClear };
    using Filter = std::function<bool(int bagIndex)>;
    using SelectedCallback = std::function<void(const std::vector<int>& itemIds)>;

    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
    void onHide() override;
    void onClose() override;

    void setMaxCanSelected(int most) { limit = most; } // 0 or less: any number
    void showStyle(int style) { playUiAnimation(style == kSelling ? "animation0" : "animation1", false); }
    void setSortType(int order);
    void setItemFilterFunction(const Filter& passes);
    void setSelectedCallBack(const SelectedCallback& callback) { onSelected = callback; }

    void setItemSelected(int itemId, bool selected);
    bool isItemSelected(int itemId) const;
    /// Marks or unmarks every low item.
    void quickSellSelect(bool selected);
    void onItemSelectedStageChange(const UiItemSelectSingleItem* cell);
    UiItemSelectSingleItem* getGoodItemById(int itemId) const; // null while it is out of view
    void clearLabel();
    void checkButtonStatus();
    void onClickedBtn(int button);

private:
    void bindQuickSell();
    void fillCell(UiItemSelectSingleItem* cell, int itemId);
    void mark(int itemId, bool selected);
    void showTotals();
    void clearMarks();
    void onSellItemsResult(const S2CCommonResult* answer);
    void onLockResult(const S2CCommonResult& answer);

    UiList<UiItemSelectListItem>* rows = nullptr;
    std::array<engine::Widget*, 3> buttons {};
    engine::Text* txtSelected = nullptr;
    engine::Text* txtCoin = nullptr;
    engine::Node* introduction = nullptr;
    engine::CheckBox* checkQuickSell = nullptr;

    std::vector<int> itemIds;
    std::vector<int> markedIds; // in the order of marking
    int shownValue = 0; // the items are gone when the sale is answered
    int limit = -1;
    int sortOrder = 0;
    Filter filter;
    SelectedCallback onSelected;
};
