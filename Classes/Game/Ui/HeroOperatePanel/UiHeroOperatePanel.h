#pragma once

#include "Game/Framework/UiTemplate.h"

class UiBindComponent;
class UiHeroOperateHeroEquipmentsPage;
class UiHeroOperateHeroPage;
class UiResourceItemNode;
struct HeroEntry;

/// One hero, with the pages on which he is looked at, grows and is dressed. Its opener chooses page and hero.
class UiHeroOperatePanel : public UiTemplate {
public:
    enum UiType { kAttributes, kLevelUp, kAdvance, kRelations, kEquipment, kTactic };
    enum Button {
        kAttributesTab,
        kRelationsTab,
        kEquipmentTab,
        kTacticTab,
        kAdvanceTab,
        kLevelUpTab,
        kClose,
        kPrevious,
        kNext
    };

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("node_RC"); }
    void onShow() override;
    void refresh() override;
    void onClose() override;
    void saveRunningData() override;
    void revertRunningData() override;

    /// Whether the arrows walk the roster's order backwards.
    virtual bool getSortedFromLow() const { return sortedFromLow; }
    virtual void setSortedFromLow(bool fromLow) { sortedFromLow = fromLow; }
    /// With an offset the hero comes in from that side.
    void setHeroID(int id, int offset);
    /// The page that is redrawn when the hero changes. The five below leave that to their caller.
    void setUiType(int type) { uiType = type; }
    void showHeroIntroduce(int view);
    void showHeroLvlup();
    void showHeroAdvance();
    void showEquipments(int slot);
    void showHeroTactic();
    /// Lets the roster's filters, and so the arrows, admit every hero.
    void resetHeroListTabs();

    void onClickedBtn(int button);
    void setBtnSelected(int button);
    bool isTabSelected(int button) const;
    bool isEquipStrengthenTipsVisible() const;
    /// A step of 0 only sets the arrows.
    void nextHero(int step);
    void refreshTips();
    void refreshPageWithOffset(int step);

    // Null until they have been shown.
    UiHeroOperateHeroPage* getHeroPage() const;
    UiHeroOperateHeroEquipmentsPage* getEquipmentsPage() const;

private:
    template <class Page> Page* makePage(const char* name);
    template <class Page> Page* showPage(const char* name, int titleText, int tab);
    void showPageOfType(int type);
    void redrawPage(bool spinsWheel);
    void stopWheel();
    void onHeroRefresh(const HeroEntry& hero);

    UiPages* pages = nullptr;
    engine::Node* pageHost = nullptr;
    UiTabs* tabs = nullptr;
    engine::Widget* btnPrevious = nullptr;
    engine::Widget* btnNext = nullptr;
    engine::Widget* btnHelp = nullptr;
    UiResourceItemNode* resources = nullptr;
    engine::BitmapText* fntTitle = nullptr;
    engine::Node* dotAdvance = nullptr;
    engine::Node* dotEquipment = nullptr;
    engine::Node* dotLevelUp = nullptr;

    int uiType = kAttributes;
    int heroId = -1;
    int savedUiType = kAttributes;
    int savedHeroId = -1;
    bool sortedFromLow = false;
};
