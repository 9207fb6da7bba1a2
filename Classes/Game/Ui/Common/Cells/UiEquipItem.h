/*
 * Declares a cell that remembers a hero and a slot and redraws when either is set, so the two may
 * come in any order. Drawing by item id or by type leaves both ids alone: the getters then do not
 * describe the picture, and the next redraw goes back to the hero's own item.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CellEffect.h"

struct ItemConfig;
struct ItemEntry;

/// One of a hero's four equipment slots: weapon, armour, horse, book.
class UiEquipItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/equipItem.csb";
    using ClickCallback = std::function<void(UiEquipItem* cell)>;

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    virtual int getEquipSlotID() const { return slotId; }
    virtual void setEquipSlotID(int id);
    // Keeps the slot id and the selection, as only the hero changes.
    void clear() { setHeroID(-1); }

    void setEquipByID(int itemId);
    void setEquipByType(int itemType, int level, int advance);
    void setItemGenre(int genre); // the empty slot's picture
    void setSelected(bool on);
    bool isSelected() const { return selected; }
    // Read at the next change of selection: an effect that already plays goes on until the cell is
    // deselected.
    void enableSelectEffect(bool on) { showsSelection = on; }
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }

private:
    void redraw();
    void hideItem();
    void drawEntry(const ItemEntry* entry);
    void drawItem(const ItemConfig& item, int level, int advance);

    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgSlot = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgAdvance = nullptr;
    engine::Text* txtLevel = nullptr;
    CellEffect selectEffect;

    int heroId = -1;
    int slotId = -1;
    bool selected = false;
    bool showsSelection = true;
    ClickCallback onClick;
};
