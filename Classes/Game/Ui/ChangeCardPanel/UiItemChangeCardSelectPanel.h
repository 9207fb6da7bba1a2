#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/CardRow.h"
#include "Game/Ui/ItemOperatePanel/UiItemSelectSingleItem.h"

class UiItemChangeCardSelectListItem : public CardRow<UiItemSelectSingleItem, 6> {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemChangeSelectListItem.csb";
};

/// The types that an item can be changed into. OK hands the choice to the change page.
class UiItemChangeCardSelectPanel : public UiTemplate {
public:
    void setPageType(int type); // an ItemChangeType
    void setSrcItemID(int itemId);
    void setTargetItemType(int itemType);
    void refreshUi();

    void onItemSelectedStateChange(UiItemSelectSingleItem* cell);
    /// The type becomes the target also when its tick is taken away.
    void setItemSelected(int itemType, bool on);
    int checkInvalidType(int itemType, bool warn) const; // a TargetVerdict
    UiItemSelectSingleItem* getEquipItemByType(int itemType) const;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

private:
    void fillCell(UiItemSelectSingleItem* cell, int index);
    void handOver();

    UiList<UiItemChangeCardSelectListItem>* grid = nullptr;
    engine::Widget* btnOk = nullptr;
    int pageType = 0;
    int sourceItemId = -1;
    int targetType = -1;
    std::vector<int> candidates;
};
