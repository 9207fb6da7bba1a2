#pragma once

#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"

class UiGoodsItem;

/// An item, perhaps beside the one that a hero wears in its place, and what can be done with it. The deeds are those of
/// the hero window's equipment page.
class UiHeroOperateEquipmentTips : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateEquipmentTips.csb";

    void onInit() override;
    /// For what the hero wears in a slot.
    void showEquipItemStyle(int wearerId, int genre);
    /// For an item of a list. The placement chooses between the layout's two arrangements: 1 or more, and below.
    void showListItemStyle(int wearerId, int itemId, int placement);
    void setBgContent1(const ItemEntry* item) { showItem(sides[0], item); }
    void setBgContent2(const ItemEntry* item) { showItem(sides[1], item); }

private:
    struct Side {
        engine::Node* node = nullptr;
        UiGoodsItem* cell = nullptr;
        RichTextEx* txtMasters = nullptr;
    };
    Side bindSide(const char* name);
    static void showItem(const Side& side, const ItemEntry* entry);
    void begin(int wearerId, int genre, int itemId);
    void levelUp();
    void equip();
    void unequip();

    std::array<Side, 2> sides {};
    engine::Widget* btnEquip = nullptr;
    engine::Widget* btnReplace = nullptr;
    engine::Widget* btnUnequip = nullptr;
    int listItemId = -1; // in the style of a list
    int slotGenre = -1; // in the style of a slot
    int heroId = -1;
};
