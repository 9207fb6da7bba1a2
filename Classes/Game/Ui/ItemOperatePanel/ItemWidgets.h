#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"

// How an item is described wherever it is shown.

/// The widgets of one property. Those that a layout lacks are null.
struct PropertyLine {
    /// At the item's level. False, and nothing drawn, for a second property that the item lacks.
    bool show(const HeldItem& item, int number) const;
    /// The same as the table has it.
    bool showBase(const ItemConfig& config, int number) const;

    engine::Text* name = nullptr;
    engine::ImageView* icon = nullptr;
    engine::Text* value = nullptr;
};
/// Hidden for an item without masters.
void showMasters(RichTextEx* label, const ItemConfig& config);
/// The icon hides while nobody wears the item, and with it the label, its child.
void showWearer(engine::Node* icon, engine::Text* label, const ItemEntry& item);

/// The entries of a filter, by the kinds of hasPropertyKind().
inline constexpr const char* kPropertyKindEntries[] = { "txt_property_strength", "txt_property_ruse",
    "txt_country_mility", "txt_property_strength_mility", "txt_country_rose_mility", "txt_property_all" };

/// An item as the table has it. It is bound to the root of a page.
class UiItemDetails : public UiBindComponent {
public:
    void onInit() override;
    void showItem(const ItemConfig& item);

private:
    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtDesc = nullptr;
    RichTextEx* txtMasters = nullptr;
    std::array<PropertyLine, 2> properties {};
};

/// The big view of an item. One that cannot be found leaves it as it was.
class UiItemBigShow : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperateBigShow.csb";

    void onInit() override;
    virtual int getItemID() const { return itemId; }
    virtual void setItemID(int id);
    void clear() { setItemID(-1); }

    void playLvlupEffect() { playEffect("animation_item_lvlup"); }
    void playEffectOnly() { playEffect("animation_item_lvlup"); }
    void playAdvanceEffect() { playEffect("animation_item_advance"); }
    void playSoulEffect() { playEffect("animation_item_hc"); }

private:
    void playEffect(const char* animation);

    engine::ImageView* imgItem = nullptr;
    engine::ImageView* imgGrade = nullptr;
    engine::ImageView* imgDegree = nullptr;
    engine::Text* txtLevel = nullptr;
    UiBindComponent* effect = nullptr;
    int itemId = -1;
};
