/*
 * Keeps an item only by its id and looks it up again whenever the row is drawn or tapped. The
 * hero's id decides how the wearer is worded and whether a tap has an effect.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"

class UiGoodsItem;

/// An item of the equipment page's list. A tap puts it on the hero.
class UiHeroOperateEquipmentListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateEquipmentListItem.csb";

    void onInit() override;
    void onClose() override;
    // Does not redraw, so it belongs before setItemID(), which does.
    void setHeroID(int id) { heroId = id; }
    void setItemID(int id);
    int getItemID() const { return itemId; }
    // Only stores the mark; the row looks the same until someone acts on it.
    void setSelected(bool on) { selected = on; }
    bool getSelected() const { return selected; }
    void refresh();

private:
    void onClicked() const;

    UiGoodsItem* cell = nullptr;
    engine::Text* txtName = nullptr;
    RichTextEx* txtMasters = nullptr;
    std::array<PropertyLine, 2> properties {};
    engine::Text* txtWearer = nullptr;
    engine::Node* imgWearer = nullptr;
    int itemId = -1;
    int heroId = -1;
    bool selected = false;
};
