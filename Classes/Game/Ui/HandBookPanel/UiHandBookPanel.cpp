/*
 * Shows the page of souls or the page of pieces, one at a time. The tabs and the close button all
 * lead to onClickedBtn, which keeps the marked tab, the visible page and currentTab in step. The
 * red dots are read anew from the RedDotManager in refresh, which also runs after a soul or a
 * piece has been composed.
 */
#include "Game/Ui/HandBookPanel/UiHandBookPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroPage.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemPage.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiHandBookPanel> kRegistration(kUiHandBookPanel);

void UiHandBookPanel::loadUiTypeConfiguration() { setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true }); }

void UiHandBookPanel::bindMembers()
{
    bindPart(heroPage, "page_hero");
    bindPart(itemPage, "page_item");
    auto* strip = bindPart<UiResourceItemNode>("res_bar");
    strip->setResType(0, kAwardMoney, kGold, true);
    strip->setResType(1, kAwardMoney, kCoins, true);
    bind(heroDot, "img_tip_hero");
    bind(itemDot, "img_tip_item");
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    // Tabs count from 0 but the Button values of tabs from 1, so tab 1 becomes kItemTab, 2.
    bindTabs(tabs, { "btn_hero", "btn_item" }, [this](int tab) { onClickedBtn(kHeroTab + tab); });
    // Comes last because it uses the tabs and both pages bound above.
    onClickedBtn(currentTab);
}

void UiHandBookPanel::onShow() { observe({ kSoulComposed, kPieceComposed }, &UiHandBookPanel::refresh); }

void UiHandBookPanel::refresh()
{
    heroDot->setVisible(RedDotManager::getInstance()->isSoulTipsActived());
    itemDot->setVisible(RedDotManager::getInstance()->isPieceTipsActived());
}

void UiHandBookPanel::onClickedBtn(int button)
{
    // This method is public, and the tabs and pages are null until the layout is bound.
    if (!getRootNode())
        return;
    if (button == kClose) {
        currentTab = kHeroTab;
        popPanel();
    } else if (button == kHeroTab || button == kItemTab) {
        currentTab = button;
        tabs->select(button - kHeroTab);
        heroPage->setVisible(button == kHeroTab);
        itemPage->setVisible(button == kItemTab);
    }
}
