#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

#include <map>

class UiGoodsItem;
struct ItemEntry;

/// A row of the bag. A tap on an item makes it the bag's chosen one.
class UiItemOperateListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperateListItem.csb";

    void onInit() override;
    void onClose() override;

    std::array<UiGoodsItem*, 5> cells {};
};

/// The grid of the items that the filters admit.
class UiItemOperateItemBag : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperateItemBag.csb";

    void onInit() override;
    void onShow() override;
    /// Lists anew, and tells the bag's panel which item is chosen now.
    void refreshPage();
    void setItemID(int id);
    void setItemPropertySelect(int kind) { propertyKind = kind; }
    void setItemGeneSelect(int chosenGenre) { genre = chosenGenre; }
    int getListCount() const; // of rows
    void onClickedBtn(int) { }

private:
    void fillCell(UiGoodsItem* cell, int id) const;
    bool hasCopiesToAdvance(const ItemEntry& item) const;
    void onRefreshItemList() { refreshPage(); }

    UiList<UiItemOperateListItem>* rows = nullptr;
    std::vector<int> itemIds;
    std::map<std::string, int> spareCounts; // by item type
    int selectedId = -1;
    int propertyKind = -1;
    int genre = -1;
};
