/*
 * Declares the cell for one tickable hero and the row that holds eight of them. A cell keeps its
 * hero's id, its place in the whole list and its tick. The tick merely mirrors the selection,
 * which the panel owns.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiHeroRectangeItem;

/// A hero who can be ticked in the selection panel.
class UiHeroSelectSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroSelectPanel/heroSelectSingleItem.csb";

    void onInit() override;
    void onHide() override;
    virtual int getHeroID() const { return heroId; }
    virtual bool getSelected() const { return isSelected; }
    virtual int getItemIndex() const { return itemIndex; }
    virtual void setItemIndex(int index) { itemIndex = index; }
    void setHeroID(int id);
    void setSelected(bool selected);
    void reset();

private:
    UiHeroRectangeItem* portrait = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::ImageView* imgFollower = nullptr;
    engine::Node* tick = nullptr;
    int heroId = -1;
    int itemIndex = -1;
    bool isSelected = false;
};

/// A row of them.
class UiHeroSelectListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroSelectPanel/heroSelectListItem.csb";

    void onInit() override;
    // A negative index takes the path that resets the cells, so a closed row keeps no hero or
    // tick.
    void onClose() override { setItemIndex(-1); }
    void setItemIndex(int index) override;

    // The size also sets the numbering: a cell's place is the row index times 8 plus its position.
    std::array<UiHeroSelectSingleItem*, 8> cells {};
};
