#pragma once

#include "Game/Ui/Common/Cells/CardRow.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"

// The rows in which the pages list the player's cards.

class UiHeroDegradeListItem : public CardRow<UiHeroSelectItem, 4> {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroDegradeListItem.csb";
    const char* cellNames() const override { return "hero_%d"; }
};

/// A tapped hero leaves this list, so his cell is never marked.
class UiHeroCompositeListItem : public UiHeroDegradeListItem {
public:
    void onInit() override
    {
        UiHeroDegradeListItem::onInit();
        for (UiHeroSelectItem* cell : cells)
            cell->setSelectable(false);
    }
};

class UiItemChangeDegreeListItem : public CardRow<UiGoodsItem, 4> {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemChangeDegreeListItem.csb";
};
