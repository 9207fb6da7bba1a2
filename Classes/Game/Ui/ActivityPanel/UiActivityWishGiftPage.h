#pragma once

#include "Game/Protocol/ActivityRecords.h"
#include "Game/Ui/ActivityPanel/UiActivityPage.h"

#include <optional>

class UiAwardItem;

/// One of the three wishes: its gift, and the day on which it comes true.
class UiActivityWishGiftDayItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityWishGiftItem.csb";

    void onInit() override;
    void LoadData(const WishEntry& wish);
    const WishEntry* getEntry() const { return entry ? &*entry : nullptr; }

private:
    void setDayDiffStatus(const WishEntry& wish);
    void setTextStatus(const WishEntry& wish);
    void showButtons(const WishEntry& wish);
    void chooseGift() const;
    void receive() const;

    std::optional<WishEntry> entry;
    UiAwardItem* gift = nullptr;
    engine::Widget* btnChoose = nullptr;
    engine::Widget* btnStart = nullptr;
    engine::Widget* btnReceive = nullptr;
    std::array<engine::Node*, 3> flags {}; // by slot
};

class UiActivityWishGiftPage : public UiActivityPage {
public:
    static constexpr const char* kLayout = "ui/activity/activityWishGiftPage.csb";

    void onInit() override { bindParts(slots, "wishGiftItem%d"); }
    void onShow() override;
    void onHide() override;
    /// Asks for the wishes: nobody keeps them.
    void refreshUi(bool animate) override;
    /// Null until they have come.
    const WishEntry* getEntry(int slot) const;

private:
    void receiveWishGiftData(const S2CWishes& wishes);

    std::array<UiActivityWishGiftDayItem*, 3> slots {};
};
