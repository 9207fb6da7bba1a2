/*
 * Declares the page of pieces, which leaves the filter, the selection and composing to its base
 * class and answers the base's calls from the item bag. The frame picture and the details are its
 * own, and are redrawn when the selection changes.
 */
#pragma once

#include "Game/Ui/HandBookPanel/UiHandBookPage.h"
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"

class UiHandBookItemListItem;

/// The pieces that the player holds, and the item that the selected ones make.
class UiHandBookItemPage : public UiHandBookPage {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookItemPage.csb";

    void onInit() override;
    void onShow() override;
    void setItemPieceID(int itemType) { select(itemType); }
    // Moves through the filtered list, not the whole bag, and wraps round at its ends.
    void offsetItem(int places) { moveSelection(places); }

private:
    std::vector<int> listTypes(int filter) const override;
    std::optional<Recipe> recipeOf(int type) const override;
    void showDetails(int type) override;
    bool isStoreFull() const override;
    void requestCompose(int entryId) override;
    void openWaysToGet(int type) override;
    void onPieceComposed(const int& itemType);

    UiList<UiHandBookItemListItem>* grid = nullptr;
    engine::ImageView* imgFrame = nullptr;
    UiItemDetails* details = nullptr;
};
