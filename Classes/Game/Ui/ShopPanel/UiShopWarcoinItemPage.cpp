/*
 * Fits the show book's item cells and catalogue to the shop: a cell adds a VIP mark to what its
 * base shows, and a tap goes to the shop's own page.
 */
#include "Game/Ui/ShopPanel/UiShopWarcoinItemPage.h"

#include "Game/Data/ItemTables.h"
#include "Game/Ui/ChangeCardPanel/CardHolders.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/UiShopWarcoinPanel.h"

void UiShopWarcoinItemSingleItem::onInit()
{
    UiShowBookItemSingleItem::onInit();
    bind(imgVip, "img_viplevel");
}

void UiShopWarcoinItemSingleItem::refresh()
{
    UiShowBookItemSingleItem::refresh();
    if (const auto* item = findConfig<ItemConfig>(getItemType()))
        loadVipMark(imgVip, item->vip);
}

// The base would look for the book's panel, which need not be open here.
void UiShopWarcoinItemSingleItem::choose() const
{
    if (const auto* shop = findOpenPanel<UiShopWarcoinPanel>())
        shop->getItemPage()->setItemType(getItemType());
}

void UiShopWarcoinItemPage::onInit() { bindCatalogue<UiShopWarcoinItemListItem>(); }
