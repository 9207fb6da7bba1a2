#pragma once

#include "Game/Framework/UiTemplate.h"

class UiDuplicateBoxAwardTip;
class UiDuplicateMapPanel;
class UiDuplicateRewardItem;
class UiPageViewAutoCache;
class UiResourceItem;
class UiResourceItemNode;

/// The campaign: a page for each chapter that the player has reached, with its stars and star boxes. The chapter in
/// the middle is the handler's current one.
class UiDuplicateMainPanel : public UiTemplate {
public:
    void refresh() override;
    bool canTriggerNewGuide() override;

    void initDuplicate();
    void updateMapUi();
    UiDuplicateMapPanel* getDuplicateMapPage(int pageIndex) const; // null unless it is in view or next to it
    void freeAllItem();

    // The pages move to the left for the next chapter. False at the end.
    bool scrollToLeft();
    bool scrollToRight();
    static bool canDragLeft();
    static bool canDragRight();

    static void onClickSweepChapter();
    void showBoxTips(int boxIndex);
    void hideBoxTips();
    /// Where bought tokens fly to; null while the panel is closed.
    UiResourceItem* getTokenResItem() const;
    /// The percent of the star bar, whose sections are unequal.
    static int calculateProgress(int stars);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

private:
    void bindButtons();
    void bindChapterPages();
    void showChapter(int chapter);
    void showStars(int chapter);
    void onPagesMoved(int event);
    void turnTo(int chapter);
    void hideChrome();
    void showChrome();
    void resetTimesSuccess() { refresh(); }

    engine::PageView* pageView = nullptr;
    UiPageViewAutoCache* pages = nullptr;
    std::array<UiDuplicateRewardItem*, 4> boxes {};
    UiDuplicateBoxAwardTip* boxTip = nullptr;
    UiResourceItemNode* resources = nullptr;
    engine::Widget* btnLeft = nullptr;
    engine::Widget* btnRight = nullptr;
    engine::Widget* btnSweep = nullptr;
    engine::Widget* btnReset = nullptr;
    engine::Widget* imgSweepLock = nullptr;
    engine::ImageView* imgResetTimes = nullptr;
    std::array<engine::Node*, 2> dots {}; // a box, or a star, waits in an earlier chapter
    bool isChromeHidden = false; // while the pages turn
};
