/*
 * Shows the nation store's goods together with the player's store points and the price rate.
 * Binding asks the server for the goods, and the arriving answer recounts the list, while a tick
 * each second renews the two texts alone.
 */
#include "Game/Ui/ShopPanel/UiShopNationPage.h"

#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/NationPanel/UiNationStoreItem.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"

void UiShopNationPage::onInit()
{
    bind(txtPoints, "txt_buy_point");
    bind(txtRate, "txt_buy_rate");
    bindGrid(grid, "list_item", [](UiNationStoreItem* cell, int index) { cell->setItemIndex(index); },
        { .emptyNote = "img_empty" });
    HelperUtils::enableListViewScrollBar(grid->getListView());
    observeAnswer(kNationStoreBought);
    observeAnswer(kNationStoreArrived, &UiShopNationPage::refreshList);
    observe(kSecondTick, &UiShopNationPage::onRefreshTimer);
    nations().requestNationStoreData();
    beginWait();
    // Draws what is already held, so the page needn't stay empty until the answer comes.
    refreshList();
}

void UiShopNationPage::refreshList()
{
    onRefreshTimer();
    grid->setCount(nations().storeGoods.getCount());
}

void UiShopNationPage::onRefreshTimer()
{
    setText(txtPoints, shop::counter(kCounterStorePoints));
    setText(txtRate, HelperUtils::strFromFloat(StorePriceConfig::GetPriceRate(), 0));
}
