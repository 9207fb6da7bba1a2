#pragma once

#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Ui/Common/Cells/RowPool.h"
#include "Game/Ui/MercenaryPanel/Posts.h"

class UiCountryWarMercenaryBorrowListItem;

/// A hero that another player hires out.
class UiCountryWarMercenaryBorrowItem : public ClickableHeroCell<UiCountryWarMercenaryBorrowItem> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMercenaryBorrowItem.csb";

    void onInit() override;
    virtual bool getSelected() const { return imgSelected->isVisible(); }
    virtual void setSelected(bool selected);
    const MercenaryHero& getBorrowData() const { return hero; }
    void setBorrowData(const MercenaryHero& mercenary);
    void setListItem(UiCountryWarMercenaryBorrowListItem* owner) { row = owner; }

private:
    engine::Node* imgSelected = nullptr;
    engine::Text* txtOwner = nullptr;
    engine::Text* txtFighting = nullptr;
    engine::Text* txtHires = nullptr;
    UiCountryWarMercenaryBorrowListItem* row = nullptr;
    MercenaryHero hero {};
};

/// Five mercenaries, who can be picked at once. Only the cells that show count.
class UiCountryWarMercenaryBorrowListItem : public HeroCellRow<UiCountryWarMercenaryBorrowItem, 5> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMercenaryBorrowListItem.csb";

    void onInit() override;
    /// They take the place of all that was picked; unticking a row drops all.
    void handleWholeRowSelected(bool on);
    void updateCheckBox();
    void handleCheckBoxWholeRowChange() { updateCheckBox(); }

private:
    std::vector<UiCountryWarMercenaryBorrowItem*> getShownCells() const;

    engine::CheckBox* checkBox = nullptr;
};

class UiCountryWarMercenaryBorrowListItemCache
    : public RowPool<UiCountryWarMercenaryBorrowListItemCache, UiCountryWarMercenaryBorrowListItem, 5> { };

/// Hires up to five mercenaries for the attack on a slot. The handler keeps the choice for the formation.
class UiCountryWarMercenaryBorrowPanel : public HeroGridPanel<UiCountryWarMercenaryBorrowListItem> {
public:
    virtual int getCityID() const { return cityId; }
    virtual void setCityID(int id) { cityId = id; }
    virtual int getSlotID() const { return slotId; }
    virtual void setSlotID(int id) { slotId = id; }
    virtual void refreshList();

    void onSelected(int key, bool selected);
    static bool isInSelected(int key);
    static int getNumOfSelecedHero();
    static void clearSelectedHero();
    void freeListView() { rows->freeAllItem(); }

private:
    void bindMembers() override;
    void onShow() override;
    void onRevMercenaryData();

    void fillRow(UiCountryWarMercenaryBorrowListItem* row, int index);
    void toggle(UiCountryWarMercenaryBorrowItem* cell);
    void askAgain();
    void cancel();
    void hire();

    engine::Widget* btnOk = nullptr;
    int cityId = -1;
    int slotId = -1;
    std::vector<MercenaryHero> offers;
};
