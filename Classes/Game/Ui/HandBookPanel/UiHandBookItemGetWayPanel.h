#pragma once

#include "Game/Ui/HandBookPanel/UiHandBookGetWayPanel.h"

class UiHandBookItemSingleItem;

/// Where an item and its pieces can be got.
class UiHandBookItemGetWayPanel : public UiHandBookGetWayPanel {
public:
    void setPieceType(int itemType) { showType(itemType); }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void refresh() override;

private:
    UiHandBookItemSingleItem* icon = nullptr;
    engine::Node* txtNoWay = nullptr;
};
