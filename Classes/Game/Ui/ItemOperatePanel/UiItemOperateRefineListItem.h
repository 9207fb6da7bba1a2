#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"

class UiGoodsItem;

/// An item that may be used up for another. A tap tells the row's index to the page that is its source.
class UiItemOperateRefineListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperateRefineListItem.csb";
    enum Source { kLevelUpList, kAdvanceList };

    void onInit() override;
    void onClose() override;
    virtual bool getSelected() const { return selected; }
    virtual void setSelected(bool on) { selected = on; }
    void setSource(int list) { source = list; }
    void setItemID(int id);

private:
    void onClicked();

    UiGoodsItem* cell = nullptr;
    engine::Text* txtName = nullptr;
    RichTextEx* txtMasters = nullptr;
    std::array<engine::Text*, 2> txtProperties {};
    std::array<engine::ImageView*, 2> imgProperties {};
    engine::ImageView* imgGenre = nullptr;
    engine::Node* lockMask = nullptr;
    int source = -1;
    bool selected = false;
};
