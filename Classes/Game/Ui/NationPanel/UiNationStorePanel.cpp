/*
 * Shows the nation's goods in a grid, with the player's points and rate. onShow() registers its
 * observers before it sends the request, then draws the goods already held while the answer is
 * awaited; the answer runs refreshList() again. The second tick keeps the points and the rate
 * current.
 */
#include "Game/Ui/NationPanel/UiNationStorePanel.h"

#include "Game/Data/MallTables.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/Common/Resources/UiResourceItem.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationStoreItem.h"

static const RegisterUi<UiNationStorePanel> kRegistration(kUiNationStorePanel);

void UiNationStorePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene,
        .hideWhenCovered = false,
        .adaptIPhoneX = true,
        .sheets = { "ui/shopPanel/shopPanel.plist" } });
}

void UiNationStorePanel::bindMembers()
{
    bindClose();
    bind(txtPoints, "txt_buy_point");
    bind(txtRate, "txt_buy_rate");
    // The index counts cells, not rows: with five cells to a row, index 7 is the third cell of the
    // second row.
    bindGrid(rows, "list_item", [](UiNationStoreItem* cell, int index) { cell->setItemIndex(index); },
        { .gradual = true, .emptyNote = "img_empty" });
    auto* purse = bindPart<UiResourceItem>("res_exploit", "ui/common/resourceItemLittle.csb");
    purse->refreshInfo(kAwardMoney, kJade, false);
    purse->show();
}

void UiNationStorePanel::onShow()
{
    observeAnswer(kNationStoreBought);
    observeAnswer(kNationStoreArrived, &UiNationStorePanel::onRecvStoreList);
    observe(kSecondTick, &UiNationStorePanel::onRefreshTimer);
    nations().requestNationStoreData();
    beginWait();
    refreshList();
}

void UiNationStorePanel::onHide()
{
    // Without a root there is no list to stop.
    if (getRootNode())
        rows->getListView()->stopAutoScroll();
}

void UiNationStorePanel::refreshList()
{
    rows->setCount(nations().storeGoods.getCount());
    // Points and rate are set here too, so they need not wait for the next tick.
    onRefreshTimer();
}

void UiNationStorePanel::onRefreshTimer()
{
    setText(txtPoints, player().getCounter(kCounterStorePoints));
    setText(txtRate, HelperUtils::strFromFloat(StorePriceConfig::GetPriceRate(), 0));
}
