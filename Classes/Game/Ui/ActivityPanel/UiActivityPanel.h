#pragma once

#include "Game/Framework/UiTemplate.h"

class UiActivityCategoryItem;
class UiActivityPage;
struct WishEntry;

/// The running activities, and what a player gets for coming back: a list of categories, and the page of the chosen.
class UiActivityPanel : public UiTemplate {
public:
    enum Channel { kActivities = 0, kAwards = 1 };

    /// Right after opening. It is kept from one opening to the next.
    void setChannel(int newChannel);
    void showCategoryPage(int type);
    void checkActivityTips();

    // For auto-play.
    /// The name of the row that was tapped last; empty while there is none in view.
    std::string getSelectedActivityTypeName() const;
    /// The name of the day's cell that can be claimed; empty for none.
    std::string getSignAwardRecieveAbleItemName() const;
    /// Of slot 0 to 2; null until the page of the wishes has got them.
    const WishEntry* getWishEntry(int slot) const;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("Panel_1"); }
    void onShow() override;
    void onClose() override { selectedType = kNoType; }

private:
    static constexpr int kNoType = -1;
    static constexpr int kPages = 22; // by category type

    void fillCategory(UiActivityCategoryItem* row, int type) const;
    void newActivityResponse();
    void reloadPage(int type, bool animate);
    void clearAllPages();
    void prepareCheckTips() { checkActivityTips(); }
    UiActivityPage* obtainPage(int type);

    int channel = kActivities;
    int selectedType = kNoType;
    std::vector<int> categories;
    UiList<UiActivityCategoryItem>* rows = nullptr;
    engine::Node* pagesNode = nullptr;
    std::array<UiActivityPage*, kPages> pages {}; // each is made when it is first shown
    std::array<engine::Node*, 2> titles {}; // by channel
};
