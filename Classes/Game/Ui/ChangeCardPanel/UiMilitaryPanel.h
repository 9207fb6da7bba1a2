#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiHeroChangeCardPage;
class UiHeroCompositeCardPage;
class UiHeroDeGradeCardPage;
class UiHeroDeLevelCardPage;
class UiItemChangeCardPage;
class UiItemCompositePage;
class UiItemDeLevelCardPage;
class UiItemDegreeCardPage;

/// One tab of the card exchange.
class UiMilitaryCategoryItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/changeCard/militaryCategoryItem.csb";
    using ClickCallback = std::function<void(UiMilitaryCategoryItem* row)>;

    void onInit() override;
    void setMilitaryInfo(int id, const std::string& caption);
    int getTabId() const { return tabId; }
    void setSelected(bool isSelected);
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }

private:
    engine::Widget* btnTab = nullptr;
    engine::Text* txtCaption = nullptr;
    int tabId = -1;
    ClickCallback onClick;
};

/// The card exchange: exchanges, combines and steps back heroes and items. The table says which tabs it has.
class UiMilitaryPanel : public UiTemplate {
public:
    enum Category { kHeroCards = 0, kItemCards = 1 };
    enum Tab {
        kHeroChangeTab = 1,
        kHeroRebirthTab = 2,
        kHeroCompositeTab = 3, // and the next two, by degree
        kHeroDeLevelTab = 6,
        kHeroDegradeTab = 7,
        kItemLowChangeTab = 8,
        kItemHighChangeTab = 9,
        kItemCompositeTab = 10, // likewise
        kItemDeLevelTab = 13,
        kItemDegradeTab = 14,
    };

    void onSelectMilitaryType(int category);
    void refreshTabList();
    void onClickedTab(int tabId);
    void hideAllPages();
    void clearDegradePage(); // if there is one

    // Each is null until its tab has been opened, and again when the panel closes.
    UiHeroChangeCardPage* m_pHeroChangePage = nullptr;
    UiHeroChangeCardPage* m_pHeroRebornPage = nullptr;
    UiHeroCompositeCardPage* m_pHeroCompositePage = nullptr;
    UiHeroDeLevelCardPage* m_pHeroDeLevelPage = nullptr;
    UiHeroDeGradeCardPage* m_pHeroDegradePage = nullptr;
    UiItemChangeCardPage* m_pItemLowChangePage = nullptr;
    UiItemChangeCardPage* m_pItemHighChangePage = nullptr;
    UiItemCompositePage* m_pItemCompositePage = nullptr;
    UiItemDeLevelCardPage* m_pItemDeLevelPage = nullptr;
    UiItemDegreeCardPage* m_pItemDegradePage = nullptr;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override;
    void onShow() override;
    void onClose() override;

private:
    template <class Page> Page* reveal(Page*& slot, int number = 0);
    void showPage(int tabId);
    void showHeroChange(UiHeroChangeCardPage*& slot, int pageType);
    void showItemChange(UiItemChangeCardPage*& slot, int pageType);
    void onChangeCardResult();

    UiTabs* categories = nullptr;
    engine::ListView* tabList = nullptr;
    UiPages* pages = nullptr;
    int militaryType = kHeroCards;
    int shownTab = -1;
    bool isOutdated = false; // since the line was lost
};

/// Open or not: what counts is whether it has the page.
UiMilitaryPanel* findMilitaryPanel();
