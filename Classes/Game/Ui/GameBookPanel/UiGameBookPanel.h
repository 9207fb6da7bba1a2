#pragma once

#include "Game/Framework/UiTemplate.h"

class UiGameBookTabItem;

/// Explains the game: a tree of chapters, of which one is unfolded, and a page. It is empty until its opener chooses.
class UiGameBookPanel : public UiTemplate {
public:
    /// Opens the page about a panel; the location tells its help buttons apart.
    void setUiKind(int uiKind, int location);
    void showGameBook(int group, int item);
    void onclickTab(const UiGameBookTabItem* tab);

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onClose() override { tabs.clear(); }

    void initTabData();
    bool isOfCurrentGroup(const UiGameBookTabItem& tab) const;
    void refreshTabShowState(bool open);
    void updateTabListView(bool open);
    int getTabInnerContainerHeight(int group, bool open) const;
    int getClickTabItemPosY(bool open) const;
    void refreshTabClickState();

    void refreshContentPage();
    void showContentPageByCSB(const std::string& path);
    void showContentPageByCSV(int contentGroup);
    void addContentGap(int height);
    void addSectionTitle(const std::string& title);
    void addParagraph(const std::string& text, bool isBullet);
    engine::Widget* addPageItem(float height);

    engine::ScrollView* tree = nullptr;
    engine::ListView* page = nullptr;
    std::vector<UiGameBookTabItem*> tabs; // in the order of their table; the tree owns them
    int currentGroup = 0;
    int currentItem = 0;
};
