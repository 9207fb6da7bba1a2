/*
 * Declares the cell, the row of six and the panel for calling allies. A cell keeps its own copy of
 * the ally's record, so it does not depend on the pool after it is filled, while the panel holds
 * the limit and reads the pool and the count from the handler.
 */
#pragma once

#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Ui/MercenaryPanel/Posts.h"

class UiCountryWarSupportSelectItem : public ClickableHeroCell<UiCountryWarSupportSelectItem> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSupportSelectItem.csb";

    void onInit() override;
    // The visibility of the mark is the whole selected state, with no flag beside it. Both
    // accessors need onInit to have run, as the pointer is null before.
    virtual bool getSelected() const { return imgSelected->isVisible(); }
    virtual void setSelected(bool selected) { imgSelected->setVisible(selected); }
    const SupportHero& getSupportData() const { return hero; }
    void setSupportData(const SupportHero& ally); // he is not selected

private:
    engine::Node* imgSelected = nullptr;
    SupportHero hero {};
};

struct UiCountryWarSupportSelectListItem : HeroCellRow<UiCountryWarSupportSelectItem, 6> {
    static constexpr const char* kLayout = "ui/countryWar/countryWarSupportSelectListItem.csb";
};

/// The pool from which the player calls allies, for a ticket.
class UiCountryWarSupportSelectPanel : public HeroGridPanel<UiCountryWarSupportSelectListItem> {
public:
    virtual void refreshList();
    void refreshSupportInfo();
    void flushListItemSelected();

private:
    void bindMembers() override;
    void onShow() override;
    // Sizes the list only; the figures need a call of refreshSupportInfo.
    void refresh() override { refreshList(); }
    void onRevSupportPoolData();
    void calculateSelectLimit() { selectLimit = 0; }
    void toggle(UiCountryWarSupportSelectItem* cell) const;
    void callAllies() const;

    engine::Widget* btnSelect = nullptr;
    int selectLimit = 0;
};
