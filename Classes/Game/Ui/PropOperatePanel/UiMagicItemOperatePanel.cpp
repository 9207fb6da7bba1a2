/*
 * Runs the bag's window: six tabs, the stocks and money on top, and the red dots. A change of tab
 * goes through onRefreshByTab, which stores the tab, hides the three pages and lets refreshPage
 * show the right one. Souls and pieces have pages of their own; the other four tabs share
 * propPage, which asks this panel for the tab. onShow opens the stored tab and then listens for
 * the messages that change dots and stocks.
 */
#include "Game/Ui/PropOperatePanel/UiMagicItemOperatePanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/TipsManager.h"
#include "Game/Ui/Common/Resources/UiResourceItemWithProgress.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroPage.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemPage.h"
#include "Game/Ui/MainPanel/PlayerWidgets.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/UiMagicItemOperatePage.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"

static const RegisterUi<UiMagicItemOperatePanel> kRegistration(kUiMagicItemOperatePanel);

static constexpr int kNewProps = 4; // among the kinds of "new" marks
// Entry i belongs to stocks[i], so the order follows the layout's slots and the length has to
// match that array.
static constexpr struct {
    int type;
    int param;
} kStocks[] = { { 2, 1 }, { 2, 0 }, { 1, 3 }, { 1, 4 }, { 1, 5 } }; // soldiers, forage, wood, stone, iron

void UiMagicItemOperatePanel::bindMembers()
{
    bindClick("btn_gold_add", [this] { onClickedBtn(kMoreGold); });
    bindClick("btn_coin_add", [this] { onClickedBtn(kMoreCoins); });
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    // The layouts are a second place to click for the same two actions, without a sound.
    bindClick("layout_gold_add", [this] { onClickedBtn(kMoreGold); }, kNoSound);
    bindClick("layout_coin_add", [this] { onClickedBtn(kMoreCoins); }, kNoSound);
    // The index of a button is used as a BagTab, so the names have to stand in the order of that
    // enum: "btn_tip_box" at index 4 is kBoxTab.
    bindTabs(tabs,
        { "btn_tab_soul", "btn_tab_piece", "btn_tab_resource", "btn_tab_speed", "btn_tip_box", "btn_tip_other" },
        [this](int tab) { onRefreshByTab(tab); });
    bind(soulDot, "img_soul_new_tips");
    bind(pieceDot, "img_piece_new_tips");
    bind(boxDot, "img_box_new_tips");
    bind(otherDot, "img_tip_other");
    bind(txtGold, "txt_gold");
    bind(txtCoin, "txt_coin");
    getWidget("txt_magic_item_count")->setVisible(false);
    bindPart(propPage, "page_prop");
    bindPart(soulPage, "page_hero");
    bindPart(piecePage, "page_item");
    bindParts(stocks, "res_item_%d");
}

void UiMagicItemOperatePanel::onShow()
{
    // A stored value below 0 becomes kSoulTab, which is 0. The template argument is needed because
    // std::max cannot deduce one type from an int and an enum.
    onRefreshByTab(std::max<int>(user().getOpenMagicItemType(), kSoulTab));
    observe({ kPiecesChanged, kSoulsChanged, kSpecialPropArrived }, &UiMagicItemOperatePanel::onRedDotRefresh);
    observe({ kStateAttributesArrived, kEconomyChanged }, &UiMagicItemOperatePanel::onRecvPlayerStateAttr);
}

void UiMagicItemOperatePanel::onRefreshByTab(int tab)
{
    // Without a root node there are no widgets to change, so the tab is not stored either.
    if (!getRootNode())
        return;
    // Must be set before refreshPage, which chooses the page by it; propPage also reads it back
    // through getObjStyle to pick its props.
    objStyle = tab;
    user().setOpenMagicItemType(tab);
    tabs->select(tab);
    if (tab == kBoxTab)
        TipsManager::sharedConfigTipsManager()->openMagicPropBoxPage();
    propPage->hide();
    soulPage->hide();
    piecePage->hide();
    refreshPage();
}

// Shows the page of the current tab but hides none, so it suits a refresh of the same tab. To
// change the tab call onRefreshByTab, or two pages may be visible at once.
void UiMagicItemOperatePanel::refreshPage()
{
    if (!getRootNode())
        return;
    if (objStyle == kSoulTab) {
        soulPage->show();
    } else if (objStyle == kPieceTab) {
        piecePage->show();
    } else {
        propPage->show();
        propPage->refreshPage();
    }
    // Called directly so that amounts and dots are right at once, without waiting for the next
    // message.
    onRecvPlayerStateAttr();
    onRedDotRefresh();
}

// The resource and speed-up tabs have no dot.
void UiMagicItemOperatePanel::onRedDotRefresh()
{
    const RedDotManager& dots = *RedDotManager::getInstance();
    soulDot->setVisible(dots.isSoulTipsActived());
    pieceDot->setVisible(dots.isPieceTipsActived());
    boxDot->setVisible(dots.isMagicItemBoxTipsActived());
    otherDot->setVisible(dots.isPropRechargeTipsActived());
}

void UiMagicItemOperatePanel::onRecvPlayerStateAttr()
{
    for (size_t i = 0; i < stocks.size(); ++i)
        stocks[i]->setEconomyType(kStocks[i].type, kStocks[i].param);
    // This local name hides the player() helper for the rest of the method; onClickedBtn uses the
    // helper.
    const S2CPlayerAttribute& player = PlayerProcessor::sharedPlayerProcessor()->attributes;
    setText(txtGold, shortNumber(player.gold));
    setText(txtCoin, shortNumber(player.coin));
}

void UiMagicItemOperatePanel::onClickedBtn(int which)
{
    if (which == kMoreGold) {
        openPanel(kUiShopPanel);
    } else if (which == kMoreCoins) {
        openCoinGains();
    } else if (which == kClose) {
        // The marks of new props last until the player leaves by the close button, and the request
        // is sent only if there are any. Code that calls popPanel itself does not pass through
        // here.
        if (propBag().getNewPropCount() > 0)
            player().requestClearNewFlag(kNewProps);
        popPanel();
    }
}
