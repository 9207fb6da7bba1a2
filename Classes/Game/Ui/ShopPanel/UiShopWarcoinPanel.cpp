/*
 * Runs the war-coin shop: a hero page and an item page, of which one is visible at a time, a purse
 * of war coins and a countdown to the next season. Binding the members selects the hero tab;
 * showing the panel works out when the season starts, then starts the one-second timer and listens
 * for added heroes.
 */
#include "Game/Ui/ShopPanel/UiShopWarcoinPanel.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopWarcoinHeroPage.h"
#include "Game/Ui/ShopPanel/UiShopWarcoinItemPage.h"

static const RegisterUi<UiShopWarcoinPanel> kRegistration(kUiShopWarcoinPanel);

void UiShopWarcoinPanel::bindMembers()
{
    bindClose();
    bindTabs(tabs, { "btn_hero", "btn_item" }, [this](int tab) { onSelTabBtn(tab); });
    bindPart(heroPage, "page_hero");
    bindPart(itemPage, "page_item");
    auto* purse = bindPart<UiResourceItemNode>("res_bar");
    purse->setResType(0, kAwardMoney, kWarCoins, false);
    purse->show();
    // Needs tabs and both pages, whose pointers onSelTabBtn follows, so it comes after they are
    // bound.
    onSelTabBtn(kHeroTab);
    bind(txtTime, "txt_time");
}

void UiShopWarcoinPanel::onShow()
{
    std::string startText, nextStartText;
    int start = 0;
    nextSeasonStart = 0;
    AttributeUtils::calculateCountryCupTime(startText, nextStartText, start, nextSeasonStart);
    everySecond(&UiShopWarcoinPanel::refreshTimer);
    observe(kHeroAdded, &UiShopWarcoinPanel::onProcessDrawCardSingleResult);
}

void UiShopWarcoinPanel::onSelTabBtn(int tab)
{
    tabs->select(tab);
    heroPage->setVisible(tab == kHeroTab);
    itemPage->setVisible(tab == kItemTab);
}

void UiShopWarcoinPanel::refreshTimer()
{
    // Past the start the difference turns negative, say 100 - 105 = -5, and max holds the clock at
    // 0.
    setText(txtTime, TimeUtils::formatTimeWithDay(std::max(0, nextSeasonStart - serverNow())));
}

/// The heroes of a draw show themselves.
void UiShopWarcoinPanel::onProcessDrawCardSingleResult(const S2CHeroEntry& added)
{
    if (added.hero.supportId > 0)
        openPanel(&UiChangeCardSingleResultPanel::showSingleCard, added.hero.heroId, 0);
}
