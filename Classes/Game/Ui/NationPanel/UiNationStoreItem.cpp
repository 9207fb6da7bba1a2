/*
 * Shows one offer of the store and requests its purchase. setItemIndex() copies the id and the
 * price out of the shared goods list, so buy() uses what the cell showed, even if the list has
 * changed since. A sold offer stays in place, greyed and with its button disabled.
 */
#include "Game/Ui/NationPanel/UiNationStoreItem.h"

#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/NationPanel/NationWords.h"

void UiNationStoreListItem::onClose()
{
    for (UiNationStoreItem* cell : cells)
        cell->clear();
}

void UiNationStoreItem::onInit()
{
    bindTouchArea(btnBuy, "btn_buy", [this] { buy(); }, kClickSound);
    bind(txtName, "txt_name");
    bind(txtBuyer, "txt_buyer");
    bind(txtPrice, "txt_consume_cur");
    bind(txtFullPrice, "txt_consume_original");
    bind(imgSold, "img_bg_buyer");
    bind(imgLowest, "img_lowest");
    bind(imgCurrency, "img_money_discount_consume");
    bindPart(award, "awardItem");
    // The layout's position is kept because showPrice() moves the text; shifting from the current
    // position would add up with each refresh.
    priceX = txtPrice->getPositionX();
}

void UiNationStoreItem::clear()
{
    static constexpr int kRestingFrame = 5;
    gotoFrameAndPause(kRestingFrame);
}

void UiNationStoreItem::setItemIndex(int index)
{
    static constexpr int kSoldOpacity = 153;
    const NationGoods* goods = nations().storeGoods.getByIndex(index);
    if (!goods)
        return;
    goodsId = goods->goodsId;
    price = goods->price;
    showAward(award, goods->award);
    setText(txtName, award->getAwardName());
    setText(txtBuyer, goods->buyer);
    showPrice(*goods);
    clear();
    const bool isSold = goods->isSold == 1;
    txtName->setOpacity(isSold ? kSoldOpacity : 255);
    imgSold->setVisible(isSold);
    btnBuy->setEnabled(!isSold);
    HelperUtils::setSpriteGray(award->getBoundNode(), isSold);
}

void UiNationStoreItem::showPrice(const NationGoods& goods)
{
    const bool isLowered = goods.listPrice > goods.price;
    setText(txtFullPrice, goods.listPrice);
    setText(txtPrice, goods.price);
    txtFullPrice->setVisible(isLowered);
    // Listed at 100 and sold at 80, both prices show and this one moves 30 to the right. At 100
    // and 100 it stands alone, 10 to the left, with the currency icon.
    txtPrice->setPositionX(priceX + (isLowered ? 30.f : -10.f));
    imgCurrency->setVisible(goods.price == goods.listPrice);
    imgLowest->setVisible(goods.price == goods.lowestPrice);
}

void UiNationStoreItem::buy() const
{
    if (!HelperUtils::checkPlayerRes(kAwardMoney, kJade, price, true))
        return;
    nations().requestBuyNationStoreItem(goodsId);
    beginWait();
}
