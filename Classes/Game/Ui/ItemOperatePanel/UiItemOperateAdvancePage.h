/*
 * Declares the grade page, which overrides both clearItems() and refresh(), so that a new id given
 * to the base's setItemID() also lays out the slots for that item's grade.
 */
#pragma once

#include "Game/Ui/ItemOperatePanel/UiItemMaterialPage.h"

/// An item rises by a grade, for copies of itself and copper.
class UiItemOperateAdvancePage : public UiItemMaterialPage {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperateAdvancePage.csb";
    enum Action { kQuickPut, kAdvance, kGetWay };

    void onInit() override;
    void onShow() override;
    void clearItems() override;
    void refresh() override;
    // The copies on offer and the slot hints, without the item's own values; refresh() ends with
    // it.
    void refreshItemList();
    void onClickedBtn(int action);

private:
    void placeSlots(int itemType, int count);
    void showNeeds(const HeldItem& item, const ItemGradeConfig& step);
    bool requireRoomToGrow() const;
    void quickPut(const ItemEntry& item, int count);
    void advance(const HeldItem& item, const ItemGradeConfig& step);
    // Takes a position in the list, not an item id.
    void onClickedItem(const int& row);
    void onAdvanceItemResult();
    void onEconomyChange();

    engine::Text* txtCost = nullptr;
    engine::Text* txtLevelNeed = nullptr;
    engine::Text* txtFollowerNeed = nullptr;
    engine::BitmapText* fntGrade = nullptr;
    engine::BitmapText* fntNextGrade = nullptr;
    std::array<engine::Node*, kMaterialSlots> hints {};
};
