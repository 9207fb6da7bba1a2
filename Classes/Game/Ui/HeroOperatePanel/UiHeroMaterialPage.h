#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"

class RollNumberAction;
class UiHeroOperateHeroListItem;
class UiHeroRectangeItem;
class UiHeroSummary;

/// A page on which a hero grows by others: his attributes now and after, five slots, and the list from which they are
/// filled. It never counts as shown, so onShow() runs at every show() and it hears the bus while it is hidden.
class UiHeroMaterialPage : public UiBindComponent {
public:
    void onShow() override;
    void onHide() override { stopObserving(); }
    /// Another hero empties the slots.
    void setHeroID(int id);
    bool isInSelected(int materialId) const;
    virtual void refresh() = 0;

protected:
    void bindMaterialPage(int rowSource, const char* emptyNote);
    /// After the player has taken a hero out of a slot.
    virtual void onSlotEmptied() = 0;
    void clearSlots();
    std::array<int, kMaterialSlots> getSlotIds() const; // -1 for an empty one
    /// With what he would have at that level and grade; at his own, the present values again.
    void showHero(const HeldHero& hero, int levelAfter, int gradeAfter);
    /// The player's own heroes other than the page's, those in the slots and those who march in a group.
    bool isAvailable(const HeroEntry& hero) const;
    void showMaterials(std::vector<int> heroIds);
    /// The hero of a row; null when he cannot be used, of which the player is told.
    const HeroEntry* takeFromRow(int row) const;
    /// Into the first empty one of so many slots.
    bool putIntoSlot(int materialId, int slotCount);

    int heroId = -1;
    UiHeroSummary* summary = nullptr;
    std::array<UiHeroRectangeItem*, kMaterialSlots> slots {};
    std::vector<int> materialIds;

private:
    struct Number {
        engine::Text* label = nullptr;
        RollNumberAction* roll = nullptr;
    };
    Number bindNumber(engine::Node* row, const char* name);
    void onClickedSlot(UiHeroRectangeItem* slot);

    engine::Text* txtLevel = nullptr;
    std::array<std::array<Number, 2>, 5> attributes {}; // before and after
    UiList<UiHeroOperateHeroListItem>* rows = nullptr;
};
