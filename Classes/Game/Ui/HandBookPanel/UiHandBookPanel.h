#pragma once

#include "Game/Framework/UiTemplate.h"

class UiHandBookHeroPage;
class UiHandBookItemPage;

/// The pages of souls and of pieces in a window of their own.
class UiHandBookPanel : public UiTemplate {
public:
    enum Button { kClose = 0, kHeroTab = 1, kItemTab = 2 };

    UiHandBookHeroPage* getHeroPage() const { return heroPage; } // null while it is closed
    UiHandBookItemPage* getItemPage() const { return itemPage; }
    void onClickedBtn(int button);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    UiHandBookHeroPage* heroPage = nullptr;
    UiHandBookItemPage* itemPage = nullptr;
    UiTabs* tabs = nullptr;
    engine::Node* heroDot = nullptr;
    engine::Node* itemDot = nullptr;
    int currentTab = kHeroTab; // for the next opening too, unless the close button ended this one
};
