#pragma once

#include "Game/Framework/UiTemplate.h"

class UiItemOperateAdvancePage;
class UiItemOperateLevelUpPage;

/// One item, with the pages on which it grows. Its opener names item and page, in either order.
class UiItemLevelUpPanel : public UiTemplate {
public:
    enum Button { kClose, kLevelUpTab, kAdvanceTab, kPrevious, kNext };

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("node_RC"); }
    void refresh() override;
    void saveRunningData() override { saved = shown; }
    void revertRunningData() override;

    // The bag's filters, by which the arrows walk.
    virtual int getGeneFilterType() const { return shown.genre; }
    virtual void setGeneFilterType(int genre) { shown.genre = genre; }
    virtual int getPropertyFilterType() const { return shown.propertyKind; }
    virtual void setPropertyFilterType(int kind) { shown.propertyKind = kind; }

    void setItemID(int itemId);
    void showLevelUpPage() { showPage(true); }
    void showAdvancePage() { showPage(false); }
    /// A step of 0 only sets the arrows.
    void nextItem(int step);
    void onClickedBtn(int button);

private:
    void showPage(bool isLevelUp);

    struct Shown {
        int itemId = -1;
        int genre = -1;
        int propertyKind = -1;
    };
    Shown shown;
    Shown saved;

    std::array<engine::Widget*, 5> buttons {};
    std::array<engine::Node*, 3> levelUpCaptions {}; // shown with that page
    std::array<engine::Node*, 3> advanceCaptions {};
    UiItemOperateLevelUpPage* levelUpPage = nullptr;
    UiItemOperateAdvancePage* advancePage = nullptr;
};

/// On the level-up page, with arrows that walk the whole bag.
void openItemLevelUp(int itemId);
