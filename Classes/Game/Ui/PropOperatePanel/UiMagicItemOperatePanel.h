/*
 * Declares the bag's window and the numbers of its tabs. The panel owns the choice of tab, and the
 * page of props asks for it through getObjStyle, so the two need not be kept in step by hand.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

class UiHandBookHeroPage;
class UiHandBookItemPage;
class UiMagicItemOperatePage;
class UiResourceItemWithProgress;

// The values are also the positions of the tab buttons and the number stored with the user, so
// reordering them means changing bindMembers too.
enum BagTab { kSoulTab, kPieceTab, kResourceTab, kSpeedupTab, kBoxTab, kOtherTab };

/// The bag: all that the player holds besides heroes and equipment. It opens on the tab that was shown last.
class UiMagicItemOperatePanel : public UiTemplate {
public:
    enum Button { kMoreGold, kMoreCoins, kClose };

    void onRefreshByTab(int tab);
    void refreshPage();
    void onClickedBtn(int which);
    int getObjStyle() const { return objStyle; }
    // Null while the bag is closed.
    UiMagicItemOperatePage* getMagicItemPage() const { return propPage; }
    UiHandBookItemPage* getPiecePage() const { return piecePage; }
    UiHandBookHeroPage* getSoulPage() const { return soulPage; }

private:
    // The bag is not hidden when another panel covers it.
    void loadUiTypeConfiguration() override { setStyle({ .hideWhenCovered = false }); }
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("node_RC"); }
    void onShow() override;

    void onRedDotRefresh();
    void onRecvPlayerStateAttr();

    UiTabs* tabs = nullptr;
    UiMagicItemOperatePage* propPage = nullptr;
    UiHandBookHeroPage* soulPage = nullptr;
    UiHandBookItemPage* piecePage = nullptr;
    // Five, as many as kStocks has entries.
    std::array<UiResourceItemWithProgress*, 5> stocks {};
    engine::Text* txtGold = nullptr;
    engine::Text* txtCoin = nullptr;
    engine::Node* soulDot = nullptr;
    engine::Node* pieceDot = nullptr;
    engine::Node* boxDot = nullptr;
    engine::Node* otherDot = nullptr;

    // A BagTab. The starting value holds only until onShow calls onRefreshByTab.
    int objStyle = kResourceTab;
};
