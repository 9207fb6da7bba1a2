#pragma once

#include "Game/Ui/Common/Cells/UiCellRow.h"

class UiAwardItem;

/// An award with an ornament around it.
class UiShopAwardCell : public UiBindComponent {
public:
    void onInit() override;
    /// It hides for an award without a type.
    void setAward(int type, int id, int count);

private:
    UiAwardItem* award = nullptr;
};

/// Each of a row's awards keeps its place, also behind an empty one.
template <class Cells, class Row> void showAwardsInPlace(const Cells& cells, const Row& row)
{
    for (size_t i = 0; i < std::size(cells); ++i)
        cells[i]->setAward(row.awardType[i], row.awardParam[i], row.awardCount[i]);
}
