/*
 * An award cell that stays hidden until setAward brings an award with a type above 0.
 */
#include "Game/Ui/ShopPanel/ShopCells.h"

#include "Game/Ui/Common/Cells/AwardRow.h"

void UiShopAwardCell::onInit()
{
    bindPart(award, "awardItem");
    hide();
}

void UiShopAwardCell::setAward(int type, int id, int count)
{
    showAward(award, { type, id, count });
    setVisible(type > 0);
}
