#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CommonRecords.h"

class UiAwardItem;
struct WishEntry;

/// A gift that can be wished for.
class UiActivityWishSelectListSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityWishSingleSelectAwardItem.csb";

    void onInit() override;
    void setGift(int type, int id, int count);
    void setSelected(bool selected);
    bool isSelected() const;
    void reset();
    int getItemIndex() const { return itemIndex; }
    void setItemIndex(int index) { itemIndex = index; }
    int getGiftId() const { return giftId; }
    void setGiftId(int id) { giftId = id; }

private:
    int itemIndex = -1; // among the panel's gifts
    int giftId = 0;
    AwardTriple gift {};
    UiAwardItem* award = nullptr;
    engine::Widget* touchArea = nullptr;
    engine::Node* mark = nullptr;
};

class UiActivityWishSelectListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityWishSelectAwardItem.csb";
    static constexpr int kCells = 6;

    void onInit() override;
    void setItemIndex(int index) override;
    void onClose() override { setItemIndex(-1); }
    /// Null outside the row.
    UiActivityWishSelectListSingleItem* getItem(int cell) const;

private:
    std::array<UiActivityWishSelectListSingleItem*, kCells> cells {};
};

/// The player picks the gift of one wish.
class UiActivityStartWishPanel : public UiTemplate {
public:
    /// The slot's number counts from 1. The gift that it has is selected.
    void loadGifts(const WishEntry& wish, int slotNumber);
    int getSelectedCount() const { return static_cast<int>(selectedGiftIds().size()); }

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;
    void onClose() override { cells.clear(); }

private:
    std::vector<int> selectedGiftIds() const;
    void onGiftSelect(const int& index);
    void startWish();

    int slot = 0;
    engine::ListView* list = nullptr;
    std::vector<UiActivityWishSelectListSingleItem*> cells; // those that have a gift; the rows own them
};
