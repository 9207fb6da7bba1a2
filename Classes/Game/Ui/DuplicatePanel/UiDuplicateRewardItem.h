#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiAwardItem;
class UiDuplicateAnimations;

/// One of a chapter's four star boxes. A tap opens it when it is ready, and else tells what it holds.
class UiDuplicateRewardItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateRewardItem.csb";

    void onInit() override;
    void setItemIndex(int index) { itemIndex = index; }
    int getItemIndex() const { return itemIndex; }
    void clear() { itemIndex = -1; }
    void refreshUi(int chapter);
    int getState(int chapter) const; // StageBox
    engine::Widget* getLayoutTouch() const { return layoutTouch; }

private:
    void onClicked();
    void receiveAwardSuccess();
    void playEffect(const char* name, bool loop, int zOffset);

    engine::ImageView* imgBox = nullptr;
    engine::Text* txtStars = nullptr;
    engine::Widget* layoutTouch = nullptr;
    UiDuplicateAnimations* effect = nullptr;
    int itemIndex = -1;
    int shownChapter = 0;
};

/// What a star box holds, and how many stars it takes.
class UiDuplicateBoxAwardTip : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateRewardTips.csb";

    void onInit() override;
    void setRewardId(int awardId, int stars);

private:
    std::array<UiAwardItem*, 4> awards {};
    std::array<engine::Text*, 4> txtNames {};
    engine::Text* txtTip = nullptr;
};
